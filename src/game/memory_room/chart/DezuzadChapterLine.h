// A line of the chart, solid or dashed. It follows the two transforms that it joins, and grows to its full width each
// time it is shown.
#pragma once

#include "game/memory_room/chart/DezuzadPool.h"
#include "host/tweens/Tween.h"

namespace Host {
class LineVisual;
}

namespace Fennic::Solvane::MemoryRoom {

class DezuzadChapterLine final : public PoolableComponent {
    HOST_TYPE(DezuzadChapterLine, PoolableComponent, HOST_FIELD(m_lineWidth), HOST_FIELD(m_showDuration),
              HOST_FIELD(m_hideDuration), HOST_FIELD(m_solidLineRenderer), HOST_FIELD(m_dashedLineRenderer))

public:
    static constexpr float LINE_WIDTH_WHEN_HIDE = 0;

    /// Sets the two ends that the line joins. It is not drawn while either of them is missing.
    void Setup(Host::Ref<Host::Transform> from, Host::Ref<Host::Transform> to, bool useDashLine);
    const Host::Ref<Host::Transform>& From() const { return m_from; }
    const Host::Ref<Host::Transform>& To() const { return m_to; }
    bool IsDashed() const { return m_useDashLine; }

    void Show();
    /// Switches the line off at once.
    void Hide();

    /// The current widths of the two kinds of line, in metres.
    float SolidWidth() const;
    void SetSolidWidth(float width);
    float DashedWidth() const;
    void SetDashedWidth(float width);

protected:
    void OnEnabled() override;
    void OnFrame() override { FollowEnds(); }

private:
    const Host::Ref<Host::LineVisual>& Renderer() const;
    void FollowEnds() const;
    void TweenWidth(float width, float seconds);

    float m_lineWidth = 0.005f;  // metres
    float m_showDuration = 0;    // seconds
    float m_hideDuration = 0;
    Host::Ref<Host::LineVisual> m_solidLineRenderer;
    Host::Ref<Host::LineVisual> m_dashedLineRenderer;

    Host::Ref<Host::Transform> m_from;
    Host::Ref<Host::Transform> m_to;
    bool m_useDashLine = false;
    Host::Tween m_tween;
};

class DezuzadChapterLinePool final : public DezuzadPool<DezuzadChapterLine> {
    HOST_TYPE(DezuzadChapterLinePool, DezuzadPool, HOST_FIELD(m_dezuzadChapterLine))

    const Host::Ref<DezuzadChapterLine>& Template() const override { return m_dezuzadChapterLine; }
    void HideNew(DezuzadChapterLine& line) const override { line.Hide(); }

    Host::Ref<DezuzadChapterLine> m_dezuzadChapterLine;
};

}  // namespace Fennic::Solvane::MemoryRoom
