#include "game/menus/UnsavedNotice.h"

#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "game/menus/DialogFacade.h"
#include "host/frame/Waits.h"

namespace Fennic::Solvane {
namespace {

using UI::Dialog::DialogFacade;
using Velin::VelinManager;

/// Whether a story has begun and the player can walk about, so that the message hides no menu and no line of the story.
bool IsFree() {
    const auto& locomotion = VelinManager::Locomotion();
    return VelinManager::Storyline()->CurrentSequenceIndex() > 0 && locomotion && locomotion->IsAllowMove() &&
           !VelinManager::Sequence()->IsNormalPlaying() && !VelinManager::Busy()->IsAnyBusy() &&
           !VelinManager::Screen()->HasAnyFade();
}

}  // namespace

Host::Task<> UnsavedNotice::TellAsync(Host::CancellationToken token) {
    co_await VelinManager::InitializeCompletedAsObservable().FirstAsync(token);
    co_await VelinManager::States()->WriteFailedAsObservable().FirstAsync(token);
    co_await Host::WaitUntil(IsFree, token);
    co_await DialogFacade::Instance()->OpenAsync(UI::Dialog::DialogType::Message, m_seconds, m_message, true, token);
}

}  // namespace Fennic::Solvane
