/*
 * Answers each question about a menu by stacking reasons to refuse it: start-up and busy work
 * first, then what refuses every menu, then listed scenes and sequences, running scripts and full
 * hands. The checks read the managers anew at each call and cache nothing. Their order matters,
 * because the start-up test comes first and keeps the later ones from asking an engine that is not
 * initialised. A refusal for a full hand also starts a countdown, which the frame update runs down
 * while it shows or hides the sign.
 */
#include "game/menus/MenuStopper.h"

#include "engine/characters/SubQuestManager.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/scenes/TransitionManager.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/state/VelinStateController.h"
#include "engine/text/interface/BaseGameMenuController.h"
#include "foundation/core/IfThere.h"
#include "game/exploration/dive/MemoryDiveManager.h"
#include "game/exploration/dream/ExtendedDreamSystem.h"
#include "game/inventory/items/ItemQueries.h"
#include "game/memory_room/travel/IMemoryRoomTransitioner.h"
#include "game/menus/DialogFacade.h"
#include "game/menus/pause/PauseType.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/Interactor.h"
#include "platform/VRPlatformManager.h"

#include <algorithm>

namespace Fennic::Solvane {
namespace {

using Velin::VelinManager;

bool IsAnyLoaded(const std::vector<std::string>& sceneNames) {
    return std::ranges::any_of(sceneNames, IsSceneLoaded);
}

// Asks the engine without testing that it is there, so a caller must have ruled out start-up
// first. An empty list gives false.
bool IsAnyCurrent(const std::vector<int>& sequences) {
    return std::ranges::count(sequences, VelinManager::States()->CurrentSequenceIndex()) > 0;
}

bool IsScriptRunning() {
    const auto& quests = SubQuest::SubQuestManager::Instance();
    return VelinManager::Sequence()->IsNormalPlaying() || (quests && quests->IsSubQuestPlaying());
}

}  // namespace

bool IsSceneLoaded(const std::string& sceneName) {
    return VelinManager::IsExistAndInitialized() && VelinManager::Scenes()->GetManagedScene(sceneName);
}

// Neither a running script nor a full hand counts here, unlike in the two checks below. The leave
// for the info menu refuses this menu by itself, whether or not a sequence is playing.
bool MenuStopper::CheckIsSystemMenuNotAvailable() const {
    return IsEveryMenuRefused() ||
           (m_pauseValidator && m_pauseValidator->ValidatePauseCategoryEnabled(Pause::PauseCategory::SystemMenu)) ||
           IsAnyLoaded(m_outGameMenuDisableScenes) || IsAnyCurrent(m_outGameMenuDisableSequences) ||
           m_isOpenMainMenuInSequence;
}

bool MenuStopper::CheckIsMainMenuNotAvailable() const {
    return IsMainMenuOutOfPlace() || IsAnyHandFull();
}

bool MenuStopper::CheckIsInventoryMenuNotAvailable() const {
    // The leave to open inside a sequence is not asked for: while a script runs, it can admit the
    // info menu, but the inventory stays refused.
    return IsInGameMenuOutOfPlace() || IsScriptRunning() || IsAnyHandFull();
}

bool MenuStopper::CheckIsInGameMenuSilentScenes() const {
    return IsStartingOrBusy() || IsAnyLoaded(m_inGameMenuSilentScenes);
}

bool MenuStopper::CheckIsOutGameMenuSilentScenes() const {
    return IsStartingOrBusy() || IsAnyLoaded(m_outGameMenuSilentScenes);
}

void MenuStopper::TellWhetherHandIsFull() {
    constexpr float LongEnough = 2.5f;  // seconds
    // Only starts the countdown, or starts it again; the next frames find out whether a hand is
    // the reason.
    m_secondsOfSign = LongEnough;
}

void MenuStopper::OnFrame() {
    if (m_secondsOfSign > 0) {
        m_secondsOfSign -= Host::Clock::UnscaledFrameTime();
        // The reasons are tested again in each frame, so the sign goes as soon as the hand is
        // empty, even with 2 of the 2.5 seconds left. The frame that brings the countdown to zero
        // or below still gets here and switches the sign off; later frames skip the block.
        SetActiveIfThere(m_handFullSign, m_secondsOfSign > 0 && IsAnyHandFull() && !IsMainMenuOutOfPlace());
    }
}

Host::Task<> MenuStopper::FollowScenesAsync() {
    // The transition manager may appear after this component has started, so the subscription
    // waits for it.
    while (!TransitionManager::HasInstance()) {
        co_await Host::NextFrame(Lifetime());
    }
    TransitionManager::Instance()
        .OnBeforeSceneUnloadObservable()
        .Subscribe([this] { m_isOpenMainMenuInSequence = false; })
        .AddTo(this);
}

bool MenuStopper::IsStartingOrBusy() const {
    return !VelinManager::IsExistAndInitialized() || !m_isInitPreTitle || VelinManager::Busy()->IsAnyBusy();
}

bool MenuStopper::IsEveryMenuRefused() const {
    const auto dream = Visor::ExtendedDreamSystem::Find();
    const auto& dialogs = UI::Dialog::DialogFacade::Instance();
    return IsStartingOrBusy() || (m_memoryRoomTransitioner && m_memoryRoomTransitioner->IsLoading()) ||
           (dream && dream->IsTransitionPlaying()) || VelinManager::Screen()->HasAnyDefaultElementFade() ||
           (dialogs && dialogs->IsAwaitingAnswer());
}

bool MenuStopper::IsInGameMenuOutOfPlace() const {
    if (IsEveryMenuRefused()) {
        return true;
    }
    const auto& systemMenu = VelinManager::SystemMenuController();
    const auto& dive = MemoryDive::MemoryDiveManager::Instance();
    return (systemMenu && systemMenu->IsOpen()) || (dive && dive->IsMemoryDiveMode()) ||
           IsAnyLoaded(m_inGameMenuDisableScenes) || IsAnyCurrent(m_inGameMenuDisableSequences);
}

bool MenuStopper::IsMainMenuOutOfPlace() const {
    // The leave lifts only the script as a reason. A listed scene, a memory dive or an open system
    // menu still refuses the info menu.
    return IsInGameMenuOutOfPlace() || (IsScriptRunning() && !m_isOpenMainMenuInSequence);
}

bool MenuStopper::IsAnyHandFull() const {
    const auto& platform = Platform::VRPlatformManager::Instance();
    return CheckGrabbableInteractor(platform->LeftHandGrabInteractor()) ||
           CheckGrabbableInteractor(platform->RightHandGrabInteractor());
}

bool MenuStopper::CheckGrabbableInteractor(const Host::Ref<Host::Interactor>& interactor) const {
    return interactor && std::ranges::any_of(interactor->Selected(), [this](const auto& thing) {
               const auto item = thing ? Item::ItemOf(thing->Self()) : nullptr;
               const auto group = item ? item->Group() : nullptr;
               // A thing that is no item, or an item without a group, fills the hand. With the
               // single label "A" enabled, an item of group "A" leaves the hand free, and one of
               // group "B" fills it. With no labels, whatever is held fills it.
               return !group || std::ranges::count(m_enableItemGroupLabels, group->Label()) == 0;
           });
}

void Menu::Infrastructures::MenuCommonInstaller::InstallBindings() {
    Bind<MenuStopper>().ToInstance(m_menuStopper);
}

}  // namespace Fennic::Solvane
