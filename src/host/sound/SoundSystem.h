// The sound system. This folder plays recordings, from single clips to interactive music. An author's cue sheet says
// what is heard when a cue is played (`banks/`), a `SoundPlayer` or `SoundEmitter` plays it, and the mixer makes the
// samples (`mixer/`). This class holds what all of them share: the project's categories, buses and loaded cue sheets.
//
//     SoundSystem& sound = SoundSystem::Running();
//     sound.RegisterProject(folder / "game.acf");
//     sound.AttachBusSetting("DspBusSetting_0");
//     sound.SetCategoryVolume("BGM", 0.5f);
//
// Main thread only. A broken file or an unknown name throws nothing: the call has no effect, or returns 0 or empty, and
// `ErrorsAsObservable()` publishes one line, the same line at most once a second. Sound ignores the time scale.
#pragma once

#include "host/base/HostPart.h"
#include "host/sound/banks/SoundRecords.h"
#include "host/streams/Stream.h"

#include <array>
#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Host {

class CueSheet;
class Playback;
class Playbacks;
class SoundCapture;
class SoundDesk;
class SoundHearing;
class SoundMixer;
class WaveReader;

class SoundSystem : public HostPart<SoundSystem> {
public:
    SoundSystem();
    ~SoundSystem();

    /// Loads the project's categories, controls and buses from its ".acf" file. A later call replaces them and resets
    /// all volumes, pauses and controls.
    void RegisterProject(const std::filesystem::path& settings);

    /// Loads a cue sheet (".acb") and its wave bank (".awb"). Returns null if they cannot be read. A sheet registered
    /// under a name that is in use replaces the earlier one in `FindSheet`.
    std::shared_ptr<CueSheet> RegisterSheet(std::string_view name, const std::filesystem::path& sheet,
                                            const std::filesystem::path& waves);

    /// Returns the sheet registered under this name, or null.
    std::shared_ptr<CueSheet> FindSheet(std::string_view name) const;

    /// Returns the folder in which the built content has its cue sheets and wave banks.
    std::filesystem::path StreamingFolder() const;

    /// Sets up the buses of one of the project's bus settings. Before the first call there is a single bus without
    /// effects.
    void AttachBusSetting(std::string_view name);

    /// Fades all buses linearly to a snapshot of the attached bus setting, over `overMs` milliseconds. Buses that the
    /// snapshot leaves out return to the setting's own values.
    void ApplySnapshot(std::string_view name, int overMs);

    /// Sets a control that changes buses to a value from 0 to 1.
    void SetMixerControl(std::string_view control, float value);

    void SetCategoryVolume(std::string_view category, float volume);
    float CategoryVolume(std::string_view category) const;

    /// Pauses or resumes all cues of a category, including those started while it is paused. A cue in several
    /// categories plays only while none of them is paused.
    void PauseCategory(std::string_view category, bool isPaused);
    void SetCategoryControl(std::string_view category, std::string_view control, float value);

    /// Sets the label that playbacks started from now on use, unless their player has set one for the same selector.
    void SetGlobalLabel(std::string_view selector, std::string_view label);

    /// Sets the directions of the speakers: front left, front right, centre, low frequencies, surround left, surround
    /// right. Only the front pair has an effect.
    void SetSpeakerAngles(const std::array<float, 6>& degrees);

    /// Selects the output device. The system's default one is used for an empty or unknown id.
    void SelectOutput(std::string_view deviceId) { m_output = deviceId; }
    const std::string& SelectedOutput() const { return m_output; }

    /// Returns how loud a bus is, all zero for an unknown one. `ReadBusLevels` writes the same as bytes; see
    /// `SoundLevels::Write`.
    SoundLevels BusLevels(std::string_view bus) const;
    void ReadBusLevels(std::string_view bus, std::span<std::byte, 100> record) const;

    /// Publish the tags and beats that playbacks have passed, in order of time, early in the frame.
    Observable<SequencerTag> TagsAsObservable() { return m_tags; }
    Observable<BeatPosition> BeatsAsObservable() { return m_beats; }

    Observable<std::string> ErrorsAsObservable() { return m_errors; }

    // For the sound system's own classes.

    /// Called early in the frame. Mixes as much sound as the frame lasts, unless an output device requests the samples,
    /// and publishes tags, beats and errors. A second call in the same frame does nothing.
    void BeginFrame(double unscaledSeconds, std::int64_t frame);

    /// Called late in the frame. Updates the listener and the positions of all sounds.
    void EndFrame();

    /// Says whether an output device is open, whose thread calls `Mixer().Mix`. If it does not call for half a second,
    /// the frames mix in its place until it does: what waits for a sound's end must not wait for ever.
    void SetPulled(bool isPulled);
    SoundMixer& Mixer() { return *m_mixer; }

    Playbacks& AllPlaybacks() { return *m_playbacks; }
    SoundHearing& Hearing() { return *m_hearing; }
    void ReportError(const std::string& line) const;

    /// Whether the project has this selector with this label. Reports an error if not.
    bool KnowsLabel(std::string_view selector, std::string_view label) const;

private:
    friend class SoundCapture;

    void Require(bool isKnown, std::string_view kind, std::string_view name, std::string_view part = {}) const;
    void ChangeBuses();
    bool IsDeviceMixing(double seconds);
    void MixFrame(double seconds);
    void TellReports();

    std::unique_ptr<SoundDesk> m_desk;
    std::unique_ptr<SoundMixer> m_mixer;
    std::unique_ptr<WaveReader> m_reader;
    std::unique_ptr<Playbacks> m_playbacks;
    std::unique_ptr<SoundHearing> m_hearing;
    std::shared_ptr<class SoundBuses> m_buses;
    std::map<std::string, std::shared_ptr<CueSheet>, std::less<>> m_sheets;
    std::vector<SoundCapture*> m_captures;

    std::string m_output;
    bool m_isPulled = false;
    std::int64_t m_clockSeen = 0;  // the mixer's clock in the last frame
    double m_secondsUnpulled = 0;  // since the device last asked for samples
    std::int64_t m_frame = 0;
    double m_seconds = 0;        // since the start
    double m_unmixedFrames = 0;  // the rest of the frame time that is less than a sample

    Subject<SequencerTag> m_tags;
    Subject<BeatPosition> m_beats;
    mutable Subject<std::string> m_errors;
    mutable std::map<std::string, double> m_errorTimes;
};

}  // namespace Host
