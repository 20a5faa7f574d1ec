// The line between two icons, in a diagram or on the map. It is wide while it is shown and thin while it is hidden, and
// is not drawn at all unless both its ends are active. What would run out of the diagram is cut off.
#pragma once

#include "host/frame/RunSlot.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

namespace Host {
class LineVisual;
}

namespace Fennic::Solvane::UI::CorrelationDiagram {

/// Follows its ends late in the frame, after the popups have moved.
class DiagramLine final : public Host::Component {
    HOST_TYPE(DiagramLine, Host::Component, HOST_FIELD(m_lineWidth), HOST_FIELD(m_lineWidthThin),
              HOST_FIELD(m_showDuration), HOST_FIELD(m_hideDuration), HOST_FIELD(m_lineRenderer), HOST_FIELD(m_parent),
              HOST_FIELD(m_child), HOST_OPERATION(Show), HOST_OPERATION(Hide), HOST_ORDER(10))

public:
    void Setup(Host::Ref<Host::Transform> parent, Host::Ref<Host::Transform> child);

    /// In metres.
    float Width() const;
    void SetWidth(float width);

    void Show();
    void Hide();

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateFrame() override { FollowEnds(); }

private:
    void FollowEnds();
    void ChangeWidth(float target, float seconds);

    float m_lineWidth = 0.003f;  // widths are in metres
    float m_lineWidthThin = 0.001f;
    float m_showDuration = 0.2f;  // durations are in seconds
    float m_hideDuration = 0.2f;
    Host::Ref<Host::LineVisual> m_lineRenderer;
    Host::Ref<Host::Transform> m_parent;
    Host::Ref<Host::Transform> m_child;
    Host::RunSlot m_changing;
};

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
