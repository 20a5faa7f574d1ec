#include "host/physics/CapsuleMover.h"

#include "host/base/Math.h"
#include "host/objects/Transform.h"
#include "host/physics/ColliderTree.h"
#include "host/physics/PhysicsWorld.h"

#include <BulletCollision/CollisionShapes/btCapsuleShape.h>

namespace Host {
namespace {

using Physics::PlacedCollider;
using Physics::SurfaceHit;

constexpr float Clearance = 0.002f;  // the outermost part of the skin, into which nothing ever comes

const btVector3 Up(0, 1, 0);
const btVector3 Level(1, 0, 1);

/// One move of a figure wrapped in its skin, so that what stops the skin stays its width away.
class Walk {
public:
    Walk(const PlacedCollider& figure, float skinWidth, float slopeLimit, float stepHeight)
        : m_figure(figure),
          m_shape(ShapeOf(figure).getRadius() + skinWidth - Clearance, 2 * ShapeOf(figure).getHalfHeight()),
          m_at(btQuaternion::getIdentity(), figure.pose.getOrigin()),
          m_flattest(std::cos(glm::radians(slopeLimit))),
          m_stepHeight(stepHeight) {}

    glm::vec3 Moved() const { return Physics::FromBullet(m_at.getOrigin() - m_figure.pose.getOrigin()); }

    /// Out of everything that it overlaps.
    void GetFree();

    /// Along walls, up and down slopes, and over steps.
    void GoLevel(const btVector3& way);

    void GoVertically(float height);
    bool StandsOnGround() const;

private:
    static const btCapsuleShape& ShapeOf(const PlacedCollider& figure) {
        return static_cast<const btCapsuleShape&>(*figure.shape);
    }

    template <class Visit>
    void ForEachNear(const btVector3& way, const Visit& visit) const;
    std::optional<SurfaceHit> Cast(const btVector3& direction, float length) const;
    std::optional<SurfaceHit> Advance(const btVector3& way);
    void Slide(btVector3 way, bool climbsSlopes);
    bool GoOverStep(const btVector3& way);
    bool IsFlat(const btVector3& normal) const { return normal.y() >= m_flattest; }
    bool IsFooting(const SurfaceHit& hit) const;

