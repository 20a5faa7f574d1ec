/*
 * Draws a straight line between two transforms with either a solid or a dashed renderer, and
 * animates its width. Setup chooses the ends and the renderer, and FollowEnds places the two
 * points again in each frame. Show, Hide and OnEnabled share one tween, so the latest of them
 * decides the width.
 */
#include "game/memory_room/chart/DezuzadChapterLine.h"

#include "host/picture/visuals/LineVisual.h"

namespace Fennic::Solvane::MemoryRoom {
namespace {

void SetWidth(Host::LineVisual& line, float width) {
    line.SetStartWidth(width);
    line.SetEndWidth(width);
}

}  // namespace

void DezuzadChapterLine::Setup(Host::Ref<Host::Transform> from, Host::Ref<Host::Transform> to, bool useDashLine) {
    m_from = std::move(from);
    m_to = std::move(to);
    m_useDashLine = useDashLine;
    FollowEnds();
}

void DezuzadChapterLine::Show() {
    Self()->SetActive(true);
    // A line that was already active grows from its present width; one that was off has first been
    // set to 0 by OnEnabled.
    TweenWidth(m_lineWidth, m_showDuration);
}

void DezuzadChapterLine::Hide() {
    TweenWidth(LINE_WIDTH_WHEN_HIDE, m_hideDuration);
    Self()->SetActive(false);
}

float DezuzadChapterLine::SolidWidth() const {
    return m_solidLineRenderer->StartWidth();
}

void DezuzadChapterLine::SetSolidWidth(float width) {
    SetWidth(*m_solidLineRenderer, width);
}

float DezuzadChapterLine::DashedWidth() const {
    return m_dashedLineRenderer->StartWidth();
}

void DezuzadChapterLine::SetDashedWidth(float width) {
    SetWidth(*m_dashedLineRenderer, width);
}

void DezuzadChapterLine::OnEnabled() {
    FollowEnds();
    SetWidth(*Renderer(), 0);
    TweenWidth(m_lineWidth, m_showDuration);
}

const Host::Ref<Host::LineVisual>& DezuzadChapterLine::Renderer() const {
    return m_useDashLine ? m_dashedLineRenderer : m_solidLineRenderer;
}

void DezuzadChapterLine::FollowEnds() const {
    const bool hasEnds = m_from && m_to;
    // Both renderers are set each time, so a change of kind also switches the other one off, and a
    // missing end switches off both.
    m_solidLineRenderer->SetEnabled(hasEnds && !m_useDashLine);
    m_dashedLineRenderer->SetEnabled(hasEnds && m_useDashLine);
    if (hasEnds) {
        Host::LineVisual& line = *Renderer();
        line.SetIsInWorld(true);
        line.SetPointCount(2);
        line.SetPoint(0, m_from->Position());
        line.SetPoint(1, m_to->Position());
    }
}

void DezuzadChapterLine::TweenWidth(float width, float seconds) {
    // Two running tweens would both write the width.
    m_tween.Kill();
    m_tween = Host::Tween::To([this] { return Renderer()->StartWidth(); },
                              [this](float now) { SetWidth(*Renderer(), now); }, width, seconds)
                  .LinkTo(this);
}

}  // namespace Fennic::Solvane::MemoryRoom
