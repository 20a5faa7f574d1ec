// A crank. `ClankIndicator` is on the shaft, and makes it follow the hand that holds the handle, at a limited speed:
//
//     if (m_crank->CurrentRotate() - m_crank->DefaultRotate() >= 720) { Open(); }
//
// Start from the template "Controls/Crank". The handle lies below the shaft, off its axis, and the crank does nothing
// until content wires the handle's select events to `SelectEnter` and `SelectExit`.
#pragma once

#include "game/interaction/hands/IReachHint.h"
#include "host/interaction/SimpleInteractable.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::Interaction {

/// The handle. It cannot be held while a normal sequence plays.
class ClankInteractable final : public Host::SimpleInteractable {
    HOST_TYPE(ClankInteractable, Host::SimpleInteractable)

public:
    ClankInteractable() { SetSelectMode(Host::SelectMode::Several); }

    bool IsSelectableBy(const Host::Ref<Host::Interactor>& interactor) const override;
};

class ClankIndicator final : public Host::Component, public IReachHint {
    HOST_TYPE(ClankIndicator, Host::Component, HOST_FIELD(m_maxRotate), HOST_FIELD(m_minRotate),
              HOST_FIELD(m_defaultRotate), HOST_FIELD(m_autoBackInterval), HOST_FIELD(m_autoBackToDefaultSpeed),
              HOST_FIELD(m_rotateMaxSpeed), HOST_FIELD(m_axis), HOST_FIELD(m_handle), HOST_FIELD(m_additionalHandles),
              HOST_FIELD(m_clankStartSE), HOST_FIELD(m_clankEndSE), HOST_FIELD(m_rotateSoundMin),
              HOST_OPERATION(SelectEnter), HOST_OPERATION(SelectExit), HOST_OPERATION(ResetIndicator))

public:
    HOST_INNER_ENUM(Axis, X, Y, Z, NegativeX, NegativeY, NegativeZ)

    /// A part that turns with the crank: by `Rate` times the crank's angle, about the part's own local axis.
    struct AdditionalHandle {
        HOST_TYPE(AdditionalHandle, void, HOST_FIELD(Axis), HOST_FIELD(Rate), HOST_FIELD(Target))

    public:
        ClankIndicator::Axis Axis = ClankIndicator::Axis::X;
        float Rate = 0;
        Host::Ref<Host::SceneObject> Target;
    };

    /// The default and the current angle in degrees, counted past whole turns.
    float DefaultRotate() const { return m_defaultRotate; }
    float CurrentRotate() const { return m_currentRotate; }

    bool IsGrab() const { return static_cast<bool>(m_interactor); }

    /// Of two hands, the crank follows the one that took the handle first, and then the other one.
    void SelectEnter(const Host::SelectEnterArgs& args) {
        if (!m_interactor) {
            m_interactor = args.interactor;
        }
    }
    void SelectExit(const Host::SelectExitArgs& /*args*/) { m_interactor = m_handle->FirstSelecting(); }

    /// Returns the crank to its default angle. Enabling the component does the same.
    void ResetIndicator() { m_currentRotate = m_defaultRotate; }

    Reach ReachOf(const Host::Interactable& interactable) const override;

protected:
    void OnCreated() override { ResetIndicator(); }
    void OnEnabled() override { ResetIndicator(); }
    void OnFrame() override;

private:
    glm::vec3 WorldAxis() const;
    std::optional<float> DegreesToHand() const;
    void Follow(float degreesToHand);
    void WindBack();
    void StartSound();
    void StopSound();
    void ApplyRotation() const;

    // Angles are in degrees, and speeds in degrees per second.
    float m_maxRotate = 1'000'000;  // the two limits may be swapped
    float m_minRotate = -1'000'000;
    float m_defaultRotate = 0;
    float m_autoBackInterval = 1;  // seconds from the release until it winds back
    float m_autoBackToDefaultSpeed = 0;
    float m_rotateMaxSpeed = 200;
    Axis m_axis = Axis::X;  // in the shaft's own space
    Host::Ref<ClankInteractable> m_handle;
    std::vector<AdditionalHandle> m_additionalHandles;
    Host::Ref<FNSound::FNSSource> m_clankStartSE;  // without it the hand does not vibrate either
    Host::Ref<FNSound::FNSSource> m_clankEndSE;
    float m_rotateSoundMin = 2;  // degrees per sixtieth of a second above which it sounds and vibrates

    float m_currentRotate = 0;
    float m_releasedTimer = 0;
    Host::Ref<Host::Interactor> m_interactor;
    bool m_clankSoundPlaying = false;
};

}  // namespace Fennic::Solvane::Interaction
