/*
 * Hands the classes of the debug tools to a type registry, in four groups: the debug screen, its
 * startup and input, the overlay, and the test rooms. `RegisterDebugTypes` is the one entry, and
 * passes the same registry to a helper for each group; no state is kept here. A new class needs
 * its header included above and a place in one of the lists.
 */
#include "debug/DebugTypes.h"

#include "debug/input/BaseVelinDebugInteractionPlayer.h"
#include "debug/input/DebugInputResolver.h"
#include "debug/menu/DebugScreenManager.h"
#include "debug/menu/VDLocalizeView.h"
#include "debug/menu/VDPanelMain.h"
#include "debug/menu/VDPauseSetting.h"
#include "debug/menu/achievements/VDAchievement.h"
#include "debug/menu/sequences/VDSequenceList.h"
#include "debug/menu/startup/DebugStartup.h"
#include "debug/menu/startup/VelinDebugManager.h"
#include "debug/menu/states/VDSwitchList.h"
#include "debug/menu/states/VDVariablePanel.h"
#include "debug/menu/view/VDCameraSettingView.h"
#include "debug/menu/view/VDPlayerView.h"
#include "debug/menu/view/VDRenderingPanel.h"
#include "debug/overlay/DebugUICounterFPS.h"
#include "debug/overlay/DebugUILogMonitor.h"
#include "debug/overlay/DebugUILogScreen.h"
#include "debug/overlay/EventDebugDumper.h"
#include "debug/tools/FNSTimelinePreview.h"
#include "debug/tools/FNS_CharaMove.h"
#include "debug/tools/FnSoundVRTest.h"
#include "debug/tools/TitleTest.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/entities/pictures/ObjEmotion.h"
#include "engine/player/EntityPlayer.h"
#include "foundation/core/IPermanentLoader.h"
#include "game/boot/BootInstallers.h"
#include "game/boot/IBootInitializer.h"
#include "game/menus/achievements/AchievementEvent.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/panel/Button.h"
#include "host/panel/DropDown.h"
#include "host/panel/Panel.h"
#include "host/panel/PanelGroup.h"
#include "host/panel/PanelImage.h"
#include "host/panel/PanelRect.h"
#include "host/panel/TextVisual.h"
#include "host/panel/Toggle.h"
#include "host/picture/Camera.h"
#include "sound/placed/FNSRegion.h"

namespace Fennic::Solvane {
namespace {

// The namespace is opened inside the function, here and in the next two helpers, so that its short
// names do not reach the rest of the file.
void RegisterScreenTypes(Host::TypeRegistry& types) {
    using namespace Velin::VelinDebug;
    types.Add<DebugScreenManager, VDButtonIndexed, VDToggleButtonIndexed, VDPanelMain, VDIndigator>();
    types.Add<VDSequenceList, VDSequenceNumberTab, VDSequenceNumberElement, VDSequenceNextButton>();
    types.Add<VDSwitchList, VDSwitchToggleButton>();
    types.Add<VDVariablePanel, VDVariableList, VDVariableIndexButton, VDVariableEditPanel, VDVariableEditNumber>();
    types.Add<VDPlayerView, VDCameraSettingView, VDRenderingPanel, VDRenderToggleButton>();
    types.Add<VDAchievement, VDAchievementElementButton>();
    types.Add<VDPauseSetting, VDLocalizeView>();
}

void RegisterStartupTypes(Host::TypeRegistry& types) {
    using namespace Velin::VelinDebug;
    types.Add<Platform::DebugAttacher, Platform::DebugSpawner, InitMenuStopperDebug,
              DebugMenu::SolvaneDebugMenuGenerator>();
    types.Add<VelinDebugManager, VelinDebugStartData, PreviewObjectManager, SimulatedParameterSetup>();
    // These two come from different namespaces: `DebugInputResolver` is found through the `using`
    // above, `VelinDebugTimeScaleController` because it lies in `Fennic`, which encloses this
    // code.
    types.Add<DebugInputResolver, VelinDebugTimeScaleController>();
}

void RegisterOverlayTypes(Host::TypeRegistry& types) {
    using namespace DebugUI;
    types.Add<DebugUILogScreen, DebugUILogComponent, DebugUILogMonitor, DebugUICounterFPS, Event::EventDebugDumper>();
}

void RegisterTestRoomTypes(Host::TypeRegistry& types) {
    types.Add<TitleTest, TitleButton>();
    // Two different classes are called `FnSoundVRTest`. The leading `::` begins the search at the
    // global namespace, so that no nearer class of that name is taken; both entries are needed.
    types.Add<FNSound::FnSoundVRTest, ::FnSoundVRTest, FNSound::FnSoundRoomAudio, FNSound::FNSTimelinePreview>();
    types.Add<FNSound::FNS_CharaMove, FNSound::FNSoundLocomotion>();
}

}  // namespace

// The helpers only add to the registry and read nothing from it, so none of them relies on an
// earlier one.
void RegisterDebugTypes(Host::TypeRegistry& types) {
    RegisterScreenTypes(types);
    RegisterStartupTypes(types);
    RegisterOverlayTypes(types);
    RegisterTestRoomTypes(types);
}

}  // namespace Fennic::Solvane
