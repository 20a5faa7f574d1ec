// Everything that sounds: sheets of cues, the categories and buses of the project, and what players have started.
//
//     SoundSystem& sound = SoundSystem::Running();
//     sound.RegisterProject(folder / "game.acf");
//     sound.AttachBusSetting("DspBusSetting_0");
//     sound.SetCategoryVolume("BGM", 0.5f);
//
// Main thread only. A fault in a file or a name is never thrown: the call does nothing, a question answers 0 or empty,
// and one line goes to `ErrorsAsObservable()`, the same line at most once a second. Time is unscaled: sound ignores the
// time scale.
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

    /// The project's ".acf" file. A later one replaces it, with everything at its beginning again.
    void RegisterProject(const std::filesystem::path& settings);

    /// A cue sheet (".acb") with its wave bank (".awb"); empty when they cannot be read. One registered under a known
    /// name replaces that one for later starts.
    std::shared_ptr<CueSheet> RegisterSheet(std::string_view name, const std::filesystem::path& sheet,
                                            const std::filesystem::path& waves);
    std::shared_ptr<CueSheet> FindSheet(std::string_view name) const;

    /// Where the built content has its banks.
    std::filesystem::path StreamingFolder() const;

    /// Until one is attached, there is a single plain bus.
    void AttachBusSetting(std::string_view name);

    /// Moves all buses in a straight line to a snapshot of the attached setting. What it leaves out returns to the
    /// setting's own values.
    void ApplySnapshot(std::string_view name, int overMs);

    /// Controls that act on buses.
    void SetMixerControl(std::string_view control, float value);

    void SetCategoryVolume(std::string_view category, float volume);
    float CategoryVolume(std::string_view category) const;

    /// Holds the category's cues, also those started meanwhile. A cue goes on once none of its categories is paused.
    void PauseCategory(std::string_view category, bool isPaused);
    void SetCategoryControl(std::string_view category, std::string_view control, float value);

    /// Counts for later starts, where the player has no label of its own.
    void SetGlobalLabel(std::string_view selector, std::string_view label);

    /// Front left, front right, centre, low frequencies, surround left, surround right. Only the front pair acts.
    void SetSpeakerAngles(const std::array<float, 6>& degrees);

    /// The device to be heard through. Empty means the system's default, which also takes the place of an unknown one.
    void SelectOutput(std::string_view deviceId) { m_output = deviceId; }
    const std::string& SelectedOutput() const { return m_output; }

    /// All zero for an unknown bus. The same as bytes.
    SoundLevels BusLevels(std::string_view bus) const;
    void ReadBusLevels(std::string_view bus, std::span<std::byte, 100> record) const;

    Playback PlaybackOf(std::uint32_t id) const;

    /// What playbacks have passed, in order, early in the frame.
    Observable<SequencerTag> TagsAsObservable() { return m_tags; }
    Observable<BeatPosition> BeatsAsObservable() { return m_beats; }

    Observable<std::string> ErrorsAsObservable() { return m_errors; }

    // For the sound system's own classes.

    /// Early in the frame: mixes the frame's time, unless a device pulls, and tells what has happened. A second call in
    /// one frame does nothing.
    void BeginFrame(double unscaledSeconds, std::int64_t frame);

    /// Late in the frame: places everything where it stands now.
    void EndFrame();

    /// While a device pulls, `Mixer().Mix` belongs to its thread.
    void SetPulled(bool isPulled);
    SoundMixer& Mixer() { return *m_mixer; }

    Playbacks& AllPlaybacks() { return *m_playbacks; }
    SoundHearing& Hearing() { return *m_hearing; }
    void ReportError(const std::string& line) const;

    /// Reports a label that the project lacks.
    bool KnowsLabel(std::string_view selector, std::string_view label) const;

private:
    friend class SoundCapture;

    void Require(bool isKnown, std::string_view kind, std::string_view name) const;
    void ChangeBuses();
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
    std::int64_t m_frame = 0;
    double m_seconds = 0;        // since the start
    double m_unmixedFrames = 0;  // what a frame's time leaves over

    Subject<SequencerTag> m_tags;
    Subject<BeatPosition> m_beats;
    mutable Subject<std::string> m_errors;
    mutable std::map<std::string, double> m_errorTimes;
};

}  // namespace Host
