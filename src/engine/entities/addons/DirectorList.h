// The timelines and films of an entity or a background, which commands address by index. The two timeline addons derive
// from it, and list `m_playables` and `m_videos` among their fields:
//
//     co_await timelines->WaitUntilTimelineReadyAsync(token);
//     timelines->GetPlayable(0)->Play();
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Ref.h"
#include "host/streams/Stream.h"

#include <string>
#include <vector>

namespace Host {
class TimelinePlayer;
}

namespace Fennic {
class VideoClipGetter;
}

namespace Fennic::Velin {

class BaseVelinObject;

class DirectorList {
public:
    using Director = Host::Ref<Host::TimelinePlayer>;

    /// Entries of both lists may be empty.
    const std::vector<Director>& Playables() const { return m_playables; }
    const std::vector<Host::Ref<VideoClipGetter>>& Videos() const { return m_videos; }
    int TimelineCount() const { return static_cast<int>(m_playables.size()); }

    /// Publish the index of each timeline that starts or resumes, and of each that pauses.
    Host::Observable<int> PlayablePlayedAsObservable() const { return m_subjectPlayablePlayed; }
    Host::Observable<int> PlayablePausedAsObservable() const { return m_subjectPlayablePaused; }

    void StopAll();

    /// Whether all films are ready to play.
    bool CheckVideoReady() const;

    /// Completes when all films are ready to play; immediately if they already are. Destroying the addon cancels the
    /// wait.
    Host::Task<> WaitUntilTimelineReadyAsync(Host::CancellationToken token = {}) const;

protected:
    /// `addon` is the object that derives from this list.
    explicit DirectorList(Host::Object& addon) : m_addon(addon) {}
    ~DirectorList() = default;

    /// Publishes the timelines' events until `owner` is disposed of, and stops the timelines whenever `owner` becomes
    /// inactive.
    void FollowDirectors(const BaseVelinObject& owner);

    /// Returns the timeline at this index, or an empty reference for an index outside the list.
    Director FindDirector(int index) const;

    /// Sets the branch name of the timeline's first `TimeControlTrack`. Does nothing without timeline or track.
    static void SetBranchName(const Director& director, const std::string& branchName);

    std::vector<Director> m_playables;
    std::vector<Host::Ref<VideoClipGetter>> m_videos;

private:
    Host::Object& m_addon;
    Host::Subject<int> m_subjectPlayablePlayed;
    Host::Subject<int> m_subjectPlayablePaused;
};

}  // namespace Fennic::Velin
