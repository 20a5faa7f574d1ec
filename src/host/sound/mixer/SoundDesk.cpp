/*
 * Combines the volumes, controls, categories and labels that apply to a sound into the values the
 * mixer needs. The setters keep state by name, checked against the project, and two paths read it:
 * SoundOf for a single playback, BusChanges for the buses. An act that names a bus belongs to the
 * second path, any other to the first. Bus setting and categories are pointers into m_project, so
 * they last only until the next SetProject.
 */
#include "host/sound/mixer/SoundDesk.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <vector>

namespace Host {
namespace {

constexpr double SlowestSpeed = 1.0 / 8192;
constexpr double FastestSpeed = 16;

/// One value that is no number would spread through filters and echoes and silence everything for good.
float Audible(float volume) {
    return std::isfinite(volume) ? volume : 0;
}

// Returns a copy, so the result doesn't depend on the map staying as it is.
template <class Map>
auto ValueOr(const Map& map, std::string_view name, typename Map::mapped_type otherwise) {
    const auto found = map.find(name);
    return found == map.end() ? std::move(otherwise) : found->second;
}

bool Lists(const SoundCue& cue, std::string_view control) {
    return std::ranges::find(cue.controls, control, &CueControl::name) != cue.controls.end();
}

bool Contains(const std::vector<std::string>& names, std::string_view name) {
    return std::ranges::find(names, name) != names.end();
}

}  // namespace

/// What several controls make of one sound together.
class SoundDesk::Changes {
public:
    Changes(float volume, FrequencyBand band) : m_volume(volume), m_band(band) {}

    // Volumes multiply while pitches add up in cents: two acts of 0.5 on the volume leave 0.25,
    // and two of 600 cents on the pitch make 1200.
    void Add(const ControlAct& act, float value) {
        const float result = act.At(value);
        switch (act.on) {
            case ControlAct::Target::Volume:
                m_volume *= result;
                break;
            case ControlAct::Target::Pitch:
                m_cents += result;
                break;
            case ControlAct::Target::Low:
                m_band = m_band.Within({result, 1});
                break;
            case ControlAct::Target::High:
                m_band = m_band.Within({0, result});
                break;
            case ControlAct::Target::Send:
                break;  // only buses send
        }
    }
    void AddVolume(float factor) { m_volume *= factor; }

