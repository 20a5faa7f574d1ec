/*
 * Builds a strip with two vertices per point, pushed apart at right angles to both the line and
 * the view. It depends on the eye, so UpdateShape builds it anew on each call, in world space
 * whichever space the points use. ShapeBounds works from the same points and widths but knows no
 * eye.
 */
#include "host/picture/visuals/LineVisual.h"

#include "host/base/Math.h"
#include "host/objects/Transform.h"
#include "host/picture/materials/StockMaterial.h"

namespace Host {
namespace {

// Returns a copy in which only the first or last key has a new value. With fewer than two keys
// there is no separate end to change, so a straight curve replaces it: a constant 0.01 with a new
// start of 0.03 runs from 0.03 to 0.01.
Curve WithEnd(const Curve& curve, bool isStart, float value) {
    std::vector<CurveKey> keys(curve.Keys().begin(), curve.Keys().end());
    if (keys.size() < 2) {
        const float all = curve.Evaluate(0);
        return isStart ? Curve::Straight(0, value, 1, all) : Curve::Straight(0, all, 1, value);
    }
    (isStart ? keys.front() : keys.back()).value = value;
    return Curve(std::move(keys));
}

}  // namespace

void LineVisual::SetStartWidth(float metres) {
    m_width = WithEnd(m_width, true, metres);
}

void LineVisual::SetEndWidth(float metres) {
    m_width = WithEnd(m_width, false, metres);
}

glm::vec3 LineVisual::PointInWorld(std::size_t index) const {
    return m_isInWorld ? m_points[index] : Place()->PointToWorld(m_points[index]);
}

const Geometry* LineVisual::UpdateShape(const glm::vec3& eye) {
    m_geometry.Clear();
    const std::size_t count = m_points.size();
    // Two points are the least that give a direction, and they keep the division by count - 1
    // below from dividing by 0.
    if (count < 2) {
        return nullptr;
    }
    glm::vec3 side(0);
    for (std::size_t i = 0; i < count; ++i) {
        const glm::vec3 point = PointInWorld(i);
        const glm::vec3 before = i > 0 ? PointInWorld(i - 1) : point;
        const glm::vec3 after = i + 1 < count ? PointInWorld(i + 1) : point;
        // An inner point takes its direction from both neighbours, so the strip turns evenly at
        // corners. At the ends the point itself stands in for the missing neighbour.
        const glm::vec3 across = Normalised(glm::cross(eye - point, after - before));
        side = across == glm::vec3(0) ? side : across;  // seen along its length, it keeps the last way
        const float along = static_cast<float>(i) / static_cast<float>(count - 1);
        const float half = m_width.Evaluate(along) * m_widthFactor / 2;
        m_geometry.AddToStrip({point - side * half, point + side * half}, along, ToBytes(m_colors.Evaluate(along)));
    }
    return &m_geometry;
}

Bounds LineVisual::ShapeBounds() const {
    Bounds bounds;
    float widest = 0;
    for (std::size_t i = 0; i < m_points.size(); ++i) {
        bounds.Include(PointInWorld(i));
        widest = std::max(widest, m_width.Evaluate(static_cast<float>(i) / static_cast<float>(m_points.size() - 1)));
    }
    // The strip can turn any way with the eye, so half the greatest width is added along all axes.
    const glm::vec3 half(widest * m_widthFactor / 2);
    return bounds.IsEmpty() ? Bounds::Around(Place()->Position(), {}) : Bounds{bounds.low - half, bounds.high + half};
}

Ref<Material> LineVisual::StockMaterial() const {
    return StockMaterialOf("Line");
}

}  // namespace Host
