// Zones to which teleporting is confined. While any is registered, the player lands only inside one of them, and an arc
// that goes too far lands just inside the border:
//
//     m_fence = VelinManager::Locomotion()->RegisterTeleportRestriction(
//         std::make_shared<ParamTeleportRestrictionCollider>(m_arena));
//     m_fence->Dispose();
//
// A zone has to reach a little below the ground, since it is the points on the ground that it must contain.
#pragma once

#include "host/base/Bounds.h"
#include "host/objects/Ref.h"
#include "host/streams/Stream.h"

#include <optional>
#include <string>

namespace Host {
class Collider;
}

namespace Fennic::Velin {

class IParamTeleportRestriction {
public:
    virtual ~IParamTeleportRestriction() = default;

    virtual bool IsPointInRestriction(const glm::vec3& position) const = 0;

    /// Returns the point at which the way from `front` towards `back` enters the zone.
    virtual std::optional<glm::vec3> CalculateBorder(const glm::vec3& front, const glm::vec3& back) const = 0;
};

/// A box along the world's axes.
class ParamTeleportRestrictionAABB final : public IParamTeleportRestriction {
public:
    explicit ParamTeleportRestrictionAABB(const Host::Bounds& bounds) : m_bounds(bounds) {}

    bool IsPointInRestriction(const glm::vec3& position) const override { return m_bounds.Contains(position); }
    std::optional<glm::vec3> CalculateBorder(const glm::vec3& front, const glm::vec3& back) const override;
    std::string ToString() const;

private:
    Host::Bounds m_bounds;
};

/// The inside of a collider. The zone is empty while the collider is off, and once it is destroyed.
class ParamTeleportRestrictionCollider final : public IParamTeleportRestriction {
public:
    explicit ParamTeleportRestrictionCollider(Host::Ref<Host::Collider> collider) : m_collider(std::move(collider)) {}

    bool IsPointInRestriction(const glm::vec3& position) const override;
    std::optional<glm::vec3> CalculateBorder(const glm::vec3& front, const glm::vec3& back) const override;
    std::string ToString() const;

private:
    bool IsOn() const;

    Host::Ref<Host::Collider> m_collider;
};

/// Stands for one registration of a zone. Dropping it does not end that: only `Dispose` does.
class TeleportRestrictionToken {
public:
    explicit TeleportRestrictionToken(Host::Ref<IParamTeleportRestriction> zone) : m_parameter(std::move(zone)) {}

    const Host::Ref<IParamTeleportRestriction>& Parameter() const { return m_parameter; }

    /// A second call does nothing.
    void Dispose();

    /// Also answers those who ask afterwards.
    Host::Observable<Host::Unit> OnDisposedAsObservable() const { return m_subjectOnDisposed; }

private:
    bool m_isDisposed = false;
    Host::Ref<IParamTeleportRestriction> m_parameter;
    Host::OneShot<Host::Unit> m_subjectOnDisposed;
};

}  // namespace Fennic::Velin
