/*
 * Computes one step of a flock in three jobs that share a `Context`. `InitializeJob` writes the
 * flock's means and the neighbour grid, `MainProcessJob` reads them to steer and move single
 * boids, and `CullingJob` gathers the visible ones. Steering is a sum of pushes on a working
 * velocity, in a fixed order: separation, cohesion, alignment, feeds, and last the speed limits.
 */
#include "effects/boids/BoidsJob.h"

#include "host/base/Math.h"

namespace Fennic::Solvane::Boids::BoidsJob {
namespace {

/// Lengths below this have no direction.
constexpr float Tiny = 0.001f;

/// The radius within which neighbours matter to any rule.
float Reach(const Param& param) {
    return std::max({param.LeaveDistance, param.UnionDistance, param.SyncDistance, 0.0f});
}

/// How much of a rule's power acts at a distance.
float Share(float distance, float radius, float exponent) {
    // Grows from 0 at the centre to 1 at the radius for a positive exponent: distance 0.5, radius
    // 2 and exponent 2 give 0.25 squared, or 0.0625. A negative exponent acts most strongly close
    // by: -1 gives 4 there.
    return static_cast<float>(std::pow(double{Saturate(distance / radius)}, double{exponent}));
}

/// The part of `vector` that is perpendicular to the unit vector `normal`.
glm::vec3 CalcWallvector(const glm::vec3& vector, const glm::vec3& normal) {
    return vector - normal * glm::dot(vector, normal);
}

struct Mean {
    void Add(const glm::vec3& value) {
        sum += value;
        ++count;
    }
    glm::vec3 Or(const glm::vec3& fallback) const { return count > 0 ? sum / static_cast<float>(count) : fallback; }

    glm::vec3 sum{0};
    int count = 0;
};

/// Works out the new velocity of one boid.
class Steering {
public:
    Steering(const Context& context, const glm::vec3& position, const glm::vec3& velocity)
        : m_context(context), m_param(context.Param), m_position(position), m_start(velocity), m_velocity(velocity) {}

    glm::vec3 Steer() {
        // Must run first, because it fills the two means used below. A boid without neighbours in
        // range falls back on the centre and average velocity of the whole flock.
        MeetNeighbours();
        TurnTowards(m_wayToUnion.Or(m_context.Center - m_position));
        Push((m_syncVelocity.Or(m_context.AverageVelocity) - m_velocity) * m_param.SyncPower);
        for (const Feed& feed : m_context.FeedList) {
            Obey(feed);
        }
        return Clamped();
    }

private:
    void Push(const glm::vec3& push) {
        // A push that isn't finite leaves the velocity as the earlier pushes made it.
        if (const glm::vec3 pushed = m_velocity + push * m_context.TimeRate; IsFinite(pushed)) {
            m_velocity = pushed;
        }
    }

    /// Keeps apart from the nearest, and gathers what cohesion and alignment need. Summing the ways to the neighbours
    /// instead of their positions stays exact far from the origin.
    void MeetNeighbours() {
        const float squaredReach = Reach(m_param) * Reach(m_param);
        m_context.Grid.ForEachNear(m_position, [&](const NeighbourGrid::Member& other) {
            const glm::vec3 way = other.position - m_position;
            const float squared = glm::dot(way, way);
            // The lower bound skips the boid itself, if the grid reports it, and neighbours at the
            // same spot, for which `way` has no direction.
            if (squared > squaredReach || squared < Tiny * Tiny) {
                return;
            }
            const float distance = std::sqrt(squared);
            if (distance < m_param.LeaveDistance) {
                const float share = Share(distance, m_param.LeaveDistance, m_param.LeaveRatePow);
                Push(-way / distance * share * m_param.LeavePower);
            }
            if (distance < m_param.UnionDistance) {
                m_wayToUnion.Add(way);
            }
            if (distance < m_param.SyncDistance) {
                m_syncVelocity.Add(other.velocity);
            }
        });
    }

    /// Cohesion pushes only across the heading, so it neither speeds the boid up nor brakes it.
    void TurnTowards(const glm::vec3& way) {
        const float distance = glm::length(way);
        // The second test is on the squared speed, so cohesion needs a speed above about 0.032.
        // Slower boids have no reliable heading.
        if (distance >= Tiny && glm::dot(m_start, m_start) > Tiny) {
            const float share = Share(distance, m_param.UnionDistance, m_param.UnionRatePow);
            Push(CalcWallvector(way / distance, glm::normalize(m_start)) * share * m_param.UnionPower);
        }
    }

