// Turns the address that a command carries into an entity, a transform or a scene object:
//
//     if (const auto entity = ParamEntityTargetHelper::GetEntity(Target, processor)) { entity->Spawn(); }
//
// `processor` is the running command list, which targets of the type `Processor` need. It may be null.
#pragma once

#include "engine/entities/ParamEntityTarget.h"
#include "host/base/Scratch.h"

#include <span>

namespace Fennic::Velin {
class BaseEntity;
class SequenceProcessor;
}  // namespace Fennic::Velin

namespace Fennic::Velin::ParamEntityTargetHelper {

/// The kind of entity that a type of target addresses; the number -1 for types that address no kind.
EntityType ConvertToEntityType(EntityTargetType type);

// ---- The safe forms never fail: they return an empty reference instead ----

Host::Ref<BaseEntity> GetEntity(const ParamEntityTarget& target, const SequenceProcessor* processor);
Host::Ref<Host::SceneObject> GetGameObject(const ParamEntityTarget& target, const SequenceProcessor* processor);

/// The entities of those targets that can be resolved, in their order.
Host::ScratchList<Host::Ref<BaseEntity>> GetEntities(std::span<const ParamEntityTarget> targets,
                                                     const SequenceProcessor* processor);

// ---- The others throw `EntityTargetNotExistException` where they have to look into something that is not there ----

/// The pivot that the target names. Empty for `Invalid`, `None`, `World` and `Self`, and for a `Direct` target that is
/// unset, or names a pivot of an object that stands for no entity. Fails when the entity or reference is missing.
Host::Ref<Host::Transform> GetTransform(const ParamEntityTarget& target, const SequenceProcessor* processor);

/// Empty when the entity is not loaded. Throws `NotImplementedException` for types that address no entity.
Host::Ref<BaseEntity> UnsafeGetEntity(const ParamEntityTarget& target, const SequenceProcessor* processor);

/// The same, but always empty for `Processor` and `Direct`.
Host::Ref<BaseEntity> GetEntityNoDirect(const ParamEntityTarget& target);

/// Empty for an unset `Direct` target or object reference. Fails when the entity or the processor is missing.
Host::Ref<Host::SceneObject> UnsafeGetGameObject(const ParamEntityTarget& target, const SequenceProcessor* processor);

// ---- What a scene object stands for ----

/// The entity on the object, else the one that its load component has loaded, else the one that its
/// `IEntityTargetable` stands for. Empty when there is none.
Host::Ref<BaseEntity> GetVelinEntity(const Host::Ref<Host::SceneObject>& sceneObject);
bool TryGetVelinEntity(const Host::Ref<Host::SceneObject>& sceneObject, Host::Ref<BaseEntity>& entity);

/// The object that its load component has loaded, or that its `IEntityTargetable` stands for; else the object itself.
Host::Ref<Host::SceneObject> ResolveVelinGameObjectReference(const Host::Ref<Host::SceneObject>& sceneObject);

}  // namespace Fennic::Velin::ParamEntityTargetHelper
