// Scenario lines. A missing table or row shows nothing and reports nothing in the game, so it has to be found here.
#include "content/Content.h"
#include "engine/commands/text/CommandSpeakerHighlight.h"
#include "engine/commands/text/CommandText.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "engine/text/tables/DataText.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"
#include "sound/library/data/ADXAcbData.h"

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

/// Returns the rows that a text takes in the window of the spoken lines.
int RowsOf(Host::TextVisual& window, const std::string& text) {
    window.SetText(text);
    std::set<float> rows;
    for (const Host::TextCharacter& character : window.Characters()) {
        rows.insert(character.box.y);
    }
    return static_cast<int>(rows.size());
}

CONTENT_RULE(LinesFitIntoTheirWindow) {
    constexpr int Rows = 3;
    const auto window = content.Asset<Host::SceneObject>("Interface/TextWindow");
    const auto texts = window ? window->GetAllBelow<Host::TextVisual>(Host::Inactive::Include)
                              : std::vector<Host::Ref<Host::TextVisual>>();
    const auto body = std::ranges::find_if(texts, [](const auto& text) { return text->Width() > 0; });
    for (const auto& [table, place] : content.All<DataScenarioText>()) {
        for (const auto& line : table.Params) {
            if (body != texts.end() && line && RowsOf(**body, line->Text()) > Rows) {
                content.Report(place, fmt::format("Line {} is too long: its window has {} rows.", line->Index(), Rows));
            }
        }
    }
}

CONTENT_RULE(PeopleOfTheStoryHaveAVoice) {
    std::set<std::string> cues;
    for (const auto& [cue, place] : content.All<FNSound::ADXAcbData::CueData>()) {
        cues.insert(cue.Name);
    }
    for (const auto& [table, place] : content.All<DataScenarioText>()) {
        for (const auto& line : table.Params) {
            const bool isSpoken = line && line->TargetCharacter() > 0 && !line->IsIgnoreVoice();
            const int cue = isSpoken && line->HasOverrideVoice() ? line->OverrideVoiceID() : line ? line->Index() : 0;
            if (isSpoken && place.file.contains("/chapters/") && !cues.contains(std::to_string(cue))) {
                content.Report(place,
                               fmt::format("Line {} has no voice: no voice sheet has a text {}.", line->Index(), cue));
            }
        }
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
