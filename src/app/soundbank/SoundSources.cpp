/*
 * Turns the project file and the sheets that it selects into a SoundSources. The constructor reads
 * the project first, then each sheet: lines are expanded into cues and waves, the waves are made,
 * and each cue gets a score for each language. Checks that need the whole content, such as unique
 * cue names, run after all sheets are read. The checks throw short messages, and At() and
 * InSheet() put the places before them from the inside out.
 */
#include "app/soundbank/SoundSources.h"

#include "app/soundbank/WaveMaker.h"
#include "host/base/Errors.h"
#include "host/base/FindFiles.h"
#include "host/base/ReadText.h"
#include "host/content/JsonFile.h"
#include "host/content/ValueReader.h"
#include "host/sound/banks/SoundFile.h"
#include "host/sound/banks/SoundJson.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <nlohmann/json.hpp>

#include <algorithm>
#include <exception>
#include <functional>
#include <regex>
#include <set>

namespace SoundBank {
namespace {

using Host::FormatException;
using Json = nlohmann::json;

/// Runs `work` and puts the place of its failure before the text.
template <class F>
auto At(const std::string& place, F work) {
    // Calls can be nested, which gives texts such as "wave 'knock': knock.opus: ...". Any standard
    // exception, also one of the JSON library, becomes a FormatException here.
    try {
        return work();
    } catch (const std::exception& failure) {
        throw FormatException(fmt::format("{}: {}", place, failure.what()));
    }
}

/// Returns ":12" if `problem` begins with a cue, line or wave that stands in line 12 of the sheet, else nothing.
std::string LineIn(const std::string& sheet, const std::string& problem) {
    // The whole text must match, so "[^]*" takes the rest, line breaks included. Only the first
    // name counts: "cue 'door': There is no bus 'hall'." leads to "door".
    static const std::regex named("(cue|line|wave) '([^']+)'[^]*");
    std::smatch parts;
    if (!std::regex_match(problem, parts, named)) {
        return "";
    }
    const std::string name = '"' + parts.str(2) + '"';
    // Others may mention it before its own entry.
    std::size_t place = sheet.find(parts[1] == "cue" ? "\"name\": " + name : name + ':');
    // This catches cues made from lines, which have no "name" in the file, and entries with other
    // spacing around the colon. The first mention must do for them.
    if (place == sheet.npos) {
        place = sheet.find(name);
    }
    return place == sheet.npos ? "" : fmt::format(":{}", 1 + std::count(sheet.begin(), sheet.begin() + place, '\n'));
}

/// Puts the sheet, with the line, before the text of a failure.
template <class F>
auto InSheet(const std::filesystem::path& file, F work) {
    try {
        return work();
    } catch (const std::exception& failure) {
        // The file is read again only after a failure. LineIn() needs a text that begins with the
        // cue, line or wave, so At() with that name must be called inside `work`, not around
        // InSheet().
        const std::string problem = failure.what();
        throw FormatException(fmt::format("{}{}: {}", file.string(), LineIn(Host::ReadText(file), problem), problem));
    }
}

void Require(bool isKnown, std::string_view kind, std::string_view name) {
    if (!isKnown) {
        throw FormatException(fmt::format("There is no {} '{}'.", kind, name));
    }
}

template <class List, class Projection>
bool Has(const List& list, const std::string& name, Projection projection) {
    return std::ranges::find(list, name, projection) != std::ranges::end(list);
}

bool HasBus(const Host::SoundProject& project, std::string_view bus) {
    // One setting with this bus is enough; the others may lack it.
    return std::ranges::any_of(project.busSettings, [&](const auto& each) { return each.second.Find(bus) >= 0; });
}

void CheckProject(const Host::SoundProject& project) {
    for (const auto& category : project.categories) {
        for (const auto& control : category.controls) {
            Require(project.controls.contains(control), "control", control);
        }
    }
    for (const auto& [name, control] : project.controls) {
        for (const auto& act : control.acts) {
            Require(act.bus.empty() || HasBus(project, act.bus), "bus", act.bus);
            Require(act.to.empty() || HasBus(project, act.to), "bus", act.to);
        }
    }
}

void CheckTrack(const Host::CueTrack& track, const Host::SoundCue& cue, const Host::SoundProject& project) {
    // The volume can follow a control of the whole project or one that the cue itself defines.
    Require(track.volumeBy.empty() || project.controls.contains(track.volumeBy) ||
                Has(cue.controls, track.volumeBy, &Host::CueControl::name),
            "control", track.volumeBy);
    for (const auto& [selector, label] : track.when) {
        const auto known = project.selectors.find(selector);
        // This must come before the labels are looked up, because `known` points to no entry if
        // the selector is missing.
        Require(known != project.selectors.end(), "selector", selector);
        Require(Has(known->second, label, std::identity()), "label", label);
    }
}

/// The sheet of each cue, by the cue's name.
using CueOwners = std::map<std::string, const Sheet*>;

void CheckCue(const Host::SoundCue& cue, const Host::SoundProject& project, const CueOwners& owners) {
    const auto checkCategories = [&](const std::vector<std::string>& categories) {
        for (const auto& category : categories) {
            Require(Has(project.categories, category, &Host::SoundCategory::name), "category", category);
        }
    };
    checkCategories(cue.categories);
    checkCategories(cue.stopsCategories);
    for (const auto& [bus, share] : cue.buses) {
        Require(HasBus(project, bus), "bus", bus);
    }
    for (const auto& track : cue.tracks) {
        CheckTrack(track, cue, project);
    }
    for (const auto& stopped : cue.stopsCues) {
        Require(owners.contains(stopped), "cue", stopped);
    }
}

/// Calls `visit(sheet, cue)` for all cues, and puts the cue's place before the text of a failure.
template <class F>
void ForEachCue(const SoundSources& sources, F visit) {
    for (const auto& [name, sheet] : sources.sheets) {
        for (const CueGroup& group : sheet.groups) {
            for (const Cue& each : group.cues) {
                InSheet(sheet.file,
                        [&] { At(fmt::format("cue '{}'", each.cue.name), [&] { visit(sheet, each.cue); }); });
            }
        }
    }
}

void CheckCues(const SoundSources& sources) {
    // The first pass must end before the second begins: a cue can stop cues of sheets that come
    // later, and `owners` has them all only then.
    CueOwners owners;
    ForEachCue(sources, [&](const Sheet& sheet, const Host::SoundCue& cue) {
        if (const auto [owner, isNew] = owners.try_emplace(cue.name, &sheet); !isNew) {
            throw FormatException(fmt::format("{} has this cue already.", owner->second->file.string()));
        }
    });
    ForEachCue(sources, [&](const Sheet&, const Host::SoundCue& cue) { CheckCue(cue, sources.project, owners); });
}

/// Throws if the recording is damaged. The game would play silence in its place.
void CheckRecording(const std::vector<std::byte>& file) {
    Host::SoundFile(std::make_shared<Host::SoundBytesInMemory>(file)).ReadAll();
}

std::vector<Wave> MakeWaves(const Json& waves, const WaveMaker& maker, const char* language) {
    // `language` is null for a sheet without speech, whose waves are sources themselves. Otherwise
    // each wave needs an entry for this language, so a line that is written in only one language
    // fails here.
    std::vector<Wave> made;
    for (const auto& [name, wave] : waves.items()) {
        made.push_back(At(fmt::format("wave '{}'", name), [&] {
            if (language && !wave.contains(language)) {
                throw FormatException(fmt::format("It needs its \"{}\".", language));
            }
            const Json& source = language ? wave.at(language) : wave;
            Wave result{name, maker.Make(source)};
            if (source.contains("file")) {
                At(source["file"], [&] { CheckRecording(result.file); });
            }
            return result;
        }));
    }
    return made;
}

std::shared_ptr<const Host::SoundScore> ScoreOf(const Host::SoundCue& cue, const std::vector<Wave>& waves) {
    std::vector<std::shared_ptr<Host::SoundWave>> tracks;
    // The waves are collected in the order of the cue's tracks, so equal indexes belong together.
    for (const auto& track : cue.tracks) {
        const auto wave = std::ranges::find(waves, track.wave, &Wave::name);
        Require(wave != waves.end(), "wave", track.wave);
        tracks.push_back(
            std::make_shared<Host::SoundWave>(wave->name, std::make_shared<Host::SoundBytesInMemory>(wave->file)));
    }
    return std::make_shared<const Host::SoundScore>(cue, tracks);
}

/// Returns the Chinese characters of a UTF-8 text, which the Japanese voice cannot read.
std::string KanjiOf(std::string_view text) {
    constexpr std::size_t Bytes = 3;  // of each character from U+3400 to U+9FFF
    std::string found;
    // Trying each byte needs no decoding: the later bytes of a character are 0x80 to 0xBF and
    // never pass for a first byte. The bound is a sum because `text.size() - Bytes` would wrap
    // around for short texts.
    for (std::size_t i = 0; i + Bytes <= text.size(); ++i) {
        const auto first = static_cast<unsigned char>(text[i]);
        const auto second = static_cast<unsigned char>(text[i + 1]);
        // U+3400 is E3 90 80, while kana up to U+30FF begin with E3 81 to E3 83 and stay out. For
        // example, E6 9C 9D (U+671D) is found, and E3 81 82 (U+3042) is not.
        if ((first >= 0xE4 && first <= 0xE9) || (first == 0xE3 && second >= 0x90)) {
            found += text.substr(i, Bytes);
        }
    }
    return found;
}

void CheckLine(const std::string& language, const std::string& text) {
    // Other languages pass unchecked. ExpandLines() calls this before it looks for a recording, so
    // recorded lines must be in kana too.
    if (const std::string kanji = language == "ja" ? KanjiOf(text) : ""; !kanji.empty()) {
        throw FormatException(fmt::format("Japanese is spoken from kana only, but this has '{}'.", kanji));
    }
}

/// The voices that "timbre" can name.
void CheckTimbre(const std::string& timbre) {
    constexpr std::string_view Known[] = {"m1", "m2", "m3", "m4", "m5", "m6",      "m7",    "m8",
                                          "f1", "f2", "f3", "f4", "f5", "whisper", "croak", "whisperf"};
    if (std::ranges::find(Known, timbre) == std::end(Known)) {
        throw FormatException(fmt::format("There is no timbre '{}'. Known are {}.", timbre, fmt::join(Known, ", ")));
    }
}

/// Returns the wave of a line: its recording if that speaks the same words, and else the synthetic voice.
Json WaveOf(const std::string& line, const std::string& text, const std::string& language, const std::string& timbre,
            const std::filesystem::path& folder) {
    const std::string recording = fmt::format("voices/{}/{}.opus", language, line);
    // The title must equal the text exactly, so a line whose words change goes back to the
    // synthetic voice until it is recorded again.
    const auto speaksIt = [&] { return Host::SoundFile(Host::OpenSoundBytes(folder / recording)).Title() == text; };
    // A recording that exists but cannot be read is an error, not a reason to use the synthetic
    // voice.
    if (std::filesystem::exists(folder / recording) && At(recording, speaksIt)) {
        return {{"file", recording}};
    }
    // With the timbre "m3", an English line gets the voice "en+m3"; without a timbre it is just
    // "en".
    return {{"say", text}, {"voice", language + timbre}};
}

/// Turns the "lines" of all groups into cues and waves. Their recordings lie in `folder`.
void ExpandLines(Json& sheet, const Json& spokenCue, const std::filesystem::path& folder) {
    // This adds "cues" and "waves" while it walks through "lines". That works because
    // nlohmann::json keeps members in a std::map, where new ones leave references to the others
    // valid; nlohmann::ordered_json could move them.
    for (Json& group : sheet.at("groups")) {
        Host::AllowMembers(group, {"name", "cues", "lines", "timbre"});
        std::string timbre;
        if (group.contains("timbre")) {
            CheckTimbre(group["timbre"]);
            timbre = "+" + group["timbre"].get<std::string>();
        }
        // A group without "lines" gets a null here, which has no items, so its cues stay as they
        // are.
        for (const auto& [name, texts] : group["lines"].items()) {
            // The copy keeps the settings of "spokenCue" but gets its own name and tracks. The
            // line, its cue and its wave share one name; the languages differ only inside the
            // wave.
            Json& cue = group["cues"].emplace_back(spokenCue);
            cue["name"] = name;
            cue["tracks"] = Json::array({{{"wave", name}}});
            for (const auto& [language, text] : texts.items()) {
                At(fmt::format("line '{}'", name), [&] {
                    CheckLine(language, text);
                    sheet["waves"][name][language] = WaveOf(name, text, language, timbre, folder);
                });
            }
        }
    }
}

Sheet ReadSheet(const std::filesystem::path& file, const Json& spokenCue, const std::filesystem::path& cache) {
    Json json = Host::ReadJson(file);
    Host::AllowMembers(json, {"groups", "waves"});
    // This must come before the waves and cues are read, since it puts those of the lines into
    // `json`.
    ExpandLines(json, spokenCue, file.parent_path());
    Sheet sheet{file.stem(), file, {}, {}};
    const WaveMaker maker(file.parent_path(), cache);
    // Index 0 is Language::Japanese and index 1 is Language::English. A sheet without speech makes
    // its waves once and copies them.
    sheet.waves[0] = MakeWaves(json["waves"], maker, sheet.IsVoice() ? "ja" : nullptr);
    sheet.waves[1] = sheet.IsVoice() ? MakeWaves(json["waves"], maker, "en") : sheet.waves[0];
    for (const auto& group : json.at("groups")) {
        CueGroup& read = sheet.groups.emplace_back(group.at("name").get<std::string>());
        for (const auto& each : group.at("cues")) {
            Cue cue{Host::ReadSoundCue(each), each.dump(), {}};
            At(fmt::format("cue '{}'", cue.cue.name),
               [&] { cue.scores = {ScoreOf(cue.cue, sheet.waves[0]), ScoreOf(cue.cue, sheet.waves[1])}; });
            read.cues.push_back(std::move(cue));
        }
    }
    return sheet;
}

/// The files of all sheets that belong into a folder of the project.
std::vector<std::filesystem::path> FindSheets(const std::filesystem::path& content, const Json& folder) {
    std::vector<std::filesystem::path> files;
    for (const std::string kind : folder.at("kinds")) {
        std::ranges::move(Host::FindFiles(content, fmt::format("sound/{}_*.json", kind)), std::back_inserter(files));
    }
    return files;
}

bool IsSheet(const std::filesystem::path& file) {
    const Json json = Host::ReadJson(file);
    // Other JSON files, such as the project's, lie in "sound" too, so the content decides: one
    // group with cues or lines makes a sheet.
    const auto isGroup = [](const Json& each) {
        return each.is_object() && (each.contains("cues") || each.contains("lines"));
    };
    return json.is_object() && json.contains("groups") && std::ranges::any_of(json["groups"], isGroup);
}

/// Throws for a sheet with a name or a place by which it is not found.
void CheckForOthers(const std::filesystem::path& content, const std::set<std::filesystem::path>& found) {
    // The first pattern finds wrong names in "sound" folders, the others find right names outside
    // of them. A sheet whose kind is in no folder of the project is reported too.
    for (const char* const pattern : {"sound/*.json", "bgm_*.json", "se_*.json", "voice_*.json"}) {
        for (const auto& file : Host::FindFiles(content, pattern)) {
            if (!found.contains(file) && IsSheet(file)) {
                throw FormatException(
                    fmt::format("{}: This sheet is not read. The name of a sheet is "
                                "\"sound/bgm_NAME.json\", \"sound/se_NAME.json\" or "
                                "\"sound/voice_NAME.json\".",
                                file.string()));
            }
        }
    }
}

}  // namespace

std::string_view SuffixOf(Language language) {
    return language == Language::English ? "_en" : "_ja";
}

SoundSources::SoundSources(const std::filesystem::path& content, const std::filesystem::path& cache) {
    const auto projectFile = content / "sound" / "project.json";
    Json json = Host::ReadJson(projectFile);
    const Json spokenCue = json["spokenCue"];
    std::set<std::filesystem::path> files;
    At(projectFile, [&] {
        for (const auto& each : json.at("folders")) {
            Folder& folder = folders.emplace_back(each.at("name").get<std::string>(), each.value("settings", ""));
            for (const auto& file : FindSheets(content, each)) {
                folder.sheets.push_back(file.stem());
                // Two folders can list the same sheets, such as one folder for each language. The
                // set lets each file be read only once.
                files.insert(file);
            }
        }
        // Both the project and its text, which goes into the settings files, are made from what is
        // left without these two members. `spokenCue` is a copy and outlives this.
        json.erase("folders");
        json.erase("spokenCue");
        project = Host::ReadSoundProject(json);
        projectJson = json.dump(1);
        CheckProject(project);
    });
    for (const auto& file : files) {
        InSheet(file, [&] {
            // The key is the file name alone, so "sound/se_door.json" in two places clashes.
            // ReadSheet() runs before the name is looked up, so the second sheet's own errors come
            // first.
            if (const auto [sheet, isNew] = sheets.try_emplace(file.stem(), ReadSheet(file, spokenCue, cache));
                !isNew) {
                throw FormatException(fmt::format("{} has this name already.", sheet->second.file.string()));
            }
        });
    }
    CheckForOthers(content, files);
    CheckCues(*this);
}

}  // namespace SoundBank
