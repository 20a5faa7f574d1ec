// The controller in one hand, as interactors see it: is it gripping, using, pressing? Derive from it to take that from
// elsewhere:
//
//     void UpdateInput(Host::HandState& state) override {
//         HandController::UpdateInput(state);
//         state.select.Set(m_selectInput->Validate());
//     }
#pragma once

#include "host/headset/Headset.h"
#include "host/objects/Component.h"

#include <cstdint>

namespace Host {

class HandInput {
public:
    bool IsHeld() const { return m_isHeld; }

    /// In this frame.
    bool WentDown() const { return m_isHeld && !m_wasHeld; }
    bool WentUp() const { return !m_isHeld && m_wasHeld; }

    /// The value of this frame. The last one counts.
    void Set(bool isHeld) { m_isHeld = isHeld; }

private:
    friend class HandController;

    bool m_isHeld = false;
    bool m_wasHeld = false;
};

struct HandState {
    HandInput select;
    HandInput activate;
    HandInput interfacePress;
};

class HandController : public Component {
    HOST_TYPE(HandController, Component, HOST_FIELD(m_hand))

public:
    Hand GetHand() const { return m_hand; }
    const HandState& State() const { return m_state; }

    /// From 0 to 1, in seconds. False when nobody can feel it.
    bool SendHapticImpulse(float amplitude, float duration);

protected:
    /// Once a frame, before anything is touched or taken. The base takes the grip for `select` and the trigger for the
    /// other two.
    virtual void UpdateInput(HandState& state);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class InteractionManager;

    void Read();

    Hand m_hand = Hand::Left;
    HandState m_state;
    std::int64_t m_lastRead = 0;  // the number of that frame
};

}  // namespace Host
