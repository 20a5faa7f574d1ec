// Calls a function and logs its exception, so that the caller can go on with the next one:
//
//     for (const auto& installer : installers) {
//         Host::Guarded([&] { installer->Install(*this); }, installer.HostObject());
//     }
//
// Use `FirstFailure` if the caller is to receive the exception.
#pragma once

#include "host/base/Log.h"

namespace Host {

/// `context` is the object that the log names.
template <class Function>
void Guarded(Function&& function, const Object* context = nullptr, const Log::Place& place = Log::Place::current()) {
    try {
        function();
    } catch (...) {
        Log::Exception(std::current_exception(), context, place);
    }
}

}  // namespace Host
