// Cues are named by plain texts, and one that no sheet has stays silent.
#include "content/Content.h"
#include "engine/commands/sound/SoundCommands.h"
#include "host/services/TextRef.h"
#include "sound/library/data/ADXAcbData.h"
#include "sound/library/data/ADXAcfData.h"
#include "sound/placed/FNSRegion.h"

#include <nlohmann/json.hpp>

#include <regex>

namespace ContentCheck {
namespace {

using nlohmann::json;

/// A text counts as the name of a cue when it begins like one, or when the name of its field ends in "Cue" or
/// "CueName". The key of a string table may begin as it likes.
bool NamesCue(const Text& text) {
    static const std::regex likeCue("(SE|BGM|AMB|SAS|VO)_.*");
    static const std::regex cueField(".*cue(name)?s?", std::regex::icase);
    return !text.isAddress && !(text.owner && text.owner->Is<Host::TextRef>()) &&
           (std::regex_match(text.value, likeCue) || std::regex_match(text.name, cueField));
}

/// Whether the text of a sheet has the cue, from which the build makes its sound.
bool IsInSource(const Content& content, const std::string& cue) {
    return std::ranges::any_of(content.Sources(), [&](const auto& file) {
        const auto groups = file.first.contains("/sound/") && file.second->is_object()
                                ? file.second->value("groups", json::array())
                                : json::array();
        return std::ranges::any_of(groups, [&](const json& group) {
            return std::ranges::any_of(group.value("cues", json::array()),
                                       [&](const json& each) { return each.value("name", "") == cue; });
        });
    });
}

CONTENT_RULE(CuesExist) {
    std::set<std::string> cues;
    for (const auto& [cue, place] : content.All<FNSound::ADXAcbData::CueData>()) {
        cues.insert(cue.Name);
    }
    for (const Text& text : content.Texts()) {
        if (!cues.contains(text.value) && NamesCue(text)) {
            content.Report(text.place, IsInSource(content, text.value)
                                           ? fmt::format("The cue \"{}\" is not built yet.", text.value)
                                           : fmt::format("No sheet has a cue \"{}\".", text.value));
        }
    }
}

CONTENT_RULE(RegionsNameWhatTheSoundProjectHas) {
    std::set<std::string> floors;
    std::set<std::string> snapshots;
    for (const auto& [project, place] : content.All<FNSound::ADXAcfData>()) {
        snapshots.insert(project.SnapshotNames.begin(), project.SnapshotNames.end());
        for (const auto& selector : project.Selectors) {
            if (selector.Name == "FootStepsFloor") {
                floors.insert(selector.LabelNames.begin(), selector.LabelNames.end());
            }
        }
    }
    const auto require = [&](const std::set<std::string>& known, const std::string& name, const Place& place) {
        if (!name.empty() && !known.contains(name)) {
            content.Report(place,
                           fmt::format("The sound project has no \"{}\". It has: {}.", name, fmt::join(known, ", ")));
        }
    };
    for (const auto& [region, place] : content.All<FNSound::FNSRegion>()) {
        require(floors, FieldOf<std::string>(region, "FootStepsFloor"), place / "FootStepsFloor");
        require(snapshots, FieldOf<std::string>(region, "SnapshotName"), place / "SnapshotName");
    }
}

CONTENT_RULE(MusicIsPlayedAsMusic) {
    for (const auto& [effect, place] : content.All<Fennic::Velin::CommandSoundEffectPlay>()) {
        if (effect.CueName.starts_with("BGM_")) {
            content.Report(place,
                           "As a sound effect, music runs on through the next chapters. Use CommandSoundBgmPlay.");
        }
    }
}

}  // namespace
}  // namespace ContentCheck
