/*
 * Moves, scales or turns an object by a weighted mix of other transforms. Enabling a constraint
 * enters it in the running ConstraintStep and disabling takes it out. Follow reduces the sources
 * to usable shares and hands them to the subclass's Apply, which computes a world-space result and
 * writes it to Place().
 */
#include "host/animation/Constraints.h"

#include "host/animation/ConstraintStep.h"
#include "host/base/Errors.h"
#include "host/base/Log.h"
#include "host/base/Math.h"
#include "host/base/Scratch.h"

namespace Host {
namespace {

template <class List>
auto& At(List& list, int index) {
    if (index < 0 || index >= static_cast<int>(list.size())) {
        throw ArgumentOutOfRangeException("index", index);
    }
    return list[index];
}

/// Offsets are zero until they are written.
glm::vec3 OffsetAt(const std::vector<glm::vec3>& offsets, int source) {
    return source < static_cast<int>(offsets.size()) ? offsets[source] : glm::vec3(0);
}

void SetOffsetAt(std::vector<glm::vec3>& offsets, int source, const glm::vec3& offset) {
    // Grows the list when needed and never shrinks it. Writing source 2 into an empty list makes
    // three entries, and the first two read as no offset.
    offsets.resize(std::max<std::size_t>(offsets.size(), source + 1));
    offsets[source] = offset;
}

}  // namespace

const ConstraintSource& Constraint::Source(int index) const {
    return At(m_sources, index);
}

void Constraint::SetSource(int index, const ConstraintSource& source) {
    At(m_sources, index) = source;
}

int Constraint::AddSource(const ConstraintSource& source) {
    m_sources.push_back(source);
    return SourceCount() - 1;
}

void Constraint::OnEnabled() {
    ConstraintStep::Running().Add(*this);
}

void Constraint::OnDisabled() {
    ConstraintStep::Running().Remove(*this);
}

void Constraint::Follow() {
    if (!m_isActive) {
        return;
    }
    ScratchList<Share> shares;
    float sum = 0;
    for (int i = 0; i < SourceCount(); ++i) {
        const Transform* const place = m_sources[i].transform.Get();
        // Leaving out weights of zero or less keeps `sum` above zero whenever a share exists, so
        // the division below is defined.
        if (!place || m_sources[i].weight <= 0) {
            continue;
        }
        // Following something that moves along with this object would shift it further in every
        // frame. The flag limits the message to one for each constraint, not one for each frame.
        if (place->IsBelow(*Place())) {
            if (!std::exchange(m_hasLoggedLoop, true)) {
                Log::Error(fmt::format("It cannot follow \"{}\", which hangs on itself.", place->ObjectName()), this);
            }
            continue;
        }
        shares.push_back({i, place, m_sources[i].weight});
        sum += m_sources[i].weight;
    }
    // Weights 1 and 3 become parts 0.25 and 0.75. A skipped source does not count, so the
    // remaining ones still add up to 1.
    for (Share& share : shares) {
        share.part /= sum;
    }
    if (!shares.empty()) {
        Apply(shares);
    }
}

glm::vec3 FollowConstraint::PositionOffset(int source) const {
    return OffsetAt(m_positionOffsets, source);
}

void FollowConstraint::SetPositionOffset(int source, const glm::vec3& offset) {
    SetOffsetAt(m_positionOffsets, source, offset);
}

glm::vec3 FollowConstraint::RotationOffset(int source) const {
    return OffsetAt(m_rotationOffsets, source);
}

void FollowConstraint::SetRotationOffset(int source, const glm::vec3& offset) {
    SetOffsetAt(m_rotationOffsets, source, offset);
}

void FollowConstraint::Apply(const std::vector<Share>& sources) {
    glm::vec3 position(0);
    glm::quat rotation = NoRotation;
    float sum = 0;
    for (const Share& share : sources) {
        sum += share.part;
        position += share.place->PointToWorld(PositionOffset(share.index)) * share.part;
        // Blends in one source at a time, each by its part of the sum so far. Three equal sources
        // use the factors 1, 1/2 and 1/3; the first factor is always 1, so the starting rotation
        // leaves no trace.
        rotation =
            Slerp(rotation, share.place->Rotation() * EulerRotation(RotationOffset(share.index)), share.part / sum);
    }
    Place()->SetPose({position, rotation});
}

void SizeConstraint::Apply(const std::vector<Share>& sources) {
    glm::vec3 size(0);
    for (const Share& share : sources) {
        size += share.place->WorldScale() * share.part;
    }
    const auto above = Place()->Parent();
    const glm::vec3 around = above ? above->WorldScale() : glm::vec3(1);
    for (int axis = 0; axis < 3; ++axis) {
        // Converts the wanted world scale to a local one: 6 under a parent scaled by 2 gives 3. A
        // parent axis of zero would mean dividing by zero, so that axis becomes 0.
        size[axis] = around[axis] == 0 ? 0 : size[axis] / around[axis];
    }
    Place()->SetLocalScale(size);
}

void LookConstraint::Apply(const std::vector<Share>& sources) {
    glm::vec3 point(0);
    for (const Share& share : sources) {
        point += share.place->Position() * share.part;
    }
    // When the mixed point gives no direction, the object keeps its present rotation.
    if (const glm::vec3 way = Normalised(point - Place()->Position()); way != glm::vec3(0)) {
        Place()->SetRotation(LookRotation(way));
    }
}

}  // namespace Host
