/*
 * Describes the sources as JSON tables for the game: one for the folders, one for the project, one
 * for the event tags, and one for each sheet, followed by the sheet's lip clips. MakeTables()
 * gives each of them a type, a file name and an address, and MakeCatalogue() then lists just these
 * for the same tables. The JSON type is the ordered one, so members stay in the order in which
 * they are written here.
 */
#include "app/soundbank/SoundTables.h"

#include <nlohmann/json.hpp>
#include "app/soundbank/LipClips.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace SoundBank {
namespace {

using Json = nlohmann::ordered_json;

std::int64_t LengthMs(const Host::SoundScore& score) {
    // Rounds to the nearest millisecond: 1499.6 becomes 1500, not 1499.
    return std::llround(Host::MsOfFrames(score.Length()));
}

Json CueTable(const Cue& each) {
    const Host::SoundCue& cue = each.cue;
    Json blockNames = Json::array();
    Json blockEnds = Json::array();
    Json blockNexts = Json::array();
    // The three arrays belong together: the same index means the same block in each, so all must
    // grow in the same step.
    for (const auto& block : cue.blocks) {
        blockNames.push_back(block.name);
        blockEnds.push_back(std::lround(block.endMs));
        blockNexts.push_back(block.next);
    }
    Json controls = Json::array();
    for (const auto& control : cue.controls) {
        controls.push_back({{"Name", control.name}, {"Comment", control.comment}});
    }
    // Only the length is given for each language. "isLoop" comes from the Japanese score alone,
    // and "is2D" is the opposite of `isPlaced`.
    return {{"Name", cue.name},
            {"BlockNames", blockNames},
            {"BlockEndPoses", blockEnds},
            {"BlockNextIndexes", blockNexts},
            {"Aisacs", controls},
            {"Comment", cue.comment},
            {"UserData", cue.userData},
            {"LengthMs", LengthMs(each.Score(Language::Japanese))},
            {"LengthMs_En", LengthMs(each.Score(Language::English))},
            {"isLoop", each.Score(Language::Japanese).IsEndless()},
            {"is2D", !cue.isPlaced},
            {"isTime0", cue.fromZero}};
}

Json SheetTable(const Sheet& sheet) {
    Json categories = Json::array();
    for (const auto& group : sheet.groups) {
        Json cues = Json::array();
        std::ranges::transform(group.cues, std::back_inserter(cues), CueTable);
        categories.push_back({{"Name", group.name}, {"CueSheetName", sheet.name}, {"Cues", cues}});
    }
    return {{"Name", sheet.name}, {"CueCategories", categories}};
}

Json ProjectTable(const Host::SoundProject& project) {
    Json selectors = Json::array();
    for (const auto& [name, labels] : project.selectors) {
        selectors.push_back({{"Name", name}, {"LabelNames", labels}});
    }
    Json snapshots = Json::array();
    Json buses = Json::array();
    // The names of all settings go into one list for snapshots and one for buses. A bus that two
    // settings share is listed twice.
    for (const auto& [name, setting] : project.busSettings) {
        std::ranges::transform(setting.snapshots, std::back_inserter(snapshots),
                               [](const auto& each) { return each.first; });
        std::ranges::transform(setting.buses, std::back_inserter(buses), &Host::BusPlan::name);
    }
    Json categories = Json::array();
    std::ranges::transform(project.categories, std::back_inserter(categories), &Host::SoundCategory::name);
    return {{"Selectors", selectors},
            {"SnapshotNames", snapshots},
            {"BusNames", buses},
            {"CategoryNames", categories},
            {"SeqCallbackNames", project.tags}};
}

Json FileTable(const std::vector<Folder>& folders) {
    Json categories = Json::array();
    for (const auto& folder : folders) {
        // Sheets are named without a language here, although the bank of a voice sheet has "_ja"
        // or "_en" at the end of its name.
        categories.push_back(
            {{"ObbName", folder.name}, {"AcfName", folder.settings}, {"CueSheetNames", folder.sheets}});
    }
    return {{"ObbCategories", categories}};
}

Json EventTable(const std::vector<std::string>& tags) {
    Json names = Json::array();
    std::ranges::transform(tags, std::back_inserter(names), [](const auto& tag) { return Json{{"Name", tag}}; });
    return {{"EventCallbackDataList", names}};
}

}  // namespace

std::vector<Table> MakeTables(const SoundSources& sources) {
    std::vector<Table> tables;
    const auto add = [&](const char* type, const std::string& name, const Json& json) {
        // The sheet "se_door" gets the address "Assets/Fennic/Sound/Data/se_door". The name also
        // becomes the file name, so two tables with the same name would overwrite each other.
        tables.push_back({type, name, "Assets/Fennic/Sound/Data/" + name, json.dump(1)});
    };
    add("ADXFileData", "ADXFileData", FileTable(sources.folders));
    add("ADXAcfData", "ADXAcfData", ProjectTable(sources.project));
    add("ADXEventCallbackData", "ADXEventCallbackData", EventTable(sources.project.tags));
    for (const auto& [name, sheet] : sources.sheets) {
        add("ADXAcbData", name, SheetTable(sheet));
        std::ranges::move(MakeLipClips(sheet), std::back_inserter(tables));
    }
    return tables;
}

std::string MakeCatalogue(const std::vector<Table>& tables) {
    Json entries = Json::array();
    std::ranges::transform(tables, std::back_inserter(entries), [](const Table& table) {
        // "file" must equal the name under which WriteSoundProject() writes the table, so both
        // have to change together.
        return Json{{"address", table.address}, {"file", table.name + ".json"}, {"type", table.type}};
    });
    return entries.dump(1);
}

}  // namespace SoundBank
