/*
 * Moves the window between the map and one diagram, and keeps it consistent when a move is
 * interrupted. Initialize subscribes to the controls and loads in the background; until
 * m_readiness is Ready, OpenAsync returns without opening. Both switches follow one pattern:
 * BeginSwitch cancels the switch before and sets m_isSwitching, the switch clears the flag once
 * its view stands, and EndSwitch falls back to the map if the flag is still set.
 * m_currentDiagramId decides which diagram receives events, and survives closing so that the next
 * opening can return to it.
 */
#include "game/investigation/probe_log/window/ProbeLogWindow.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/player/examine/InteractionExamineController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "engine/state/StorylineController.h"
#include "game/boot/localization/LocalizedDataText.h"
#include "game/inventory/inventory_menu/InventoryMenuObjectController.h"
#include "game/investigation/probe_log/diagram/CorrelationDiagramDragger.h"
#include "game/investigation/probe_log/diagram/DiagramFrame.h"
#include "game/investigation/probe_log/diagram/DiagramSettings.h"
#include "game/investigation/probe_log/diagram/ProbeLogProgress.h"
#include "game/investigation/probe_log/facts/FactItemInteractable.h"
#include "game/investigation/probe_log/popup/PopupFactory.h"
#include "game/investigation/probe_log/window/LogSelectionController.h"
#include "game/investigation/probe_log/window/LogSelectionIcon.h"
#include "host/content/Assets.h"
#include "host/frame/Finally.h"
#include "host/interaction/InteractionManager.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::UI::InfoMenu {

using namespace CorrelationDiagram;
using Velin::VelinManager;

// ---- Setting up ----

void ProbeLogWindow::Initialize() {
    Listen();
    InitializeAsync(Lifetime()).Forget();
}

void ProbeLogWindow::Listen() {
    m_backButton->OnTouch().Subscribe([this] { SwitchToLogSelectionAsync(Lifetime()).Forget(); }).AddTo(this);
    m_logSelectionController->ActiveDialogIdUpdated()
        .Subscribe([this](const std::string& id) { SwitchToDiagramAsync(id, {}, Lifetime()).Forget(); })
        .AddTo(this);
    m_inventoryController->OnChangeOpenCloseInventory()
        .Subscribe([this](bool isOpen) { m_isBoxOpen = isOpen; })
        .AddTo(this);

    m_factItemEventReceiver->EventOnSelectEntered
        .Add([this] {
            // On the map there is no current diagram, and the event is dropped.
            if (Diagram* const diagram = CurrentDiagram()) {
                diagram->OnFactItemSelectEntered();
            }
        })
        .AddTo(this);
    m_factItemEventReceiver->EventOnSelectExited.Add([this] { OnFactLetGo(); }).AddTo(this);

    // Another game may not have the diagram that this one left open, or that its sequence wanted to open.
    VelinManager::Storyline()
        ->OnBeforeStartMainProcessAsObservable()
        .Subscribe([this] {
            SetOpenTarget({}, {});
            // CancelSwitch shows the map if a switch was in progress, so the call after it is
            // needed for a diagram that was standing open.
            CancelSwitch();
            ShowMapAtOnce();
        })
        .AddTo(this);
}

Host::Task<> ProbeLogWindow::InitializeAsync(Host::CancellationToken token) {
    // Failed is the outcome until the last line is reached, so an exception or a cancellation on
    // the way also ends the Loading state, for which others wait.
    Readiness outcome = Readiness::Failed;
    const Host::Finally report([&] { m_readiness = outcome; });

    co_await m_popupFactory->InitializeAsync(token);
    m_textData = co_await Host::Assets::LoadAsync<TextData>(std::string(WINDOW_TEXT_ADDRESS)).Async(token);
    co_await m_logSelectionController->InitializeAsync(m_textData, token);
    for (const auto& [id, row] : VelinManager::Interaction()->Examine()->Diagram()->DiagramDic) {
        co_await AddDiagramAsync(row);
    }
    // Gathered after all diagrams have been added, so that those left out load no pictures, and
    // then awaited together.
    std::vector<Host::AnyTask> thumbnails;
    for (const auto& [id, diagram] : m_diagramDict) {
        diagram->LoadThumbnails(thumbnails, token);
    }
    co_await Host::WhenAll(std::move(thumbnails));
    outcome = Readiness::Ready;
}

