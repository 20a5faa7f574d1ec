// Scenario lines. A missing table or row shows nothing and reports nothing in the game, so it has to be found here.
#include "content/Content.h"
#include "content/Numbers.h"
#include "engine/commands/text/CommandSpeakerHighlight.h"
#include "engine/commands/text/CommandText.h"
#include "engine/core/data/DataCharacters.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/core/sequences/DataSequence.h"
#include "engine/player/examine/ParamEntityInteractionExamine.h"
#include "engine/scenes/placed/SequenceComponents.h"
#include "engine/text/tables/DataText.h"
#include "host/base/FindFiles.h"
#include "host/content/JsonFile.h"
#include "host/input/Keys.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"
#include "host/services/Application.h"

#include <nlohmann/json.hpp>

#include <charconv>
#include <regex>

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;
using nlohmann::json;

/// The sequence names its table in `field`, or has `ownTable`. A command may override it.
void RequireLines(Content& content, const ICommandContainer& sequence, int ownTable, std::string_view field,
                  const Place& list) {
    const ListOfCommands& commands = sequence.CommandList().List;
    const int named = sequence.ScenarioTextIndex();
    // An index of 0 or more in the sequence itself wins; a negative one falls back to `ownTable`,
    // which the two callers fill differently.
    const int table = named >= 0 ? named : ownTable;
    for (std::size_t i = 0; i < commands.size(); ++i) {
        const BaseCommand* const command = commands[i].get();
        // An exact type is compared, so that commands of derived classes are passed over too,
        // which a `dynamic_cast` would let through. The `static_cast` below relies on this test.
        if (!command || typeid(*command) != typeid(CommandText)) {
            continue;  // the row of a `CommandTextLocalDataID` is known only in the game
        }
        const auto& line = static_cast<const CommandText&>(*command);
        const int used = line.GetTextDataIndexOrDefaultId(table);
        const std::string address = VelinAddress::GetAddressScenarioText(used, Language::English);
        const auto texts = content.Asset<DataScenarioText>(address);
        // When the sequence's own table is missing, each line that uses it would fail in the same
        // way. So this is reported once, at the list, and the rest of the sequence is left
        // unchecked.
        if (!texts && used == table) {
            content.Report(list, named > 0
                                     ? fmt::format("There is no table of texts {}.", named)
                                     : fmt::format("The sequence names no table of texts: it needs its {}.", field));
            return;
        }
        // Here either a table that the command itself chose is missing, or the table lacks the
        // row; both give the same message. The loop goes on, so several lines of one sequence can
        // be reported. `i` also counts the skipped commands, and thus matches the position in the
        // file.
        if (!texts || !texts->GetData(line.ParamIndex)) {
            content.Report(list / i / "ParamIndex", fmt::format("{} has no row {}.", address, line.ParamIndex));
        }
    }
}

/// Returns the index in the address of a sequence, or -1 when it has none.
int IndexOf(const BaseDataSequence& sequence) {
    // Without a slash, `rfind` gives `npos`, and adding 1 wraps to 0, so the whole name is read.
    // `from_chars` leaves `index` at -1 when no number starts there, and stops at the first
    // character that is no digit: a name ending in "/12" gives 12, and so does one ending in
    // "/12_b".
    const std::string& name = sequence.ObjectName();
    int index = -1;
    std::from_chars(name.data() + (name.rfind('/') + 1), name.data() + name.size(), index);
    return index;
}

// LanguageRules.cpp compares the other languages with English.
CONTENT_RULE(LinesExistInEnglish) {
    for (const auto& [sequence, place] : content.All<BaseDataSequence>()) {
        const bool isMinimal = dynamic_cast<const DataSequenceMinimal*>(&sequence) != nullptr;
        // The number in the sequence's address serves as its table when it names none. The field
        // passed along only words the message, since the two kinds of sequence keep their index in
        // different places.
        RequireLines(content, sequence, IndexOf(sequence),
                     isMinimal ? R"("m_scenarioTextIndex")" : R"("GeneralOption": { "ScenarioTextIndex": … })",
                     place / "m_commandList");
    }
    // Embedded sequences get -1 as their fallback, so their lines depend on the component's own
    // index or on an override in the command.
    for (const auto& [sequence, place] : content.All<SequenceComponentEmbed>()) {
        RequireLines(content, sequence, -1, R"("m_scenarioTextIndex")", place / "m_commands");
    }
}

CONTENT_RULE(ExaminedThingsHaveTheirText) {
    // The table is fetched once for all things. If it is missing, each thing that has a text is
    // reported, as `texts` is tested before its rows are read.
    const auto texts = content.Asset<DataWindowText>(VelinAddress::GetAddressWindowText(Language::English));
    for (const auto& [thing, place] : content.All<ParamEntityInteractionExamine>()) {
        if (thing.HasText() && !(texts && texts->GetData(thing.ExamineTextIndex()))) {
            content.Report(place / "m_examineTextIndex",
                           fmt::format("The window texts have no row {}.", thing.ExamineTextIndex()));
        }
    }
}

