// What stands in a scene and can be told whether to be there: an entity, or the placeholder that loads one.
#pragma once

namespace Fennic::Velin {

class IInitialSpawnEntity {
public:
    virtual ~IInitialSpawnEntity() = default;

    /// With `changeImmediately` it comes or goes at once; otherwise that is how it begins.
    virtual void SetInitialSpawnFlag(bool targetFlag, bool changeImmediately) = 0;
};

class IInitialSpawnPlaceholder {
public:
    virtual ~IInitialSpawnPlaceholder() = default;

    /// Whether the entity is there once it is loaded.
    virtual void SetInitialSpawnFlag(bool flag) = 0;
};

}  // namespace Fennic::Velin
