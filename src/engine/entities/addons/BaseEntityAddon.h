// Optional behaviour of an entity: a component on the entity's own scene object, listed after the entity. It is
// notified when the entity is reset and when it is disposed of.
//
//     class EntityAddonBell : public BaseEntityAddon {
//         HOST_TYPE(EntityAddonBell, BaseEntityAddon, HOST_FIELD(m_clapper))
//     protected:
//         void OnAwake() override { Entity()->OnSpawnedAsObservable().Subscribe([this] { Ring(); }).AddTo(this); }
//         void OnEntityReset() override { Silence(); }
//         void OnEntityDestroyed() override {}
//
// Other code gets it with `entity->GetAddon<EntityAddonBell>()`.
#pragma once

#include "engine/entities/BaseEntity.h"
#include "host/objects/Component.h"

#include <typeinfo>

namespace Fennic::Velin {

class BaseEntityAddon : public Host::Component {
    HOST_TYPE(BaseEntityAddon, Host::Component)

public:
    /// The entity on the addon's scene object. Empty before the addon is created, and if there is no entity.
    const Host::Ref<BaseEntity>& Entity() const { return m_entity; }
    bool HasEntity() const { return static_cast<bool>(m_entity); }

protected:
    BaseEntityAddon() = default;

    /// Called once, at creation, also when there is no entity.
    virtual void OnAwake() = 0;

    /// Called at each reset of the entity. Its addons are called in the order of their creation.
    virtual void OnEntityReset() = 0;

    /// Called once, when the entity is disposed of, unless `VelinManager` was destroyed before.
    virtual void OnEntityDestroyed() = 0;

    /// Called before `OnAwake` if there is an entity. Throw an exception to reject the entity: none of the functions
    /// above is then called.
    virtual void CheckType() {}

    /// Throws the `InvalidCastException` that says that the entity is not of the class `expected`.
    [[noreturn]] void ThrowTypeMismatch(const std::type_info& expected) const;

    void OnCreated() final;

private:
    Host::Ref<BaseEntity> m_entity;
};

/// The base of an addon that works only on entities of one class and its subclasses.
template <class TEntity>
class BaseEntityAddonOf : public BaseEntityAddon {
    HOST_TYPE(BaseEntityAddonOf, BaseEntityAddon)

public:
    /// The addon's entity. Empty if there is none or it is not a `TEntity`.
    Host::Ref<TEntity> TypedEntity() const { return Entity().template As<TEntity>(); }

protected:
    void CheckType() override {
        if (!TypedEntity()) {
            ThrowTypeMismatch(typeid(TEntity));
        }
    }
};

}  // namespace Fennic::Velin
