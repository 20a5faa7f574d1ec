// Draws a line through a list of points, as a strip that faces the camera:
//
//     line->SetPoints({hand, hand + aim * 4.0f});
//     line->SetWidth(Host::Curve::Straight(0, 0.01f, 1, 0.02f));
//
// Widths and colours are evaluated from 0 at the first point to 1 at the last, with equal steps between points.
#pragma once

#include "host/animation/clips/Curve.h"
#include "host/animation/clips/Gradient.h"
#include "host/picture/visuals/Visual.h"

namespace Host {

class LineVisual : public Visual {
    HOST_TYPE(LineVisual, Visual, HOST_FIELD(m_points), HOST_FIELD(m_isInWorld), HOST_FIELD(m_width),
              HOST_FIELD(m_widthFactor), HOST_FIELD(m_colors))

public:
    const std::vector<glm::vec3>& Points() const { return m_points; }
    void SetPoints(std::vector<glm::vec3> points) { m_points = std::move(points); }
    int PointCount() const { return static_cast<int>(m_points.size()); }
    void SetPointCount(int count) { m_points.resize(static_cast<std::size_t>(count)); }
    void SetPoint(int index, const glm::vec3& point) { m_points.at(static_cast<std::size_t>(index)) = point; }

    /// Whether the points are in world space. If not, they are in the local space of the object. Off by default.
    void SetIsInWorld(bool isInWorld) { m_isInWorld = isInWorld; }

    /// The width along the line, in metres. It is multiplied by the width factor.
    const Curve& Width() const { return m_width; }
    void SetWidth(Curve width) { m_width = std::move(width); }

    /// The widths at both ends, without the factor.
    float StartWidth() const { return m_width.Evaluate(0); }
    float EndWidth() const { return m_width.Evaluate(1); }
    void SetStartWidth(float metres);
    void SetEndWidth(float metres);

    const Gradient& Colors() const { return m_colors; }
    void SetColors(Gradient colors) { m_colors = std::move(colors); }

    /// Replaces the colour keys. Allocates nothing, as long as there are no more keys than before.
    void RewriteColors(std::span<const Gradient::ColorKey> colors, std::span<const Gradient::AlphaKey> alphas) {
        m_colors.RewriteKeys(colors, alphas);
    }

protected:
    const Geometry* UpdateShape(const glm::vec3& eye) override;
    Bounds ShapeBounds() const override;
    glm::mat4 Standing() const override { return glm::mat4(1); }
    Ref<Material> StockMaterial() const override;

private:
    glm::vec3 PointInWorld(std::size_t index) const;

    std::vector<glm::vec3> m_points;
    bool m_isInWorld = false;
    Curve m_width = Curve::Straight(0, 0.01f, 1, 0.01f);
    float m_widthFactor = 1;
    Gradient m_colors;

    Geometry m_geometry;
};

}  // namespace Host
