// The info menu's window for what the player knows of the case. It shows either the map of all diagrams, or one diagram
// with the box of facts beside it, and opens again as it was left. A sequence can name where it opens next:
//
//     m_window->SetOpenTarget("moon", "lamp");
//     m_menu->Open();
//
// It loads its texts and pictures in the background when the engine starts, and refuses to open until then. A diagram
// whose rows make no tree is logged and left out. A switch between the two views that is cancelled or fails ends on the
// map. content/probe_log/window.json puts the pieces together.
#pragma once

#include "game/inventory/info_menu/BaseMainMenuWindow.h"
#include "game/investigation/probe_log/diagram/CorrelationDiagramController.h"
#include "host/frame/RunSlot.h"
#include "host/objects/AuthoredEvent.h"

namespace Fennic::Solvane::Inventory {
class InventoryMenuObjectController;
}

namespace Fennic::Solvane::UI::CorrelationDiagram {
class BackButton;
class CorrelationDiagramDragger;
class FactItemEventReceiver;
class PopupFactory;
}  // namespace Fennic::Solvane::UI::CorrelationDiagram

namespace Fennic::Solvane::UI::LogicMap {
class LogSelectionController;
}

namespace Fennic::Solvane::UI::InfoMenu {

class ProbeLogWindow final : public BaseMainMenuWindow {
    HOST_TYPE(ProbeLogWindow, BaseMainMenuWindow, HOST_FIELD(m_factUpdated), HOST_FIELD(m_factRefused),
              HOST_FIELD(m_factLetGo), HOST_FIELD(m_factHint), HOST_FIELD(m_diagramSettings),
              HOST_FIELD(m_logSelectionController), HOST_FIELD(m_diagramDragger), HOST_FIELD(m_backButton),
              HOST_FIELD(m_diagramBackground), HOST_FIELD(m_inventoryController), HOST_FIELD(m_progress),
              HOST_FIELD(m_factItemEventReceiver), HOST_FIELD(m_popupFactory))

    using Diagram = CorrelationDiagram::CorrelationDiagramController;

public:
    static constexpr std::string_view WINDOW_TEXT_ADDRESS = "Velin/Text/WindowText";

    /// A window that has failed to load never opens.
    enum class Readiness { Loading, Ready, Failed };

    void Initialize() override;
    Readiness GetReadiness() const { return m_readiness; }

    Host::Task<> OpenAsync(bool isForce, Host::CancellationToken token) override;
    Host::Task<> CloseAsync(bool isForce, Host::CancellationToken token) override;

    /// The next opening goes straight to that subject, and forgets the target. Unless both ids are given it is ignored.
    /// An unknown diagram is logged, and the window opens on the map.
    void SetOpenTarget(std::string diagramId, std::string subjectId);

    /// The diagram that is shown, or was when the window closed. Empty for the map.
    const std::string& CurrentDiagramId() const { return m_currentDiagramId; }

    Host::Ref<CorrelationDiagram::ObjSubjectPopup> Create(CorrelationDiagram::PopupTemplateType type);

private:
    Host::Task<> InitializeAsync(Host::CancellationToken token);
    Host::Task<> AddDiagramAsync(Velin::DataDiagram::Row row);
    void Listen();

    Host::Task<> OpenImplAsync(bool isForce, std::string diagramId, std::string subjectId,
                               Host::CancellationToken token);

    // ---- Switching. One switch runs at a time ----

    Host::Task<> SwitchToDiagramAsync(std::string diagramId, std::string subjectId, Host::CancellationToken token);
    Host::Task<> SwitchToLogSelectionAsync(Host::CancellationToken token);
    Host::Task<> ShowDiagramAsync(std::string diagramId, std::string subjectId);

    /// Cancels a switch that is in progress, which returns to the map, and returns the run of the next switch.
    Host::RunSlot::Run BeginSwitch(const Host::CancellationToken& token);
    void CancelSwitch();

    /// For the end of a run: shows the map unless the switch got through.
    void EndSwitch(const Host::RunSlot::Run& run);

    void ShowMapAtOnce();

    /// Hides all that surrounds a diagram, and closes the box.
    void HideDiagramFrame();

    /// Hides the current diagram and returns its popups to their pools. Afterwards no diagram is current.
    void LeaveDiagram();

    /// Shows the hint while the player can combine one of the facts in the box.
    void UpdateFactHint();

    void OnFactLetGo();

    /// Null for the map.
    Diagram* CurrentDiagram();

    Host::AuthoredEvent<std::string> m_factUpdated;  // the item's id, for each fact that the player combines
    Host::AuthoredEvent<std::string> m_factRefused;  // the item's id, for each fact that a subject refuses
    Host::AuthoredEvent<> m_factLetGo;               // he has let a fact go that one of the subjects still lacks
    Host::Ref<Host::SceneObject> m_factHint;         // is shown while the box has a fact that one of the subjects lacks
    Host::Ref<DiagramSettings> m_diagramSettings;
    Host::Ref<LogicMap::LogSelectionController> m_logSelectionController;
    Host::Ref<CorrelationDiagram::CorrelationDiagramDragger> m_diagramDragger;  // is active only with a diagram
    Host::Ref<CorrelationDiagram::BackButton> m_backButton;
    Host::Ref<CorrelationDiagram::DiagramBackground> m_diagramBackground;
    Host::Ref<Inventory::InventoryMenuObjectController> m_inventoryController;  // the inventory's manager must list it
    Host::Ref<CorrelationDiagram::ProbeLogProgress> m_progress;
    Host::Ref<CorrelationDiagram::FactItemEventReceiver> m_factItemEventReceiver;
    Host::Ref<CorrelationDiagram::PopupFactory> m_popupFactory;

    Readiness m_readiness = Readiness::Loading;
    Host::Ref<CorrelationDiagram::TextData> m_textData;
    std::map<std::string, std::unique_ptr<Diagram>> m_diagramDict;  // by id
    CorrelationDiagram::ChapterClearState m_chapterClearState;

    std::string m_currentDiagramId;
    std::string m_openDiagramId;
    std::string m_openSubjectId;
    std::string m_refusedFactId;  // the one that a subject has refused, until he lets it go
    Host::RunSlot m_switch;
    bool m_isSwitching = false;  // between the two views
    bool m_isBoxOpen = false;    // until its closing has ended
};

}  // namespace Fennic::Solvane::UI::InfoMenu
