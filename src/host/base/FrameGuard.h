// Like `Guarded`, for code that runs in every frame: a failure that comes back is logged only once.
//
//     m_guard([&] { pass->Execute(commands); });
#pragma once

#include "host/base/Log.h"

#include <set>
#include <string>

namespace Host {

class FrameGuard {
public:
    /// Returns whether the function has succeeded. `context` is the object that the log names.
    template <class Function>
    bool operator()(Function&& function, const Object* context = nullptr,
                    const Log::Place& place = Log::Place::current()) {
        try {
            function();
            return true;
        } catch (...) {
            LogIfNew(std::current_exception(), context, place);
            return false;
        }
    }

private:
    void LogIfNew(const std::exception_ptr& failure, const Object* context, const Log::Place& place);

    std::set<std::string> m_logged;
};

}  // namespace Host
