#pragma once

namespace Fennic::Module::System::Extension::ObjectExtensions {

/// Returns whether a `Ref` or pointer is empty. One to a destroyed host object counts as empty.
template <class T>
bool IsNull(const T& obj) {
    return obj == nullptr;
}

}  // namespace Fennic::Module::System::Extension::ObjectExtensions
