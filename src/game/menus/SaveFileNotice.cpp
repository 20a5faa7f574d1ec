#include "game/menus/SaveFileNotice.h"

#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/state/StateFileDefine.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "game/menus/DialogFacade.h"
#include "host/frame/Waits.h"

namespace Fennic::Solvane {
namespace {

using UI::Dialog::DialogFacade;
using UI::Dialog::DialogType;
using Velin::VelinManager;

/// Whether a story has begun and the player can walk about, so that a message hides no menu and no line of the story.
bool IsFree() {
    const auto& locomotion = VelinManager::Locomotion();
    return VelinManager::Storyline()->CurrentSequenceIndex() > 0 && locomotion && locomotion->IsAllowMove() &&
           !VelinManager::Sequence()->IsNormalPlaying() && !VelinManager::Busy()->IsAnyBusy() &&
           !VelinManager::Screen()->HasAnyFade();
}

bool IsGameDamaged() {
    const auto& slot = VelinManager::States()->GetSlotInfo(Velin::StateFileDefine::AutoSaveIndex);
    return slot.SlotStatus == Velin::SlotStatusType::Corrupted;
}

}  // namespace

Host::Task<> SaveFileNotice::TellAsync(Host::CancellationToken token) {
    co_await VelinManager::InitializeCompletedAsObservable().FirstAsync(token);
    const auto nextFailure = [&] { return VelinManager::States()->WriteFailedAsObservable().FirstAsync(token); };
    auto failure = nextFailure();
    co_await Host::WaitUntil([] { return VelinManager::States()->IsBootReady(); }, token);
    if (IsGameDamaged()) {
        co_await ShowAsync(m_unread, token);
    }
    while (true) {
        co_await failure;
        co_await ShowAsync(m_unsaved, token);
        failure = nextFailure();  // the message stands for all files that failed until now
    }
}

Host::Task<> SaveFileNotice::ShowAsync(Host::TextRef message, Host::CancellationToken token) {
    co_await Host::WaitUntil(IsFree, token);
    co_await DialogFacade::Instance()->OpenAsync(DialogType::Message, m_seconds, message, true, token);
}

}  // namespace Fennic::Solvane
