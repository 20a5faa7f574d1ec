// The probe log's map: an authored icon for each diagram, and lines between them. When the player touches an icon, the
// window lets it glide to the centre while the others shrink away, and builds the diagram around it:
//
//     co_await m_map->SwitchToDiagramAsync("moon", token);
//     ...
//     co_await m_map->ReturnFromDiagramAsync(token);
//
// After cancelling either of them, call `ReturnAtOnce`.
#pragma once

#include "engine/investigation/DataDiagram.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/streams/Stream.h"

#include <vector>

namespace Host {
class StateAnimator;
}

namespace Fennic::Solvane::Localization {
class LocalizedTextBasicData;
}

namespace Fennic::Solvane::UI::CorrelationDiagram {
class ChapterClearState;
class DiagramLine;
}  // namespace Fennic::Solvane::UI::CorrelationDiagram

namespace Fennic::Solvane::UI::LogicMap {

class LogSelectionIcon;

class LogSelectionController final : public Host::Component {
    HOST_TYPE(LogSelectionController, Host::Component, HOST_FIELD(m_transitionDuration), HOST_FIELD(m_icons),
              HOST_FIELD(m_diagramLines), HOST_FIELD(m_animator), HOST_FIELD(m_openAnimTrigger),
              HOST_FIELD(m_closeAnimTrigger))

    using Icon = Host::Ref<LogSelectionIcon>;

public:
    /// Loads the names and images of all icons. An icon whose diagram is not in the table is never shown.
    Host::Task<> InitializeAsync(Host::Ref<Localization::LocalizedTextBasicData> textData,
                                 Host::CancellationToken token);
    bool IsInitialized() const { return m_isInitialized; }

    /// Hides the icon of a diagram for good, as if the table lacked the diagram. Call it before the first `Setup`.
    void LeaveOff(const std::string& diagramId);

    /// Lets the icons read their switches, and activates the map.
    void Setup(const CorrelationDiagram::ChapterClearState& chapterClearState, bool showAllIcon);

    void Show();
    void Hide();

    /// Publishes the diagram's id when the player touches an icon.
    Host::Observable<std::string> ActiveDialogIdUpdated() const { return m_activeDialogIdUpdated; }

    // ---- Switching ----

    /// False from the end of a switch to a diagram until the end of the return.
    bool IsOpened() const { return m_isOpened; }

    /// The icon of the last switch to a diagram. Empty if that diagram has none.
    const Icon& SelectedIcon() const { return m_selectedIcon; }

    Host::Task<> SwitchToDiagramAsync(std::string diagramId, Host::CancellationToken cancellationToken);
    Host::Task<> ReturnFromDiagramAsync(Host::CancellationToken token);

    /// Returns to the map without an animation. All icons are shown at their places and can be touched.
    void ReturnAtOnce();

private:
    struct KnownIcon {
        Icon icon;
        Velin::DataDiagram::Row diagram;
    };

    void Animate(bool isOpening);
    void FinishReturn();

    float m_transitionDuration = 0.4f;  // seconds in which the icons glide and shrink
    std::vector<Icon> m_icons;
    std::vector<Host::Ref<CorrelationDiagram::DiagramLine>> m_diagramLines;
    Host::Ref<Host::StateAnimator> m_animator;
    std::string m_openAnimTrigger = "MMN_INV_Main_Open";
    std::string m_closeAnimTrigger = "MMN_INV_Main_Close";

    std::vector<KnownIcon> m_knownIcons;
    Icon m_selectedIcon;
    bool m_isInitialized = false;
    bool m_isOpened = true;
    Host::Subject<std::string> m_activeDialogIdUpdated;
};

/// Switches each line of the map on exactly while both its icons are shown.
class LogSelectionLineManager final : public Host::Component {
    HOST_TYPE(LogSelectionLineManager, Host::Component, HOST_FIELD(m_lineInfos))

public:
    struct LineInfo {
        HOST_TYPE(LineInfo, void, HOST_FIELD(IconA), HOST_FIELD(IconB), HOST_FIELD(Line))

        Host::Ref<LogSelectionIcon> IconA;
        Host::Ref<LogSelectionIcon> IconB;
        Host::Ref<CorrelationDiagram::DiagramLine> Line;
    };

protected:
    void OnFrame() override;

private:
    std::vector<LineInfo> m_lineInfos;
};

}  // namespace Fennic::Solvane::UI::LogicMap
