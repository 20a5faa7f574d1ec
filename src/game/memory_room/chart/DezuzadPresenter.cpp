/*
 * Connects the player's actions to the chart: stepping into or out of the ring opens or closes it,
 * selecting a day browses to that day, and holding a chapter closes the chart and loads the
 * sequence. The first two kinds of request each start a new run of m_showing, while
 * StartChapterAsync stays outside it. Initialize makes the subscriptions, and Dispose ends them.
 */
#include "game/memory_room/chart/DezuzadPresenter.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/player/locomotion/HoldPlayer.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "game/memory_room/travel/IMemoryRoomTransitioner.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"

namespace Fennic::Solvane::MemoryRoom {
namespace {

// A board's hide task ends once its fades have begun, so this pause gives them time to finish: the
// nodes' default fade-out of 0.15 seconds fits within it.
constexpr float SecondsToClose = 0.25f;

}  // namespace

DezuzadPresenter::DezuzadPresenter(Host::Ref<IDezuzadActivationTrigger> dezuzadActivationTrigger,
                                   Host::Ref<IDezuzadChapterNodeBrowser> dezuzadChapterNodeBrowser,
                                   Host::Ref<IDezuzadDailyNodesViewer> dezuzadDailyNodesViewer,
                                   Host::Ref<IDezuzadActivateVisualizer> dezuzadActivateVisualizer,
                                   Host::Ref<IMemoryRoomTransitioner> memoryRoomTransitioner)
    : m_dezuzadActivationTrigger(std::move(dezuzadActivationTrigger)),
      m_dezuzadChapterNodeBrowser(std::move(dezuzadChapterNodeBrowser)),
      m_dezuzadDailyNodesViewer(std::move(dezuzadDailyNodesViewer)),
      m_dezuzadActivateVisualizer(std::move(dezuzadActivateVisualizer)),
      m_memoryRoomTransitioner(std::move(memoryRoomTransitioner)) {}

void DezuzadPresenter::Initialize() {
    m_dezuzadActivationTrigger->ReactiveIsEntered()
        .Subscribe(
            [this](bool isEntered) { ControlDezuzadVisibilityAsync(isEntered, m_showing.Start().Token()).Forget(); })
        .AddTo(m_subscriptions);

    // The first selection is the carousel's own, when the room opens. Outside the ring the chart stays closed, and
    // opens at the selected day when the player steps in.
    m_dezuzadDailyNodesViewer->OnSelectedAsObservable()
        .Skip(1)
        .Where([this](const DaySelection&) { return m_dezuzadActivationTrigger->ReactiveIsEntered().Value(); })
        .Subscribe([this](const DaySelection& selected) {
            m_dezuzadChapterNodeBrowser->BrowseAsync(selected.day, true, selected.direction, m_showing.Start().Token())
                .Forget();
        })
        .AddTo(m_subscriptions);

    m_dezuzadChapterNodeBrowser->OnChapterNodeActivatedAsObservable()
        .Subscribe([this](const ChapterActivation& chapter) { StartChapterAsync(chapter).Forget(); })
        .AddTo(m_subscriptions);
}

void DezuzadPresenter::Dispose() {
    m_subscriptions.Clear();
    // Cuts short the delay in StartChapterAsync and keeps its recovery from opening the chart
    // again while the scene ends.
    m_sceneEnd.Cancel();
}

Host::Task<> DezuzadPresenter::ControlDezuzadVisibilityAsync(bool isEntered, Token token) {
    if (isEntered) {
        co_await OpenChartAsync(token);
        m_dezuzadActivateVisualizer->Visualize();
    } else {
        co_await CloseChartAsync(token);
        m_dezuzadActivateVisualizer->Hide();
    }
}

Host::Task<> DezuzadPresenter::OpenChartAsync(Token token) {
    // The days come first because this call also returns the day whose board is browsed next.
    const DayType day = co_await m_dezuzadDailyNodesViewer->ShowWithoutCurrentDayAsync(true, token);
    co_await m_dezuzadChapterNodeBrowser->BrowseAsync(day, true, HoverDirectionType::Middle, token);
}

Host::Task<> DezuzadPresenter::CloseChartAsync(Token token) {
    co_await m_dezuzadDailyNodesViewer->HideAllAsync(true, token);
    co_await m_dezuzadChapterNodeBrowser->CloseAsync(true, HoverDirectionType::Middle, token);
}

// The chapter is taken by value, since a reference from the subscriber could dangle once this
// coroutine has suspended.
Host::Task<> DezuzadPresenter::StartChapterAsync(ChapterActivation chapter) {
    const auto standing = Velin::HoldPlayer();
    bool hasStarted = false;
    // Runs on every way out, so a load that returns false and one that throws both bring the chart
    // back. It is declared after the hold and hasStarted, and so runs while both still exist.
    const Host::Finally recover([&] {
        if (!hasStarted && !m_sceneEnd.IsCancelled()) {
            OfferChartAgain();
        }
    });

    // Keeps the days from being selected during the start. Only OfferChartAgain turns this back on
    // here, so after a successful start it stays off.
    m_dezuzadDailyNodesViewer->ControlInteractability(false);
    // The empty token keeps the closing independent of m_showing, so stepping out of the ring does
    // not cancel it.
    co_await CloseChartAsync({});
    co_await Host::Delay(SecondsToClose, m_sceneEnd.Token());
    hasStarted =
        co_await m_memoryRoomTransitioner->LoadDezuzadChapterSequenceAsync(chapter.sequenceId, chapter.position);
    if (hasStarted && chapter.isThemeSong) {  // its node has locked this, too, but the start has ended all locks
        Velin::VelinManager::States()->LockAutoSave(Velin::VelinManager::Storyline());
    }
}

// Reverses what the start changed, then opens the chart. The guard that calls this cannot await,
// so the opening is left to run by itself.
void DezuzadPresenter::OfferChartAgain() {
    m_dezuzadChapterNodeBrowser->CancelActivation();
    m_dezuzadDailyNodesViewer->ControlInteractability(true);
    OpenChartAsync({}).Forget();
}

}  // namespace Fennic::Solvane::MemoryRoom