    void Obey(const Feed& feed) {
        const glm::vec3 away = m_position - feed.Position;
        const float distance = glm::length(away);
        // Feeds act in a ring between the two distances. With `FieldDistance` 20, `Power` -2 and
        // `PowerPower` 1, a boid 5 away gets a share of 0.25 and a push of -0.5, which is towards
        // the feed.
        if (distance <= std::max(feed.MinFieldDistance, Tiny) || distance >= feed.FieldDistance) {
            return;
        }
        glm::vec3 direction = away / distance;
        if (feed.VectorType == FeedVectorType::Side) {
            const glm::vec3 heading = Host::Normalised(m_start);
            // A boid without a heading has no sideways direction, so the push becomes zero.
            direction = heading == glm::vec3(0) ? heading : Host::Normalised(CalcWallvector(direction, heading));
        }
        Push(direction * feed.Power * Share(distance, feed.FieldDistance, feed.PowerPower));
    }

    glm::vec3 Clamped() const {
        const float speed = glm::length(m_velocity);
        // `MinSpeed` is applied last and wins if the limits cross. With limits 1 and 3, a speed of
        // 5 is scaled to 3. A boid that practically stands still isn't raised to the minimum,
        // having no direction to scale.
        const float allowed = std::max(std::min(speed, m_param.MaxSpeed), m_param.MinSpeed);
        return speed > Tiny ? m_velocity / speed * allowed : m_velocity;
    }

    const Context& m_context;
    const Param& m_param;
    const glm::vec3 m_position;
    const glm::vec3 m_start;  // the velocity before this step
    glm::vec3 m_velocity;
    Mean m_wayToUnion;
    Mean m_syncVelocity;
};

}  // namespace

void InitializeJob::Run() const {
    // Summed in double precision, so that large flocks far from the origin don't lose digits. The
    // caller guarantees at least one boid.
    glm::dvec3 positionSum(0);
    glm::dvec3 velocitySum(0);
    for (std::size_t i = 0; i < boids.size(); ++i) {
        positionSum += positions[i];
        velocitySum += boids[i].Velocity;
    }
    context->Center = positionSum / static_cast<double>(boids.size());
    context->AverageVelocity = velocitySum / static_cast<double>(boids.size());
    context->Grid.Build(positions, boids, context->NearStart, Reach(context->Param));
}

void MainProcessJob::Run(std::size_t index) const {
    glm::vec3 position = previousPositions[index];
    Boid boid = previousBoids[index];
    boid.UpdateStamina(context->DeltaTime, context->Param);
    // The other half keeps its velocity this time, but still moves, turns and is view-tested
    // below.
    if (index % 2 == context->NearStart) {
        boid.Velocity = Steering(*context, position, boid.Velocity).Steer();
    }

    // Stamina scales the distance covered, not the stored velocity, so tiredness doesn't build up
    // in the steering.
    const glm::vec3 step = boid.Velocity * context->DeltaTime * boid.StaminaValue * boid.LongStaminaValue;
    if (IsFinite(position + step)) {
        position += step;
    }
    // Below a speed of 0.01 the old rotation is kept, as the direction would be unsteady.
    if (glm::dot(boid.Velocity, boid.Velocity) >= 0.0001f) {
        boid.Rotation = Host::LookRotation(boid.Velocity);
    }

    boid.Drawable = context->Culling.Sees(position);
    if (boid.Drawable) {
        matrices[index] = PlaceOf(position, boid.Rotation, glm::vec3(context->Scale));
    }
    // Writes go to this boid's own index, which lets batches run in parallel without locks.
    nextPositions[index] = position;
    nextBoids[index] = boid;
}

void CullingJob::Run() const {
    std::size_t count = 0;
    // Keeps the flock's order and closes the gaps: if boids 0 and 2 of three are visible, they
    // land in places 0 and 1 and the count is 2.
    for (std::size_t i = 0; i < boids.size(); ++i) {
        if (boids[i].Drawable) {
            packedMatrices[count] = matrices[i];
            packedTimeOffsets[count] = boids[i].TimeOffset;
            ++count;
        }
    }
    *packedCount = count;
}

}  // namespace Fennic::Solvane::Boids::BoidsJob