Host::Task<> ProbeLogWindow::AddDiagramAsync(Velin::DataDiagram::Row row) {
    auto diagram = std::make_unique<Diagram>(row, m_diagramBackground, m_textData, m_progress, m_diagramSettings,
                                             [this](PopupTemplateType type) { return Create(type); });
    // A malformed diagram costs just itself. Any other exception passes through and makes the
    // whole window Failed.
    try {
        co_await diagram->InitAsync();
    } catch (const Host::FormatException& fault) {
        Host::Log::Error(fmt::format("{} It is left off the probe log's map.", fault.Message()), this);
        m_logSelectionController->LeaveOff(row->Id);
        co_return;
    }
    diagram->FactUpdated()
        .Subscribe([this](const std::string& id) {
            // The combined fact may have been the last one in the box that a subject lacked, so
            // the hint is worked out anew before listeners are told.
            UpdateFactHint();
            m_factUpdated.Invoke(id);
        })
        .AddTo(this);
    diagram->FactRefused()
        .Subscribe([this](const std::string& id) {
            m_refusedFactId = id;
            m_factRefused.Invoke(id);
        })
        .AddTo(this);
    // Stored after InitAsync has succeeded, so a diagram found in the dictionary has been
    // initialised. Moving the pointer leaves the object, and so its subscriptions, in place.
    m_diagramDict[row->Id] = std::move(diagram);
}

Host::Ref<ObjSubjectPopup> ProbeLogWindow::Create(PopupTemplateType type) {
    return m_popupFactory->Create(type);
}

// ---- Opening and closing ----

void ProbeLogWindow::SetOpenTarget(std::string diagramId, std::string subjectId) {
    m_openDiagramId = std::move(diagramId);
    m_openSubjectId = std::move(subjectId);
}

Host::Task<> ProbeLogWindow::OpenAsync(bool isForce, Host::CancellationToken token) {
    if (m_readiness != Readiness::Ready) {
        co_return;
    }
    // Half a target counts as none: with "moon" and no subject, the window opens as it was left,
    // which is the map if m_currentDiagramId is empty.
    if (m_openDiagramId.empty() || m_openSubjectId.empty()) {
        co_return co_await OpenImplAsync(isForce, m_currentDiagramId, {}, token);
    }
    co_await OpenImplAsync(isForce, m_openDiagramId, m_openSubjectId, token);
    // Forgotten after the opening has gone through; if that throws, the target stays for the next
    // attempt.
    SetOpenTarget({}, {});
}

// The ids are taken by value because ShowMapAtOnce and LeaveDiagram clear m_currentDiagramId, from
// which diagramId may have come.
Host::Task<> ProbeLogWindow::OpenImplAsync(bool isForce, std::string diagramId, std::string subjectId,
                                           Host::CancellationToken token) {
    co_await BaseMainMenuWindow::OpenAsync(isForce, token);
    // Refreshed on each opening and before the switch below, which hands this state to the
    // diagram's popups.
    m_chapterClearState.UpdateFromGlobalSwitch();
    m_logSelectionController->Setup(m_chapterClearState, false);
    if (m_logSelectionController->IsOpened()) {
        ShowMapAtOnce();
    }
    if (!diagramId.empty()) {
        co_await SwitchToDiagramAsync(diagramId, subjectId, token);
    }
}

Host::Task<> ProbeLogWindow::CloseAsync(bool isForce, Host::CancellationToken token) {
    // A switch still in progress ends on the map, so the next opening starts there and not in a
    // half-built diagram.
    CancelSwitch();
    // Facts are of use only here. What a hand loses returns to its box by itself.
    for (const auto& fact : FactItemInteractable::InHands()) {
        fact->Manager()->CancelSelection(fact);
    }
    if (Diagram* const diagram = CurrentDiagram()) {
        // Disabled without LeaveDiagram, which would clear m_currentDiagramId and make the next
        // opening forget the diagram.
        diagram->Disable();
    }
    HideDiagramFrame();
    m_progress->HideImmediate();
    m_logSelectionController->Self()->SetActive(false);
    return BaseMainMenuWindow::CloseAsync(isForce, std::move(token));
}

// ---- Switching ----

Host::Task<> ProbeLogWindow::SwitchToDiagramAsync(std::string diagramId, std::string subjectId,
                                                  Host::CancellationToken token) {
    const auto run = BeginSwitch(token);
    // In place before the id is checked: an unknown id returns with m_isSwitching still set, and
    // EndSwitch then shows the map.
    const Host::Finally end([&] { EndSwitch(run); });
    if (!m_diagramDict.contains(diagramId)) {
        Host::Log::Error(fmt::format("The probe log has no diagram \"{}\".", diagramId), this);
        co_return;
    }
    if (m_logSelectionController->IsOpened()) {
        co_await m_logSelectionController->SwitchToDiagramAsync(diagramId, run.Token());
    }
    co_await ShowDiagramAsync(diagramId, subjectId);
    // Cleared before the wait for the box. From here on a cancellation ends just that wait, and
    // the diagram stays.
    m_isSwitching = false;

    // A box that is still closing would refuse to open.
    co_await Velin::CommandUtility::WaitWhileAsync([this] { return m_isBoxOpen; }, run.Token());
    m_inventoryController->Open(false, nullptr, nullptr);
}