    const PlacedCollider& m_figure;
    btCapsuleShape m_shape;
    btTransform m_at;
    float m_flattest;  // whose normal points upwards less than this is a wall
    float m_stepHeight;
};

/// Calls `visit(solid)` for all that could stop the figure on a way.
template <class Visit>
void Walk::ForEachNear(const btVector3& way, const Visit& visit) const {
    btVector3 low;
    btVector3 high;
    m_shape.getAabb(m_at, low, high);
    const btVector3 border(Clearance, Clearance, Clearance);
    btVector3 wayLow = way;
    btVector3 wayHigh = way;
    wayLow.setMin({0, 0, 0});
    wayHigh.setMax({0, 0, 0});
    PhysicsWorld& world = PhysicsWorld::Running();
    const Transform& own = *m_figure.owner.Place();
    world.Colliders().ForEachIn(low + wayLow - border, high + wayHigh + border, [&](const PlacedCollider& other) {
        if (!other.isTrigger && world.MayTouch(m_figure, other) && !other.owner.Place()->IsBelow(own)) {
            visit(other.Solid());
        }
    });
}

std::optional<SurfaceHit> Walk::Cast(const btVector3& direction, float length) const {
    std::optional<SurfaceHit> nearest;
    ForEachNear(direction * length, [&](const Physics::Solid& solid) {
        if (const auto hit = CastShape(m_shape, m_at, direction, nearest ? nearest->distance : length, solid)) {
            nearest = hit;
        }
    });
    return nearest;
}

/// Goes on until something comes as near as the clearance. Returns what it was.
std::optional<SurfaceHit> Walk::Advance(const btVector3& way) {
    constexpr float LongestBrake = 10 * Clearance;  // for what is approached at a flat angle
    const float length = way.length();
    if (length < 1e-6f) {
        return {};
    }
    const btVector3 direction = way / length;
    const auto hit = Cast(direction, length + LongestBrake);
    const float freeLength = hit ? hit->distance + Clearance / hit->normal.dot(direction) : length;
    m_at.getOrigin() += direction * std::clamp(freeLength, 0.0f, length);
    return freeLength < length ? hit : std::nullopt;
}

void Walk::GetFree() {
    for (int round = 0; round < 4; ++round) {
        bool isFree = true;
        ForEachNear({0, 0, 0}, [&](const Physics::Solid& solid) {
            const btVector3 wayOut = WayOut(m_shape, m_at, solid, Clearance);
            m_at.getOrigin() += wayOut;
            isFree = isFree && wayOut.length2() < Clearance * Clearance;
        });
        if (isFree) {
            return;
        }
    }
}

void Walk::Slide(btVector3 way, bool climbsSlopes) {
    const btVector3 wanted = way;
    btVector3 wallBefore(0, 0, 0);
    for (int round = 0; round < 4; ++round) {
        const btVector3 from = m_at.getOrigin();
        const auto hit = Advance(way);
        if (!hit) {
            return;
        }
        btVector3 wall = climbsSlopes && IsFlat(hit->normal) ? hit->normal : hit->normal * Level;
        if (wall.fuzzyZero()) {
            return;
        }
        wall.normalize();
        way -= m_at.getOrigin() - from;
        way -= wall * way.dot(wall);
        if (way.dot(wallBefore) < 0) {  // in the corner between two walls only the edge between them is left
            const btVector3 edge = wall.cross(wallBefore);
            way = edge.fuzzyZero() ? btVector3(0, 0, 0) : edge * (edge.dot(way) / edge.length2());
        }
        if (way.dot(wanted) <= 0) {  // what is left leads out of a corner, and the next move would lead back into it
            return;
        }
        wallBefore = wall;
    }
}

void Walk::GoLevel(const btVector3& way) {
    constexpr float Noticeable = 1e-4f;
    const btVector3 from = m_at.getOrigin();
    const auto progress = [&] { return (m_at.getOrigin() - from).dot(way) / way.length(); };
    if (way.length() < Noticeable) {
        return;
    }
    Slide(way, true);
    const btVector3 reached = m_at.getOrigin();
    const float progressBelow = progress();
    if (progressBelow > way.length() - Noticeable) {
        return;
    }
    m_at.setOrigin(from);
    if (!GoOverStep(way) || progress() < progressBelow + Noticeable) {
        m_at.setOrigin(reached);
    }
}

/// Up, forward and down again, onto something that is not too high.
bool Walk::GoOverStep(const btVector3& way) {
    const float feet = m_at.getOrigin().y() - m_shape.getHalfHeight() - m_shape.getRadius() - Clearance;
    const float height = m_at.getOrigin().y();
    Advance(Up * m_stepHeight);
    Slide(way, false);
    const auto landing = Advance(Up * (height - m_at.getOrigin().y()));
    return landing && landing->point.y() < feet + m_stepHeight + Clearance && IsFooting(*landing);
}

void Walk::GoVertically(float height) {
    const btVector3 from = m_at.getOrigin();
    const auto hit = Advance(Up * height);
    if (hit && height < 0 && !IsFooting(*hit)) {
        const btVector3 rest = from + Up * height - m_at.getOrigin();
        Advance(rest - hit->normal * rest.dot(hit->normal));
    }
}

bool Walk::StandsOnGround() const {
    constexpr float Reach = 0.01f;
    const auto ground = Cast(-Up, Clearance + Reach);
    return ground && IsFooting(*ground);
}

/// Can it stand there? On the edge of a step, what counts is the surface beside the edge.
bool Walk::IsFooting(const SurfaceHit& hit) const {
    constexpr float Beside = 0.01f;
    const btVector3 aside = hit.normal * Level;
    if (IsFlat(hit.normal) || aside.fuzzyZero()) {
        return hit.normal.y() > 0;
    }
    bool isFooting = false;
    for (const float side : {-Beside, Beside}) {
        const btVector3 above = hit.point + aside.normalized() * side + Up * (2 * Beside);
        ForEachNear(-Up, [&](const Physics::Solid& solid) {
            const auto surface = CastRay(above, -Up, 4 * Beside, solid);
            isFooting = isFooting || (surface && IsFlat(surface->normal));
        });
    }
    return isFooting;
}

}  // namespace

CapsuleMover::CapsuleMover() {
    SetShape(ColliderShape::Capsule);
}

void CapsuleMover::Move(const glm::vec3& delta) {
    const PlacedCollider* const figure = Placed();
    if (!figure) {
        return;
    }
    Walk walk(*figure, m_skinWidth, m_slopeLimit, m_stepHeight);
    walk.GetFree();
    walk.GoVertically(std::max(delta.y, 0.0f));
    walk.GoLevel({delta.x, 0, delta.z});
    walk.GetFree();  // a wall at a very flat angle lets it come into the clearance
    walk.GoVertically(std::min(delta.y, 0.0f));
    m_isGrounded = delta.y <= 0 && walk.StandsOnGround();
    if (const glm::vec3 moved = walk.Moved(); moved != glm::vec3(0)) {
        Place()->Translate(moved, Space::World);
    }
}

}  // namespace Host
