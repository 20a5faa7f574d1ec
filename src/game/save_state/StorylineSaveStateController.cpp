/*
 * Looks up presets by sequence and writes their values into the engine's file switches and
 * variables. A running story gets only an exact match on top of its present state, while a chosen
 * chapter is first reset and then filled from the nearest presets.
 */
#include "game/save_state/StorylineSaveStateController.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"
#include "host/base/Log.h"

#include <fmt/format.h>

#include <algorithm>

namespace Fennic::Solvane::States::Storyline {
namespace {

/// In the order of the lists. Indexes without a value are left alone.
template <class Values, class Set>
void SetEach(const std::vector<int>& indexes, const Values& values, Set set) {
    // The shorter list decides: three indexes with two values set the first two and leave the
    // third alone.
    const std::size_t count = std::min(indexes.size(), values.size());
    for (std::size_t place = 0; place < count; ++place) {
        set(indexes[place], values[place]);
    }
}

void Apply(const Data::DataStorylineFlagSet::Param& preset) {
    SetEach(preset.FlagIDList, preset.FlagValues,
            [](int index, bool flag) { Velin::VelinManager::States()->SetFileSwitch(index, flag); });
}

void Apply(const Data::DataStorylineVariableSet::Param& preset) {
    SetEach(preset.VariableIDList, preset.VariableValues,
            [](int index, int value) { Velin::VelinManager::States()->SetFileVariable(index, value); });
}

}  // namespace

void StorylineSaveStateController::OnSequenceIndexChanged(int newSequence) {
    if (newSequence < 1) {
        return;
    }
    if (const auto flags = m_dataFlag.FindByID(newSequence)) {
        Apply(*flags);
    }
    if (const auto variables = m_dataVariable.FindByID(newSequence)) {
        Apply(*variables);
    }
}

void StorylineSaveStateController::OnChapterSelected(int newSequence) {
    if (newSequence < 1) {
        return;
    }
    // With presets for 200 and 300, sequence 250 takes the one for 200. Switches and variables are
    // searched separately, so the two may come from different sequences.
    const auto flags = m_dataFlag.FindNearestOrLess(newSequence);
    const auto variables = m_dataVariable.FindNearestOrLess(newSequence);

    Velin::VelinStateController& states = *Velin::VelinManager::States();
    // The reset must come before the presets are applied, or it would undo their values.
    states.SetFileSwitchToInitial(false);
    states.SetFileVariableToInitial(false);
    states.ResetFileSelectionSwitch();

    const auto applyOrWarn = [newSequence](const auto& preset, std::string_view kind) {
        if (preset) {
            Apply(*preset);
        } else {
            // Without a preset, the values stay as the reset left them.
            Host::Log::Warning(fmt::format("No preset gives the {} for sequence {}.", kind, newSequence));
        }
    };
    applyOrWarn(flags, "switches");
    applyOrWarn(variables, "variables");
}

}  // namespace Fennic::Solvane::States::Storyline
