/*
 * Hands the component and asset types of the probe log to the host's type registry, in groups that
 * follow the folders of their headers. Nothing is created here: the function only names types, and
 * each name needs its header among the includes. CorrelationDiagramController is not among them,
 * since it gets its diagram, assets and popup creator through its constructor.
 */
#include "game/investigation/probe_log/ProbeLogTypes.h"

#include "engine/scenes/placed/SequenceComponents.h"
#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/inventory/info_menu/MainMenuController.h"
#include "game/inventory/inventory_menu/InventoryMenuObjectController.h"
#include "game/investigation/probe_log/ProbeLogReleaseNotifier.h"
#include "game/investigation/probe_log/diagram/CircleMover.h"
#include "game/investigation/probe_log/diagram/CorrelationDiagramDragger.h"
#include "game/investigation/probe_log/diagram/DiagramFrame.h"
#include "game/investigation/probe_log/diagram/DiagramLine.h"
#include "game/investigation/probe_log/diagram/DiagramSettings.h"
#include "game/investigation/probe_log/diagram/ProbeLogProgress.h"
#include "game/investigation/probe_log/facts/FactItemDetector.h"
#include "game/investigation/probe_log/facts/FactItemInfo.h"
#include "game/investigation/probe_log/facts/FactItemInteractable.h"
#include "game/investigation/probe_log/facts/ProbeLogMessageDispatcher.h"
#include "game/investigation/probe_log/popup/ObjSubjectPopup.h"
#include "game/investigation/probe_log/popup/PopupDescriptions.h"
#include "game/investigation/probe_log/popup/PopupFactory.h"
#include "game/investigation/probe_log/popup/PopupHands.h"
#include "game/investigation/probe_log/popup/PopupIcon.h"
#include "game/investigation/probe_log/popup/PopupIconMover.h"
#include "game/investigation/probe_log/popup/PopupInteractable.h"
#include "game/investigation/probe_log/window/LogSelectionController.h"
#include "game/investigation/probe_log/window/LogSelectionIcon.h"
#include "game/investigation/probe_log/window/ProbeLogControlReceiver.h"
#include "game/investigation/probe_log/window/ProbeLogWindow.h"
#include "game/menus/MenuStopper.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/panel/TextVisual.h"
#include "host/picture/particles/Particles.h"
#include "host/picture/visuals/LineVisual.h"
#include "host/picture/visuals/MeshVisual.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "host/services/TextBinder.h"

namespace Fennic::Solvane {

void RegisterProbeLogTypes(Host::TypeRegistry& types) {
    using namespace UI::CorrelationDiagram;
    using namespace UI::LogicMap;

    // The diagram's layout: CircleMover moves the popups, and DiagramSettings gives the line
    // lengths that CorrelationDiagramController uses as the radii of its rings.
    types.Add<UI::DiagramSettings, CircleMover, CorrelationDiagramDragger, DiagramBackgroundDragger, DiagramLine>();
    // The surroundings of the diagram. The controller opens the background with the diagram's
    // type, and feeds ProbeLogProgress the values of the whole diagram and of its radar chart.
    types.Add<DiagramBackground, BackButton, ProbeLogProgress, RadarChart>();

    // ObjSubjectPopup stands for one subject. The controller sets it up with the subject's state,
    // listens to it, and hands it back with RequestPool.
    types.Add<ObjSubjectPopup, PopupFactory, PopupIcon, PopupBrightness, PopupDescriptions>();
    types.Add<PopupIconMover, PopupIconSwitcher, IconFrameRotater>();
    types.Add<PopupInteractable, ProbeLogDragInteractable, PopupHandController, HandPoseChanger>();

    // The facts the player can hold. FactItemInteractable also keeps track of those in his hands,
    // which the controller asks for when it opens a diagram.
    types.Add<FactItemIcon, FactItemInfo, FactItemInteractable, FactItemEventSender, FactItemEventReceiver>();
    types.Add<FactItemDetector, FactMessageSetting, ProbeLogMessageDispatcher, ProbeLogTutorialLayer>();

    types.Add<LogSelectionController, LogSelectionIcon, LogSelectionLineManager, ThumbnailUpdater>();
    // These names stay qualified because neither of the using directives above covers
    // UI::InfoMenu.
    types.Add<UI::InfoMenu::ProbeLogWindow, UI::InfoMenu::ProbeLogControlReceiver>();

    // Registered although it can be created on demand, because its first line of text is a field
    // that content fills.
    types.Add<ProbeLog::ReleaseNotifier::ProbeLogReleaseNotifier>();
}

}  // namespace Fennic::Solvane
