// Computes the final settings of each playback from its cue, its player's settings, and the categories, selectors and
// controls of the sound project.
#pragma once

#include "host/base/Scratch.h"
#include "host/sound/banks/SoundCue.h"
#include "host/sound/banks/SoundProject.h"
#include "host/sound/mixer/MixerVoice.h"

#include <algorithm>
#include <array>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Host {

using SoundLabels = std::map<std::string, std::string, std::less<>>;  // selector to label

/// Clamps a control's value to the range from 0 to 1. Not-a-number becomes 0.
inline float ControlValue(float value) {
    return value > 0 ? std::min(value, 1.0f) : 0.0f;
}

/// The settings of a player. A playback receives them at its start and at each update.
struct PlayerSettings {
    float volume = 1;
    double speed = 1;
    FrequencyBand band;
    std::vector<std::string> attached;  // controls that apply to every cue
    std::map<std::string, float, std::less<>> controls;
    SoundLabels labels;
};

class SoundDesk {
public:
    /// Sets the project and resets everything: all categories at volume 1, nothing paused, no bus setting attached.
    void SetProject(SoundProject project);
    const SoundProject& Project() const { return m_project; }

    // These return false if the project has no such bus setting, control, category or label.

    bool AttachBusSetting(std::string_view name);
    bool SetMixerControl(std::string_view control, float value);
    bool SetCategoryVolume(std::string_view category, float volume);
    bool PauseCategory(std::string_view category, bool isPaused);
    bool SetCategoryControl(std::string_view category, std::string_view control, float value);
    bool HasLabel(std::string_view selector, std::string_view label) const;

    /// The project must have the label; see `HasLabel`.
    void SetGlobalLabel(std::string_view selector, std::string_view label);

    std::optional<float> CategoryVolume(std::string_view category) const;

    /// Returns the attached bus setting, or null if there is none.
    const BusSetting* Buses() const { return m_busSetting; }

    /// Returns the sound of each bus in a snapshot of the attached setting; null if there is no such snapshot.
    const std::vector<BusSound>* FindSnapshot(std::string_view name) const;

    /// Returns what the project's controls change at each bus.
    ScratchList<BusSound> BusChanges() const;

    /// Returns the present global labels. The map never changes: setting a label creates a new one.
    std::shared_ptr<const SoundLabels> GlobalLabels() const { return m_globalLabels; }

    /// Whether the cue is paused by one of its categories.
    bool IsHeld(const SoundCue& cue) const;

    /// Computes the final settings of a playback. `ears` is the volume at the left and the right ear.
    Scratch<VoiceSound> SoundOf(const SoundCue& cue, const PlayerSettings& settings, const SoundLabels& globalLabels,
                                std::array<float, 2> ears) const;

private:
    struct CategoryState {
        const SoundCategory* category = nullptr;
        float volume = 1;
        bool isPaused = false;
        std::map<std::string, float, std::less<>> controls;
    };
    class Changes;

    /// Returns the state of a category, or null.
    auto* Find(this auto& self, std::string_view category);
    float ValueOf(std::string_view control, const SoundCue& cue, const PlayerSettings& settings) const;
    float PresetOf(std::string_view control) const;
    void AddCategories(const SoundCue& cue, Changes& changes) const;
    void AddControl(std::string_view control, float value, Changes& changes) const;
    bool IsHeard(const CueTrack& track, const SoundLabels& own, const SoundLabels& global) const;
    std::array<float, MaxBuses> SharesOf(const SoundCue& cue) const;

    SoundProject m_project;
    std::vector<CategoryState> m_categories;
    std::map<std::string, float, std::less<>> m_mixerControls;
    std::shared_ptr<const SoundLabels> m_globalLabels = std::make_shared<SoundLabels>();
    const BusSetting* m_busSetting = nullptr;
};

}  // namespace Host
