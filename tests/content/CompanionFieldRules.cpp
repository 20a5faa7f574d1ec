// Fields that mean nothing without another one, which is easily left out: the file loads, and the game uses a default.
#include "content/Content.h"
#include "engine/commands/StateCommands.h"
#include "engine/commands/screen/CommandScreenFade.h"
#include "engine/commands/sound/SoundCommands.h"
#include "engine/core/values/ParamConditions.h"
#include "engine/entities/ParamDuration.h"
#include "engine/entities/ParamEntityTarget.h"
#include "engine/entities/ParamFadeColor.h"

#include <nlohmann/json.hpp>

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;

/// Reports the field of each record that gives it, but does not use it.
template <class T>
void RequireUsed(Content& content, const char* field, auto isUsed, std::string_view problem) {
    for (const auto& [record, place] : content.All<T>()) {
        // The loaded record cannot tell a default from a written value, so the second test asks
        // the JSON. A record with no JSON of its own gives null there, which contains nothing, and
        // passes.
        if (!isUsed(record) && content.Source(place).contains(field)) {
            content.Report(place / field, problem);
        }
    }
}

// Each call pairs a field with the setting that switches it on. The setting is read from the
// loaded record, so one that is left out counts with its default.
CONTENT_RULE(FieldsAreUsed) {
    RequireUsed<ParamDuration>(
        content, "Custom", [](const auto& duration) { return duration.Preset == VelinPreset::Duration::Custom; },
        "It has no effect without \"Preset\": \"Custom\".");
    RequireUsed<ParamFadeColor>(
        content, "Custom", [](const auto& color) { return color.Preset == VelinPreset::ColorFade::Custom; },
        "It has no effect without \"Preset\": \"Custom\".");
    RequireUsed<CommandScreenFade>(
        content, "FadeStartColor", [](const auto& fade) { return fade.IsOverrideStartColor; },
        "It has no effect without \"IsOverrideStartColor\": true.");
    // The two sound fields need different play modes, so a command that gives both gets at least
    // one report.
    RequireUsed<BaseCommandSoundPlay>(
        content, "Position", [](const auto& sound) { return sound.PlayMode == SoundPlayType::Position; },
        "It has no effect without \"PlayMode\": \"Position\".");
    RequireUsed<BaseCommandSoundPlay>(
        content, "TargetEntity", [](const auto& sound) { return sound.PlayMode == SoundPlayType::Entity; },
        "It has no effect without \"PlayMode\": \"Entity\".");
}

CONTENT_RULE(TargetsNameTheirType) {
    for (const auto& [target, place] : content.All<ParamEntityTarget>()) {
        const auto source = content.Source(place);
        // Looks at what is written, not at the loaded type: { "PrimaryIndex": 3 } is reported even
        // if the default type happens to be the right one.
        if (source.contains("PrimaryIndex") && !source.contains("Type")) {
            content.Report(place, "Whose number is this? Add its \"Type\", such as \"Character\" or \"PropScene\".");
        }
    }
}

CONTENT_RULE(ValuesNameTheirSource) {
    for (const auto& [comparison, place] : content.All<ParamConditionComparison>()) {
        // An absent comparison or an empty {} is skipped, as there is no text in which a
        // SourceType could have been forgotten.
        if (comparison.ConditionLeft.IsConstant() && comparison.ConditionRight.IsConstant() &&
            !content.Source(place).empty()) {
            content.Report(place,
                           "It compares two constants. Give one of them a \"SourceType\", such as \"StateFile\".");
        }
    }
    for (const auto& [write, place] : content.All<CommandStateWrite>()) {
        // A written Source is enough, whatever its value, so an intended 0 passes once it is
        // spelled out.
        if (!content.Source(place).contains("Source")) {
            content.Report(place,
                           "Without a Source it writes 0. If that is meant, write \"Source\": { \"Index\": 0 }.");
        }
    }
}

}  // namespace
}  // namespace ContentCheck
