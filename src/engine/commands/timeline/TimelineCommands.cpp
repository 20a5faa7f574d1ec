/*
 * Plays, stops, pauses, waits for and releases the timelines of a background. The commands reach
 * them through the background's addon, which FindTimelines looks up; RequireTimelines adds the
 * failure for commands that cannot do without it. CommandTimelinePlayer and CommandWaitTimeline
 * share WaitTimelineTask, which settles which timelines are waited for.
 */
#include "engine/commands/timeline/TimelineCommands.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/scenes/BackgroundAddonTimeline.h"
#include "engine/scenes/ObjBackground.h"
#include "engine/scenes/VelinSceneController.h"
#include "foundation/math/PlayableDirectorExtention.h"
#include "host/animation/timelines/TimelinePlayer.h"
#include "host/base/Log.h"

#include <fmt/format.h>

namespace Fennic::Velin {

// ---- The base ----

Host::Task<> BaseCommandTimeline::WaitTimelineTask(const Host::Ref<Host::TimelinePlayer>& playable,
                                                   Host::CancellationToken token) {
    // An empty reference gets a finished task, so callers can hand over the result of FindPlayable
    // unchecked.
    if (!playable || playable->Wrap() != Host::TimelineWrap::Hold) {
        return {};
    }
    return PlayableDirectorExtention::WaitUntilTimelineEndAsync(playable, std::move(token));
}

Host::Ref<BackgroundAddonTimeline> BaseCommandTimeline::FindTimelines() const {
    Host::Ref<ObjBackground> background = VelinManager::Objects()->CurrentBackground();
    if (IsAnotherBackground) {
        const auto scene = VelinManager::Scenes()->GetManagedScene(SceneName);
        // A scene that is not found leaves the background empty; the current one does not take its
        // place.
        background = scene ? scene->VelinBackground() : nullptr;
    }
    return background ? background->GetAddon<BackgroundAddonTimeline>() : nullptr;
}

Host::Ref<BackgroundAddonTimeline> BaseCommandTimeline::RequireTimelines() const {
    const auto timelines = FindTimelines();
    if (!timelines) {
        throw Host::MissingComponentException(
            "TimelinePlayer Command couldn't find component 'BackgroundAddonTimeline'");
    }
    return timelines;
}

Host::Ref<Host::TimelinePlayer> BaseCommandTimeline::FindPlayable(const BackgroundAddonTimeline& timelines) const {
    // Negative indices are caught here and do not reach GetPlayable. CommandWaitTimeline gives
    // them a meaning of its own before it would call this.
    const auto playable = TimelineIndex >= 0 ? timelines.GetPlayable(TimelineIndex) : nullptr;
    if (!playable) {
        Host::Log::Warning(fmt::format("{} The background has no timeline {}.", ToString(), TimelineIndex));
    }
    return playable;
}

// ---- The commands ----

Host::Task<> CommandTimelinePlayer::PlayAsync(SequenceProcessor&, Host::CancellationToken token) {
    const auto timelines = RequireTimelines();
    const auto playable = FindPlayable(*timelines);
    if (!playable) {
        co_return;
    }
    switch (TimelinePlayerType) {
        case TimelineType::Play:
            // The token is copied, because the wait for the timeline's end below needs it again.
            co_await timelines->WaitUntilTimelineReadyAsync(token);
            timelines->StartPlayable(TimelineIndex);
            if (TimelinePlayerStartWithWaitFlag) {
                co_await WaitTimelineTask(playable, token);
            }
            break;
        case TimelineType::Stop:
            timelines->StopPlayable(TimelineIndex);
            break;
        case TimelineType::Pause:
            timelines->PausePlayable(TimelineIndex);
            break;
        case TimelineType::Resume:
            timelines->ResumePlayable(TimelineIndex);
            break;
    }
}

Host::Task<> CommandWaitTimeline::PlayAsync(SequenceProcessor&, Host::CancellationToken token) {
    // Checked before RequireTimelines, so during a skip a background without the addon does not
    // make this command fail.
    if (VelinManager::Sequence()->IsAnySkip()) {
        return {};
    }
    const auto timelines = RequireTimelines();
    if (TimelineIndex >= 0) {
        return WaitTimelineTask(FindPlayable(*timelines), std::move(token));
    }
    std::vector<Host::Task<>> waits;
    for (const auto& playable : timelines->Playables()) {
        // Each wait gets its own copy of the token. Timelines without the Hold mode add a task
        // that is already finished, so they do not delay the others.
        waits.push_back(WaitTimelineTask(playable, token));
    }
    return Host::WhenAll(waits);
}

Host::Task<> CommandTimelineEscapeTo::PlayAsync(SequenceProcessor&, Host::CancellationToken) {
    // FindPlayable serves as a check that also logs the warning; the addon itself takes the index.
    // The command finishes at once and does not wait for the jump.
    if (const auto timelines = FindTimelines(); timelines && FindPlayable(*timelines)) {
        timelines->SetJumpParam(TimelineIndex, BranchNameFromLoop);
    }
    return {};
}

}  // namespace Fennic::Velin
