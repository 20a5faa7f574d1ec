// Tells the `StorylineSaveStateController` which sequence the story enters next. It must be in a scene that stays
// loaded while the story runs.
#pragma once

#include "engine/state/BaseStorylineSaveStateComponent.h"
#include "game/save_state/StorylineSaveStateController.h"
#include "host/frame/Task.h"

namespace Fennic::Solvane::States::Storyline {

class StorylineSaveStateUpdater final : public Velin::BaseStorylineSaveStateComponent {
    HOST_TYPE(StorylineSaveStateUpdater, Velin::BaseStorylineSaveStateComponent, HOST_INJECT(m_stateController))

public:
    Velin::IStorylineSaveStateController& Controller() const override { return *m_stateController; }

protected:
    void OnStarted() override { SubscribeToVelinAsync().Forget(); }

private:
    /// Waits until the engine is ready, then subscribes to the storyline.
    Host::Task<> SubscribeToVelinAsync();

    Host::Ref<StorylineSaveStateController> m_stateController;
};

}  // namespace Fennic::Solvane::States::Storyline
