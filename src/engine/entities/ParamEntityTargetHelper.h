// Finds the entity, transform or scene object that a command's `ParamEntityTarget` names:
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

/// Returns the kind of entity that a target type addresses, or the number -1 if it addresses none.
EntityType ConvertToEntityType(EntityTargetType type);

// ---- These never throw: if the target is missing, they return an empty reference ----

Host::Ref<BaseEntity> GetEntity(const ParamEntityTarget& target, const SequenceProcessor* processor);
Host::Ref<Host::SceneObject> GetGameObject(const ParamEntityTarget& target, const SequenceProcessor* processor);

/// Returns the transform or pivot that the target names. Empty too if it names none: see `GetTransform`.
Host::Ref<Host::Transform> FindTransform(const ParamEntityTarget& target, const SequenceProcessor* processor);

/// Returns the entities of the targets in their order, without those that are missing.
Host::ScratchList<Host::Ref<BaseEntity>> GetEntities(std::span<const ParamEntityTarget> targets,
                                                     const SequenceProcessor* processor);

// ---- These throw `EntityTargetNotExistException` if an object that they have to search does not exist ----

/// Returns the transform or pivot that the target names. Empty for `Invalid`, `None`, `World` and `Self`, and for a
/// `Direct` target that is unset, or names a pivot of an object without an entity. Throws if the entity or object
/// reference is missing. Commands use `FindTransform`, so that the story goes on without their destination.
Host::Ref<Host::Transform> GetTransform(const ParamEntityTarget& target, const SequenceProcessor* processor);

/// Returns the entity, or an empty reference if it is not loaded. Throws `NotImplementedException` for types that
/// address no entity.
Host::Ref<BaseEntity> UnsafeGetEntity(const ParamEntityTarget& target, const SequenceProcessor* processor);

/// Like `UnsafeGetEntity`, but always returns an empty reference for `Processor` and `Direct`.
Host::Ref<BaseEntity> GetEntityNoDirect(const ParamEntityTarget& target);

/// Returns the target's scene object. Empty for an unset `Direct` target or object reference. Throws if the entity or
/// the processor is missing.
Host::Ref<Host::SceneObject> UnsafeGetGameObject(const ParamEntityTarget& target, const SequenceProcessor* processor);

// ---- What a scene object refers to ----

/// Returns the entity on the object, else the entity that its load component has loaded, else the one that its
/// `IEntityTargetable` refers to. Empty if there is none.
Host::Ref<BaseEntity> GetVelinEntity(const Host::Ref<Host::SceneObject>& sceneObject);
bool TryGetVelinEntity(const Host::Ref<Host::SceneObject>& sceneObject, Host::Ref<BaseEntity>& entity);

/// Returns the object that its load component has loaded, or that its `IEntityTargetable` refers to; else the object
/// itself.
Host::Ref<Host::SceneObject> ResolveVelinGameObjectReference(const Host::Ref<Host::SceneObject>& sceneObject);

}  // namespace Fennic::Velin::ParamEntityTargetHelper
