/*
 * Draws progress as a percentage text and as a radar chart whose mesh is computed here. The
 * display passes values and visibility on, while the chart keeps its last percentages, angle and
 * rate, and rebuilds the mesh when they change. Showing and hiding animate the rate, so each step
 * of that tween builds the mesh again.
 */
#include "game/investigation/probe_log/diagram/ProbeLogProgress.h"

#include "host/objects/SceneObject.h"
#include "host/picture/meshes/Mesh.h"
#include "host/picture/visuals/MeshVisual.h"
#include "host/services/ITextTarget.h"
#include "host/services/Localisation.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {

// ---- The chart ----

void RadarChart::UpdateSettings(std::vector<float> percentages, float angleOffset) {
    m_percentages = std::move(percentages);
    m_angleOffset = angleOffset;
    UpdateChart();
}

void RadarChart::UpdateChart() {
    const auto axes = static_cast<std::uint32_t>(m_percentages.size());
    if (axes < 3) {
        return;
    }
    const std::uint32_t degreesApart = 360 / axes;  // whole degrees: the last gap takes what is left over
    std::vector<glm::vec3> vertices{{0, 0, 0}};
    std::vector<glm::vec2> texCoords{{0, 0}};
    std::vector<std::uint32_t> triangles;
    for (std::uint32_t axis = 0; axis < axes; ++axis) {
        const float angle = glm::radians(m_angleOffset + static_cast<float>(axis * degreesApart));
        // With the default radii, the value 0.5 gives 0.125 at rate 1 and 0.0625 at rate 0.5. The
        // value 0 still reaches the inner radius.
        const float length = m_rate * glm::mix(m_innerRadius, m_radius, m_percentages[axis]);
        vertices.emplace_back(length * std::cos(angle), length * std::sin(angle), 0);
        texCoords.emplace_back(1, 1);
        // Vertex 0 is the centre, so an axis has the vertex after its own number. The modulo
        // closes the fan: the last of five axes gives 0, 1, 5.
        triangles.insert(triangles.end(), {0, (axis + 1) % axes + 1, axis + 1});
    }

    if (!m_mesh) {
        m_mesh = std::make_shared<Host::Mesh>();
    }
    // The mesh is reused, and the new chart may have fewer vertices than the old triangles refer
    // to.
    m_mesh->Clear();
    m_mesh->SetVertices(std::move(vertices));
    m_mesh->SetTexCoords(std::move(texCoords));
    m_mesh->SetTriangles(0, std::move(triangles));
    m_meshFilter->SetMesh(m_mesh);
}

void RadarChart::SetRate(float rate) {
    m_rate = rate;
    UpdateChart();
}

void RadarChart::TweenRate(float end, float seconds, Host::Ease ease) {
    // Two tweens would both write the rate. The new one starts from the current rate, so hiding a
    // half-shown chart shrinks it from there.
    m_tween.Kill();
    m_tween = Host::Tween::To([this] { return m_rate; }, [this](float rate) { SetRate(rate); }, end, seconds)
                  .Ease(ease)
                  .LinkTo(this);
}

void RadarChart::HideChartImmediate() {
    // A tween still running would overwrite the 0.
    m_tween.Kill();
    SetRate(0);
}

// ---- The display ----

void ProbeLogProgress::UpdateDiagramProgress(float diagramProgress) {
    m_percentText->SetText(Host::Localisation::OneDecimal(diagramProgress * 100) + '%');
}

void ProbeLogProgress::UpdateRadarChart(std::vector<float> subjectProgresses, float offset) {
    m_radarChart->UpdateSettings(std::move(subjectProgresses), offset);
}

void ProbeLogProgress::Show() {
    m_diagramProgressRoot->Self()->SetActive(true);
    m_radarChart->ShowChart();
}

void ProbeLogProgress::Hide() {
    // The percentage vanishes at once, while the chart shrinks over its hide duration.
    m_diagramProgressRoot->Self()->SetActive(false);
    m_radarChart->HideChart();
}

void ProbeLogProgress::HideImmediate() {
    m_diagramProgressRoot->Self()->SetActive(false);
    m_radarChart->HideChartImmediate();
}

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
