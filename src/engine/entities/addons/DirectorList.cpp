/*
 * Relays the play and pause events of a list of timelines as indices, stops the timelines
 * together, and lets a caller wait for the films that go with them. `FollowDirectors` ties the
 * list to an owner: events flow from each timeline into one of two shared subjects. The lists must
 * be filled before that call, because it subscribes only to the entries it finds then.
 */
#include "engine/entities/addons/DirectorList.h"

#include "engine/commands/timeline/TimeControlTrack.h"
#include "engine/entities/BaseVelinObject.h"
#include "host/animation/timelines/TimelinePlayer.h"
#include "host/base/Scratch.h"
#include "host/frame/Waits.h"
#include "platform/media/VideoSceneManager.h"

#include <algorithm>

namespace Fennic::Velin {

// A second call would subscribe again, and each event would then be published twice.
void DirectorList::FollowDirectors(const BaseVelinObject& owner) {
    owner.OnObjectDisableAsObservable().Subscribe([this] { StopAll(); }).AddTo(&m_addon);
    for (int index = 0; index < TimelineCount(); ++index) {
        const auto passOn = [&](const Host::Observable<Director>& event, Host::Subject<int>& subject) {
            // The inner lambda copies `index`, which changes with the loop, but refers to the
            // subject, which is a member and outlives this call.
            event.TakeUntil(owner.OnDisposeAsObservable())
                .Subscribe([&subject, index] { subject.Publish(index); })
                .AddTo(&m_addon);
        };
        if (const Director& director = m_playables[index]) {
            passOn(director->PlayedAsObservable(), m_subjectPlayablePlayed);
            passOn(director->PausedAsObservable(), m_subjectPlayablePaused);
        }
    }
}

DirectorList::Director DirectorList::FindDirector(int index) const {
    return index >= 0 && index < TimelineCount() ? m_playables[index] : nullptr;
}

void DirectorList::SetBranchName(const Director& director, const std::string& branchName) {
    const Host::Timeline* const timeline = director ? director->OwnTimeline() : nullptr;
    if (!timeline) {
        return;
    }
    for (const auto& track : timeline->Tracks()) {
        if (auto* const control = dynamic_cast<TimeControlTrack*>(track.get())) {
            return control->SetBranchName(branchName);
        }
    }
}

void DirectorList::StopAll() {
    for (const Director& director : Host::Scratch(m_playables)) {  // whoever hears of a stop may destroy the addon
        if (director) {
            director->Stop();
        }
    }
}

bool DirectorList::CheckVideoReady() const {
    // An empty entry counts as ready, and so does an empty list; otherwise a wait on them would
    // never end.
    return std::ranges::all_of(m_videos, [](const auto& video) { return !video || video->IsReady(); });
}

Host::Task<> DirectorList::WaitUntilTimelineReadyAsync(Host::CancellationToken token) const {
    // The loop reads `m_videos` again after each frame, so the addon's own lifetime must be able
    // to end it as well as the caller's token.
    const auto wanted = Host::CancellationSource::Linked(token, m_addon.Lifetime());
    while (!CheckVideoReady()) {
        co_await Host::NextFrame(wanted.Token());
    }
}

}  // namespace Fennic::Velin
