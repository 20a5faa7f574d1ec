// Tables with the same label are merged into one by the numbers of their rows. Of two rows with one number the game
// silently keeps one, so a copied row can replace a chapter, an item or a person.
#include "content/Content.h"
#include "engine/core/data/DataCharacters.h"
#include "engine/investigation/DataDiagram.h"
#include "engine/investigation/DataFact.h"
#include "engine/investigation/DataSubject.h"
#include "engine/state/ParamStoryline.h"
#include "game/inventory/archive/DataArchive.h"
#include "game/inventory/items/AssetItem.h"
#include "game/investigation/choice/DataSelection.h"
#include "host/content/JsonLines.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;
using namespace Fennic::Solvane;

/// `keyOf` returns the number or name of a row.
template <class Row>
void RequireOwnKeys(Content& content, auto keyOf) {
    std::map<std::decay_t<decltype(keyOf(std::declval<const Row&>()))>, Place> known;
    for (const auto& [row, place] : content.All<Row>()) {
        const auto [first, isNew] = known.try_emplace(keyOf(row), place);
        const bool isSameRow = first->second.file == place.file && first->second.path == place.path;
        if (!isNew && !isSameRow) {  // a file may have two addresses
            content.Report(place, fmt::format("{} stands twice. It is also that of {}", first->first,
                                              Host::PlaceInJson(first->second.file, first->second.path)));
        }
    }
}

CONTENT_RULE(RowsHaveTheirOwnNumbers) {
    RequireOwnKeys<ParamStoryline>(content, [](const auto& row) { return row.SequenceIndex; });
    RequireOwnKeys<DataCharactersParam>(content, [](const auto& row) { return row.Index; });
    RequireOwnKeys<ParamSelection>(content, [](const auto& row) { return row.ID(); });
    RequireOwnKeys<Item::AssetItem>(content, [](const auto& item) { return item.Index(); });
    RequireOwnKeys<Archive::Domain::Object::ParamArchive>(content, [](const auto& paper) { return paper.Index(); });
    RequireOwnKeys<DataFactRow>(content, [](const auto& row) { return row.Id; });
    RequireOwnKeys<DataFactCombinationRow>(content, [](const auto& row) { return row.Id; });
    RequireOwnKeys<DataSubjectRow>(content, [](const auto& row) { return row.Id; });
    RequireOwnKeys<DataSubjectInfoRow>(content, [](const auto& row) { return row.Id; });
    RequireOwnKeys<DataDiagramRow>(content, [](const auto& row) { return row.Id; });
}

}  // namespace
}  // namespace ContentCheck
