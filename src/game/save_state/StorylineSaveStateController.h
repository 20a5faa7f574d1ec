// Sets the switches and variables of the saved game to the values with which a chapter begins. Call it just before you
// start a game at a sequence:
//
//     m_saveState->OnChapterSelected(300);
//     VelinManager::Instance()->StartVelinGame({.Type = ParamStartGame::GameLoadType::LoadSequence, .Index = 300});
//
// While the story runs, the `StorylineSaveStateUpdater` reports each new sequence.
#pragma once

#include "engine/state/BaseStorylineSaveStateComponent.h"
#include "game/save_state/SaveStatePresets.h"

namespace Fennic::Solvane::States::Storyline {

/// Sequences below 1 are ignored.
class StorylineSaveStateController final : public Velin::IStorylineSaveStateController {
public:
    StorylineSaveStateController(const std::vector<Host::Ref<Data::DataStorylineFlagSet>>& dataFlags,
                                 const std::vector<Host::Ref<Data::DataStorylineVariableSet>>& dataVariables)
        : m_dataFlag(dataFlags), m_dataVariable(dataVariables) {}

    /// Applies the presets of exactly this sequence. All other values stay as they are.
    void OnSequenceIndexChanged(int newSequence) override;

    /// Resets the saved game to its initial values, except for what is permanent, and applies the nearest presets at or
    /// before this sequence.
    void OnChapterSelected(int newSequence) override;

private:
    SaveStateFlags m_dataFlag;
    SaveStateVariables m_dataVariable;
};

}  // namespace Fennic::Solvane::States::Storyline