/// Returns the place of a table's row.
template <class Table, class Row>
Place PlaceOfRow(const Found<Table>& table, const Row& row) {
    // The distance between two addresses is the index, so `row` has to be a reference into
    // `Params` itself: the third element gives "Params/2". A loop that copied its rows would break
    // this, hence `const auto&` in the callers.
    return table.place / "Params" / static_cast<std::size_t>(&row - table.value.Params.data());
}

/// Returns the rows that a text takes in the window of the spoken lines.
int RowsOf(Host::TextVisual& window, const std::string& text) {
    // Characters of one row share the same `y`, so the number of distinct values is the number of
    // rows: heights of 0, 0 and 24 make two. The values are compared exactly. Each call replaces
    // the text in the window, which the calling rule uses again for its next line.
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
    // The first text with a width above 0 is taken for the one that shows the spoken lines. If the
    // window or such a text is missing, `body` is the end of the list and nothing is measured or
    // reported.
    const auto body = std::ranges::find_if(texts, [](const auto& text) { return text->Width() > 0; });
    for (const auto& table : content.All<DataScenarioText>()) {
        for (const auto& line : table.value.Params) {
            // `body` must be tested before it is dereferenced, and `line` too, since a table may
            // hold empty rows. Three rows pass and a fourth is reported. Tables of all languages
            // are measured here, not only the English ones.
            if (body != texts.end() && line && RowsOf(**body, line->Text()) > Rows) {
                content.Report(PlaceOfRow(table, line),
                               fmt::format("Line {} is too long: its window has {} rows.", line->Index(), Rows));
            }
        }
    }
}

/// The tables that the game loads for English. A copied table may say so wrongly.
std::vector<Found<DataScenarioText>> EnglishTables(const Content& content) {
    // The address decides, not what the table says about itself. Tables are recognised by their
    // pointer, which works as long as `Asset` and `All` hand out the same object. A null in the
    // set would do no harm, because the address of a found table is never null.
    std::set<const DataScenarioText*> english;
    for (const std::string& address : content.Addresses()) {
        if (address.ends_with("/English")) {
            english.insert(content.Asset<DataScenarioText>(address).Get());
        }
    }
    std::vector<Found<DataScenarioText>> tables;
    std::ranges::copy_if(content.All<DataScenarioText>(), std::back_inserter(tables),
                         [&](const auto& table) { return english.contains(&table.value); });
    return tables;
}

/// The English texts of all voice sheets by the name of their cue. They are empty for cues that have no text.
std::map<std::string, std::string> SpokenTexts() {
    std::map<std::string, std::string> texts;
    for (const std::string file : Host::FindFiles(Host::Application::ContentFolder(), "sound/voice_*.json")) {
        for (const json& group : Host::ReadJson(file).value("groups", json::array())) {
            for (const json& cue : group.value("cues", json::array())) {
                // The lookup alone creates an empty entry and keeps a text that is already there.
                // This lets a caller tell a cue without a text from a cue that doesn't exist.
                texts[cue.at("name")];
            }
            for (const auto& [name, text] : group.value("lines", json::object()).items()) {
                // A line without English becomes an empty text. If a name comes up in several
                // groups or sheets, the last one read wins.
                texts[name] = text.value("en", "");
            }
        }
    }
    return texts;
}

/// The letters and digits of a text. A voice may pause elsewhere, and says the name of a key that the text shows. It
/// leaves out what only a player with one of the devices reads.
std::string WordsOf(const std::string& text) {
    std::string words;
    // The alternatives are tried from left to right, so the general `<.*?>` must stay last, or it
    // would swallow the others. Only a key fills `$1`; the rest is replaced by nothing, for
    // headset and mouse together with the words between their marks. "Press <key=Jump>,
    // <b>now</b>!" ends as "pressjumpnow", just as "Press Jump, now!" does.
    for (const char letter :
         std::regex_replace(text, std::regex("<headset>.*?</headset>|<mouse>.*?</mouse>|<key=(.*?)>|<.*?>"), "$1")) {
        if (std::isalnum(static_cast<unsigned char>(letter))) {
            words += static_cast<char>(std::tolower(letter));
        }
    }
    return words;
}

CONTENT_RULE(PeopleOfTheStorySayWhatIsWritten) {
    const auto spoken = SpokenTexts();
    for (const auto& table : EnglishTables(content)) {
        for (const auto& line : table.value.Params) {
            // Rows without a positive speaker, rows that are marked to go without a voice, and
            // tables outside a "chapters" folder need no recording.
            if (!line || line->TargetCharacter() <= 0 || line->IsIgnoreVoice() ||
                !table.place.file.contains("/chapters/")) {
                continue;
            }
            const int cue = line->HasOverrideVoice() ? line->OverrideVoiceID() : line->Index();
            const auto text = spoken.find(std::to_string(cue));
            if (text == spoken.end()) {
                // A cue that is missing is reported, while one with an empty text passes, since
                // there is nothing to compare it with. Otherwise only the words have to agree, not
                // the punctuation, case or marks.
                content.Report(PlaceOfRow(table, line),
                               fmt::format("Line {} has no voice: no voice sheet has a text {}.", line->Index(), cue));
            } else if (!text->second.empty() && WordsOf(text->second) != WordsOf(line->Text())) {
                content.Report(PlaceOfRow(table, line),
                               fmt::format("Line {} reads \"{}\", but its voice sheet says \"{}\".", line->Index(),
                                           line->Text(), text->second));
            }
        }
    }
}

