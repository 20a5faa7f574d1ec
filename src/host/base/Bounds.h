// Rays, and axis-aligned boxes for the space that a thing takes up.
//
//     Host::Bounds all;                                  // empty
//     for (const auto& point : points) { all.Include(point); }
#pragma once

#include <glm/glm.hpp>

#include <limits>
#include <optional>

namespace Host {

struct Ray {
    glm::vec3 origin{0};
    glm::vec3 direction{0};

    glm::vec3 At(float distance) const { return origin + direction * distance; }

    /// Returns where the ray meets the plane through `point` with this normal. Nothing if it runs along the plane or
    /// away from it.
    std::optional<glm::vec3> MeetPlane(const glm::vec3& point, const glm::vec3& normal) const;
};

struct Bounds {
    glm::vec3 low{std::numeric_limits<float>::max()};
    glm::vec3 high{-std::numeric_limits<float>::max()};

    static Bounds Around(const glm::vec3& centre, const glm::vec3& size) {
        return {centre - size * 0.5f, centre + size * 0.5f};
    }

    /// Whether the box contains no point at all. The centre and size of an empty box are zero.
    bool IsEmpty() const { return glm::any(glm::greaterThan(low, high)); }
    glm::vec3 Centre() const { return (low + high) * 0.5f; }
    glm::vec3 Size() const { return glm::max(high - low, 0.0f); }

    bool Contains(const glm::vec3& point) const { return low == glm::min(low, point) && high == glm::max(high, point); }

    void Include(const glm::vec3& point) { Include({point, point}); }
    void Include(const Bounds& other) {
        low = glm::min(low, other.low);
        high = glm::max(high, other.high);
    }

    /// Returns the axis-aligned box around this box after it was transformed.
    Bounds Transformed(const glm::mat4& matrix) const;

    /// Returns how far along the ray the box begins, in lengths of the ray's direction: 0 from inside, nothing if the
    /// ray misses.
    std::optional<float> Enter(const Ray& ray) const;
};

}  // namespace Host
