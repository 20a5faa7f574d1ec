// The surfaces of the probe log that a hand can touch and take. Put them on the interaction layers "LeftHand" and
// "RightHand", so that only hands notice them.
#pragma once

#include "game/interaction/hands/IReachHint.h"
#include "host/interaction/SimpleInteractable.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {

/// Reports a touch when the palm crosses its plane z = 0 inside one of its colliders. The touch lasts until the palm is
/// well clear of that plane, so a trembling hand touches once. A hand that hangs where the surface comes does not touch
/// it. The player's side is that of negative z.
class PopupInteractable final : public Host::SimpleInteractable, public Interaction::IReachHint {
    HOST_TYPE(PopupInteractable, Host::SimpleInteractable, HOST_FIELD(m_hapticAmplitude), HOST_FIELD(m_hapticDuration),
              HOST_FIELD(m_touchEnterDistance), HOST_FIELD(m_frontTouchExitDistance),
              HOST_FIELD(m_backTouchExitDistance), HOST_FIELD(m_touchEntered), HOST_FIELD(m_touchExited),
              HOST_FIELD(m_isSelectable))

    using TouchEvent = Host::AuthoredEvent<Host::Ref<Host::Interactor>>;

public:
    TouchEvent& TouchEntered() { return m_touchEntered; }
    TouchEvent& TouchExited() { return m_touchExited; }

    /// Whether a hand can also take hold of it.
    bool IsSelectable() const { return m_isSelectable; }
    bool IsSelectableBy(const Host::Ref<Host::Interactor>& interactor) const override;

    /// With a mouse, the palm waits beyond the front exit, and a click pushes it to the surface.
    Interaction::Reach ReachOf(const Host::Interactable& interactable) const override;

protected:
    void OnFrame() override;
    void OnDisabled() override;
    void OnHoverEntered(const Host::HoverEnterArgs& args) override;
    void OnHoverExited(const Host::HoverExitArgs& args) override;

private:
    void Follow(Host::Ref<Host::Interactor> hand);
    bool IsReached() const;
    bool IsInsideColliders(const glm::vec3& point) const;
    void EndTouch();

    float m_hapticAmplitude = 0.2f;  // from 0 to 1
    float m_hapticDuration = 0.02f;  // seconds

    // Distances from the surface, in local units.
    float m_touchEnterDistance = 0.01f;
    float m_frontTouchExitDistance = 0.03f;
    float m_backTouchExitDistance = 0.05f;

    TouchEvent m_touchEntered;
    TouchEvent m_touchExited;
    bool m_isSelectable = false;

    Host::Ref<Host::Interactor> m_hoverInteractor;          // the hand that came last, unless another one is touching
    std::int64_t m_firstFrame = 0;                          // with that hand
    std::vector<Host::Ref<Host::Collider>> m_ownColliders;  // as they were when it came
    bool m_isTouched = false;
};

/// The surface by which a diagram is dragged. No hand can take it while either hand holds something, so a second hand
/// does not take it from the first one.
///
/// Its collider must begin behind the popups' touch slabs: the palm of a player with a mouse rests on it, and would
/// touch them without a click. Its object needs an item holder, or the info menu closes when it is taken.
class ProbeLogDragInteractable final : public Host::SimpleInteractable {
    HOST_TYPE(ProbeLogDragInteractable, Host::SimpleInteractable)

public:
    bool IsSelectableBy(const Host::Ref<Host::Interactor>& interactor) const override;
};

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