    float Volume() const { return m_volume; }
    FrequencyBand Band() const { return m_band; }
    // 1200 cents double the speed, -1200 halve it.
    double Speed() const { return m_cents == 0 ? 1.0 : std::exp2(m_cents / 1200.0); }

private:
    float m_volume;
    float m_cents = 0;
    FrequencyBand m_band;
};

// Gives a const pointer for a const desk. The pointer is good until SetProject empties the list.
auto* SoundDesk::Find(this auto& self, std::string_view category) {
    const auto found =
        std::ranges::find(self.m_categories, category, [](const auto& each) { return each.category->name; });
    return found == self.m_categories.end() ? nullptr : &*found;
}

void SoundDesk::SetProject(SoundProject project) {
    // These point into the old project, so they are dropped before it is replaced.
    m_busSetting = nullptr;
    m_categories.clear();
    m_mixerControls.clear();
    m_globalLabels = std::make_shared<SoundLabels>();
    m_project = std::move(project);
    for (const auto& category : m_project.categories) {
        // Must point into m_project, not into the parameter, which has been moved from.
        m_categories.emplace_back().category = &category;
    }
}

bool SoundDesk::AttachBusSetting(std::string_view name) {
    const auto found = m_project.busSettings.find(name);
    if (found == m_project.busSettings.end()) {
        // The setting attached before stays in place.
        return false;
    }
    m_busSetting = &found->second;
    return true;
}

bool SoundDesk::SetMixerControl(std::string_view control, float value) {
    if (!m_project.controls.contains(control)) {
        return false;
    }
    // Stored within 0 to 1, so 1.5 becomes 1. BusChanges uses this value instead of the project's
    // preset.
    m_mixerControls.insert_or_assign(std::string(control), ControlValue(value));
    return true;
}

bool SoundDesk::SetCategoryVolume(std::string_view category, float volume) {
    auto* const state = Find(category);
    if (state) {
        // Stored as given; SoundOf replaces a product that is not finite by 0.
        state->volume = volume;
    }
    return state;
}

bool SoundDesk::PauseCategory(std::string_view category, bool isPaused) {
    auto* const state = Find(category);
    if (state) {
        state->isPaused = isPaused;
    }
    return state;
}

bool SoundDesk::SetCategoryControl(std::string_view category, std::string_view control, float value) {
    auto* const state = Find(category);
    // It isn't enough that the project has the control: AddCategories reads only those that the
    // category lists.
    if (!state || !Contains(state->category->controls, control)) {
        return false;
    }
    state->controls.insert_or_assign(std::string(control), ControlValue(value));
    return true;
}

bool SoundDesk::HasLabel(std::string_view selector, std::string_view label) const {
    const auto found = m_project.selectors.find(selector);
    return found != m_project.selectors.end() && Contains(found->second, label);
}

void SoundDesk::SetGlobalLabel(std::string_view selector, std::string_view label) {
    // Changes a copy, because others may hold the present map through GlobalLabels and must not
    // see it change.
    auto labels = std::make_shared<SoundLabels>(*m_globalLabels);
    labels->insert_or_assign(std::string(selector), label);
    m_globalLabels = std::move(labels);
}

std::optional<float> SoundDesk::CategoryVolume(std::string_view category) const {
    const auto* const state = Find(category);
    return state ? std::optional(state->volume) : std::nullopt;
}

const std::vector<BusSound>* SoundDesk::FindSnapshot(std::string_view name) const {
    if (!m_busSetting) {
        return nullptr;
    }
    const auto found = m_busSetting->snapshots.find(name);
    return found == m_busSetting->snapshots.end() ? nullptr : &found->second;
}

ScratchList<BusSound> SoundDesk::BusChanges() const {
    ScratchList<BusSound> changes;
    // Without a bus setting there is one entry, for the single bus that SoundBuses then has by
    // default.
    changes.resize(m_busSetting ? m_busSetting->buses.size() : 1);
    for (auto& change : changes) {
        // Sends are multiplied by these, and the default of 0 would silence them all.
        change.to.fill(1);
    }
    for (const auto& [name, control] : m_project.controls) {
        const float value = ValueOr(m_mixerControls, name, control.preset);
        for (const auto& act : control.acts) {
            const int bus = m_busSetting ? m_busSetting->Find(act.bus) : -1;
            // Acts without a bus in the present setting are skipped, so without a setting the one
            // entry stays neutral.
            if (bus < 0) {
                continue;
            }
            BusSound& change = changes[static_cast<std::size_t>(bus)];
            const int target = m_busSetting->Find(act.to);
            if (act.on == ControlAct::Target::Send && target >= 0) {
                // Several controls on the same send multiply: 0.5 and 0.5 leave 0.25.
                change.to[static_cast<std::size_t>(target)] *= act.At(value);
            }
            // Starts from what earlier acts made of this bus. Only volume and band are read back,
            // so a pitch act does nothing to a bus.
            Changes all(change.volume, change.band);
            all.Add(act, value);
            change.volume = all.Volume();
            change.band = all.Band();
        }
    }
    return changes;
}

// One paused category is enough. Names that the project lacks are ignored, and a cue without
// categories is never held.
bool SoundDesk::IsHeld(const SoundCue& cue) const {
    return std::ranges::any_of(cue.categories, [&](const std::string& name) {
        const auto* const state = Find(name);
        return state && state->isPaused;
    });
}

// Collects the cue's own controls first, then the player's attached ones, then the categories, and
// only afterwards derives ears, speed and band from the total. The global labels come as an
// argument, so a playback can keep using the map it was given.
Scratch<VoiceSound> SoundDesk::SoundOf(const SoundCue& cue, const PlayerSettings& settings,
                                       const SoundLabels& globalLabels, std::array<float, 2> ears) const {
    Changes changes(cue.volume * settings.volume, settings.band);
    for (const auto& control : cue.controls) {
        AddControl(control.name, ValueOf(control.name, cue, settings), changes);
    }
    for (const auto& name : settings.attached) {
        // A control that the cue lists has already been added; a second time, a halved volume
        // would become a quarter.
        if (!Lists(cue, name)) {
            AddControl(name, ValueOf(name, cue, settings), changes);
        }
    }
    AddCategories(cue, changes);

    Scratch<VoiceSound> sound;
    sound.ears = {Audible(ears[0] * changes.Volume()), Audible(ears[1] * changes.Volume())};
    const double speed = settings.speed * changes.Speed();
    // Written so that zero, negative values and not-a-number all end up at the slowest speed.
    sound.speed = speed > SlowestSpeed ? std::min(speed, FastestSpeed) : SlowestSpeed;
    sound.band = changes.Band();
    sound.buses = SharesOf(cue);
    for (int i = 0; i < static_cast<int>(cue.tracks.size()); ++i) {
        const CueTrack& track = cue.tracks[static_cast<std::size_t>(i)];
        // A track can follow a control directly: volume 0.8 with the control at 0.5 gives 0.4.
        const float volume =
            track.volumeBy.empty() ? track.volume : track.volume * ValueOf(track.volumeBy, cue, settings);
        if (volume != 0 && IsHeard(track, settings.labels, globalLabels)) {
            // The index goes along because silent and unselected tracks are left out, so places in
            // this list differ from those in the cue.
            sound.tracks.push_back({i, volume});
        }
    }
    return sound;
}

/// A control's value at a playback: what the player has set, else what the cue says, else the project.
float SoundDesk::ValueOf(std::string_view control, const SoundCue& cue, const PlayerSettings& settings) const {
    if (const auto set = settings.controls.find(control); set != settings.controls.end()) {
        return set->second;
    }
    const auto listed = std::ranges::find(cue.controls, control, &CueControl::name);
    return listed == cue.controls.end() ? PresetOf(control) : listed->preset;
}

// An unknown control counts as 1, so a track whose volumeBy names one keeps its volume.
float SoundDesk::PresetOf(std::string_view control) const {
    const auto found = m_project.controls.find(control);
    return found == m_project.controls.end() ? 1 : found->second.preset;
}

void SoundDesk::AddCategories(const SoundCue& cue, Changes& changes) const {
    for (const auto& name : cue.categories) {
        if (const auto* const state = Find(name)) {
            changes.AddVolume(state->volume);
            for (const auto& control : state->category->controls) {
                // Category controls take the category's own value or the project's preset; what
                // the player or the cue sets for the same name has no influence here.
                AddControl(control, ValueOr(state->controls, control, PresetOf(control)), changes);
            }
        }
    }
}

void SoundDesk::AddControl(std::string_view control, float value, Changes& changes) const {
    const auto found = m_project.controls.find(control);
    if (found == m_project.controls.end()) {
        return;
    }
    for (const auto& act : found->second.acts) {
        // Acts with a bus are applied to the whole bus by BusChanges and would otherwise count
        // twice.
        if (act.bus.empty()) {
            changes.Add(act, value);
        }
    }
}

// All conditions must hold, so a track without any is always heard.
bool SoundDesk::IsHeard(const CueTrack& track, const SoundLabels& own, const SoundLabels& global) const {
    return std::ranges::all_of(track.when, [&](const auto& condition) {
        const auto& [selector, label] = condition;
        const auto known = m_project.selectors.find(selector);
        const std::string first = known == m_project.selectors.end() || known->second.empty() ? "" : known->second[0];
        // The playback's own label wins over the global one, and that over the selector's first.
        // With labels grass and stone, a global stone and no own label, a track for grass is left
        // out.
        return ValueOr(own, selector, ValueOr(global, selector, first)) == label;
    });
}

/// What each bus gets of a cue. Buses that the present setting lacks get nothing; if it lacks all of them, or the cue
/// names none, everything goes to the last one.
std::array<float, MaxBuses> SoundDesk::SharesOf(const SoundCue& cue) const {
    std::array<float, MaxBuses> shares{};
    bool hasAny = false;
    for (const auto& [name, share] : cue.buses) {
        const int bus = m_busSetting ? m_busSetting->Find(name) : -1;
        if (bus >= 0) {
            shares[static_cast<std::size_t>(bus)] = share;
            // Set even for a share of 0, so a cue can be silent on a bus without falling back to
            // the last one.
            hasAny = true;
        }
    }
    if (!hasAny) {
        // With three buses this is index 2; without a setting it is the single default bus.
        shares[m_busSetting ? m_busSetting->buses.size() - 1 : 0] = 1;
    }
    return shares;
}

}  // namespace Host
