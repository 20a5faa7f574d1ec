// The input of one hand for interactors: whether the player is gripping, using or pressing. By default it comes from
// the headset's controller. Derive from this class for another source:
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

    /// Whether the input was pressed, or released, in this frame.
    bool WentDown() const { return m_isHeld && !m_wasHeld; }
    bool WentUp() const { return !m_isHeld && m_wasHeld; }

    /// Sets the state for this frame. The last call counts.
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
    const HandState& State() const { return m_state; }

    /// Whether the headset sees the controller again in this frame. Meanwhile the hand may have gone anywhere.
    bool IsFoundAgain() const { return m_isFoundAgain; }

    /// Vibrates the controller with an amplitude from 0 to 1, for `duration` seconds. Returns false without a headset.
    bool SendHapticImpulse(float amplitude, float duration);

protected:
    /// Sets the inputs. Called once per frame, before interactors touch or take anything. The base class uses the grip
    /// for `select` and the trigger for the other two.
    virtual void UpdateInput(HandState& state);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class InteractionManager;

    void Read();

    Hand m_hand = Hand::Left;
    HandState m_state;
    bool m_isTracked = true;
    bool m_isFoundAgain = false;
    std::int64_t m_lastRead = 0;  // the number of the frame of the last update
};

}  // namespace Host
