/*
 * Turns a mood value into colour tweens for a stage's materials and lights. Both controllers look
 * up their colours at the mood plus `INDEX_OFFSET`, gather all tweens in one sequence and hand it
 * to `Replace`, which ends the change before it. The background controller goes straight to the
 * new colours, whereas the light controller passes through each mood in between and so has to
 * remember the last one. Each keeps its running change in its own `m_change`.
 */
#include "game/investigation/trial/stage/TrialBgColorController.h"

#include "foundation/animation/MaterialTweens.h"
#include "foundation/core/GenericListExtention.h"
#include "host/picture/Light.h"
#include "host/picture/visuals/Visual.h"
#include "host/tweens/Sequence.h"

namespace Solvane::Scenes::Game::TestExamination {
namespace {

using Fennic::GenericListExtention::At;

/// A colour of a material, and what it is to become. Without a property it is the main colour.
struct ColorChange {
    const char* property;
    Host::Color color;
};

Host::Tween TweenOf(const Host::Ref<Host::Material>& material, const ColorChange& change, float seconds) {
    if (change.property) {
        return Fennic::TweenColor(material, change.property, change.color, seconds);
    }
    return Host::Tween::To([material] { return material->MainColor(); },
                           [material](const Host::Color& now) { material->SetMainColor(now); }, change.color, seconds);
}

/// Adds tweens for every material of the visuals. With `needsAll`, those that lack one of the properties are left
/// alone.
void AddTweens(Host::Sequence& together, const std::vector<Host::Ref<Host::Visual>>& visuals,
               std::initializer_list<ColorChange> changes, float seconds, bool needsAll = false) {
    for (const auto& visual : visuals | std::views::filter([](const auto& each) { return each != nullptr; })) {
        for (const auto& material : visual->OwnMaterials()) {
            // Evaluated only with `needsAll`, and after the check for an empty material. Changes
            // of the main colour have no property name to ask for, so they must come without
            // `needsAll`.
            const auto isThere = [&](const ColorChange& change) { return material->Has(change.property); };
            // With `needsAll`, a material that has "_BaseColor" but not "_SecondRimColor" gets no
            // tween at all, not even for its base colour.
            if (!material || (needsAll && !std::ranges::all_of(changes, isThere))) {
                continue;
            }
            for (const ColorChange& change : changes) {
                // All tweens start at 0, so they run side by side and the whole takes `seconds`.
                together.Insert(0, TweenOf(material, change, seconds));
            }
        }
    }
}

Host::Tween TweenLight(const Host::Ref<Host::Light>& light, const Host::Color& color, float seconds) {
    return Host::Tween::To([light] { return light->GetColor(); },
                           [light](const Host::Color& now) { light->SetColor(now); }, color, seconds);
}

/// Plays the sequence in place of the one that runs. One that takes no time has ended within the call.
void Replace(Host::Tween& running, const Host::Sequence& next, float seconds) {
    // The old change has to end here, or two sequences would write different colours to the same
    // targets.
    std::exchange(running, next).Kill();
    // `Complete` brings the end colours at once when there is no time to play.
    seconds > 0 ? next.Play() : next.Complete();
}

}  // namespace

void TrialBgColorController::UpdateBg(int value) {
    // The first colour of each list belongs to the mood `-INDEX_OFFSET`, so a list needs an entry
    // for each mood that can be passed.
    const int entry = value + INDEX_OFFSET;
    const float seconds = m_transitionSecond;
    Host::Sequence together;
    for (const auto& [name, visuals, colors] : m_bgSingleSettings) {
        AddTweens(together, visuals, {{nullptr, At(colors, entry)}}, seconds);
    }
    for (const auto& [name, visuals, sets] : m_bgHDRSettings) {
        const auto& [base, rim] = At(sets, entry);
        // The only kind of setting that checks its materials for both properties; the others get
        // their tweens unchecked.
        AddTweens(together, visuals, {{"_BaseColor", base}, {"_SecondRimColor", rim}}, seconds, true);
    }
    for (const auto& [name, visuals, sets] : m_bgMixSettings) {
        const auto& [base, added] = At(sets, entry);
        AddTweens(together, visuals, {{"_BaseColor", base}, {"_BaseAddColor", added}}, seconds);
    }
    for (const auto& [name, visuals, colors] : m_bgEmissionSettings) {
        AddTweens(together, visuals, {{"_EmissionColor", At(colors, entry)}}, seconds);
    }
    Replace(m_change, together.LinkTo(this), seconds);
}

void TrialLightController::UpdateBg(int value) {
    // Stores the mood that is aimed at, not the one reached. If a change from 0 to 3 is
    // interrupted by 1, the lights go from their present colours through mood 2 to mood 1.
    const int from = std::exchange(m_prevMentalValue, value);
    // This also keeps `steps` above 0 for the division below.
    if (from == value) {
        return;  // a change that runs is on its way to this mood
    }
    const int steps = std::abs(value - from);
    // From mood 0 to 2 in 1 second makes two steps of 0.5 seconds each.
    const float stepSeconds = m_transitionSecond / static_cast<float>(steps);
    Host::Sequence way;
    for (int step = 0; step < steps; ++step) {
        // The starting mood is left out and the new one included: from 1 up to 3 gives 2 and 3,
        // from 3 down to 1 gives 2 and 1, each before the offset.
        const int entry = from + (value > from ? step + 1 : -step - 1) + INDEX_OFFSET;
        for (const auto& [lights, colors] : m_lightSettings) {
            for (const auto& light : lights) {
                if (light) {
                    // All lights share a step's start time, and each step starts when the one
                    // before it ends.
                    way.Insert(static_cast<double>(step) * stepSeconds,
                               TweenLight(light, At(colors, entry), stepSeconds));
                }
            }
        }
    }
    Replace(m_change, way.LinkTo(this), m_transitionSecond);
}

}  // namespace Solvane::Scenes::Game::TestExamination
