// Pattern games that load without complaint, and then cannot be played.
#include "content/Content.h"
#include "game/minigames/pattern/Banners.h"
#include "game/minigames/pattern/SubQuest001Behaviour.h"
#include "game/minigames/pattern/SubQuest001NPCList.h"
#include "game/minigames/pattern/views/SubQuest001Button.h"
#include "game/minigames/pattern/views/SubQuest001CutIn.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Solvane::SubQuest;

// Checks that pattern games can be played, that their buttons match the list they stand in, and
// that cut-ins are prepared for the banner on which they appear. The first rule lets the game's
// own data find its faults, so the limits are not repeated here. Its set of IDs spans all tables,
// so two players in different tables may not share one either.
CONTENT_RULE(PatternGamesCanBePlayedAndHaveTheirOwnId) {
    std::set<int> ids;
    for (const auto& [table, place] : content.All<SubQuest001NPCTable>()) {
        for (std::size_t index = 0; const auto& row : table.TypedTable()) {
            const Place rowPlace = place / "m_table" / index++;
            if (const auto fault = row.Data.CreateData()->FindFault(SubQuest001Data::MostButtons)) {
                content.Report(rowPlace, *fault);
            }
            if (!ids.insert(row.ID).second) {
                content.Report(rowPlace / "ID", "Another player has this ID, by which the saves remember a win.");
            }
        }
    }
}

CONTENT_RULE(PatternButtonsKnowTheirPlace) {
    for (const auto& [npc, place] : content.All<SubQuest001Behaviour>()) {
        for (std::size_t index = 0; index < npc.Buttons.size(); ++index) {
            // An empty entry is reported as well. std::cmp_not_equal compares by value although
            // one side is unsigned, so a ButtonIndex of -1 matches no place. A button at place 2
            // with ButtonIndex 1 is reported.
            if (!npc.Buttons[index] || std::cmp_not_equal(npc.Buttons[index]->ButtonIndex, index)) {
                content.Report(place / "Buttons" / index, "A button's ButtonIndex must be its place in this list.");
            }
        }
    }
}

CONTENT_RULE(BannersArePreparedWhereTheyShow) {
    for (const auto& [entry, place] : content.All<SubQuest001CutInSetting::CutInElement>()) {
        const Banner* const banner = Banner::Of(entry.Type);
        // A type without a banner is not judged. The test works both ways: IsA must be true for
        // kind A and false for the others.
        if (banner && entry.IsA != (banner->kind == BannerKind::A)) {
            content.Report(place / "IsA", "The game shows this event on the other banner.");
        }
    }
}

}  // namespace
}  // namespace ContentCheck
