// Owns the boards of all days, shows one at a time, and follows the player's hand over their nodes. While one node is
// hovered all others are locked and its summary is shown; holding it to the end is reported to the presenter.
//
// Only a node in the state `OpenedAndSatisfied` can be touched, and none while a normal sequence plays.
#pragma once

#include "game/memory_room/chart/DezuzadViews.h"
#include "host/objects/Component.h"

#include <map>

namespace FNSound {
class FNSSource;
}

namespace Fennic::Solvane::MemoryRoom {

class DezuzadChapterNode;
class DezuzadChapterViewerNode;
class DezuzadChapterViewerPool;
class DezuzadSummaryVisualizer;
class IMemoryRoomSaveDataLoader;

class DezuzadChapterBrowser final : public Host::Component,
                                    public IDezuzadChapterViewerNodeSpawner,
                                    public IDezuzadChapterNodeBrowser {
    HOST_TYPE(DezuzadChapterBrowser, Host::Component, HOST_FIELD(m_viewerPool), HOST_FIELD(m_summaryVisualizer),
              HOST_FIELD(m_jumpOutSoundSource), HOST_FIELD(m_browseSoundSource), HOST_INJECT(m_saveDataLoader))

    using Token = Host::CancellationToken;

public:
    Host::Task<> SpawnAsync(std::vector<DezuzadDailyDto> dailyDtos, DayType currentDay, Token token) override;

    bool IsAlreadyHovered() const override { return static_cast<bool>(m_currentChapterNode); }
    Host::Task<> BrowseAsync(DayType targetDay, bool playAnimation, HoverDirectionType hoverDirectionType,
                             Token token) override;
    Host::Task<> CloseAsync(bool playAnimation, HoverDirectionType hoverDirectionType, Token token) override;
    Host::Observable<ChapterActivation> OnChapterNodeActivatedAsObservable() const override {
        return m_chapterNodeActivatedSubject;
    }
    void CancelActivation() override;
    Host::Task<> UpdateCurrentDayStateAsync(DezuzadOpenState openState, float oneChapterChangeDuration,
                                            Token token) override;

protected:
    void OnStarted() override;
    void OnDestroyed() override;

private:
    using Node = Host::Ref<DezuzadChapterNode>;

    /// Empty when the day has none.
    Host::Ref<DezuzadChapterViewerNode> BoardOf(DayType day) const;
    void FollowSequences();
    void ListenTo(const Node& node);
    void OnChapterHoverEntered(const Node& node);
    void OnChapterActivated(const Node& node, int sequenceId);
    void ForgetHoveredNode();
    void UpdateInteractability() const;

    Host::Ref<DezuzadChapterViewerPool> m_viewerPool;
    Host::Ref<DezuzadSummaryVisualizer> m_summaryVisualizer;
    Host::Ref<FNSound::FNSSource> m_jumpOutSoundSource;  // when a node is hovered
    Host::Ref<FNSound::FNSSource> m_browseSoundSource;   // when a board is shown
    Host::Ref<IMemoryRoomSaveDataLoader> m_saveDataLoader;

    std::map<DayType, Host::Ref<DezuzadChapterViewerNode>> m_chapterViewerDict;
    DayType m_currentDay = DayType::Invalid;  // whose board is shown, or was shown last
    Node m_currentChapterNode;                // the one under the player's hand
    Node m_activatedNode;                     // while its chapter starts
    bool m_isNormalPlaying = false;
    Host::Subject<ChapterActivation> m_chapterNodeActivatedSubject;
};

}  // namespace Fennic::Solvane::MemoryRoom
