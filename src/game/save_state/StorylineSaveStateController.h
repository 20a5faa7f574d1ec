// Gives the saved game the switches and variables that belong to a chapter. Whoever starts a game at a sequence says so
// just before:
//
//     m_saveState->OnChapterSelected(300);
//     VelinManager::Instance()->StartVelinGame({.Type = ParamStartGame::GameLoadType::LoadSequence, .Index = 300});
//
// While the story runs, the `StorylineSaveStateUpdater` tells where it goes.
#pragma once

#include "engine/state/BaseStorylineSaveStateComponent.h"
#include "game/save_state/SaveStatePresets.h"

namespace Fennic::Solvane::States::Storyline {

/// Ignores sequences below 1.
class StorylineSaveStateController final : public Velin::IStorylineSaveStateController {
public:
    StorylineSaveStateController(const std::vector<Host::Ref<Data::DataStorylineFlagSet>>& dataFlags,
                                 const std::vector<Host::Ref<Data::DataStorylineVariableSet>>& dataVariables)
        : m_dataFlag(dataFlags), m_dataVariable(dataVariables) {}

    /// Adds the presets of exactly this sequence to the state as it is.
    void OnSequenceIndexChanged(int newSequence) override;

    /// Takes the saved game back to its beginning, all but what is permanent, and adds the nearest presets up to this
    /// sequence.
    void OnChapterSelected(int newSequence) override;

private:
    SaveStateFlags m_dataFlag;
    SaveStateVariables m_dataVariable;
};

}  // namespace Fennic::Solvane::States::Storyline
