// Props: the things of a scene, and those that a sequence loads. Game features derive their own from `BaseEntityProp`;
// all others are `EntityProp`s.
//
//     {"$type": "EntityProp", "m_spawnOnStart": true, "m_customPivots": ["#handle"]}
//
// Without `m_spawnOnStart` a prop becomes inactive at the end of its first frame, until it is spawned and shown.
#pragma once

#include "engine/entities/BaseEntity.h"

#include <string>
#include <vector>

namespace Fennic::Velin {

class BaseEntityProp : public BaseEntity {
    HOST_TYPE(BaseEntityProp, BaseEntity, HOST_FIELD(m_spawnOnStart), HOST_FIELD(m_customPivots),
              HOST_FIELD(m_argumentString))

public:
    /// Whether the prop is spawned and shown at its creation and after each reset. `SetInitialSpawnFlag` sets it.
    bool SpawnOnStart() const { return m_spawnOnStart; }

    /// A text that content passes to the prop. Props of game features read it as their argument.
    const std::string& ArgumentString() const { return m_argumentString; }
    void SetArgumentString(std::string argument) { m_argumentString = std::move(argument); }

protected:
    BaseEntityProp() = default;

    /// Called at creation, after a prop with `SpawnOnStart()` has spawned.
    virtual void OnEntityPropAwake() {}

    void OnEntityAwake() override;
    void InteranlSetInitialSpawnFlag(bool targetFlag, bool /*changeImmediately*/) override {
        m_spawnOnStart = targetFlag;
    }

    /// Returns the custom pivot with this index, or the prop's own transform if it is unset or past the end. A negative
    /// index throws `ArgumentOutOfRangeException`.
    Host::Ref<Host::Transform> InternalGetPivotTransform(int index) const override;

private:
    void ApplySpawnOnStart();

    bool m_spawnOnStart = false;
    std::vector<Host::Ref<Host::Transform>> m_customPivots;
    std::string m_argumentString;
};

class EntityProp : public BaseEntityProp {
    HOST_TYPE(EntityProp, BaseEntityProp)
};

}  // namespace Fennic::Velin
