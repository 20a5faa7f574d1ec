// Runs one of several that are to be served although any of them may fail: its failure is logged, and the caller goes
// on.
//
//     for (const auto& installer : installers) {
//         Host::Guarded([&] { installer->Install(*this); }, installer.HostObject());
//     }
//
// `FirstFailure` is for callers who have somebody to hand the failure to.
#pragma once

#include "host/base/Log.h"

namespace Host {

/// `context` is whom the log names.
template <class Function>
void Guarded(Function&& function, const Object* context = nullptr, const Log::Place& place = Log::Place::current()) {
    try {
        function();
    } catch (...) {
        Log::Exception(std::current_exception(), context, place);
    }
}

}  // namespace Host
