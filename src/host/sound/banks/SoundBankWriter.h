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
    /// Adds a recording. `file` is the complete content of a sound file.
    void AddWave(std::string name, std::vector<std::byte> file);

    /// Adds a cue, written as JSON, to a named group of the sheet.
    void AddCue(std::string_view json, std::string_view group = "");

    /// Writes both files. With a key, the recordings are encrypted and the sheet is marked as such.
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
