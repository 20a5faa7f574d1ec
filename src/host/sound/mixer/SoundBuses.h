// The mixer's buses, built from one bus setting. Playbacks are mixed into buses, each bus sends to later ones, and the
// last bus is the output.
//
// Created and destroyed on the main thread. The functions under "Called by the mixer" run while a block is mixed and
// never allocate memory.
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

/// The sound of a bus. Also used for the change that a control makes to it.
struct BusSound {
    float volume = 1;
    FrequencyBand band;
    std::array<float, MaxBuses> to{};  // how much is sent to each later bus
};

struct BusPlan {
    std::string name;
    BusSound sound;
    std::optional<ReverbSetting> reverb;
};

class SoundBuses {
public:
    /// Creates a single bus without a name and without effects.
    SoundBuses() : SoundBuses({BusPlan{}}) {}
    explicit SoundBuses(const std::vector<BusPlan>& plans);

    std::size_t Count() const { return m_buses.size(); }

    /// Returns the level of a bus. May be called from any thread.
    SoundLevels Levels(std::size_t bus) const { return m_buses[bus].levels.Levels(); }

    // Called by the mixer.

    void Clear(int count);
    float* Row(std::size_t bus, std::size_t ear) { return m_buses[bus].rows[ear].data(); }

    /// Processes all buses in order and writes the output as stereo pairs, clipped to ±1.
    void Run(int count, float* interleaved);

    /// Fades all buses linearly from their present sound to `sounds`, over `frames`. Swaps the list with the old one,
    /// so that no memory is freed here.
    void MoveTo(std::vector<BusSound>& sounds, double frames);

    /// Sets what the project's controls change at each bus. Swaps the list with the old one.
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
