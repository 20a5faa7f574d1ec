#pragma once

namespace Fennic::Module::System::Extension::ObjectExtensions {

/// Is there nothing behind a `Ref` or pointer? A destroyed host object counts as none.
template <class T>
bool IsNull(const T& obj) {
    return obj == nullptr;
}

}  // namespace Fennic::Module::System::Extension::ObjectExtensions
