// Commands that slide and turn entities at an even pace, over a time or at a speed:
//
//     {"$type": "CommandEntityMove", "Direction": [0, 0, 2], "EaseParameter": {"Duration": 3}},
//     {"$type": "CommandEntityRotate", "RotateTypeValue": "Relative", "RotateDegreeOffset": 90}
//
// A motion that has begun runs to its end, whether the player skips or the sequence is cancelled. A later motion,
// placement or reset of the entity replaces it; the command still takes its full time, unless it moves at a speed. An
// entity that is about to be placed unseen begins its motion there.
#pragma once

#include "engine/commands/entity/BaseCommandEntity.h"

namespace Fennic::Velin {

class BaseCommandEntityMotion : public BaseCommandEntity {
    HOST_TYPE(BaseCommandEntityMotion, BaseCommandEntity, HOST_FIELD(WaitModeValue), HOST_FIELD(EaseParameter))

public:
    HOST_INNER_ENUM(WaitMode,
                    Wait,  // the entities move one after the other, and the command ends with the last
                    Pass)  // all move at once, and the sequence goes on meanwhile

    int CommandVersion() const final { return 0; }

    WaitMode WaitModeValue = WaitMode::Wait;
    ParamEntityEasing EaseParameter;  // only its duration is used, and only in the mode `Time`

protected:
    /// Returns the motion when it is to be waited for. Otherwise lets it run, and returns a task that has ended.
    Host::Task<> WaitOrPass(Host::Task<> motion, Host::CancellationToken token) const;
};

/// Slides entities to a point in their own space.
class CommandEntityMove final : public BaseCommandEntityMotion {
    HOST_TYPE(CommandEntityMove, BaseCommandEntityMotion, HOST_FIELD(Direction), HOST_FIELD(MoveModeValue),
              HOST_FIELD(MoveSpeed))

public:
    HOST_INNER_ENUM(MoveMode, Time, Speed)

    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    glm::vec3 Direction{0};  // the goal, in the entity's local space at the moment when its move begins
    MoveMode MoveModeValue = MoveMode::Time;
    float MoveSpeed = 1;  // metres per second, slower on the last 0.3 m; below 0.01 nothing moves

private:
    Host::Task<> MoveAsync(const Host::Ref<BaseEntity>& entity) const;
};

/// Turns entities about the vertical axis. Stops at the first entity that faces straight up or down.
class CommandEntityRotate final : public BaseCommandEntityMotion {
    HOST_TYPE(CommandEntityRotate, BaseCommandEntityMotion, HOST_FIELD(DestinationEntity),
              HOST_FIELD(DestinationCoodinate), HOST_FIELD(RotateTypeValue), HOST_FIELD(RotateModeValue),
              HOST_FIELD(RotateDegreeOffset), HOST_FIELD(RotateSpeed))

public:
    HOST_INNER_ENUM(RotateType,
                    TargetLookAt,  // turns to face the destination, plus the offset
                    Relative)      // turns by the offset alone
    HOST_INNER_ENUM(RotateMode, Time, Speed)

    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    ParamEntityTarget DestinationEntity{EntityTargetType::World};
    ParamCoodinate DestinationCoodinate;  // the point to face, relative to `DestinationEntity`
    RotateType RotateTypeValue = RotateType::TargetLookAt;
    RotateMode RotateModeValue = RotateMode::Time;
    float RotateDegreeOffset = 0;  // degrees, clockwise as seen from above; each turn takes the short way to its goal
    float RotateSpeed = 60;        // degrees per second; below 0.01 nothing turns

private:
    float AngleFor(const BaseEntity& entity, const SequenceProcessor& processor) const;
    Host::Task<> TurnAsync(const Host::Ref<BaseEntity>& entity, float degrees) const;
};

}  // namespace Fennic::Velin
