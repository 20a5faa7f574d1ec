// The base of all things that hands can touch ("hover") and take ("select"), and that sockets can hold:
//
//     class Bell : public Host::Interactable {
//         HOST_TYPE(Bell, Host::Interactable)
//     public:
//         bool IsSelectableBy(const Host::Ref<Host::Interactor>&) const override { return false; }
//     protected:
//         void OnHoverEntered(const Host::HoverEnterArgs& args) override {
//             Interactable::OnHoverEntered(args);
//             Ring();
//         }
//
// This class does not move the thing; `CarryInteractable` lets it follow the hand. All functions can be called before
// the component has started.
#pragma once

#include "host/base/Pose.h"
#include "host/interaction/Haptics.h"
#include "host/interaction/InteractionSide.h"
#include "host/physics/Collider.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <vector>

namespace Host {

/// How many interactors can hold a thing at the same time. With `One`, a second hand takes the thing from the first
/// one, which gets it back if it is still closed around it when the second one opens.
HOST_ENUM(SelectMode, One, Several)

class Interactable : public InteractionSide, public IHapticsOverrideProvider {
    HOST_TYPE(Interactable, InteractionSide, HOST_FIELD(m_Colliders), HOST_FIELD(m_SelectMode),
              HOST_FIELD(m_firstHoverEntered), HOST_FIELD(m_lastHoverExited), HOST_FIELD(m_activated),
              HOST_FIELD(m_deactivated), HOST_FIELD(m_isOverrideHaptics), HOST_FIELD(m_haptics))

public:
    /// Starts on the interaction layer "Default".
    Interactable() : InteractionSide({"Default"}) {}
    ~Interactable() override;

    /// Returns the colliders at which the thing can be touched: the authored ones, or else those on its object and
    /// child objects that belong to no other interactable.
    std::vector<Ref<Collider>> Colliders() const;

    /// Returns the interactable to which a collider belongs, or empty.
    static Ref<Interactable> Of(const Collider& collider);

    SelectMode GetSelectMode() const { return m_SelectMode; }
    void SetSelectMode(SelectMode mode) { m_SelectMode = mode; }

    // ---- The interactors that touch and hold the thing, the earliest first ----

    const std::vector<Ref<Interactor>>& Hovering() const { return m_hovering; }
    const std::vector<Ref<Interactor>>& Selecting() const { return m_selecting; }
    bool IsHovered() const { return !m_hovering.empty(); }
    bool IsSelected() const { return !m_selecting.empty(); }

    /// Returns the interactor that has held the thing for the longest time, or empty.
    Ref<Interactor> FirstSelecting() const;

    // ---- For derived classes. The two tests are repeated in each update while the interactor touches or holds it ----

    virtual bool IsHoverableBy(const Ref<Interactor>& interactor) const;
    virtual bool IsSelectableBy(const Ref<Interactor>& interactor) const;

    /// Returns the part of the thing that is placed in the hand. By default this is the thing's own transform.
    virtual Ref<Transform> GetAttachTransform(const Ref<Interactor>& interactor);

    /// Called in every phase of each frame, even if nothing touches the thing.
    virtual void ProcessInteractable(UpdatePhase phase);

    // ---- Vibration ----

    bool IsOverrideHaptics() const override { return m_isOverrideHaptics; }
    bool CanHaptics(HapticsType type, HapticsTiming timing, const Ref<ControllerInteractor>& interactor) const override;
    void OverrideHaptics(HapticsType type, HapticsTiming timing, const Ref<ControllerInteractor>& interactor) override;

    // ---- More events ----

    /// Sent when the first interactor begins to touch the thing, and when the last one stops.
    AuthoredEvent<HoverEnterArgs>& FirstHoverEntered() { return m_firstHoverEntered; }
    AuthoredEvent<HoverExitArgs>& LastHoverExited() { return m_lastHoverExited; }

    AuthoredEvent<ActivateArgs>& Activated() { return m_activated; }
    AuthoredEvent<ActivateArgs>& Deactivated() { return m_deactivated; }

protected:
    void OnHoverEntering(const HoverEnterArgs& args) override;
    void OnHoverExiting(const HoverExitArgs& args) override;
    void OnSelectEntering(const SelectEnterArgs& args) override;
    void OnSelectExiting(const SelectExitArgs& args) override;

    void OnHoverEntered(const HoverEnterArgs& args) override;
    void OnHoverExited(const HoverExitArgs& args) override;

    /// Called when the hand that holds the thing begins, and stops, using it.
    virtual void OnActivated(const ActivateArgs& args);
    virtual void OnDeactivated(const ActivateArgs& args);

    void OnCreated() override;
    void OnEnabled() override;

    /// Ends all touching and holding of the thing.
    void OnDisabled() override;

private:
    friend class ControllerInteractor;
    friend class Interaction::Pair;
    friend class SocketInteractor;

    std::vector<Ref<Collider>> m_Colliders;
    SelectMode m_SelectMode = SelectMode::One;
    AuthoredEvent<HoverEnterArgs> m_firstHoverEntered;
    AuthoredEvent<HoverExitArgs> m_lastHoverExited;
    AuthoredEvent<ActivateArgs> m_activated;
    AuthoredEvent<ActivateArgs> m_deactivated;
    bool m_isOverrideHaptics = false;
    HapticsInfo m_haptics;

    std::vector<Ref<Interactor>> m_hovering;
    std::vector<Ref<Interactor>> m_selecting;

    Pose m_attachedAt;  // the local pose that the attach transform had when the thing was taken
};

}  // namespace Host
