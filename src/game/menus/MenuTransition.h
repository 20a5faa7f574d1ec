// A menu changes its panel by playing a state of its animator. Nothing can be clicked meanwhile:
//
//     co_await PlayMenuStateAsync(m_animator, "TIT_TopMenu_To_Option", token);
//
// Each state's clip should switch every panel on or off, because a later state may cut an earlier one short.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Identity.h"

#include <memory>
#include <string>

namespace Host {
class StateAnimator;
}

namespace Fennic::Solvane {

/// Hides both lasers and keeps them from clicking, for as long as this object exists. Several may overlap.
class [[nodiscard]] LasersOff {
public:
    LasersOff();
    LasersOff(const LasersOff&) = delete;
    LasersOff& operator=(const LasersOff&) = delete;
    ~LasersOff();

private:
    struct Owner {};
    std::shared_ptr<Owner> m_owner = std::make_shared<Owner>();
};

/// Plays the state from its start to its end with the lasers off. Takes at least one frame, and only one if the
/// animator is off or its chart lacks the state.
Host::Task<> PlayMenuStateAsync(Host::Ref<Host::StateAnimator> animator, std::string stateName,
                                Host::CancellationToken token);

/// Awaits a flow that leaves its scene behind the sequence's blink fade. If the flow fails, no next scene lifts that
/// black, so it is lifted here before the failure goes on.
Host::Task<> LiftBlackOnFailureAsync(Host::Task<> flow);

}  // namespace Fennic::Solvane
