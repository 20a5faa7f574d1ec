/*
 * Logs a failure only when its description together with the object's name is new to this guard's
 * set.
 */
#include "host/base/FrameGuard.h"

#include "host/base/Errors.h"
#include "host/objects/Object.h"

namespace Host {

void FrameGuard::LogIfNew(const std::exception_ptr& failure, const Object* context, const Log::Place& place) {
    if (m_logged.insert(Describe(failure) + (context ? context->ObjectName() : "")).second) {
        Log::Exception(failure, context, place);
    }
}

}  // namespace Host
