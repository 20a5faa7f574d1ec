// Shows how much of a case or a sub quest the player has found out: as a percentage for the whole diagram, and as a
// radar chart with an axis for each subject of the middle ring.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/tweens/Tween.h"

#include <memory>
#include <vector>

namespace Host {
struct ITextTarget;
class Mesh;
class MeshVisual;
}  // namespace Host

namespace Fennic::Solvane::UI::CorrelationDiagram {

/// The radar chart, a triangle fan in the object's plane z = 0. Texture coordinates run from (0, 0) at the centre to
/// (1, 1) at each tip.
class RadarChart final : public Host::Component {
    HOST_TYPE(RadarChart, Host::Component, HOST_FIELD(m_radius), HOST_FIELD(m_innerRadius), HOST_FIELD(m_showDuration),
              HOST_FIELD(m_showEasing), HOST_FIELD(m_hideDuration), HOST_FIELD(m_hideEasing), HOST_FIELD(m_meshFilter),
              HOST_FIELD(m_checkRadarChart))

public:
    /// Takes a value from 0 to 1 for each axis, counter-clockwise from `angleOffset` degrees above the x axis.
    void UpdateSettings(std::vector<float> percentages, float angleOffset);

    /// Rebuilds the mesh. With fewer than three axes it stays as it is.
    void UpdateChart();

    /// The scale of the whole chart, from 0 (hidden) to 1.
    float Rate() const { return m_rate; }
    void SetRate(float rate);

    void ShowChart() { TweenRate(1, m_showDuration, m_showEasing); }
    void HideChart() { TweenRate(0, m_hideDuration, m_hideEasing); }
    void HideChartImmediate();

private:
    void TweenRate(float end, float seconds, Host::Ease ease);

    float m_radius = 0.2f;        // distance of a tip from the centre for the value 1
    float m_innerRadius = 0.05f;  // and for the value 0
    float m_showDuration = 0.3f;  // seconds
    Host::Ease m_showEasing = Host::Ease::OutQuad;
    float m_hideDuration = 0.2f;
    Host::Ease m_hideEasing = Host::Ease::InQuad;
    Host::Ref<Host::MeshVisual> m_meshFilter;
    bool m_checkRadarChart = false;  // has no effect

    float m_angleOffset = 0;
    std::vector<float> m_percentages;
    float m_rate = 0;
    Host::Tween m_tween;
    std::shared_ptr<Host::Mesh> m_mesh;
};

class ProbeLogProgress final : public Host::Component {
    HOST_TYPE(ProbeLogProgress, Host::Component, HOST_FIELD(m_radarChart), HOST_FIELD(m_percentText),
              HOST_FIELD(m_diagramProgressRoot))

public:
    /// Shows 0.25 as "25.0%".
    void UpdateDiagramProgress(float diagramProgress);
    void UpdateRadarChart(std::vector<float> subjectProgresses, float offset);

    void Show();
    void Hide();
    void HideImmediate();

private:
    Host::Ref<RadarChart> m_radarChart;
    Host::Ref<Host::ITextTarget> m_percentText;
    Host::Ref<Host::Transform> m_diagramProgressRoot;  // holds the percentage, but not the chart
};

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