CONTENT_RULE(SpeakerHighlightsHaveTheirEffect) {
    for (const auto& [command, place] : content.All<CommandSpeakerHighlight>()) {
        const std::string address = VelinAddress::GetAddressEffects(command.EffectName);
        // Only a command that starts the effect needs it; one with `IsPlay` off is not checked.
        if (command.IsPlay && !content.HasAsset(address)) {
            content.Report(place / "EffectName", fmt::format("No catalogue lists {}.", address));
        }
    }
}

CONTENT_RULE(RowNumbersAreUnique) {
    std::map<int, std::string> files;
    for (const auto& table : EnglishTables(content)) {
        for (const auto& row : table.value.Params) {
            // `try_emplace` keeps the first file, so the later row is reported and the message
            // names the earlier one. The numbers must differ across all English tables, not just
            // within one, because the rule for voices looks up a line by its number without its
            // table.
            if (row && !files.try_emplace(row->Index(), table.place.file).second) {
                content.Report(PlaceOfRow(table, row),
                               fmt::format("{} has row {} already, whose number names a voice and lips.",
                                           files[row->Index()], row->Index()));
            }
        }
    }
}

/// Returns what is wrong with the marks of a text, or an empty text. TextMarkup.h lists them.
std::string FaultOfMarks(const std::string& text) {
    // Groups 1 and 2 hold the slash and the name of a paired mark, group 4 the name of a key. The
    // last two alternatives catch what merely looks like a mark, even without its ">", and leave
    // both names empty, which makes it a fault. They must come last, as they would also match the
    // good ones. "a < b" passes, because a space follows the bracket.
    static const std::regex mark(R"(<(/?)(b|size|headset|mouse)(=[^<>]*)?>|<key=(\w+)>|<[/a-zA-Z][^<>]*>?|\{\w*\})");
    std::vector<std::string> open;
    for (std::sregex_iterator each(text.begin(), text.end(), mark), end; each != end; ++each) {
        const std::string name = each->str(2);
        // A key counts only if it has a label. It stands alone, so it is not put on the stack of
        // open marks.
        const bool isKey = each->length(4) > 0 && !Host::Keys::Label(each->str(4)).empty();
        if (name.empty() && !isKey) {
            return fmt::format("\"{}\" is no mark, and is shown as it stands.", each->str());
        }
        // Marks must close in the reverse order of their opening: in "<b><size=20>x</b>" the
        // "</b>" is a fault, since "size" is open last. The test for an empty stack has to come
        // before `back()`.
        if (each->length(1) > 0 && (open.empty() || open.back() != name)) {
            return fmt::format("\"{}\" closes nothing that is open.", each->str());
        }
        if (each->length(1) > 0) {
            open.pop_back();
        } else if (!name.empty()) {
            open.push_back(name);
        }
    }
    // Of several marks left open, the innermost is named. The function stops at the first fault,
    // so a text is reported once even if it has more.
    return open.empty() ? "" : fmt::format("<{}> needs its </{}>.", open.back(), open.back());
}

CONTENT_RULE(MarksAreKnownAndClosed) {
    const auto check = [&](const std::string& text, const Place& place) {
        if (const std::string fault = FaultOfMarks(text); !fault.empty()) {
            content.Report(place, fault);
        }
    };
    for (const Text& text : content.Texts()) {
        if (text.name == "m_text") {
            check(text.value, text.place);
        }
    }
    for (const std::string file : Host::FindFiles(Host::Application::ContentFolder(), "strings/*.json")) {
        // `flatten` turns nested tables into pairs of a JSON pointer and a plain value, and the
        // pointer leads to the place to report. Values that are no strings are checked as an empty
        // text, which has no marks.
        for (const auto& [path, text] : Host::ReadJson(file).flatten().items()) {
            check(text.is_string() ? text.get<std::string>() : "", Place::At(file, path));
        }
    }
}

CONTENT_RULE(SpeakersAreInTheTableOfPeople) {
    Numbers people;
    for (const auto& [person, place] : content.All<DataCharactersParam>()) {
        people.Add(person.Index);
    }
    for (const auto& table : EnglishTables(content)) {  // the others need the same speakers
        for (const auto& line : table.value.Params) {
            // A speaker of 0 or less stands for nobody in the table, as in the rule for voices.
            // The numbers of all people must be gathered before this loop.
            if (line && line->TargetCharacter() > 0 && people.Lack(line->TargetCharacter())) {
                content.Report(PlaceOfRow(table, line) / "m_targetCharacter",
                               fmt::format("There is no person {}.", line->TargetCharacter()));
            }
        }
    }
}

}  // namespace
}  // namespace ContentCheck
