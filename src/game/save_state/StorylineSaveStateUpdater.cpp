/*
 * Passes each sequence index that the storyline decides on to the controller, once the engine is
 * ready.
 */
#include "game/save_state/StorylineSaveStateUpdater.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/StorylineController.h"
#include "host/frame/Waits.h"

namespace Fennic::Solvane::States::Storyline {

Host::Task<> StorylineSaveStateUpdater::SubscribeToVelinAsync() {
    co_await Host::WaitUntil(&Velin::VelinManager::IsExistAndInitialized, Lifetime());
    // The subscription is tied to this component, because the callback uses `this` and must not
    // outlive it.
    Velin::VelinManager::Storyline()
        ->OnNextIndexDecidedAsObservable()
        .Subscribe([this](int next) { m_stateController->OnSequenceIndexChanged(next); })
        .AddTo(this);
}

}  // namespace Fennic::Solvane::States::Storyline
