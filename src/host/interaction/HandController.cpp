/*
 * Reads the inputs of one hand and makes it possible to tell a press from a hold. Read saves the
 * old state, lets UpdateInput set the new one, and then corrects the saved state if frames were
 * left out.
 */
#include "host/interaction/HandController.h"

#include "host/frame/Clock.h"
#include "host/interaction/Roster.h"

namespace Host {

void HandController::OnEnabled() {
    Interaction::All<HandController>().Add(*this);
}

void HandController::OnDisabled() {
    Interaction::All<HandController>().Remove(*this);
}

void HandController::Read() {
    HandInput* const inputs[] = {&m_state.select, &m_state.activate, &m_state.interfacePress};
    // Must come before UpdateInput, which overwrites the held state.
    for (HandInput* const input : inputs) {
        input->m_wasHeld = input->m_isHeld;
    }
    UpdateInput(m_state);
    // The exchange returns the old value and stores the new one, which the right side then reads.
    // So this is true only when tracking goes from false to true.
    m_isFoundAgain = !std::exchange(m_isTracked, Headset::IsTracked(m_hand)) && m_isTracked;

    // What was pressed while nobody looked is held, but has not gone down now.
    const bool goesOn = std::exchange(m_lastRead, Clock::FrameCount()) == Clock::FrameCount() - 1;
    for (HandInput* const input : inputs) {
        // After a gap both flags are equal, so neither WentDown nor WentUp reports a change. Last
        // read in frame 10 and now in 12, the input does not go on, as 10 is not 11.
        input->m_wasHeld = goesOn ? input->m_wasHeld : input->m_isHeld;
    }
}

void HandController::UpdateInput(HandState& state) {
    state.select.Set(Headset::IsHeld(m_hand, HandControl::Grip));
    state.activate.Set(Headset::IsHeld(m_hand, HandControl::Trigger));
    state.interfacePress.Set(Headset::IsHeld(m_hand, HandControl::Trigger));
}

bool HandController::SendHapticImpulse(float amplitude, float duration) {
    Headset::SendImpulse(m_hand, amplitude, duration);
    return Headset::IsPresent();
}

}  // namespace Host
