// Writes cue sheets with their recordings:
//
//     SoundBankWriter bank;
//     bank.AddWave("knock", WriteFlac(samples));
//     bank.AddCue(R"({ "name": "SE_hall_knock", "tracks": [ { "wave": "knock" } ] })");
//     bank.Write(folder / "se_hall");                 // se_hall.acb and se_hall.awb
#pragma once

#include "host/sound/banks/WaveBank.h"

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace Host {

class SoundBankWriter {
public:
    /// `file` is a sound file as it is.
    void AddWave(std::string name, std::vector<std::byte> file);

    /// The cue as JSON. Cues stand in named groups.
    void AddCue(std::string_view json, std::string_view group = "");

    /// With a key, the recordings are enciphered and the sheet is marked so.
    void Write(const std::filesystem::path& bank, WaveKey key = {}) const;

private:
    struct Group {
        std::string name;
        std::vector<std::string> cues;
    };

    std::vector<std::string> m_waveNames;
    std::vector<std::vector<std::byte>> m_waves;
    std::vector<Group> m_groups;
};

}  // namespace Host
