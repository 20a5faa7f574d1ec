// What hands can touch ("hover") and take ("select"), and sockets can hold:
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
// This one stays where it is; `CarryInteractable` goes with the hand. Everything here can be called before the
// component has started.
#pragma once

#include "host/base/Pose.h"
#include "host/interaction/Haptics.h"
#include "host/interaction/InteractionSide.h"
#include "host/physics/Collider.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <vector>

namespace Host {

/// When a second hand takes what another one holds: does it take it over, or do both hold it?
HOST_ENUM(SelectMode, One, Several)

class Interactable : public InteractionSide, public IHapticsOverrideProvider {
    HOST_TYPE(Interactable, InteractionSide, HOST_FIELD(m_Colliders), HOST_FIELD(m_SelectMode),
              HOST_FIELD(m_firstHoverEntered), HOST_FIELD(m_lastHoverExited), HOST_FIELD(m_activated),
              HOST_FIELD(m_deactivated), HOST_FIELD(m_isOverrideHaptics), HOST_FIELD(m_haptics))

public:
    /// On the layer "Default" at first.
    Interactable() : InteractionSide({"Default"}) {}
    ~Interactable() override;

    /// Where it can be touched: the authored colliders, or else those of its object and of all below it that belong to
    /// no other interactable.
    std::vector<Ref<Collider>> Colliders() const;

    /// The one that a collider belongs to; empty when there is none.
    static Ref<Interactable> Of(const Collider& collider);

    SelectMode GetSelectMode() const { return m_SelectMode; }
    void SetSelectMode(SelectMode mode) { m_SelectMode = mode; }

    // ---- Who touches and holds it, in the order in which that began ----

    const std::vector<Ref<Interactor>>& Hovering() const { return m_hovering; }
    const std::vector<Ref<Interactor>>& Selecting() const { return m_selecting; }
    bool IsHovered() const { return !m_hovering.empty(); }
    bool IsSelected() const { return !m_selecting.empty(); }

    /// Empty when nobody holds it.
    Ref<Interactor> FirstSelecting() const;

    // ---- What the kinds of things decide. Asked in each update, also for those that touch or hold it already ----

    virtual bool IsHoverableBy(const Ref<Interactor>& interactor) const;
    virtual bool IsSelectableBy(const Ref<Interactor>& interactor) const;

    /// The part of it that comes to lie in the hand: its own place, unless the kind says otherwise.
    virtual Ref<Transform> GetAttachTransform(const Ref<Interactor>& interactor);

    /// Called in all phases, whether anybody touches it or not.
    virtual void ProcessInteractable(UpdatePhase phase);

    // ---- Vibration ----

    bool IsOverrideHaptics() const override { return m_isOverrideHaptics; }
    bool CanHaptics(HapticsType type, HapticsTiming timing, const Ref<ControllerInteractor>& interactor) const override;
    void OverrideHaptics(HapticsType type, HapticsTiming timing, const Ref<ControllerInteractor>& interactor) override;

    // ---- More events ----

    /// For those who do not care how many touch it.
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

    /// The hand that holds it begins and stops using it.
    virtual void OnActivated(const ActivateArgs& args);
    virtual void OnDeactivated(const ActivateArgs& args);

    void OnCreated() override;
    void OnEnabled() override;

    /// Everybody lets go of it.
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

    Pose m_attachedAt;  // the local pose of its attach transform when it was taken
};

}  // namespace Host
