// Commands that bring characters towards a point, or let them follow somebody. The legs are a command of their own:
//
//     { "$type": "CommandRotateToTarget", "TargetEntities": [...], "TargePosition": [2, 0, 4] },
//     { "$type": "CommandCharacterMotion", "TargetEntities": [...], "MotionName": "Walk" },
//     { "$type": "CommandMoveToTarget", "TargetEntities": [...], "TargePosition": [2, 0, 4], "EaseType": "Linear" },
//     { "$type": "CommandCharacterMotion", "TargetEntities": [...], "MotionName": "Stand" }
//
// A command from content always heads for `TargePosition`, straight and at its default speed, and waits. Only code can
// change that.
#pragma once

#include "engine/commands/character/BaseCommandCharacter.h"
#include "host/tweens/Ease.h"

#include <optional>
#include <vector>

namespace Fennic::Velin {

/// The base of the commands that bring characters to a goal or turn them to it. The sequence waits for the last target
/// in the list, even if another one takes longer. A skip ends the wait but not the motion, which continues until the
/// character arrives or gets another command of the same kind.
class BaseCommandToTarget : public BaseCommandCharacter {
    HOST_TYPE(BaseCommandToTarget, BaseCommandCharacter, HOST_FIELD(TargePosition), HOST_FIELD(DestinationEntities),
              HOST_FIELD(EaseType))

public:
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) final;

    /// Whether the goal is `TargePosition`, which is the default. Otherwise the goal is the first of
    /// `DestinationEntities`, and the command does nothing if that entity does not exist.
    bool IsSetDirectly() const { return m_isSetDirectly; }
    void SetIsSetDirectly(bool isSetDirectly) { m_isSetDirectly = isSetDirectly; }

    bool IsWaitUntilComplete() const { return m_isWaitUntilComplete; }
    void SetIsWaitUntilComplete(bool waits) { m_isWaitUntilComplete = waits; }

    /// Returns the first destination, or `ParamEntityTarget::InvalidTarget` when there is none.
    const ParamEntityTarget& GetFirstTarget() const;

    glm::vec3 TargePosition{0};  // in world space, in metres
    std::vector<ParamEntityTarget> DestinationEntities{{EntityTargetType::Character}};
    Host::Ease EaseType = Host::Ease::InOutCubic;

protected:
    /// Starts the entity's motion, and returns the seconds that it takes.
    virtual float Begin(const Host::Ref<BaseEntity>& entity, const glm::vec3& goal) const = 0;

private:
    std::optional<glm::vec3> FindGoal(const SequenceProcessor& processor) const;

    bool m_isSetDirectly = true;
    bool m_isWaitUntilComplete = true;
};

/// Moves characters in a straight line, through whatever is in the way. Other entities do not move, but the sequence
/// waits as if they did.
class CommandMoveToTarget final : public BaseCommandToTarget {
    HOST_TYPE(CommandMoveToTarget, BaseCommandToTarget)

public:
    /// The speed in metres per second. With 0 or less the move takes no time.
    float MoveVelocity() const { return m_moveVelocity; }
    void SetMoveVelocity(float velocity) { m_moveVelocity = velocity; }

private:
    float Begin(const Host::Ref<BaseEntity>& entity, const glm::vec3& goal) const override;

    float m_moveVelocity = 1;
};

/// Turns characters on the spot to face the goal. Other entities fade out for the turn.
class CommandRotateToTarget final : public BaseCommandToTarget {
    HOST_TYPE(CommandRotateToTarget, BaseCommandToTarget)

public:
    /// The speed in degrees per second. With 0 or less the turn takes no time.
    float RotateVelocity() const { return m_rotateVelocity; }
    void SetRotateVelocity(float velocity) { m_rotateVelocity = velocity; }

private:
    float Begin(const Host::Ref<BaseEntity>& entity, const glm::vec3& goal) const override;

    float m_rotateVelocity = 90;
};

/// Tells each character's `FollowUpCharacter` what to follow. Stops at the first character without that component.
class CommandCharacterFollowUp final : public BaseCommandCharacter {
    HOST_TYPE(CommandCharacterFollowUp, BaseCommandCharacter, HOST_FIELD(TargetFollowUp), HOST_FIELD(IsAdjastTarget))

public:
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    ParamEntityTarget TargetFollowUp;  // if it is not there, the character follows nothing
    bool IsAdjastTarget = false;       // passed on to `SetIsAdjustTarget`
};

}  // namespace Fennic::Velin
