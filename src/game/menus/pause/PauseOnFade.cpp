#include "game/menus/pause/PauseOnFade.h"

#include "engine/commands/screen/CommandSuppressPauseOnFade.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "game/menus/pause/PauseSystem.h"
#include "host/streams/TimeStreams.h"

namespace Fennic::Solvane::Pause {

using Velin::VelinManager;

namespace {

// A sequence can fade behind the system menu. The menu hides that fade, and cannot be worked without the hands.
bool IsGameFaded() {
    const auto& screen = VelinManager::Screen();
    return screen->HasAnyDefaultElementFade() &&
           !screen->IsSystemSceneLayerCurrent(Velin::SystemSceneLayerType::InMenu);
}

}  // namespace

void PauseOnFade::OnStarted() {
    VelinManager::InitializeCompletedAsObservable().Subscribe([this] { FollowFades(); }).AddTo(this);
}

void PauseOnFade::FollowFades() {
    Host::Watch(IsGameFaded).Subscribe([this](bool isFading) { OnFadeChanged(isFading); }).AddTo(this);
}

// The end of a fade is never suppressed: its pause may have begun before the suppression did.
void PauseOnFade::OnFadeChanged(bool isFading) {
    if (!isFading || !Velin::CommandSuppressPauseOnFade::Suppressed()) {
        PauseSystem::Instance()->ChangePauseState(PauseType::Fade, isFading);
    }
}

}  // namespace Fennic::Solvane::Pause
