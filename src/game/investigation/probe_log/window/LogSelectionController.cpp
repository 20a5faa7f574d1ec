/*
 * Runs the map of diagram icons: it pairs them with their table rows, passes their touches on, and
 * moves the map between its open state and a chosen diagram. Initialization fills the list of
 * known icons, which Setup then reads, while showing and switching go through all authored icons.
 * Both ways back to the map end in the same final step, which makes the icons touchable again.
 */
#include "game/investigation/probe_log/window/LogSelectionController.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/player/examine/InteractionExamineController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "engine/scenes/placed/WhenAllOf.h"
#include "game/boot/localization/LocalizedDataText.h"
#include "game/investigation/probe_log/diagram/DiagramLine.h"
#include "game/investigation/probe_log/window/LogSelectionIcon.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::UI::LogicMap {

// ---- Setting up ----

Host::Task<> LogSelectionController::InitializeAsync(Host::Ref<Localization::LocalizedTextBasicData> textData,
                                                     Host::CancellationToken token) {
    const auto table = Velin::VelinManager::Interaction()->Examine()->Diagram();
    for (const Icon& icon : m_icons) {
        // An icon without a row gets no names, images or subscription, and Setup passes it over.
        // The others load one after another, and each can report touches only once its own images
        // are done.
        if (const auto row = table->DiagramDic.find(icon->DiagramId()); row != table->DiagramDic.end()) {
            m_knownIcons.push_back({icon, row->second});
            co_await icon->InitializeAsync(textData, row->second, token);
            icon->OnTouch()
                .Subscribe([this](const std::string& id) { m_activeDialogIdUpdated.Publish(id); })
                .AddTo(this);
        }
    }
    m_isInitialized = true;
}

void LogSelectionController::LeaveOff(const std::string& diagramId) {
    // The icon stays in m_icons, so Show still reaches it. It draws nothing because only Setup can
    // mark it as obtained; after a Setup, that mark would remain.
    std::erase_if(m_knownIcons, [&](const KnownIcon& known) { return known.diagram->Id == diagramId; });
}

void LogSelectionController::Setup(const CorrelationDiagram::ChapterClearState& chapterClearState, bool showAllIcon) {
    for (const auto& [icon, diagram] : m_knownIcons) {
        icon->Setup(*diagram, chapterClearState, showAllIcon);
    }
    Self()->SetActive(true);
}

// ---- Showing ----

void LogSelectionController::Show() {
    std::ranges::for_each(m_icons, &LogSelectionIcon::Show);
    Animate(true);
}

void LogSelectionController::Hide() {
    std::ranges::for_each(m_icons, &LogSelectionIcon::Hide);
    Animate(false);
}

// An animator that is off keeps its triggers, so the one that is out of date is taken back.
void LogSelectionController::Animate(bool isOpening) {
    m_animator->Reset(isOpening ? m_closeAnimTrigger : m_openAnimTrigger);
    m_animator->Fire(isOpening ? m_openAnimTrigger : m_closeAnimTrigger);
}

// ---- Switching ----

Host::Task<> LogSelectionController::SwitchToDiagramAsync(std::string diagramId,
                                                          Host::CancellationToken cancellationToken) {
    if (diagramId.empty()) {
        co_return;
    }
    // Cleared first, so that it stays empty when no icon has this id. In that case all icons
    // shrink away.
    m_selectedIcon = nullptr;
    std::ranges::for_each(m_diagramLines, &CorrelationDiagram::DiagramLine::Hide);
    Animate(false);
    co_await Velin::WhenAllOf(m_icons, [&](LogSelectionIcon& icon) {
        icon.SetIsInteractable(false);
        if (icon.DiagramId() != diagramId) {
            return icon.HideWhenSwitchToDiagramAsync(m_transitionDuration, cancellationToken);
        }
        m_selectedIcon = &icon;
        return icon.MoveToCenterAsync(m_transitionDuration, cancellationToken);
    });
    m_isOpened = false;
}

Host::Task<> LogSelectionController::ReturnFromDiagramAsync(Host::CancellationToken token) {
    // Showing switches the touch zones on while the icons still move. Touches have no effect until
    // FinishReturn, because the switch to the diagram made the icons non-interactable.
    Show();
    co_await Velin::WhenAllOf(
        m_icons, [&](LogSelectionIcon& icon) { return icon.MoveToOriginalPosition(m_transitionDuration, token); });
    FinishReturn();
}

void LogSelectionController::ReturnAtOnce() {
    Show();
    std::ranges::for_each(m_icons, &LogSelectionIcon::PutBack);
    FinishReturn();
}

void LogSelectionController::FinishReturn() {
    std::ranges::for_each(m_diagramLines, &CorrelationDiagram::DiagramLine::Show);
    for (const Icon& icon : m_icons) {
        // This includes icons that are not obtained. They still ignore hands, since an icon also
        // has to be shown to accept a touch.
        icon->SetIsInteractable(true);
    }
    m_isOpened = true;
}

// ---- The lines ----

void LogSelectionLineManager::OnFrame() {
    // IsShown is false for an icon with a question mark, so a line to such an icon stays off.
    for (const auto& [iconA, iconB, line] : m_lineInfos) {
        line->SetEnabled(iconA->IsShown() && iconB->IsShown());
    }
}

}  // namespace Fennic::Solvane::UI::LogicMap
