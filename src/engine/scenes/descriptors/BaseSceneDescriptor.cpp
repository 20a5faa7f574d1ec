// What a descriptor does for a scene that is there: switching it on and off, and placing the player.
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"

#include "engine/core/contracts/IEntityPlayer.h"
#include "engine/core/contracts/ILocomotionController.h"
#include "engine/core/contracts/IVelinObjectController.h"
#include "engine/core/contracts/Neighbours.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/BaseVelinObject.h"
#include "engine/state/StorylineController.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"
#include "sound/library/SoundManager.h"

#include <algorithm>

namespace Fennic::Velin {
namespace {

using Objects = std::vector<Host::Ref<Host::SceneObject>>;

// Keeps the lists free of duplicates, and tells the caller whether the object was new.
bool AddOnce(Objects& objects, const Host::Ref<Host::SceneObject>& object) {
    const bool isNew = std::ranges::count(objects, object) == 0;
    if (isNew) {
        objects.push_back(object);
    }
    return isNew;
}

/// A scripted object decides itself whether it becomes active.
void SwitchOn(const Host::Ref<Host::SceneObject>& object) {
    if (const auto scripted = object ? object->Get<BaseVelinObject>() : nullptr) {
        scripted->ForceRecalculateObjectActive();
    } else if (object) {
        object->SetActive(true);
    }
}

/// Ends the player's crouch, has him look straight ahead, and returns him. Empty while there is no player.
Host::Ref<IEntityPlayer> StandUp() {
    // Locomotion and platform are optional here, but the object controller is required. The crouch
    // and the head are reset even if there turns out to be no player to move.
    if (const auto& locomotion = Neighbours::Find<ILocomotionController>()) {
        locomotion->SetViewDownedForCrouch(false);
    }
    if (const auto platform = Platform::VRPlatformManager::Platform()) {
        platform->StraightenHead();
    }
    return Neighbours::Need<IVelinObjectController>().Player();
}

void MovePlayerTo(const Host::Pose& pose) {
    if (const auto player = StandUp()) {
        player->MoveToPositionRotation(pose.position, pose.rotation, IEntityPlayer::WarpMode::TeleportMove);
    }
}

}  // namespace

std::string BaseSceneDescriptor::SceneName() const {
    // After destruction the scene can no longer be asked for through the object, yet log messages
    // may still need a name.
    return Lifetime().IsCancelled() ? "(destroyed)" : Scene().Name();
}

// ---- Active and inactive ----

bool BaseSceneDescriptor::SetSceneDescriptorActive(bool flag, bool applyOverrides, bool affectObjects,
                                                   bool forceAction) {
    // A forced call runs the hooks even without a change. The start-up needs that, because the
    // descriptor counts as active from its creation.
    if (!forceAction && flag == m_descriptorActive) {
        return false;
    }
    // Set before the hooks run, so a hook that asks for the same state again, without force,
    // returns at once instead of recursing.
    m_descriptorActive = flag;
    if (flag) {
        InternalOnSceneDescriptorActivated();
        if (affectObjects) {
            ActivateSceneObjects();
        }
        if (applyOverrides) {
            ApplySceneOverrides();
        }
    } else {
        InternalOnSceneDescriptorDeactivated();
        if (affectObjects) {
            DeactivateSceneObjects();
        }
    }
    return true;
}

void BaseSceneDescriptor::DeactivateSceneObjects() {
    // Set before the loop, so that a root object which a hook brings in through AdoptObject
    // meanwhile is switched off as well.
    m_areObjectsDeactivated = true;
    for (const ObjectRef& root : Scene().Roots()) {
        SwitchOff(root);
    }
    // These objects are switched off without a record of their earlier state, and
    // ActivateSceneObjects switches on all of them. Root objects differ: only those that were
    // active come back.
    for (const ObjectRef& object : Objects(m_objectsToChangeActiveOnEnable)) {  // their hooks may change the list
        if (object) {
            object->SetActive(false);
        }
    }
    InternalAfterDeactivateSceneObjects();
}

void BaseSceneDescriptor::AdoptObject(const ObjectRef& object) {
    // A child needs no treatment of its own, since it is inactive along with its parent.
    if (m_areObjectsDeactivated && !object->Place()->Parent() && object->InScene() == Scene()) {
        SwitchOff(object);
    }
}

void BaseSceneDescriptor::SwitchOff(const ObjectRef& root) {
    if (!root || root == Self() || std::ranges::count(m_objectsIgnoreDeactivation, root)) {
        return;
    }
    if (const auto scripted = root->Get<BaseVelinObject>(); scripted && scripted->IsInitialized()) {
        scripted->RecalculateObjectActive();  // what it has asked for until now does not count later
    }
    // Only active objects are recorded. If root A is on and B is off, only A is noted, and B stays
    // off after the next activation. A second deactivation in a row finds A off and does not add
    // it twice.
    if (root->IsActiveSelf()) {
        m_objectsLastActive.push_back(root);
        root->SetActive(false);
    }
}

void BaseSceneDescriptor::ActivateSceneObjects() {
    m_areObjectsDeactivated = false;
    // The list is emptied before the first object is switched on. Hooks may then deactivate or
    // register objects without disturbing this loop, and the next deactivation starts a fresh
    // record.
    std::ranges::for_each(std::exchange(m_objectsLastActive, {}), SwitchOn);
    std::ranges::for_each(Objects(m_objectsToChangeActiveOnEnable), SwitchOn);
    InternalAfterActivateSceneObjects();
}

bool BaseSceneDescriptor::RegisterObjectIgnoreDeactivation(const ObjectRef& object) {
    // Also forgets that the object was active. If it is off at this moment, the next
    // ActivateSceneObjects leaves it off. The return value does not reflect this removal.
    std::erase(m_objectsLastActive, object);
    return AddOnce(m_objectsIgnoreDeactivation, object);
}

bool BaseSceneDescriptor::UnregisterObjectIgnoreDeactivation(const ObjectRef& object) {
    return std::erase(m_objectsIgnoreDeactivation, object) > 0;
}

bool BaseSceneDescriptor::RegisterObjectToChangeActiveOnEnable(const ObjectRef& object) {
    const bool isNew = AddOnce(m_objectsToChangeActiveOnEnable, object);
    // While the scene's objects are deactivated, the object is only listed, and
    // ActivateSceneObjects switches it on later.
    if (isNew && !m_areObjectsDeactivated) {
        SwitchOn(object);
    }
    return isNew;
}

// The object keeps the active state it has at this moment.
bool BaseSceneDescriptor::UnregisterObjectToChangeActiveOnEnable(const ObjectRef& object) {
    return std::erase(m_objectsToChangeActiveOnEnable, object) > 0;
}

void BaseSceneDescriptor::ChangeSoundScene() const {
    if (FNSound::SoundManager::HasInstance()) {
        FNSound::SoundManager::Instance()->ChangeSoundScene(SceneName());
    }
}

// ---- The player's place ----

void BaseSceneDescriptor::SetPlayerToSpawn(int targetSpawnIndex) {
    // With two spawn points, -3 becomes 0, and 2 is past the end and leads to the origin, as does
    // an empty entry.
    const int index = std::max(targetSpawnIndex, 0);
    if (index >= std::ssize(m_playerSpawns) || !m_playerSpawns[index]) {
        MovePlayerTo({});
    } else if (const auto player = StandUp()) {
        player->MoveToTransform(m_playerSpawns[index], IEntityPlayer::WarpMode::TeleportMove);
    }
}

void BaseSceneDescriptor::SetPlayerToLocation(const std::optional<IParamSceneLocation>& location) {
    // A spawn index of 0 or more wins over the pose, which counts only with a negative index.
    if (!location || location->SpawnIndex >= 0) {
        SetPlayerToSpawn(location ? location->SpawnIndex : 0);
        return;
    }
    // Four zeros are not a valid rotation, so they are read as no rotation given, and the player
    // gets the identity instead.
    const bool isTurned = location->SpawnRotation != glm::quat(0, 0, 0, 0);
    MovePlayerTo({location->SpawnPosition, isTurned ? location->SpawnRotation : glm::identity<glm::quat>()});
}

}  // namespace Fennic::Velin
