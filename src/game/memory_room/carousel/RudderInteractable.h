// The ship's wheel with which the player turns the carousel of days. It measures how far the hand has turned it about
// its axis: in whole degrees, counter-clockwise, and beyond 360. It publishes that angle smoothed:
//
//     m_rudder->OnRotationChangedAsObservable().Subscribe([this](float degrees) { SetRotation(degrees); }).AddTo(this);
//
// Both hands may hold it, but only the first turns it. Switch off both kinds of tracking in its "m_motion", so that it
// stays in place: the visible wheel is turned by a `RudderInteractableRotationPresenter`.
#pragma once

#include "game/interaction/controls/CircularInteractableProcessor.h"
#include "game/interaction/hands/IReachHint.h"
#include "host/interaction/CarryInteractable.h"
#include "host/interaction/HandViewState.h"

namespace FNSound {
class FNSSource;
}

namespace Fennic::Solvane::MemoryRoom {

class RudderInteractable final : public Host::CarryInteractable,
                                 public Host::IHandStateProvider,
                                 public Interaction::IReachHint {
    HOST_TYPE(RudderInteractable, Host::CarryInteractable, HOST_FIELD(m_axis), HOST_FIELD(m_division),
              HOST_FIELD(m_allowedDeltaHalf), HOST_FIELD(m_initDegree), HOST_FIELD(m_smoothTime), HOST_ORDER(-1))

public:
    RudderInteractable() { SetSelectMode(Host::SelectMode::Several); }

    /// The smoothed angle in degrees. The stream begins with the current value.
    float CurrentDegree() const { return m_rotatorReactiveProperty.Value(); }
    Host::Observable<float> OnRotationChangedAsObservable() const { return m_rotatorReactiveProperty; }

    /// Jumps to the step nearest to `angle`, in degrees. A hand that holds the wheel must release and grab it again.
    void ForceSetRotation(float angle);

    /// Lets the wheel turn on to `angle`, in degrees, by itself. Not while a hand turns it.
    void TurnTo(float angle);

    /// Fires when no hand turns the wheel any more, with the angle in degrees at which it comes to rest.
    Host::Observable<float> OnLetGoAsObservable() const { return m_letGoSubject; }

    Interaction::Reach ReachOf(const Host::Interactable& interactable) const override;

    /// The hand stays in sight while it turns the wheel.
    Host::HandViewState State() const override { return Host::HandViewState::Enable; }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnSelectEntered(const Host::SelectEnterArgs& args) override;
    void OnSelectExited(const Host::SelectExitArgs& args) override;

private:
    Host::Ref<Host::Transform> m_axis;  // the wheel turns about its z axis; must not turn with the wheel
    int m_division = 360;               // the number of steps in a full turn: a divisor of 360
    int m_allowedDeltaHalf = 60;        // in degrees; a larger change within one frame is ignored
    int m_initDegree = 0;
    float m_smoothTime = 0.1f;  // the smoothing time in seconds

    std::optional<Interaction::CircularInteractableProcessor> m_processor;  // empty if the set-up has failed
    float m_targetDegree = 0;
    float m_currentVelocity = 0;
    Host::ReactiveValue<float> m_rotatorReactiveProperty;
    Host::Subject<float> m_letGoSubject;
};

/// Turns its own object about local z by the rudder's angle.
class RudderInteractableRotationPresenter final : public Host::Component {
    HOST_TYPE(RudderInteractableRotationPresenter, Host::Component, HOST_FIELD(m_rudderInteractable))

protected:
    void OnCreated() override;
    void OnEnabled() override { TurnTo(m_rudderInteractable->CurrentDegree()); }

private:
    void TurnTo(float angle) const;

    Host::Ref<RudderInteractable> m_rudderInteractable;
};

/// Plays one sound for as long as the rudder keeps turning, once a hand has held it.
class MemoryRoomRudderSoundPlayer final : public Host::Component {
    HOST_TYPE(MemoryRoomRudderSoundPlayer, Host::Component, HOST_FIELD(m_rudderInteractable),
              HOST_FIELD(m_continuousSeconds), HOST_FIELD(m_sourceStart))

public:
    bool IsRotating() const { return m_lastRotationTime.has_value(); }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { Stop(); }
    void OnLateFrame() override;

private:
    int WholeDegrees() const { return static_cast<int>(m_rudderInteractable->CurrentDegree()); }
    void Stop();

    Host::Ref<RudderInteractable> m_rudderInteractable;
    float m_continuousSeconds = 0.1f;  // how long the angle may stand still before the sound stops
    Host::Ref<FNSound::FNSSource> m_sourceStart;

    bool m_wasHeld = false;  // since the wheel was enabled; it also turns when the chart chooses its day
    int m_lastAngle = 0;
    std::optional<double> m_lastRotationTime;  // the game time of the last change, while the sound plays
};

}  // namespace Fennic::Solvane::MemoryRoom
