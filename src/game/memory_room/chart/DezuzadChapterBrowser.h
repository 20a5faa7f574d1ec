// Owns the boards of all days and shows one at a time. While the player's hand hovers a node, all other nodes are
// locked and the node's summary is shown. When he holds the node until it is activated, the browser reports that to the
// presenter.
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

    /// Returns the board of this day, or an empty reference if it has none.
    Host::Ref<DezuzadChapterViewerNode> BoardOf(DayType day) const;
    void FollowSequences();
    void ListenTo(const Node& node);
    void OnChapterHoverEntered(const Node& node);
    void OnChapterActivated(const Node& node, int sequenceId);
    void ForgetHoveredNode();
    void UpdateInteractability() const;

    Host::Ref<DezuzadChapterViewerPool> m_viewerPool;
    Host::Ref<DezuzadSummaryVisualizer> m_summaryVisualizer;
    Host::Ref<FNSound::FNSSource> m_jumpOutSoundSource;  // plays when a node is hovered
    Host::Ref<FNSound::FNSSource> m_browseSoundSource;   // plays when a board is shown
    Host::Ref<IMemoryRoomSaveDataLoader> m_saveDataLoader;

    std::map<DayType, Host::Ref<DezuzadChapterViewerNode>> m_chapterViewerDict;
    DayType m_currentDay = DayType::Invalid;  // the day whose board is shown, or was shown last
    Node m_currentChapterNode;                // the node that the player's hand hovers
    Node m_activatedNode;                     // the node whose chapter is being started
    bool m_isNormalPlaying = false;
    Host::Subject<ChapterActivation> m_chapterNodeActivatedSubject;
};

}  // namespace Fennic::Solvane::MemoryRoom
