/*
 * Hand events from the drag surface are republished as palm transforms, and the dragger listens to
 * its own streams to begin and end a drag. A drag only sets a clamped target, towards which
 * `OnFrame` eases the anchor. A scripted move eases the popup anchor instead and goes first, so a
 * held hand moves nothing until that move is over. The background copies the anchor's x and y on
 * each frame.
 */
#include "game/investigation/probe_log/diagram/CorrelationDiagramDragger.h"

#include "game/interaction/hands/PlayerHands.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/interaction/Interactable.h"
#include "host/objects/Transform.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {
namespace {

constexpr float ArrivalDistance = 0.01f;

}  // namespace

void CorrelationDiagramDragger::OnCreated() {
    m_initialAnchorPosition = m_targetPosition = m_anchor->LocalPosition();

    const auto pass = [this](auto& event, Host::Subject<Hand>& subject) {
        const auto publish = [&subject](const Host::InteractionArgs& args) {
            subject.Publish(Interaction::PlayerHands::PalmOf(args.interactor));
        };
        event.Add(publish).AddTo(this);
    };
    pass(m_interactable->SelectEntered(), m_selectEnteredSubject);
    pass(m_interactable->SelectExited(), m_selectExitedSubject);
    pass(m_interactable->HoverEntered(), m_hoverEnteredSubject);
    pass(m_interactable->HoverExited(), m_hoverExitedSubject);

    m_selectEnteredSubject.Subscribe([this](const Hand& hand) { BeginDrag(hand); }).AddTo(this);
    m_selectExitedSubject.Subscribe([this](const Hand& hand) { EndDrag(hand); }).AddTo(this);
    m_hoverEnteredSubject.Subscribe([this] { m_isHovered = true; }).AddTo(this);
    // The other hand may still be touching when one leaves, so the state is asked for anew and not
    // just cleared.
    m_hoverExitedSubject.Subscribe([this] { m_isHovered = m_interactable->IsHovered(); }).AddTo(this);
}

void CorrelationDiagramDragger::OnDestroyed() {
    for (auto* subject :
         {&m_selectEnteredSubject, &m_selectExitedSubject, &m_hoverEnteredSubject, &m_hoverExitedSubject}) {
        subject->Complete();
    }
}

// The latest hand to take the surface leads the drag. Both start positions are taken afresh, so
// the anchor goes on from where it stands.
void CorrelationDiagramDragger::BeginDrag(const Hand& hand) {
    m_interactorTransform = hand;
    m_startDragInteractorPosition = hand->Position();
    m_startDragAnchorPosition = m_anchor->LocalPosition();
}

void CorrelationDiagramDragger::EndDrag(const Hand& hand) {
    // A hand that the other has replaced may let go later, which must not end the other's drag.
    if (m_interactorTransform == hand) {
        m_interactorTransform = nullptr;
    }
}

void CorrelationDiagramDragger::MoveByScript(const glm::vec3& targetPosition) {
    m_popupTargetPosition = targetPosition;
    m_isMovedByScript = true;
}

void CorrelationDiagramDragger::ResetDragger() {
    m_interactorTransform = nullptr;
    m_isHovered = false;
    m_isMovedByScript = false;
    m_targetPosition = m_initialAnchorPosition;
    m_popupTargetPosition = {};
    m_anchor->SetLocalPosition(m_targetPosition);
    m_popupAnchor->SetLocalPosition(m_popupTargetPosition);
}

void CorrelationDiagramDragger::OnFrame() {
    const float share = Host::Clock::FrameTime() * m_trackSpeed;
    if (m_isMovedByScript) {
        const glm::vec3 now = m_popupAnchor->LocalPosition();
        // Measured before this frame's step, so the frame that finds the way shorter than
        // `ArrivalDistance` still takes one last step.
        m_isMovedByScript = glm::distance(now, m_popupTargetPosition) >= ArrivalDistance;
        m_popupAnchor->SetLocalPosition(Host::Lerp(now, m_popupTargetPosition, share));
        return;
    }
    if (m_interactorTransform) {
        AimAtHand();
    }
    m_anchor->SetLocalPosition(Host::Lerp(m_anchor->LocalPosition(), m_targetPosition, share));
}

void CorrelationDiagramDragger::AimAtHand() {
    const glm::vec3 way = m_interactorTransform->Position() - m_startDragInteractorPosition;
    // Counted from the start of the drag, not from the last frame. From x = 0.1 with a limit of
    // 0.25, a pull of 0.3 wants 0.4 and gets 0.25; the hand must then come back by 0.15 before the
    // target moves again.
    const glm::vec3 wanted = m_startDragAnchorPosition + m_anchor->Parent()->DirectionToLocal(way);
    m_targetPosition = {Host::Clamp(wanted.x, m_minLimit.x, m_maxLimit.x),
                        Host::Clamp(wanted.y, m_minLimit.y, m_maxLimit.y), m_anchor->LocalPosition().z};
}

void DiagramBackgroundDragger::OnFrame() {
    m_bgTransform->SetLocalPosition({glm::vec2(m_anchorTransform->LocalPosition()), 0});
}

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
