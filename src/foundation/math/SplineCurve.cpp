/*
 * Joins points with cubic pieces and finds positions by their distance along them. The constructor
 * measures each piece once and keeps the lengths and their sum. CalculatePosition walks these
 * lengths to find the right piece, then works out its tangents again from the neighbouring points.
 * The stored lengths thus belong to the points, tangent length and partition they were measured
 * with.
 */
#include "foundation/math/SplineCurve.h"

#include "host/base/Math.h"

#include <numeric>

namespace Fennic {
namespace {

/// Along the line that halves the corner at `point`.
glm::vec3 Through(const glm::vec3& before, const glm::vec3& point, const glm::vec3& after) {
    // Both directions are normalised first, so a distant neighbour pulls no harder than a near
    // one. For (0, 0, 0), (1, 0, 0) and (1, 1, 0) the result points along (1, 1, 0).
    return Host::Normalised(Host::Normalised(after - point) - Host::Normalised(before - point));
}

}  // namespace

glm::vec3 HermiteCurve::CalculatePosition(const glm::vec3& p0, const glm::vec3& p1, const glm::vec3& v0,
                                          const glm::vec3& v1, float t) {
    return p0 + v0 * t + (3.0f * (p1 - p0) - 2.0f * v0 - v1) * (t * t) + (2.0f * (p0 - p1) + v0 + v1) * (t * t * t);
}

float HermiteCurve::CalculateLength(const glm::vec3& p0, const glm::vec3& p1, const glm::vec3& v0, const glm::vec3& v1,
                                    int partition) {
    float length = 0;
    glm::vec3 last = p0;
    // The straight pieces cut corners, so a higher partition comes closer to the true length. A
    // partition of 0 gives a length of 0.
    for (int i = 1; i <= partition; ++i) {
        const glm::vec3 next =
            CalculatePosition(p0, p1, v0, v1, 1.0f / static_cast<float>(partition) * static_cast<float>(i));
        length += glm::distance(last, next);
        last = next;
    }
    return length;
}

SplineCurve::SplineCurve(std::vector<glm::vec3> points, bool isloop, float vectorLength, int partition)
    : Points(std::move(points)), VectorLength(vectorLength), Partition(partition), Version(CURRENT_VERSION) {
    CalculateLength();  // with the tangents of an open curve, as all stored lengths are
    Loop = isloop;
}

void SplineCurve::CalculateLength() {
    m_partLengths.clear();
    // Adding to `i` instead of subtracting from the unsigned size keeps an empty list from
    // wrapping round.
    for (std::size_t i = 0; i + 1 < Points.size(); ++i) {
        m_partLengths.push_back(
            HermiteCurve::CalculateLength(Points[i], Points[i + 1], CalculateV0(i), CalculateV1(i), Partition));
    }
    Length = std::accumulate(m_partLengths.begin(), m_partLengths.end(), 0.0f);
}

glm::vec3 SplineCurve::CalculateV0(std::size_t i) const {
    if (i == 0 && !Loop) {
        return VectorLength * Host::Normalised(Points[1] - Points[0]);
    }
    // A closed curve repeats its first point at the end. With A, B, C, A, the point before the
    // first is therefore C, at size - 2.
    return VectorLength * Through(Points[i == 0 ? Points.size() - 2 : i - 1], Points[i], Points[i + 1]);
}

glm::vec3 SplineCurve::CalculateV1(std::size_t i) const {
    const bool isLast = i + 2 == Points.size();
    if (isLast && !Loop) {
        return VectorLength * Host::Normalised(Points[i + 1] - Points[i]);
    }
    // This equals `CalculateV0(i + 1)` at an inner point, so neighbouring pieces meet without a
    // kink.
    return VectorLength * Through(Points[i], Points[i + 1], Points[isLast ? 1 : i + 2]);
}

glm::vec3 SplineCurve::CalculatePosition(float distance) const {
    if (Points.empty()) {
        return glm::vec3(0);
    }
    if (distance <= 0) {
        return Points.front();
    }
    float before = 0;
    for (std::size_t i = 0; distance < Length && i < m_partLengths.size(); ++i) {
        // With lengths 2 and 3, a distance of 3.5 falls into the second piece at 1.5 / 3 = 0.5. A
        // piece of length 0 is never chosen, because the distance is already greater than
        // `before`, so nothing is divided by 0.
        if (distance <= before + m_partLengths[i]) {
            return HermiteCurve::CalculatePosition(Points[i], Points[i + 1], CalculateV0(i), CalculateV1(i),
                                                   (distance - before) / m_partLengths[i]);
        }
        before += m_partLengths[i];
    }
    return Points.back();
}

}  // namespace Fennic
