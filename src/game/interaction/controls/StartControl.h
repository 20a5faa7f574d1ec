// Runs the set-up of a button or dial. A failure is logged with the name of the control's object, and the control then
// does not work.
#pragma once

#include "host/base/Errors.h"
#include "host/base/Log.h"
#include "host/objects/Component.h"

#include <fmt/format.h>

namespace Fennic::Solvane::Interaction {

/// Returns whether `setUp` has succeeded.
template <class SetUp>
bool StartControl(const Host::Component& control, SetUp setUp) {
    try {
        setUp();
        return true;
    } catch (const Host::Exception& failure) {
        Host::Log::Error(fmt::format("The control \"{}\" cannot start. {}", control.ObjectName(), failure.what()),
                         &control);
        return false;
    }
}

}  // namespace Fennic::Solvane::Interaction
