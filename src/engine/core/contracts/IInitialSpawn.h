// Interfaces of the objects in a scene that can start spawned or not: entities, and the placeholders that load them.
#pragma once

namespace Fennic::Velin {

class IInitialSpawnEntity {
public:
    virtual ~IInitialSpawnEntity() = default;

    /// Sets whether the entity starts spawned. With `changeImmediately` it also appears or disappears at once.
    virtual void SetInitialSpawnFlag(bool targetFlag, bool changeImmediately) = 0;
};

class IInitialSpawnPlaceholder {
public:
    virtual ~IInitialSpawnPlaceholder() = default;

    /// Sets whether the entity is spawned once it is loaded.
    virtual void SetInitialSpawnFlag(bool flag) = 0;
};

}  // namespace Fennic::Velin
