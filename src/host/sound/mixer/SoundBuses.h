// The buses of one bus setting, as the mixer runs them. Playbacks add to a bus, each bus hands on to later ones, and
// the last one is what is heard.
//
// They are built and dropped on the main thread; what stands under "mixer" is called while a block is mixed and never
// allocates.
#pragma once

#include "host/sound/mixer/BandFilter.h"
#include "host/sound/mixer/LevelWindow.h"
#include "host/sound/mixer/Reverb.h"
#include "host/sound/mixer/SoundScore.h"

#include <array>
#include <optional>
#include <string>
#include <vector>

namespace Host {

constexpr std::size_t MaxBuses = 16;

/// How a bus sounds; also how a control changes that.
struct BusSound {
    float volume = 1;
    FrequencyBand band;
    std::array<float, MaxBuses> to{};  // what each later bus gets of it
};

struct BusPlan {
    std::string name;
    BusSound sound;
    std::optional<ReverbSetting> reverb;
};

class SoundBuses {
public:
    /// One plain bus without a name.
    SoundBuses() : SoundBuses({BusPlan{}}) {}
    explicit SoundBuses(const std::vector<BusPlan>& plans);

    std::size_t Count() const { return m_buses.size(); }

    /// Any thread may ask.
    SoundLevels Levels(std::size_t bus) const { return m_buses[bus].levels.Levels(); }

    // Mixer.

    void Clear(int count);
    float* Row(std::size_t bus, std::size_t ear) { return m_buses[bus].rows[ear].data(); }

    /// Runs all buses over what was added and writes stereo pairs, held to ±1.
    void Run(int count, float* interleaved);

    /// Moves all buses in a straight line to `sounds`, from where they are now. Takes the list's memory.
    void MoveTo(std::vector<BusSound>& sounds, double frames);

    /// What the mixer's controls add to each bus. Takes the list's memory.
    void SetControls(std::vector<BusSound>& changes) { m_controls.swap(changes); }

private:
    struct Bus {
        std::array<std::array<float, BlockFrames>, 2> rows{};
        BusSound before;  // at the end of the last block
        BandFilter filter;
        std::optional<Reverb> reverb;
        LevelWindow levels;
    };

    BusSound SoundOf(std::size_t bus) const;
    void RunBus(std::size_t index, int count);

    std::vector<Bus> m_buses;
    std::vector<BusSound> m_start;
    std::vector<BusSound> m_target;
    std::vector<BusSound> m_controls;
    double m_moveFrames = 0;
    double m_moved = 0;
};

}  // namespace Host
