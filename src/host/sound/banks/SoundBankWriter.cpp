/*
 * Collects recordings and cues in memory and writes them as a pair of files, a JSON sheet and a
 * wave bank. Nothing is checked when it is added: cue texts are parsed in Write, before either
 * file is opened, so a malformed cue throws without touching the disk. The sheet is written first,
 * then the recordings.
 */
#include "host/sound/banks/SoundBankWriter.h"

#include "host/base/Errors.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <algorithm>
#include <fstream>

namespace Host {

// Both lists grow together, so a name and its recording share one index.
void SoundBankWriter::AddWave(std::string name, std::vector<std::byte> file) {
    m_waveNames.push_back(std::move(name));
    m_waves.push_back(std::move(file));
}

void SoundBankWriter::AddCue(std::string_view json, std::string_view group) {
    auto found = std::ranges::find(m_groups, group, &Group::name);
    if (found == m_groups.end()) {
        // Groups keep the order in which they were first used.
        found = m_groups.insert(found, Group{std::string(group), {}});
    }
    found->cues.emplace_back(json);
}

void SoundBankWriter::Write(const std::filesystem::path& bank, WaveKey key) const {
    nlohmann::json sheet{{"enciphered", key.key != 0}, {"waves", m_waveNames}, {"groups", nlohmann::json::array()}};
    for (const auto& group : m_groups) {
        nlohmann::json cues = nlohmann::json::array();
        std::ranges::transform(group.cues, std::back_inserter(cues),
                               [](const std::string& cue) { return nlohmann::json::parse(cue); });
        sheet["groups"].push_back({{"name", group.name}, {"cues", std::move(cues)}});
    }
    // The ending is appended, not replaced, so a bank named "se.hall" becomes "se.hall.acb".
    const auto withEnding = [&](const char* ending) { return std::filesystem::path(bank.string() + ending); };
    std::ofstream file(withEnding(".acb"));
    // Flushing here brings out write errors while the stream can still be tested; its destructor
    // would swallow them.
    if (!(file << sheet.dump(1) << '\n').flush()) {
        throw FileException(fmt::format("'{}' cannot be written.", withEnding(".acb").string()));
    }
    WriteWaveBank(withEnding(".awb"), m_waves, key);
}

}  // namespace Host
