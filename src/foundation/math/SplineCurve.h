// A smooth curve through points. Its positions are found by their distance along the curve:
//
//     const SplineCurve curve(points, false);
//     const glm::vec3 halfway = curve.CalculatePosition(curve.Length / 2);
#pragma once

#include "host/objects/types/Type.h"

#include <glm/vec3.hpp>

#include <vector>

namespace Fennic {

namespace HermiteCurve {

/// Returns the point at `t`, from 0 to 1, of a curve from `p0` to `p1` with the tangents `v0` and `v1`.
glm::vec3 CalculatePosition(const glm::vec3& p0, const glm::vec3& p1, const glm::vec3& v0, const glm::vec3& v1,
                            float t);

/// Returns the approximate length of the curve, measured over `partition` straight pieces.
float CalculateLength(const glm::vec3& p0, const glm::vec3& p1, const glm::vec3& v0, const glm::vec3& v1,
                      int partition);

}  // namespace HermiteCurve

struct SplineCurve {
    HOST_TYPE(SplineCurve, void, HOST_FIELD(Points), HOST_FIELD(VectorLength), HOST_FIELD(Partition), HOST_FIELD(Loop),
              HOST_FIELD(Version), HOST_FIELD(Length), HOST_FIELD(m_partLengths))

    /// The version that new curves are stored with. A curve with any other version is built anew.
    static constexpr int CURRENT_VERSION = 1;
    static constexpr int DEFAULT_VERSION = 0;

    SplineCurve() = default;

    /// Builds a curve through `points`. For a closed curve, the last point has to be the same as the first.
    SplineCurve(std::vector<glm::vec3> points, bool isloop, float vectorLength = 0.5f, int partition = 5);

    const std::vector<float>& PartLengths() const { return m_partLengths; }

    /// Returns the point at `distance` along the curve; beyond an end, that end.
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
