// The timelines and films of a background, by index. They stop when the background becomes inactive.
//
//     {"$type": "BackgroundAddonTimeline", "m_playables": ["#sunrise"]}
//
//     timelines->StartPlayable(0);
//     co_await timelines->WaitUntilTimelineEndAsync(0, token);
#pragma once

#include "engine/entities/addons/DirectorList.h"
#include "engine/scenes/BaseBackgroundAddon.h"

namespace Fennic::Velin {

class BackgroundAddonTimeline final : public BaseBackgroundAddon, public DirectorList {
    HOST_TYPE(BackgroundAddonTimeline, BaseBackgroundAddon, HOST_FIELD(m_playables), HOST_FIELD(m_videos),
              HOST_OPERATION(StartPlayable), HOST_OPERATION(StopPlayable), HOST_OPERATION(PausePlayable),
              HOST_OPERATION(ResumePlayable), HOST_OPERATION(StopAll))

public:
    BackgroundAddonTimeline() : DirectorList(static_cast<Object&>(*this)) {}

    /// Returns the timeline at this index. Empty if the index is past the list or the timeline was destroyed. A
    /// negative index throws `ArgumentOutOfRangeException`.
    Director GetPlayable(int index) const;

    /// Sets the section to which the timeline's loop jumps at its end: see `TimeControlTrack`.
    void SetJumpParam(int index, const std::string& branchName) { SetBranchName(GetPlayable(index), branchName); }

    // ---- These throw `ArgumentOutOfRangeException` if there is no timeline at the index ----

    void StartPlayable(int index);
    void StopPlayable(int index);
    void PausePlayable(int index);
    void ResumePlayable(int index);

    /// Completes when the timeline stops, is held at its end, or starts its next loop. Destroying the addon cancels the
    /// wait.
    Host::Task<> WaitUntilTimelineEndAsync(int index, Host::CancellationToken token = {}) const;

protected:
    void OnAwake() override { FollowDirectors(*Background()); }

private:
    Director RequirePlayable(int index) const;
};

}  // namespace Fennic::Velin
