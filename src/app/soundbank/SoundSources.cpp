#include "app/soundbank/SoundSources.h"

#include "app/soundbank/WaveMaker.h"
#include "host/base/Errors.h"
#include "host/content/JsonFile.h"
#include "host/sound/banks/SoundJson.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <algorithm>
#include <exception>
#include <functional>

namespace SoundBank {
namespace {

using Host::FormatException;
using Json = nlohmann::json;

/// Runs `work` and puts the place of its failure before the text.
template <class F>
auto At(const std::string& place, F work) {
    try {
        return work();
    } catch (const std::exception& failure) {
        throw FormatException(fmt::format("{}: {}", place, failure.what()));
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
    Require(track.volumeBy.empty() || project.controls.contains(track.volumeBy) ||
                Has(cue.controls, track.volumeBy, &Host::CueControl::name),
            "control", track.volumeBy);
    for (const auto& [selector, label] : track.when) {
        const auto known = project.selectors.find(selector);
        Require(known != project.selectors.end(), "selector", selector);
        Require(Has(known->second, label, std::identity()), "label", label);
    }
}

void CheckCue(const Host::SoundCue& cue, const SoundSources& sources) {
    const auto& project = sources.project;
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
        const auto isIn = [&](const CueGroup& group) {
            return Has(group.cues, stopped, [](const Cue& each) { return each.cue.name; });
        };
        Require(std::ranges::any_of(sources.sheets,
                                    [&](const auto& each) { return std::ranges::any_of(each.second.groups, isIn); }),
                "cue", stopped);
    }
}

std::vector<Wave> MakeWaves(const Json& waves, const std::filesystem::path& folder, const char* language) {
    std::vector<Wave> made;
    for (const auto& [name, wave] : waves.items()) {
        made.push_back(At(fmt::format("wave '{}'", name),
                          [&] { return Wave{name, MakeWave(language ? wave.at(language) : wave, folder)}; }));
    }
    return made;
}

std::shared_ptr<const Host::SoundScore> ScoreOf(const Host::SoundCue& cue, const std::vector<Wave>& waves) {
    std::vector<std::shared_ptr<Host::SoundWave>> tracks;
    for (const auto& track : cue.tracks) {
        const auto wave = std::ranges::find(waves, track.wave, &Wave::name);
        Require(wave != waves.end(), "wave", track.wave);
        tracks.push_back(
            std::make_shared<Host::SoundWave>(wave->name, std::make_shared<Host::SoundBytesInMemory>(wave->file)));
    }
    return std::make_shared<const Host::SoundScore>(cue, tracks);
}

Sheet ReadSheet(const std::string& name, const std::filesystem::path& folder) {
    const Json json = Host::ReadJson(folder / (name + ".json"));
    Sheet sheet{name, {}, {}};
    const Json& waves = json.at("waves");
    sheet.waves[0] = MakeWaves(waves, folder, sheet.IsVoice() ? "ja" : nullptr);
    sheet.waves[1] = sheet.IsVoice() ? MakeWaves(waves, folder, "en") : sheet.waves[0];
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

}  // namespace

std::string_view SuffixOf(Language language) {
    return language == Language::English ? "_en" : "_ja";
}

SoundSources::SoundSources(const std::filesystem::path& sources) {
    Json json = Host::ReadJson(sources / "project.json");
    At("project.json", [&] {
        for (const auto& folder : json.at("folders")) {
            folders.push_back({folder.at("name"), folder.value("settings", ""), folder.at("sheets")});
        }
        json.erase("folders");
        project = Host::ReadSoundProject(json);
        projectJson = json.dump(1);
        CheckProject(project);
    });
    for (const auto& folder : folders) {
        for (const auto& name : folder.sheets) {
            if (!sheets.contains(name)) {
                sheets.emplace(name, At(name + ".json", [&] { return ReadSheet(name, sources); }));
            }
        }
    }
    for (const auto& [name, sheet] : sheets) {
        for (const auto& group : sheet.groups) {
            for (const auto& cue : group.cues) {
                At(fmt::format("{}.json: cue '{}'", name, cue.cue.name), [&] { CheckCue(cue.cue, *this); });
            }
        }
    }
}

}  // namespace SoundBank
