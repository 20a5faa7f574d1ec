/*
 * Builds one board per day, shows the board of the current day and decides which chapter nodes a
 * hand may touch. SpawnAsync must come first, since it fills the map that the other calls search
 * and subscribes to the nodes. Hover, activation and sequence playback change shared fields, and
 * UpdateInteractability then recomputes all nodes from them. An activation is published through
 * the subject and keeps the nodes locked until CancelActivation clears it.
 */
#include "game/memory_room/chart/DezuzadChapterBrowser.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/state/VelinStateController.h"
#include "foundation/data/ColorDefine.h"
#include "game/memory_room/chart/DezuzadChapterViewerNode.h"
#include "game/memory_room/chart/DezuzadSummaryVisualizer.h"
#include "game/memory_room/progress/MemoryRoomSaveDataLoader.h"
#include "host/streams/TimeStreams.h"
#include "sound/placed/FNSSource.h"

#include <fmt/format.h>

namespace Fennic::Solvane::MemoryRoom {

using Velin::VelinManager;

void DezuzadChapterBrowser::OnStarted() {
    VelinManager::InitializeCompletedAsObservable().Subscribe([this] { FollowSequences(); }).AddTo(this);
}

void DezuzadChapterBrowser::FollowSequences() {
    const auto onChanged = [this](bool isPlaying) {
        // Must be set first, because ForgetHoveredNode ends in UpdateInteractability, which reads
        // it.
        m_isNormalPlaying = isPlaying;
        ForgetHoveredNode();
    };
    Host::Watch([] { return VelinManager::Sequence()->IsNormalPlaying(); }).Subscribe(onChanged).AddTo(this);
}

void DezuzadChapterBrowser::OnDestroyed() {
    if (VelinManager::IsExistAndInitialized()) {
        VelinManager::Screen()->FadeScreenSystemNormalAsync(ColorDefine::TransparentBlack, 0).Forget();
    }
}

// ---- The boards ----

Host::Task<> DezuzadChapterBrowser::SpawnAsync(std::vector<DezuzadDailyDto> dailyDtos, DayType currentDay,
                                               Token token) {
    token.ThrowIfCancelled();
    for (const DezuzadDailyDto& day : dailyDtos) {
        // Without this test, emplace would keep the first board, and BoardOf could not find the
        // second.
        if (BoardOf(day.DayType)) {
            throw Host::DuplicateKeyException(fmt::format("The chart has {} twice.", Host::EnumText(day.DayType)));
        }
        const Host::Ref<DezuzadChapterViewerNode> board = m_viewerPool->Get();
        board->Initialize(this);
        board->Spawn(day);
        m_chapterViewerDict.emplace(day.DayType, board);
        for (const Node& node : board->ChapterNodes()) {
            ListenTo(node);
        }
    }
    m_currentDay = currentDay;
    UpdateInteractability();
    co_return;
}

Host::Ref<DezuzadChapterViewerNode> DezuzadChapterBrowser::BoardOf(DayType day) const {
    const auto found = m_chapterViewerDict.find(day);
    return found == m_chapterViewerDict.end() ? nullptr : found->second;
}

Host::Task<> DezuzadChapterBrowser::BrowseAsync(DayType targetDay, bool playAnimation,
                                                HoverDirectionType hoverDirectionType, Token token) {
    // Comes before m_currentDay changes, because CloseAsync finds the old board through it. If the
    // target day has no board, the old one is still closed and m_currentDay stays as it was.
    co_await CloseAsync(false, hoverDirectionType, token);
    if (const auto board = BoardOf(targetDay)) {
        m_currentDay = targetDay;
        m_browseSoundSource->PlaySound();
        m_summaryVisualizer->Self()->SetActive(true);
        co_await board->ShowAllChapterNodeAsync(playAnimation, token);
    }
}

Host::Task<> DezuzadChapterBrowser::CloseAsync(bool playAnimation, HoverDirectionType hoverDirectionType, Token token) {
    if (const auto board = BoardOf(m_currentDay)) {
        ForgetHoveredNode();  // a node that is switched off does not report that the hand has left
        m_summaryVisualizer->Self()->SetActive(false);
        co_await board->HideAllChapterNodeAsync(playAnimation, hoverDirectionType, token);
    }
}

Host::Task<> DezuzadChapterBrowser::UpdateCurrentDayStateAsync(DezuzadOpenState openState,
                                                               float oneChapterChangeDuration, Token token) {
    if (const auto board = BoardOf(m_currentDay)) {
        // Loops over a copy, because the board's list may change while an await is pending. The
        // nodes change one after the other, so three nodes that take 0.5 seconds each need about
        // 1.5 seconds in all.
        for (const Node& node : std::vector(board->ChapterNodes())) {
            co_await node->UpdateOpenStateAsync(openState, oneChapterChangeDuration, token);
        }
    }
}

// ---- The hand ----

void DezuzadChapterBrowser::ListenTo(const Node& node) {
    // Evaluated at each event, not once. After an activation even a hover exit is ignored, so the
    // hovered node and its summary stay until CancelActivation or another explicit reset.
    const auto isHeard = [this, node] {
        return node->OpenState() == DezuzadOpenState::OpenedAndSatisfied && !m_activatedNode;
    };
    node->OnHoverEnteredAsObservable().Where(isHeard).Subscribe([=, this] { OnChapterHoverEntered(node); }).AddTo(this);
    node->OnHoverExitedAsObservable().Where(isHeard).Subscribe([this] { ForgetHoveredNode(); }).AddTo(this);
    node->OnActivatedAsObservable()
        .Where(isHeard)
        .Subscribe([this, node](int sequenceId) { OnChapterActivated(node, sequenceId); })
        .AddTo(this);
}

void DezuzadChapterBrowser::OnChapterHoverEntered(const Node& node) {
    m_currentChapterNode = node;
    const DezuzadChapterType type = node->ChapterEntity().ChapterType;
    if (type == DezuzadChapterType::Default || type == DezuzadChapterType::ThemeSong) {
        m_summaryVisualizer->Visualize(*node);
    }
    m_jumpOutSoundSource->PlaySound();
    UpdateInteractability();
}

void DezuzadChapterBrowser::ForgetHoveredNode() {
    if (std::exchange(m_currentChapterNode, nullptr)) {
        m_summaryVisualizer->Hide();
    }
    // Runs even if no node was hovered, because callers also use it to apply a changed
    // m_isNormalPlaying or m_activatedNode.
    UpdateInteractability();
}

void DezuzadChapterBrowser::OnChapterActivated(const Node& node, int sequenceId) {
    // Set before the activation is published, so that the nodes are already locked and deaf to
    // further events when the listeners run.
    m_activatedNode = node;
    UpdateInteractability();
    const bool isThemeSong = node->ChapterEntity().ChapterType == DezuzadChapterType::ThemeSong;
    if (isThemeSong) {
        m_saveDataLoader->SetThemeSongSequence(sequenceId);
    }
    m_chapterNodeActivatedSubject.Publish({sequenceId, node->Place()->Position(), isThemeSong});
}

void DezuzadChapterBrowser::CancelActivation() {
    // The exchange passes the node on and clears it in one step. It has to be empty before
    // ForgetHoveredNode recomputes the locks, or all nodes would stay locked.
    VelinManager::States()->UnlockAutoSave(std::exchange(m_activatedNode, nullptr));
    ForgetHoveredNode();
}

void DezuzadChapterBrowser::UpdateInteractability() const {
    const bool isListening = !m_activatedNode && !m_isNormalPlaying;
    for (const auto& [day, board] : m_chapterViewerDict) {
        for (const Node& node : board->ChapterNodes()) {
            // With no node hovered, each satisfied node is free. While A is hovered, A stays on
            // and B goes off, even if B is on another day's board.
            const bool isFree = !m_currentChapterNode || m_currentChapterNode == node;
            node->ControlInteractability(isListening && isFree &&
                                         node->OpenState() == DezuzadOpenState::OpenedAndSatisfied);
        }
    }
}

}  // namespace Fennic::Solvane::MemoryRoom
