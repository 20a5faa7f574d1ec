// Rays, and boxes along the world's axes: the space that a thing takes up.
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

    /// Where it meets the plane through `point` across `normal`; none when it runs beside it or away from it.
    std::optional<glm::vec3> MeetPlane(const glm::vec3& point, const glm::vec3& normal) const;
};

struct Bounds {
    glm::vec3 low{std::numeric_limits<float>::max()};
    glm::vec3 high{-std::numeric_limits<float>::max()};

    static Bounds Around(const glm::vec3& centre, const glm::vec3& size) {
        return {centre - size * 0.5f, centre + size * 0.5f};
    }

    /// Holds no point at all. Its centre and size are zero.
    bool IsEmpty() const { return glm::any(glm::greaterThan(low, high)); }
    glm::vec3 Centre() const { return (low + high) * 0.5f; }
    glm::vec3 Size() const { return glm::max(high - low, 0.0f); }

    bool Contains(const glm::vec3& point) const { return low == glm::min(low, point) && high == glm::max(high, point); }
    bool Meets(const Bounds& other) const {
        return glm::all(glm::lessThanEqual(low, other.high)) && glm::all(glm::lessThanEqual(other.low, high));
    }

    void Include(const glm::vec3& point) { Include({point, point}); }
    void Include(const Bounds& other) {
        low = glm::min(low, other.low);
        high = glm::max(high, other.high);
    }

    /// The box around what is left of this one after a turn, scale or move.
    Bounds Transformed(const glm::mat4& matrix) const;

    /// How far along the ray the box begins, in lengths of its direction; 0 from inside, none when it passes by.
    std::optional<float> Enter(const Ray& ray) const;
};

}  // namespace Host
