// Commands that place entities, and let them come and go. All of them end at once, and none waits for its fade or
// tween.
//
//     {"$type": "CommandEntityTransform", "m_serializeVersion": 1, "TargetEntities": [{"PrimaryIndex": 2}],
//      "DestinationCoodinate": {"Coordinate": [0, 1, 2]}},
//     {"$type": "CommandEntitySpawn", "TargetEntities": [{"PrimaryIndex": 2}]}
//
// A target that omits its `Type` is a global prop.
#pragma once

#include "engine/commands/entity/BaseCommandEntity.h"

namespace Fennic::Velin {

/// Attaches entities to a destination or detaches them, and places them at a pose relative to it. While the player
/// skips, this happens without fade or tween. If the destination is missing, the pose is in world space, and an entity
/// that was to be attached is detached instead. If it is about to be placed unseen, the command waits for that.
class CommandEntityTransform final : public BaseCommandEntity {
    HOST_TYPE(CommandEntityTransform, BaseCommandEntity, HOST_FIELD(DestinationEntity),
              HOST_FIELD(DestinationCoodinate), HOST_FIELD(IsAttach), HOST_FIELD(AttachMode), HOST_FIELD(IsDither),
              HOST_FIELD(IsSmoothMove), HOST_FIELD(EaseParameter))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::EntityTransform; }
    int CommandVersion() const override { return 1; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    /// `AttachMode` or, when that is `Unknown`, what `IsAttach` says.
    ObjectAttachModeType GetActualAttachMode() const;

    ParamEntityTarget DestinationEntity{EntityTargetType::World};
    ParamCoodinate DestinationCoodinate;
    bool IsAttach = false;  // stored by data of version 0, where true means `Parentize`
    ObjectAttachModeType AttachMode = ObjectAttachModeType::Detach;
    bool IsDither = false;      // the entity fades out, is placed unseen, and fades in again
    bool IsSmoothMove = false;  // it moves there along `EaseParameter`
    ParamEntityEasing EaseParameter;

private:
    void InternalOnVersionChanged(int oldVersion) override;
};

/// Sets the local scale of entities.
class CommandEntityScale final : public BaseCommandEntity {
    HOST_TYPE(CommandEntityScale, BaseCommandEntity, HOST_FIELD(Scale))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::EntityScale; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    glm::vec3 Scale{1, 1, 1};
};

/// Spawns and shows entities, or takes them away. The characters and global props that it names are loaded before its
/// sequence plays.
class CommandEntitySpawn final : public BaseCommandEntity {
    HOST_TYPE(CommandEntitySpawn, BaseCommandEntity, HOST_FIELD(TargetFlagSpawn), HOST_FIELD(IsDither))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::EntitySpawn; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool TargetFlagSpawn = true;  // false despawns
    bool IsDither = true;         // false skips the fade

private:
    ReferenceFlag InternalEntityReferenceLevel() const override {
        return ReferenceFlag::Referenced | ReferenceFlag::LoadRequested;
    }
};

/// Returns entities to their initial state: despawned, detached, at their respawn pose, and with their addons reset.
class CommandEntityReset final : public BaseCommandEntity {
    HOST_TYPE(CommandEntityReset, BaseCommandEntity)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::EntityReset; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;
};

}  // namespace Fennic::Velin
