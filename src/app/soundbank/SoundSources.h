// The sound project as its authors keep it: `project.json` and one JSON file for each sheet, read and checked.
//
//     { "groups": [ { "name": "Doors", "cues": [ ... ] } ], "waves": { "knock": { ... } } }
//
// A sheet whose name begins with "voice" gives each wave for both languages: { "ja": { ... }, "en": { ... } }.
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
    std::vector<CueGroup> groups;
    std::array<std::vector<Wave>, 2> waves;  // by language; the same for sheets without speech

    bool IsVoice() const { return name.starts_with("voice"); }
};

/// What lies together on the player's machine: a folder, or an expansion file.
struct Folder {
    std::string name;
    std::string settings;  // the name of the project settings in it; empty for none
    std::vector<std::string> sheets;

    Language SpokenIn() const { return name.ends_with("_en") ? Language::English : Language::Japanese; }
};

struct SoundSources {
    Host::SoundProject project;
    std::string projectJson;
    std::vector<Folder> folders;
    std::map<std::string, Sheet> sheets;

    /// Reads the folder and makes all waves. An unknown wave, label, category, control, bus or cue throws
    /// `Host::FormatException`, which names the file and the cue.
    explicit SoundSources(const std::filesystem::path& sources);
};

}  // namespace SoundBank
