/*
 * Computes where targeted entities should head or face, starts the motion, and turns distance or
 * angle into a waiting time. PlayAsync in the base first waits for things to be in place, then
 * resolves one goal and hands it to each entity through the virtual Begin, whose result decides
 * how long the sequence waits. The follow command shares only the target list and ends at once.
 */
#include "engine/commands/character/ApproachCommands.h"

#include "engine/core/sequences/CommandUtility.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/ParamEntityTargetHelper.h"
#include "host/frame/Waits.h"

#include <cmath>

namespace Fennic::Velin {
namespace {

// Covers both metres and degrees: 3 at a velocity of 1 gives 3 seconds, 45 at 90 gives 0.5. The
// check also keeps a zero velocity from dividing.
float SecondsFor(float way, float velocity) {
    return velocity > 0 ? way / velocity : 0;
}

}  // namespace

// ---- Moving and turning ----

const ParamEntityTarget& BaseCommandToTarget::GetFirstTarget() const {
    return DestinationEntities.empty() ? ParamEntityTarget::InvalidTarget : DestinationEntities.front();
}

std::optional<glm::vec3> BaseCommandToTarget::FindGoal(const SequenceProcessor& processor) const {
    if (m_isSetDirectly) {
        return TargePosition;
    }
    const auto destination = ParamEntityTargetHelper::FindTransform(GetFirstTarget(), &processor);
    return destination ? std::optional(destination->Position()) : std::nullopt;
}

Host::Task<> BaseCommandToTarget::PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) {
    // The goal and the entities' positions are read only after this wait, so that the distances
    // and angles fit the scene as it is when the motion starts.
    co_await UntilInPlaceAsync(processor, m_isSetDirectly ? ParamEntityTarget::InvalidTarget : GetFirstTarget(), token);
    float seconds = 0;
    if (const auto goal = FindGoal(processor)) {
        for (const auto& entity : GetTargetedEntities(processor)) {
            // Each pass overwrites the time, so the last entity's value remains; without a goal it
            // stays 0 and the wait below is left out.
            seconds = Begin(entity, *goal);
        }
    }
    if (m_isWaitUntilComplete && seconds > 0) {
        co_await CommandUtility::SkippableTaskAsync(
            [seconds](Host::CancellationToken wanted) { return Host::Delay(seconds, std::move(wanted)); }, token);
    }
}

float CommandMoveToTarget::Begin(const Host::Ref<BaseEntity>& entity, const glm::vec3& goal) const {
    const float seconds = SecondsFor(glm::distance(entity->Place()->Position(), goal), m_moveVelocity);
    if (entity.As<EntityCharacter>()) {
        Walk(*entity, goal, seconds, EaseType);
    }
    return seconds;
}

float CommandRotateToTarget::Begin(const Host::Ref<BaseEntity>& entity, const glm::vec3& goal) const {
    const float degree = LookDegreeTo(*entity, goal);
    // The sign of the angle only gives the direction, so the time comes from its size.
    const float seconds = SecondsFor(std::abs(degree), m_rotateVelocity);
    if (entity.As<EntityCharacter>()) {
        Turn(*entity, degree, seconds, EaseType);
    } else {
        TurnUnseen(entity, degree);
    }
    return seconds;
}

// ---- Following ----

Host::Task<> CommandCharacterFollowUp::PlayAsync(SequenceProcessor& processor, Host::CancellationToken) {
    for (const auto& entity : GetTargetedEntities(processor)) {
        if (const auto character = entity.As<EntityCharacter>()) {
            const auto follower = character->FollowUpController();
            if (!follower) {
                // Characters earlier in the list keep the follow target that they have just been
                // given.
                break;
            }
            follower->SetFollowTarget(ParamEntityTargetHelper::FindTransform(TargetFollowUp, &processor));
            follower->SetIsAdjustTarget(IsAdjastTarget);
        }
    }
    return {};
}

}  // namespace Fennic::Velin
