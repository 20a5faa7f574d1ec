/*
 * Once enabled, the line sets up its two world-space points and widens from nothing. On each late
 * frame it reads the positions of its ends, decides whether it can be drawn, and lays its points
 * anew if they have moved enough. Width changes run separately from this, so a line can widen
 * while its ends move.
 */
#include "game/investigation/probe_log/diagram/DiagramLine.h"

#include "foundation/animation/EaseFunction.h"
#include "game/investigation/probe_log/popup/PopupIconMover.h"
#include "host/frame/EachFrameFor.h"
#include "host/objects/SceneObject.h"
#include "host/picture/visuals/LineVisual.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {
namespace {

constexpr float LeastMove = 0.001f;  // metres by which an end must move before the line is laid anew

bool IsActive(const Host::Ref<Host::Transform>& end) {
    return end && end->Self()->IsActiveInHierarchy();
}

}  // namespace

void DiagramLine::Setup(Host::Ref<Host::Transform> parent, Host::Ref<Host::Transform> child) {
    m_parent = std::move(parent);
    m_child = std::move(child);
}

void DiagramLine::OnEnabled() {
    m_lineRenderer->SetIsInWorld(true);
    m_lineRenderer->SetPointCount(2);
    // `ChangeWidth` starts from the present width, so without this a line enabled again would
    // begin at its old one.
    SetWidth(0);
    FollowEnds();
    Show();
}

void DiagramLine::OnDisabled() {
    m_lineRenderer->SetEnabled(false);
    Hide();
}

void DiagramLine::FollowEnds() {
    const bool wasDrawn = m_lineRenderer->IsEnabled();
    glm::vec3 start{0};
    glm::vec3 end{0};
    bool isDrawn = IsActive(m_parent) && IsActive(m_child);
    if (isDrawn) {
        start = m_parent->Position();
        end = m_child->Position();
        // The icon switcher above the child, if there is one, has the last word on whether the
        // line is drawn. Without one, the line runs from end to end.
        const auto edge = m_child->Self()->GetAbove<PopupIconSwitcher>();
        isDrawn = !edge || edge->Clip(start, end);
    }
    m_lineRenderer->SetEnabled(isDrawn);
    if (!isDrawn) {
        return;
    }
    const std::vector<glm::vec3>& points = m_lineRenderer->Points();
    // Compared with the points last laid, not with the last frame, so slow moves add up: at 0.0004
    // a frame, the third frame reaches 0.0012 and lays the line. A line that was not drawn may
    // hold old points and is laid in any case.
    if (!wasDrawn || glm::distance(points[0], start) >= LeastMove || glm::distance(points[1], end) >= LeastMove) {
        m_lineRenderer->SetPoint(0, start);
        m_lineRenderer->SetPoint(1, end);
    }
}

float DiagramLine::Width() const {
    return m_lineRenderer->StartWidth();
}

void DiagramLine::SetWidth(float width) {
    m_lineRenderer->SetStartWidth(width);
    m_lineRenderer->SetEndWidth(width);
}

void DiagramLine::Show() {
    ChangeWidth(m_lineWidth, m_showDuration);
}

void DiagramLine::Hide() {
    ChangeWidth(m_lineWidthThin, m_hideDuration);
}

void DiagramLine::ChangeWidth(float target, float seconds) {
    // The starting width is captured once, at the call. From 0 to 0.003, the ease has reached
    // 0.00225 at half the time.
    const auto show = [this, start = Width(), target](float progress) {
        SetWidth(EaseFunction::Evaluate(EaseFunction::Types::OutQuad, start, target, progress));
    };
    Host::EachFrameFor(seconds, show, m_changing.Start(Lifetime()).Token()).Forget();
}

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
