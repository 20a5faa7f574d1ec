// The sound project as its authors keep it, read and checked: "sound/project.json", and one JSON file for each cue
// sheet. Any folder of the content can bring sheets, as "sound/bgm_NAME.json", "sound/se_NAME.json" or
// "sound/voice_NAME.json". The names of sheets and of cues are unique in the whole content.
//
//     { "groups": [ { "name": "Doors", "cues": [ ... ] } ], "waves": { "knock": { ... } } }
//
// A voice sheet gives each wave for both languages: { "ja": { ... }, "en": { ... } }. Its groups can also list "lines".
// Each becomes a cue like the project's "spokenCue", said by a stand-in voice in the group's "timbre" (such as "m3" or
// "f2"; optional). Japanese is written in kana.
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

/// "_ja" or "_en"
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
    std::array<std::vector<Wave>, 2> waves;  // by language; the same for sheets without speech

    bool IsVoice() const { return name.starts_with("voice"); }
};

/// What lies together on the player's machine: a folder, or an expansion file.
struct Folder {
    std::string name;
    std::string settings;             // the name of the project settings in it; empty for none
    std::vector<std::string> sheets;  // all of the kinds that the project gives it

    Language SpokenIn() const { return name.ends_with("_en") ? Language::English : Language::Japanese; }
};

struct SoundSources {
    Host::SoundProject project;
    std::string projectJson;
    std::vector<Folder> folders;
    std::map<std::string, Sheet> sheets;

    /// Reads a content folder and makes the waves that `cache` does not hold (see WaveMaker.h). An unknown wave, label,
    /// category, control, bus or cue throws `Host::FormatException`, which names the file and the cue.
    explicit SoundSources(const std::filesystem::path& content, const std::filesystem::path& cache = {});
};

}  // namespace SoundBank