Host::Task<> ProbeLogWindow::ShowDiagramAsync(std::string diagramId, std::string subjectId) {
    HideDiagramFrame();
    LeaveDiagram();
    m_diagramDragger->ResetDragger();
    // Set after LeaveDiagram, which clears it, and before CurrentDiagram, which looks it up. The
    // caller has checked that the id is in the dictionary.
    m_currentDiagramId = diagramId;
    co_await CurrentDiagram()->InitPopupAsync(m_chapterClearState, false);

    m_logSelectionController->Hide();
    m_backButton->Show();
    m_backButton->SetIsInteractable(true);
    m_diagramDragger->Self()->SetActive(true);
    const auto& icon = m_logSelectionController->SelectedIcon();
    co_await CurrentDiagram()->CreateDiagramAsync(icon ? icon->Place() : nullptr, subjectId);
    UpdateFactHint();
}

void ProbeLogWindow::UpdateFactHint() {
    const Diagram* const diagram = CurrentDiagram();
    const auto isLacking = [&](const auto& item) { return diagram->LacksFact(item->Id()); };
    // The null test must come first, since isLacking follows the pointer unchecked. If the box
    // holds two facts and the diagram lacks one of them, the hint shows.
    m_factHint->SetActive(diagram && std::ranges::any_of(m_inventoryController->SortedItems(), isLacking));
}

Host::Task<> ProbeLogWindow::SwitchToLogSelectionAsync(Host::CancellationToken token) {
    const auto run = BeginSwitch(token);
    const Host::Finally end([&] { EndSwitch(run); });
    // The icon takes the root subject's position while the popup is still there; LeaveDiagram
    // below releases it.
    if (const auto& icon = m_logSelectionController->SelectedIcon(); icon && CurrentDiagram()) {
        icon->Place()->SetPosition(CurrentDiagram()->RootSubjectPopup()->NodeTransform()->Position());
    }
    HideDiagramFrame();
    LeaveDiagram();
    co_await m_logSelectionController->ReturnFromDiagramAsync(run.Token());
    m_isSwitching = false;
}

Host::RunSlot::Run ProbeLogWindow::BeginSwitch(const Host::CancellationToken& token) {
    CancelSwitch();
    // Set after CancelSwitch, which clears it. The new switch thus starts from a settled view,
    // even if the last was cut short.
    m_isSwitching = true;
    return m_switch.Start(Host::CancellationSource::Linked(token, Lifetime()).Token());
}

void ProbeLogWindow::CancelSwitch() {
    // Cancelled whether or not the flag is set, because a switch that got through may still be
    // waiting to open the box. Exchanging the flag lets the map be put in order once per
    // interrupted switch.
    m_switch.Cancel();
    if (std::exchange(m_isSwitching, false)) {
        ShowMapAtOnce();
    }
}

// The icons' tweens are cancelled before the map is put in order, since each jumps to its end.
void ProbeLogWindow::EndSwitch(const Host::RunSlot::Run& run) {
    // A replaced run must not break up its successor, a cleared flag means that the view already
    // stands, and at the end of the window's lifetime nothing is to be shown.
    if (run.IsNewest() && m_isSwitching && !Lifetime().IsCancelled()) {
        CancelSwitch();
    }
}

void ProbeLogWindow::ShowMapAtOnce() {
    HideDiagramFrame();
    LeaveDiagram();
    m_progress->HideImmediate();
    m_diagramBackground->CloseImmediate();
    m_logSelectionController->ReturnAtOnce();
}

void ProbeLogWindow::HideDiagramFrame() {
    m_backButton->SetIsInteractable(false);
    m_backButton->Hide();
    m_diagramDragger->Self()->SetActive(false);
    // The box counts as open until the inventory reports its closing, for which
    // SwitchToDiagramAsync waits.
    m_inventoryController->ForceClose();
}

void ProbeLogWindow::LeaveDiagram() {
    // The pointer outlives the cleared id because m_diagramDict owns the diagram. A second call
    // finds none and does nothing.
    if (Diagram* const diagram = CurrentDiagram()) {
        m_currentDiagramId.clear();
        diagram->Disable();
        diagram->ReleasePopup();
    }
}

void ProbeLogWindow::OnFactLetGo() {
    const std::string& id = m_factItemEventReceiver->FactItemId;
    // Kept before the id is cleared. If "key" is refused, letting it go raises no m_factLetGo; if
    // it is taken up and let go again without a refusal, the event is raised provided that the
    // diagram lacks it.
    const bool wasRefused = id == m_refusedFactId;
    if (wasRefused) {
        m_refusedFactId.clear();
    }
    if (Diagram* const diagram = CurrentDiagram()) {
        diagram->OnFactItemSelectExited();
        if (!wasRefused && diagram->LacksFact(id)) {
            m_factLetGo.Invoke();
        }
    }
}

auto ProbeLogWindow::CurrentDiagram() -> Diagram* {
    // Uses find because operator[] would add a null entry for an id that is not there, such as the
    // map's empty one.
    const auto found = m_diagramDict.find(m_currentDiagramId);
    return found != m_diagramDict.end() ? found->second.get() : nullptr;
}

}  // namespace Fennic::Solvane::UI::InfoMenu
