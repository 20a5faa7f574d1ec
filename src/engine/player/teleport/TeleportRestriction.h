// Zones that limit where the player can teleport. While any zone is registered, he can land only inside one of them,
// and an arc that goes too far ends just inside the border:
//
//     m_fence = VelinManager::Locomotion()->RegisterTeleportRestriction(
//         std::make_shared<ParamTeleportRestrictionCollider>(m_arena));
//     m_fence->Dispose();
//
// A zone has to reach a little below the ground, because it must contain the landing points on the ground.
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

    /// Returns the point at which the line from `front` to `back` enters the zone. Empty if it does not.
    virtual std::optional<glm::vec3> CalculateBorder(const glm::vec3& front, const glm::vec3& back) const = 0;
};

/// A zone in the form of a box, aligned with the world's axes.
class ParamTeleportRestrictionAABB final : public IParamTeleportRestriction {
public:
    explicit ParamTeleportRestrictionAABB(const Host::Bounds& bounds) : m_bounds(bounds) {}

    bool IsPointInRestriction(const glm::vec3& position) const override { return m_bounds.Contains(position); }
    std::optional<glm::vec3> CalculateBorder(const glm::vec3& front, const glm::vec3& back) const override;
    std::string ToString() const;

private:
    Host::Bounds m_bounds;
};

/// A zone in the form of a collider. It contains no point while the collider is disabled or after it was destroyed.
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

/// The registration of a zone. It lasts until `Dispose` is called, even if the token is released before.
class TeleportRestrictionToken {
public:
    explicit TeleportRestrictionToken(Host::Ref<IParamTeleportRestriction> zone) : m_parameter(std::move(zone)) {}

    const Host::Ref<IParamTeleportRestriction>& Parameter() const { return m_parameter; }

    /// Ends the registration. A second call does nothing.
    void Dispose();

    /// Fires when the registration ends, and at once for those who subscribe later.
    Host::Observable<Host::Unit> OnDisposedAsObservable() const { return m_subjectOnDisposed; }

private:
    bool m_isDisposed = false;
    Host::Ref<IParamTeleportRestriction> m_parameter;
    Host::OneShot<Host::Unit> m_subjectOnDisposed;
};

}  // namespace Fennic::Velin
