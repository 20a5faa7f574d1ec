// Scenario lines. A missing table or row shows nothing and reports nothing in the game, so it has to be found here.
#include "content/Content.h"
#include "engine/commands/text/CommandSpeakerHighlight.h"
#include "engine/commands/text/CommandText.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "engine/text/tables/DataText.h"

#include <charconv>

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;

/// `table` is that of the sequence, which a command may override.
void RequireLines(Content& content, const ICommandContainer& sequence, int table, const Place& list) {
    const ListOfCommands& commands = sequence.CommandList().List;
    for (std::size_t i = 0; i < commands.size(); ++i) {
        const BaseCommand* const command = commands[i].get();
        if (!command || typeid(*command) != typeid(CommandText)) {
            continue;  // the row of a `CommandTextLocalDataID` is known only in the game
        }
        const auto& line = static_cast<const CommandText&>(*command);
        for (const Language language : {Language::English, Language::Japanese}) {
            const std::string address =
                VelinAddress::GetAddressScenarioText(line.GetTextDataIndexOrDefaultId(table), language);
            const auto texts = content.Asset<DataScenarioText>(address);
            if (!texts || !texts->GetData(line.ParamIndex)) {
                content.Report(list / i, fmt::format("{} has no row {}.", address, line.ParamIndex));
            }
        }
    }
}

/// Returns the index in the address of a sequence, or -1 when it has none.
int IndexOf(const BaseDataSequence& sequence) {
    const std::string& name = sequence.ObjectName();
    int index = -1;
    std::from_chars(name.data() + (name.rfind('/') + 1), name.data() + name.size(), index);
    return index;
}

CONTENT_RULE(LinesExistInEnglishAndJapanese) {
    for (const auto& [sequence, place] : content.All<BaseDataSequence>()) {
        const int table = sequence.ScenarioTextIndex();
        RequireLines(content, sequence, table >= 0 ? table : IndexOf(sequence), place / "m_commandList");
    }
    for (const auto& [sequence, place] : content.All<SequenceComponentEmbed>()) {
        RequireLines(content, sequence, sequence.ScenarioTextIndex(), place / "m_commands");
    }
}

CONTENT_RULE(SpeakerHighlightsHaveTheirEffect) {
    for (const auto& [command, place] : content.All<CommandSpeakerHighlight>()) {
        const std::string address = VelinAddress::GetAddressEffects(command.EffectName);
        if (command.IsPlay && !content.HasAsset(address)) {
            content.Report(place / "EffectName", fmt::format("No catalogue lists {}.", address));
        }
    }
}

CONTENT_RULE(RowNumbersAreUniqueInEachLanguage) {
    std::map<std::pair<Language, int>, std::string> files;
    for (const auto& [table, place] : content.All<DataScenarioText>()) {
        for (const auto& row : table.Params) {
            if (row && !files.try_emplace({table.Language, row->Index()}, place.file).second) {
                content.Report(place, fmt::format("{} has row {} already, whose number names a voice and lips.",
                                                  files[{table.Language, row->Index()}], row->Index()));
            }
        }
    }
}

}  // namespace
}  // namespace ContentCheck
