// Reads and checks the source files of the game's sounds: "sound/project.json", and one JSON file for each cue sheet.
// Any folder of the content can contain sheets, named "sound/bgm_NAME.json", "sound/se_NAME.json" or
// "sound/voice_NAME.json". The names of sheets and cues must be unique in the whole content.
//
//     { "groups": [ { "name": "Doors", "cues": [ ... ] } ], "waves": { "knock": { ... } } }
//
// A voice sheet lists its waves for each language: { "ja": { ... }, "en": { ... } }. Its groups can also have "lines".
// Each line becomes a cue with the settings of the project's "spokenCue". Its recordings are the files
// "voices/en/LINE.opus" and "voices/ja/LINE.opus" beside the sheet, whose titles are the words that they speak. Without
// a recording of just these words, a synthetic voice speaks the line. The group's "timbre" selects that voice, from
// "m1" to "m8" or from "f1" to "f5"; it is optional. Japanese is written in kana.
//
//     { "groups": [ { "name": "Guide", "timbre": "m3",
//                     "lines": { "110101": { "en": "Good evening.", "ja": "こんばんは。" } } } ] }
#pragma once

#include "host/sound/banks/SoundCue.h"
#include "host/sound/banks/SoundProject.h"
#include "host/sound/mixer/SoundScore.h"

#include <array>
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace SoundBank {

enum class Language { Japanese, English };

/// Returns the suffix of the language: "_ja" or "_en".
std::string_view SuffixOf(Language language);

struct Wave {
    std::string name;
    std::vector<std::byte> file;
};

struct Cue {
    Host::SoundCue cue;
    std::string json;
    std::array<std::shared_ptr<const Host::SoundScore>, 2> scores;  // by language

    const Host::SoundScore& Score(Language language) const { return *scores[static_cast<std::size_t>(language)]; }
};

struct CueGroup {
    std::string name;
    std::vector<Cue> cues;
};

struct Sheet {
    std::string name;
    std::filesystem::path file;
    std::vector<CueGroup> groups;
    std::array<std::vector<Wave>, 2> waves;  // by language; both are the same for sheets without speech

    bool IsVoice() const { return name.starts_with("voice"); }
};

/// Sound files that are installed together: in a folder, or in an expansion file.
struct Folder {
    std::string name;
    std::string settings;             // the name of the project settings in this folder; empty for none
    std::vector<std::string> sheets;  // the names of the sheets in this folder

    Language SpokenIn() const { return name.ends_with("_en") ? Language::English : Language::Japanese; }
};

struct SoundSources {
    Host::SoundProject project;
    std::string projectJson;
    std::vector<Folder> folders;
    std::map<std::string, Sheet> sheets;

    /// Reads a content folder, and creates the waves that `cache` does not contain (see WaveMaker.h). Throws
    /// `Host::FormatException` for an unknown wave, label, category, control, bus, timbre or cue, for a line that
    /// cannot be spoken, and for a sheet that is not read because of its name; the message names the file and the cue.
    explicit SoundSources(const std::filesystem::path& content, const std::filesystem::path& cache = {});
};

}  // namespace SoundBank
