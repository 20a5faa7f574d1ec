/*
 * Drives what entities do by themselves: custom actions, animator parameters, prop clips and
 * timelines. The commands for the first three return without waiting and pass over targets that
 * lack the needed component. `CommandEntityTimeline` instead handles its targets one after another
 * in a coroutine, and throws when one has no timeline addon. For each target the order matters:
 * set the branch, wait until the timeline is ready, act on the director, then wait for the end if
 * asked.
 */
#include "engine/commands/entity/BehaviourCommands.h"

#include "engine/entities/addons/EntityAddonActions.h"
#include "engine/entities/addons/EntityAddonTimeline.h"
#include "engine/entities/addons/EntityPropAnimationAddon.h"
#include "foundation/math/PlayableDirectorExtention.h"
#include "host/animation/states/StateAnimator.h"
#include "host/animation/timelines/TimelinePlayer.h"

namespace Fennic::Velin {
namespace {

// Reads only the value field that belongs to `Type`. A trigger has no value, so it is fired rather
// than set.
void SetParameter(Host::StateAnimator& animator, const ParamAnimator& param) {
    switch (param.Type) {
        case ParamAnimator::ParamType::Bool:
            return animator.Set(param.Name, param.ValueBool);
        case ParamAnimator::ParamType::Int:
            return animator.Set(param.Name, param.ValueInt);
        case ParamAnimator::ParamType::Float:
            return animator.Set(param.Name, param.ValueFloat);
        case ParamAnimator::ParamType::Trigger:
            return animator.Fire(param.Name);
    }
}

/// When the addon is destroyed during the wait, the wait ends, and the sequence goes on.
Host::Task<> WaitForFilmsAsync(Host::Ref<EntityAddonTimeline> timelines, Host::CancellationToken token) {
    try {
        co_await timelines->WaitUntilTimelineReadyAsync(token);
    } catch (const Host::CancelledException&) {
        // Tells two cancellations apart. If `token` was cancelled, this throws again and the
        // command stops; if not, the exception is dropped and the caller checks what still exists.
        token.ThrowIfCancelled();
    }
}

}  // namespace

Host::Task<> CommandEntityAction::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    for (const auto& actions : GetTargetedAddons<EntityAddonActions>(processor)) {
        // A name takes precedence: `TargetActionIndex` counts only while `TargetActionName` is
        // empty.
        if (TargetActionName.empty()) {
            actions->PlayCustomAction(TargetActionIndex);
        } else {
            actions->PlayCustomAction(TargetActionName);
        }
    }
    return {};
}

Host::Task<> CommandEntityAnimatorParam::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    for (const auto& entity : GetTargetedEntities(processor)) {
        // Inactive objects are searched too, so a parameter can be set on an animator that is
        // switched off. Only the one animator returned is changed.
        if (const auto animator = entity->Self()->GetBelow<Host::StateAnimator>(Host::Inactive::Include)) {
            SetParameter(*animator, Param);
        }
    }
    return {};
}

Host::Task<> CommandEntityPropAnimation::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    // Copies the three settings instead of capturing `this`, because the change may run after a
    // fade, when the command may already be unloaded.
    const auto change = [index = MotionIndex, isInstant = IsInstantAnimation, isSkip = IsSkipAnimation](auto& clips) {
        clips.BlendNextMotion(index, isInstant, isSkip);
    };
    for (const auto& clips : GetTargetedAddons<EntityPropAnimationAddon>(processor)) {
        ChangeAddon(clips, IsDither, change);
    }
    return {};
}

Host::Task<> CommandEntityTimeline::PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) {
    // The next target starts only when the work on the previous one is done. With
    // `IsWaitWhilePlay`, two timelines of 3 seconds each take about 6.
    return ForEachTargetAsync(processor,
                              [this, token](const auto& entity) { return WorkTimelineAsync(entity, token); });
}

Host::Task<> CommandEntityTimeline::WorkTimelineAsync(Host::Ref<BaseEntity> entity,
                                                      Host::CancellationToken token) const {
    const auto timelines = RequireAddon<EntityAddonTimeline>(*entity);
    const auto director = timelines->GetPlayable(TimelineIndex);
    // Comes before the wait and before `Play`, so the timeline has its branch when it starts. It
    // also applies with `Nothing`, which allows a command that only sets the branch.
    if (IsSetBranchName) {
        timelines->SetJumpParameter(TimelineIndex, TargetBranchName);
    }
    if (director && PlayMode == PlayModeType::Play) {
        co_await WaitForFilmsAsync(timelines, token);
    }
    // Checked after the wait, since the addon or the director may have been destroyed meanwhile.
    // It also covers an index for which there was no director.
    if (!timelines || !director) {
        co_return;
    }
    switch (PlayMode) {
        case PlayModeType::Nothing:
            break;
        case PlayModeType::Play:
            director->Play();
            break;
        case PlayModeType::Stop:
            co_return director->Stop();  // its end has passed, so there is nothing to wait for
        case PlayModeType::Pause:
            director->Pause();
            break;
        case PlayModeType::Resume:
            director->Resume();
            break;
    }
    // `Nothing` gets here as well, so a command can simply wait for a timeline that is already
    // playing.
    if (IsWaitWhilePlay) {
        co_await PlayableDirectorExtention::WaitUntilTimelineEndAsync(director, token);
    }
}

}  // namespace Fennic::Velin
