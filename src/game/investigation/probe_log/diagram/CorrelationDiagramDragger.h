// Scrolls the diagram. A hand drags the anchor by the drag surface, and the selection moves the popups inside it:
//
//     Anchor                  follows a drag, within the limits
//       Popup anchor          brings the selected popup to the anchor's origin
//         Popups
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/streams/Stream.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

namespace Host {
class Interactable;
}

namespace Fennic::Solvane::UI::CorrelationDiagram {

class CorrelationDiagramDragger final : public Host::Component {
    HOST_TYPE(CorrelationDiagramDragger, Host::Component, HOST_FIELD(m_trackSpeed), HOST_FIELD(m_minLimit),
              HOST_FIELD(m_maxLimit), HOST_FIELD(m_anchor), HOST_FIELD(m_popupAnchor), HOST_FIELD(m_interactable))

    using Hand = Host::Ref<Host::Transform>;

public:
    const Host::Ref<Host::Transform>& Anchor() const { return m_anchor; }

    /// Whether a hand holds the drag surface, or a scripted move is under way.
    bool IsDragging() const { return m_interactorTransform || m_isMovedByScript; }
    bool IsHovered() const { return m_isHovered; }

    /// Starts to move the popup anchor smoothly to a local position.
    void MoveByScript(const glm::vec3& targetPosition);

    /// Ends any drag or scripted move, and puts both anchors back at once.
    void ResetDragger();

    // ---- Publish the hand that takes, releases, touches or stops touching the drag surface ----

    Host::Observable<Hand> OnSelectEnteredAsObservable() const { return m_selectEnteredSubject; }
    Host::Observable<Hand> OnSelectExitedAsObservable() const { return m_selectExitedSubject; }
    Host::Observable<Hand> OnHoverEnteredAsObservable() const { return m_hoverEnteredSubject; }
    Host::Observable<Hand> OnHoverExitedAsObservable() const { return m_hoverExitedSubject; }

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override { ResetDragger(); }
    void OnDestroyed() override;

private:
    void BeginDrag(const Hand& hand);
    void EndDrag(const Hand& hand);
    void AimAtHand();

    float m_trackSpeed = 10;  // the share of the remaining way that the anchors cover in a second
    glm::vec2 m_minLimit{0};  // of the anchor's local position
    glm::vec2 m_maxLimit{0};
    Host::Ref<Host::Transform> m_anchor;
    Host::Ref<Host::Transform> m_popupAnchor;
    Host::Ref<Host::Interactable> m_interactable;  // the drag surface

    bool m_isHovered = false;
    bool m_isMovedByScript = false;
    Hand m_interactorTransform;  // empty unless a hand drags
    glm::vec3 m_startDragInteractorPosition{0};
    glm::vec3 m_startDragAnchorPosition{0};
    glm::vec3 m_initialAnchorPosition{0};
    glm::vec3 m_targetPosition{0};
    glm::vec3 m_popupTargetPosition{0};

    Host::Subject<Hand> m_selectEnteredSubject;
    Host::Subject<Hand> m_selectExitedSubject;
    Host::Subject<Hand> m_hoverEnteredSubject;
    Host::Subject<Hand> m_hoverExitedSubject;
};

/// Keeps the background behind the anchor that is dragged.
class DiagramBackgroundDragger final : public Host::Component {
    HOST_TYPE(DiagramBackgroundDragger, Host::Component, HOST_FIELD(m_anchorTransform), HOST_FIELD(m_bgTransform))

protected:
    void OnFrame() override;

private:
    Host::Ref<Host::Transform> m_anchorTransform;
    Host::Ref<Host::Transform> m_bgTransform;
};

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
