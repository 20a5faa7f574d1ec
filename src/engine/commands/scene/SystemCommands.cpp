/*
 * Carries out the commands that reach beyond the story into the menu, the headset, the lasers, the
 * hands and the title. Each one fetches the manager it needs when it is played and keeps nothing
 * in the command itself. The return to the title is the one that waits, because the save has to be
 * finished before the game is left.
 */
#include "engine/commands/scene/SystemCommands.h"

#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/state/VelinStateController.h"
#include "engine/text/interface/BaseGameMenuController.h"
#include "host/base/Log.h"
#include "host/base/Scratch.h"
#include "host/headset/Headset.h"
#include "host/interaction/InteractionManager.h"
#include "host/interaction/Interactor.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Velin {
namespace {

// Ends the hover first and then the selection, each with its own test. `hand` must exist on entry,
// since the first test uses it unchecked. The name is logged before each cancelling, while the
// hand is still there to give it.
void LetGo(Host::InteractionManager& manager, const Host::Ref<Host::Interactor>& hand) {
    if (hand->HasHover()) {
        Host::Log::Info("ForcedUngrab Hover:" + hand->ObjectName());
        manager.CancelHover(hand);
    }
    if (hand && hand->HasSelection()) {  // a listener of the hover's end may destroy the hand
        Host::Log::Info("ForcedUngrab Select:" + hand->ObjectName());
        manager.CancelSelection(hand);
    }
}

}  // namespace

Host::Task<> CommandOutGameMenuOpenable::PlayAsync(SequenceProcessor& /*processor*/,
                                                   Host::CancellationToken /*token*/) {
    if (const auto& menu = VelinManager::SystemMenuController()) {
        menu->UpdateOpenability(IsOpenable);
        // The end of the game makes the menu openable again, whatever `IsOpenable` was. The lambda
        // keeps its own copy of the reference and tests it, as the menu may be gone by then.
        CommandUtility::WhenGameEnds([menu] {
            if (menu) {
                menu->UpdateOpenability(true);
            }
        });
    }
    return {};
}

Host::Task<> CommandSetHardwareLevel::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) {
    Host::Headset::Picture().gpuLevel = GpuLevel;
    return {};
}

Host::Task<> CommandLaserLayerMode::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) {
    if (IsReserveLayer) {
        VelinManager::Scenes()->ReserveLaserLayerMode(LayerMode);
    } else {
        VelinManager::Scenes()->DisposeLaserLayerMode();
    }
    return {};
}

Host::Task<> CommandForcedUngrab::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) {
    const auto platform = Platform::VRPlatformManager::Instance();
    // Without a platform there is no manager either, and the command ends without doing anything.
    const auto manager = platform ? platform->XRInteractionManager() : nullptr;
    if (!manager) {
        return {};
    }
    Host::ScratchList<Host::Ref<Host::Interactor>> interactors;
    manager->Interactors(interactors);
    for (const auto& interactor : interactors) {
        // Each reference is tested when its turn comes, because listeners called for an earlier
        // hand may have destroyed it. `HandType::None` leaves out interactors that are not a hand,
        // such as sockets.
        if (interactor && platform->CheckInteractorHandType(interactor) != Platform::VRDefine::HandType::None) {
            LetGo(*manager, interactor);
        }
    }
    return {};
}

Host::Task<> CommandForceReturnTitle::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken token) {
    // The command's `token` is not handed to this call; it is checked once the save is over. If
    // the save throws, the lines below are not reached.
    co_await VelinManager::Busy()->ProcessBusyAsync(VelinManager::States()->AutoSaveAsync(),
                                                    BusyPriorityType::MinorRoutine, {});
    token.ThrowIfCancelled();  // on a slow disk the player may have begun another game meanwhile
    VelinManager::Instance()->ForceTitle();
}

}  // namespace Fennic::Velin
