// The boards, stages and entries of trials.
#include "content/Content.h"
#include "engine/investigation/DataReplay.h"
#include "engine/state/ParamStoryline.h"
#include "game/commands/TrialCommands.h"
#include "game/investigation/trial/board/TrialSelectPreset.h"
#include "game/investigation/trial/props/TrialEntrySystem.h"
#include "game/investigation/trial/stage/TrialBgColorController.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;
using namespace Fennic::Velin::Props::Inspection;
using namespace ::Solvane::Scenes::Game::TestExamination;

// Cards accumulate over the phases of one preset. If phase 1 offers A and B and its anchor wants
// A, then A lies on a target from there on, so a phase 2 that offers A, or has an anchor that
// wants A, is reported.
CONTENT_RULE(TrialPhasesCanBeSolved) {
    for (const auto& [preset, place] : content.All<TrialSelectPreset>()) {
        // Both sets belong to the preset and outlive a phase. Declared inside the phase loop, they
        // would miss a card or a position that two phases share.
        std::set<std::string> placed;
        std::set<int> positions;
        for (std::size_t index = 0; const auto& phase : preset.TargetDataList()) {
            const Place here = place / "m_targetDataList" / index++;
            // The offers are compared before the anchors of this phase add to the placed cards.
            // The other way round, each card that is offered and solved in the same phase would be
            // reported.
            for (const FactSet& offer : phase->EnableFactSets) {
                if (placed.contains(offer.FactId)) {
                    content.Report(here, fmt::format("The card \"{}\" lies on a target already.", offer.FactId));
                }
            }
            for (const TargetAnchor& anchor : phase->Anchors) {
                const bool isOffered =
                    std::ranges::count(phase->EnableFactSets, anchor.CorrectFactId, &FactSet::FactId);
                // The insertion runs only for an offered card, so one that was not offered is not
                // noted as placed. It fails when an earlier anchor took the same card, since one
                // card solves one target.
                if (!isOffered || !placed.insert(anchor.CorrectFactId).second) {
                    content.Report(here,
                                   fmt::format("No card \"{}\" is left to solve its target.", anchor.CorrectFactId));
                }
                if (!positions.insert(anchor.PositionIndex).second) {
                    content.Report(here, fmt::format("Another anchor has the position {}.", anchor.PositionIndex));
                }
            }
        }
    }
}

CONTENT_RULE(TrialCommandsFindTheirData) {
    for (const auto& [command, place] : content.All<CommandFactTable>()) {
        // Only the mode Load is checked for a preset of that name. Commands in other modes pass,
        // whatever their argument holds.
        if (command.Mode == FactTableMode::Load && !content.HasAsset(command.ArgumentString)) {
            content.Report(place / "ArgumentString", "There is no such preset.");
        }
    }
    const auto rows = content.All<DataReplay::ReplayParam>();
    for (const auto& [command, place] : content.All<CommandUpdateTrialParamInReplay>()) {
        const auto isItsRow = [&](const auto& row) {
            // A row counts only if all three ids fit together. A row with the right trial and
            // another dependent id is not enough.
            return DataReplay::IsSame(row.value, command.TrialId, command.Id, command.DependentId);
        };
        if (std::ranges::none_of(rows, isItsRow)) {
            content.Report(place, "The replay table has no such row.");
        }
    }
}

CONTENT_RULE(TrialEntriesLeadToANodeWithASequence) {
    const auto nodes = content.All<ParamStoryline>();
    for (const auto& [entry, place] : content.All<TrialEntrySystem>()) {
        const int index = FieldOf<int>(entry, "m_sequenceIndex");
        // The search stops at the first node with this index, so that node alone decides whether
        // the entry is valid.
        const auto node = std::ranges::find(nodes, index, [](const auto& each) { return each.value.SequenceIndex; });
        if (node == nodes.end() || node->value.StoryProcessMode != StoryProcessModeType::SequenceBased) {
            content.Report(place / "m_sequenceIndex", "There is no such node with a sequence.");
        }
    }
}

// The pointer to member tells the compiler both the setting to look for and the list to measure,
// so a caller names neither type.
template <class Setting, class List>
void RequireFive(Content& content, List Setting::* list) {
    for (const auto& [setting, place] : content.All<Setting>()) {
        // The moods -2, -1, 0, 1 and 2 make five entries. A longer list is reported just like a
        // shorter one.
        if ((setting.*list).size() != 5) {
            content.Report(place, "It needs five colours, for the moods from -2 to 2.");
        }
    }
}

CONTENT_RULE(StagesHaveAColourForEachMood) {
    using Stage = TrialBgColorController;
    RequireFive(content, &Stage::BgSingleSetting::SingleColors);
    RequireFive(content, &Stage::BgGhostSetting::ColorSets);
    RequireFive(content, &Stage::BgMixSetting::MixColorSets);
    RequireFive(content, &Stage::BgEmissionSetting::Colors);
    RequireFive(content, &TrialLightController::LightSetting::Colors);
}

}  // namespace
}  // namespace ContentCheck
