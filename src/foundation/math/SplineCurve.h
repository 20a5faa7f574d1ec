// A smooth curve through points, measured along its way:
//
//     const SplineCurve curve(points, false);
//     const glm::vec3 halfway = curve.CalculatePosition(curve.Length / 2);
#pragma once

#include "host/objects/types/Type.h"

#include <glm/vec3.hpp>

#include <vector>

namespace Fennic {

namespace HermiteCurve {

/// From `p0` to `p1`, setting off by `v0` and arriving by `v1`; `t` from 0 to 1.
glm::vec3 CalculatePosition(const glm::vec3& p0, const glm::vec3& p1, const glm::vec3& v0, const glm::vec3& v1,
                            float t);

/// Measured over so many straight pieces.
float CalculateLength(const glm::vec3& p0, const glm::vec3& p1, const glm::vec3& v0, const glm::vec3& v1,
                      int partition);

}  // namespace HermiteCurve

struct SplineCurve {
    HOST_TYPE(SplineCurve, void, HOST_FIELD(Points), HOST_FIELD(VectorLength), HOST_FIELD(Partition), HOST_FIELD(Loop),
              HOST_FIELD(Version), HOST_FIELD(Length), HOST_FIELD(m_partLengths))

    /// What a curve of today is stored as. Any other is built anew.
    static constexpr int CURRENT_VERSION = 1;
    static constexpr int DEFAULT_VERSION = 0;

    SplineCurve() = default;

    /// A closed curve gets its first point once more at the end.
    SplineCurve(std::vector<glm::vec3> points, bool isloop, float vectorLength = 0.5f, int partition = 5);

    const std::vector<float>& PartLengths() const { return m_partLengths; }

    /// So far along the curve; beyond an end it is that end.
    glm::vec3 CalculatePosition(float distance) const;

    std::vector<glm::vec3> Points;
    float VectorLength = 0.5f;  // of the tangents: how widely it swings through its points
    int Partition = 5;
    bool Loop = false;
    int Version = DEFAULT_VERSION;
    float Length = 0;

private:
    void CalculateLength();
    glm::vec3 CalculateV0(std::size_t i) const;
    glm::vec3 CalculateV1(std::size_t i) const;

    std::vector<float> m_partLengths;  // from each point to the next
};

}  // namespace Fennic
