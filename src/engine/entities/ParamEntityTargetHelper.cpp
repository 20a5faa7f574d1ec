/*
 * Turns the target of a command into the entity, scene object or transform that it names at the
 * moment of the call. Types from `Player` to `PropScene` are looked up in the object controller,
 * `Processor` in the running command list, and `Direct` through the transform stored in the
 * target. `GetEntity`, `GetGameObject` and `FindTransform` wrap the forms that can throw and
 * return an empty result instead. `GetVelinEntity` goes the other way, from a scene object to the
 * entity that it is or stands for. Nothing is cached between calls.
 */
#include "engine/entities/ParamEntityTargetHelper.h"

#include "engine/core/EntityException.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/entities/BaseEntity.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/scenes/placed/BaseLoadComponent.h"
#include "host/objects/SceneObject.h"

#include <fmt/format.h>

namespace Fennic::Velin::ParamEntityTargetHelper {
namespace {

using enum EntityTargetType;

/// Returns what the handle refers to. Throws, and names `target`, when it is empty.
template <class Handle>
auto& Need(const Handle& handle, const ParamEntityTarget& target) {
    // Works for a `Ref` and a raw pointer alike. The returned reference is to the object, not to
    // the handle, so callers can pass a temporary `Ref` and use the result within the same
    // expression.
    if (!handle) {
        throw EntityTargetNotExistException(target.ToText());
    }
    return *handle;
}

/// Returns an empty result when `find` throws. The forms that must not throw use this.
template <class Find>
auto OrNone(Find find) -> decltype(find()) {
    // The declared return type is needed because `{}` alone gives the compiler nothing to deduce
    // from. Exceptions that are not a `Host::Exception` still reach the caller.
    try {
        return find();
    } catch (const Host::Exception&) {
        return {};
    }
}

Host::Ref<BaseEntity> EntityOfKind(const ParamEntityTarget& target) {
    return VelinManager::Objects()->GetEntity(target.GetEntityType(), target.PrimaryIndex);
}

Host::Ref<Host::SceneObject> DirectObject(const ParamEntityTarget& target) {
    return target.DirectTarget ? target.DirectTarget->Self() : nullptr;
}

Host::Ref<Host::Transform> ProcessorTransform(const ParamEntityTarget& target, const SequenceProcessor& processor) {
    // The base pivot needs just a scene object, which may have no entity. Any other index is a
    // pivot of an entity, so an entity must be found.
    if (target.SecondaryIndex == BaseEntity::INDEX_BASE_PIVOT) {
        return Need(processor.GetReferencedGameObject(target.PrimaryIndex), target).Place();
    }
    return Need(processor.GetEntity(target.PrimaryIndex), target).GetPivotTransform(target.SecondaryIndex);
}

Host::Ref<Host::Transform> DirectTransform(const ParamEntityTarget& target) {
    // An empty `DirectTarget` is returned as it is here, but throws below, where a pivot is asked
    // for.
    if (target.SecondaryIndex == BaseEntity::INDEX_BASE_PIVOT) {
        return target.DirectTarget;
    }
    const auto entity = GetVelinEntity(Need(target.DirectTarget, target).Self());
    return entity ? entity->GetPivotTransform(target.SecondaryIndex) : nullptr;
}

/// The scene object or component that the object stands for. Empty when there is none.
Host::Ref<Host::Object> ReferencedObject(const Host::SceneObject& sceneObject) {
    // A placeholder decides alone: while it has no instance, the result is empty and
    // `IEntityTargetable` is not asked.
    if (const auto placeholder = sceneObject.Get<BaseLoadComponent>()) {
        return placeholder->InstanceObject();
    }
    Host::Ref<Host::Object> object;
    const auto targetable = sceneObject.Get<IEntityTargetable>();
    return targetable && targetable->TryGetReferencedObject(object) ? object : nullptr;
}

}  // namespace

EntityType ConvertToEntityType(EntityTargetType type) {
    // Both enums list the kinds from the player to the scene prop in the same order, 4 to 8 here
    // and 1 to 5 in `EntityType`, so the distance is 3 and `Character` goes from 6 to 3. A kind
    // inserted into just one of the enums would break this. Types outside that range, such as
    // `Processor` and `Direct`, give -1.
    constexpr int Distance = static_cast<int>(Player) - static_cast<int>(EntityType::Player);
    return static_cast<EntityType>(type >= Player && type <= PropScene ? static_cast<int>(type) - Distance : -1);
}

// ---- Targets ----

Host::Ref<BaseEntity> GetEntity(const ParamEntityTarget& target, const SequenceProcessor* processor) {
    // Relies on `Invalid`, `None`, `World` and `Self` being the first values of the enum.
    if (target.Type <= Self) {
        return nullptr;  // common in commands, and not worth an exception
    }
    return OrNone([&] { return UnsafeGetEntity(target, processor); });
}

Host::Ref<Host::SceneObject> GetGameObject(const ParamEntityTarget& target, const SequenceProcessor* processor) {
    return OrNone([&] { return UnsafeGetGameObject(target, processor); });
}

Host::Ref<Host::Transform> FindTransform(const ParamEntityTarget& target, const SequenceProcessor* processor) {
    return OrNone([&] { return GetTransform(target, processor); });
}

Host::ScratchList<Host::Ref<BaseEntity>> GetEntities(std::span<const ParamEntityTarget> targets,
                                                     const SequenceProcessor* processor) {
    Host::ScratchList<Host::Ref<BaseEntity>> entities;
    for (const ParamEntityTarget& target : targets) {
        // Order and duplicates are kept, but targets without an entity are left out. The result
        // can be shorter than `targets`, so their indices need not match.
        if (auto entity = GetEntity(target, processor)) {
            entities.push_back(std::move(entity));
        }
    }
    return entities;
}

Host::Ref<Host::Transform> GetTransform(const ParamEntityTarget& target, const SequenceProcessor* processor) {
    switch (target.Type) {
        case Invalid:
        case None:
        case World:
        case Self:
            return nullptr;
        case Player:
        case Avatar:
        case Character:
        case PropGlobal:
        case PropScene:
            return Need(EntityOfKind(target), target).GetPivotTransform(target.SecondaryIndex);
        case Processor:
            return ProcessorTransform(target, Need(processor, target));
        case Direct:
            return DirectTransform(target);
    }
    // Reached only with a number that is none of the enum's values, since each case above returns
    // or throws.
    const std::string type = Host::EnumText(target.Type);
    throw Host::ArgumentOutOfRangeException("target", type, fmt::format("TargetType '{}' is not implemented.", type));
}

Host::Ref<BaseEntity> UnsafeGetEntity(const ParamEntityTarget& target, const SequenceProcessor* processor) {
    switch (target.Type) {
        case Direct:
            return GetVelinEntity(DirectObject(target));
        case Processor:
            // A missing command list gives an empty result here, whereas `UnsafeGetGameObject`
            // throws.
            return processor ? processor->GetEntity(target.PrimaryIndex) : nullptr;
        default:
            return EntityOfKind(target);
    }
}

Host::Ref<BaseEntity> GetEntityNoDirect(const ParamEntityTarget& target) {
    // There is no command list to search here, so `Processor` gives nothing. The lookup is not
    // wrapped in `OrNone`, so its exceptions reach the caller.
    return target.Type == Processor || target.Type == Direct ? nullptr : EntityOfKind(target);
}

Host::Ref<Host::SceneObject> UnsafeGetGameObject(const ParamEntityTarget& target, const SequenceProcessor* processor) {
    switch (target.Type) {
        case Direct:
            return DirectObject(target);
        case Processor:
            return Need(processor, target).GetReferencedGameObject(target.PrimaryIndex);
        default:
            return Need(EntityOfKind(target), target).Self();
    }
}

// ---- What a scene object stands for ----

Host::Ref<BaseEntity> GetVelinEntity(const Host::Ref<Host::SceneObject>& sceneObject) {
    if (!sceneObject) {
        return nullptr;
    }
    Host::Ref<BaseEntity> entity = sceneObject->Get<BaseEntity>();
    if (entity) {
        return entity;
    }
    // An entity on the object itself wins, then the placeholder's instance, then the reference. An
    // instance ends the search even if it is not an entity; a placeholder without one goes on to
    // `IEntityTargetable`.
    if (const auto placeholder = sceneObject->Get<BaseLoadComponent>(); placeholder && placeholder->InstanceObject()) {
        return placeholder->InstanceObject().As<BaseEntity>();
    }
    const auto targetable = sceneObject->Get<IEntityTargetable>();
    return targetable && targetable->TryGetEntity(entity) ? entity : nullptr;
}

bool TryGetVelinEntity(const Host::Ref<Host::SceneObject>& sceneObject, Host::Ref<BaseEntity>& entity) {
    // Overwrites `entity` even on failure, so a caller's earlier value is lost.
    entity = GetVelinEntity(sceneObject);
    return static_cast<bool>(entity);
}

Host::Ref<Host::SceneObject> ResolveVelinGameObjectReference(const Host::Ref<Host::SceneObject>& sceneObject) {
    // Follows one reference, not a chain. A referenced component stands for its scene object. If
    // nothing is referenced, the input comes back unchanged, even when it is empty.
    const Host::Ref<Host::Object> referenced = sceneObject ? ReferencedObject(*sceneObject) : nullptr;
    if (const auto component = referenced.As<Host::Component>()) {
        return component->Self();
    }
    const auto object = referenced.As<Host::SceneObject>();
    return object ? object : sceneObject;
}

}  // namespace Fennic::Velin::ParamEntityTargetHelper
