// A dial that the player grabs and turns. Its value is an angle in degrees that moves in steps, grows counter-clockwise
// as seen along the axis, and keeps counting past whole turns. The dial does not turn its model: content wires both its
// events to a presenter, which does.
//
//     "m_updateEvent": [ { "to": "#knob", "call": "Rotate", "pass": true } ]
//
// Start from the template "Controls/Dial". A dial whose steps are larger than `m_allowedDeltaHalf` never moves.
#pragma once

#include "game/interaction/controls/CircularInteractableProcessor.h"
#include "game/interaction/hands/IReachHint.h"
#include "host/input/InputAction.h"
#include "host/interaction/HandViewState.h"
#include "host/interaction/Interactable.h"
#include "host/objects/Transform.h"

namespace Fennic::Solvane::Interaction {

class CircularInteractable : public Host::Interactable,
                             public Host::IHandStateProvider,
                             public Fennic::Module::Generic::IHolder<int>,
                             public IReachHint {
    HOST_TYPE(CircularInteractable, Host::Interactable, HOST_FIELD(m_axis), HOST_FIELD(m_division),
              HOST_FIELD(m_allowedDeltaHalf), HOST_FIELD(m_initDegree), HOST_FIELD(m_updateEvent),
              HOST_FIELD(m_resetEvent))

public:
    /// Both hands may hold the dial, but only the first one turns it.
    CircularInteractable() { SetSelectMode(Host::SelectMode::Several); }

    /// The dial's angle in degrees, counted past whole turns. It is not saved.
    int Value() const override { return m_processor ? m_processor->Value() : m_initDegree; }

    /// Raised with the new angle whenever it changes.
    Host::AuthoredEvent<int>& UpdateEvent() { return m_updateEvent; }

    /// Raised with the current angle whenever the dial is enabled.
    Host::AuthoredEvent<int>& ResetEvent() { return m_resetEvent; }

    /// Turns the dial by so many degrees, without a hand.
    void TurnBy(int degree);

    Reach ReachOf(const Host::Interactable& interactable) const override;

    /// The hand stays in sight while it turns the dial.
    Host::HandViewState State() const override { return Host::HandViewState::Enable; }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnSelectEntered(const Host::SelectEnterArgs& args) override;
    void OnSelectExited(const Host::SelectExitArgs& args) override;

private:
    Host::Ref<Host::Transform> m_axis;  // the dial turns about its z axis; it must not turn with the dial
    int m_division = 360;               // steps per turn; must divide 360
    int m_allowedDeltaHalf = 60;        // a change of more degrees than this in one frame is ignored
    int m_initDegree = 0;
    Host::AuthoredEvent<int> m_updateEvent;
    Host::AuthoredEvent<int> m_resetEvent;

    std::optional<CircularInteractableProcessor> m_processor;  // absent if the set-up has failed
};

/// Turns the dial on the same object by the wheel of the mouse, wherever the player points. Rolling it towards him
/// turns the dial clockwise.
class MouseWheelTurner final : public Host::Component {
    HOST_TYPE(MouseWheelTurner, Host::Component, HOST_FIELD(m_degreesPerNotch))

protected:
    void OnCreated() override;
    void OnEnabled() override { m_wheel->Enable(); }
    void OnDisabled() override { m_wheel->Disable(); }

private:
    int m_degreesPerNotch = 90;

    std::shared_ptr<Host::InputAction> m_wheel;
    float m_rolled = 0;  // degrees by which the dial has not turned yet; a touchpad sends less than a step at a time
};

// ---- Presenters. Each turns its own object by `m_factor` times the dial's degrees ----

/// Turns about the local axis that the operation names.
class AxisCircularInteractablePresenter final : public Host::Component {
    HOST_TYPE(AxisCircularInteractablePresenter, Host::Component, HOST_FIELD(m_factor), HOST_OPERATION(RotateX),
              HOST_OPERATION(RotateY), HOST_OPERATION(RotateZ))

public:
    void RotateX(int degree);
    void RotateY(int degree);
    void RotateZ(int degree);

private:
    float m_factor = 1;
};

/// Turns about local z.
class TransformCircularInteractablePresenter final : public Host::Component {
    HOST_TYPE(TransformCircularInteractablePresenter, Host::Component, HOST_FIELD(m_factor), HOST_OPERATION(Rotate))

public:
    void Rotate(int degree);

private:
    float m_factor = 1;
};

/// Turns about local z, and glides from step to step.
class SmoothDampCircularInteractablePresenter final : public Host::Component {
    HOST_TYPE(SmoothDampCircularInteractablePresenter, Host::Component, HOST_FIELD(m_factor), HOST_FIELD(m_smoothTime),
              HOST_OPERATION(Rotate))

public:
    void Rotate(int degree) { m_targetDegree = static_cast<float>(degree); }

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    float m_factor = 1;
    float m_smoothTime = 0.1f;  // about the seconds that it takes to reach the target

    float m_currentDegree = 0;
    float m_targetDegree = 0;
    float m_currentVelocity = 0;
};

}  // namespace Fennic::Solvane::Interaction
