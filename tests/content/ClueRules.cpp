// The commands that grant clues.
#include "content/Content.h"
#include "engine/investigation/DataDiagram.h"
#include "engine/investigation/DataSubject.h"
#include "game/commands/ClueCommands.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;

// Stops at the first row that matches. One row has to meet the whole condition; two rows that each
// meet half of it do not count.
template <class TRow>
bool HasRow(Content& content, auto matches) {
    return std::ranges::any_of(content.All<TRow>(), [&](const auto& row) { return matches(row.value); });
}

CONTENT_RULE(ClueCommandsFindTheirRows) {
    for (const auto& [command, place] : content.All<CommandSetDiagramItem>()) {
        if (!HasRow<DataDiagramRow>(content, [&](const auto& row) {
                // With UseExtraIcon, diagram 7 needs a row with Id 7 and a SaveIndex2 other than
                // 0; without it, the Id is enough.
                return row.Id == command.DiagramId && (!command.UseExtraIcon || row.SaveIndex2 != 0);
            })) {
            content.Report(place, "There is no such diagram, or it has no second form.");
        }
    }
    for (const auto& [command, place] : content.All<CommandSetSubjectItem>()) {
        if (!HasRow<DataSubjectRow>(content, [&](const auto& row) { return row.Id == command.SubjectId; })) {
            content.Report(place / "SubjectId", "There is no such subject.");
        }
    }
    for (const auto& [command, place] : content.All<CommandSetSubjectInfoItem>()) {
        if (!HasRow<DataSubjectInfoRow>(content, [&](const auto& row) {
                // An info that exists but belongs to another subject is reported as well.
                return row.Id == command.SubjectInfoId && row.SubjectId == command.SubjectId;
            })) {
            content.Report(place / "SubjectInfoId", "The subject has no such info.");
        }
        // Independent of the check above, so one command can get both reports. An unknown subject
        // fails here too, as no row matches it.
        if (command.ShowHUDMessage && !HasRow<DataSubjectRow>(content, [&](const auto& row) {
                return row.Id == command.SubjectId && row.DiagramId == command.DiagramId;
            })) {
            content.Report(place / "DiagramId", "This is not the subject's diagram, so its notice would stay away.");
        }
    }
}

}  // namespace
}  // namespace ContentCheck
