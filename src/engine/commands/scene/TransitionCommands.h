// Commands that take the player to another scene, and back to where he stood:
//
//     {"$type": "CommandSetTmpSpawnPoint", "IndexSpawn": 7},
//     {"$type": "CommandSceneTransition", "TargetNameScene": "Cellar", "IndexSpawn": 0}
//     ...
//     {"$type": "CommandRecallTmpSpawnPoint", "TargetIndex": 7}
//
// Both ends are event scenes, because only their descriptors place the player. A sequence component that leads out of
// its own scene keeps `m_autoCancelOnDestroy` off, or it stops between the unload and the load.
//
// An unknown scene fails with `MissingSceneException` before anything fades, is saved or is unloaded.
#pragma once

#include "engine/core/sequences/BaseCommand.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <string>

namespace Fennic::Velin {

struct IParamSceneLocation;

/// The fades and the auto-save around a change of place.
class BaseCommandTransition : public BaseCommand {
    HOST_TYPE(BaseCommandTransition, BaseCommand, HOST_FIELD(UseAutoFade), HOST_FIELD(AutoSaveBeforeTransition))

public:
    /// When the auto-save is written. A game that is continued from it begins at the destination either way.
    HOST_INNER_ENUM(AutoSaveType, Ignore, SaveBeforeLoad, SaveAfterLoad)

    int CommandVersion() const final { return 0; }

    bool UseAutoFade = true;  // a second to black before, and a second back afterwards; a skip cuts both short
    AutoSaveType AutoSaveBeforeTransition = AutoSaveType::SaveBeforeLoad;

protected:
    /// Fades out, saves, brings the player to `destination` and fades in.
    Host::Task<> TravelAsync(IParamSceneLocation destination, Host::CancellationToken token) const;

    /// Whether the destination's scene is loaded. Otherwise the player is warped within the current one.
    virtual bool IsSceneChanged() const { return true; }

    /// Called after the fade to black, before anything is saved.
    virtual void OnDeparture() const {}

private:
    Host::Task<> MoveAsync(IParamSceneLocation destination, Host::CancellationToken token) const;
};

/// Replaces the loaded scenes by one scene, and waits until that is ready.
class CommandSceneTransition final : public BaseCommandTransition {
    HOST_TYPE(CommandSceneTransition, BaseCommandTransition, HOST_FIELD(TargetNameScene), HOST_FIELD(IndexSpawn),
              HOST_FIELD(SpawnPosition), HOST_FIELD(SpawnRotation))

public:
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    std::string TargetNameScene;
    int IndexSpawn = 0;  // one of the scene's spawn points; negative for the pose below
    glm::vec3 SpawnPosition{0};
    glm::quat SpawnRotation{0, 0, 0, 0};  // all zeros count as no turn
};

/// Stores the player's place in the saved game, and holds off all auto-saves until a place is recalled or the title
/// comes back. Without a current scene it does neither, and logs a warning.
class CommandSetTmpSpawnPoint final : public BaseCommand {
    HOST_TYPE(CommandSetTmpSpawnPoint, BaseCommand, HOST_FIELD(IndexSpawn), HOST_FIELD(UseDescriptorSpawnIndex),
              HOST_FIELD(TargetDescriptorSpawnIndex), HOST_FIELD(MemoryRotationOption))

public:
    HOST_INNER_ENUM(MemoryRotationOptionType, PlayerRotation,
                    ViewRotation)  // the heading of his gaze; his own rotation when he looks straight up or down

    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int IndexSpawn = 0;                    // the id of the place; an earlier one with this id is replaced
    bool UseDescriptorSpawnIndex = false;  // he returns to a spawn point of the scene instead of his own pose
    int TargetDescriptorSpawnIndex = 0;
    MemoryRotationOptionType MemoryRotationOption = MemoryRotationOptionType::PlayerRotation;

private:
    glm::quat GetMemoryRotation(const glm::quat& playerRotation) const;
};

/// Brings the player back to a stored place, and allows auto-saves again. The place stays stored. An id without a place
/// does nothing.
class CommandRecallTmpSpawnPoint final : public BaseCommandTransition {
    HOST_TYPE(CommandRecallTmpSpawnPoint, BaseCommandTransition, HOST_FIELD(TargetIndex),
              HOST_FIELD(IgnoreSceneTransition), HOST_FIELD(ChangeSequenceIndex))

public:
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int TargetIndex = 0;
    bool IgnoreSceneTransition = false;  // warps him to the stored pose in the current scene, unless he is there
    bool ChangeSequenceIndex = false;    // has no effect

private:
    bool IsSceneChanged() const override { return !IgnoreSceneTransition; }
    void OnDeparture() const override;
};

}  // namespace Fennic::Velin
