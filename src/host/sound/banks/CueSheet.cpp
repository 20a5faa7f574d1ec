/*
 * Reads a cue sheet's JSON at once, but makes waves and scores only when they are first needed.
 * `ScoreOf` gets a wave for each track through `Contents::Wave` and keeps the score; cues that
 * name the same wave share it. `Decipher` sets the key for waves made afterwards, so it discards
 * those already made.
 */
#include "host/sound/banks/CueSheet.h"

#include "host/base/Errors.h"
#include "host/content/JsonFile.h"
#include "host/sound/banks/SoundJson.h"
#include "host/sound/banks/WaveBank.h"
#include "host/sound/mixer/SoundScore.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <exception>
#include <functional>
#include <map>
#include <vector>

namespace Host {

struct CueSheet::Contents {
    explicit Contents(const std::filesystem::path& waveFile) : bank(waveFile) {}

    std::map<std::string, std::shared_ptr<const SoundCue>, std::less<>> cues;
    std::map<std::string, std::size_t> waveIndex;
    bool isEnciphered = false;
    WaveBank bank;
    WaveKey key;

    // Made at first use.
    std::map<std::string, std::shared_ptr<SoundWave>> waves;
    // The key is the cue's address, so `ScoreOf` finds a stored score only for the same object,
    // such as one from `Find`, and not for an equal copy.
    std::map<const SoundCue*, std::shared_ptr<const SoundScore>> scores;

    std::shared_ptr<SoundWave> Wave(const std::string& name) {
        // This adds an empty entry for a new name. If making the wave throws, the entry stays
        // empty and the next call tries again.
        auto& wave = waves[name];
        if (!wave) {
            const auto index = waveIndex.find(name);
            if (index == waveIndex.end() || index->second >= bank.Count()) {
                throw FormatException("There is no such wave.");
            }
            wave = std::make_shared<SoundWave>(name, bank.Wave(index->second, key));
        }
        return wave;
    }
};

CueSheet::CueSheet(std::string name, const std::filesystem::path& sheet, const std::filesystem::path& waves)
    : m_name(std::move(name)), m_contents(std::make_unique<Contents>(waves)) {
    const nlohmann::json json = ReadJson(sheet);
    try {
        m_contents->isEnciphered = json.value("enciphered", false);
        for (const auto& wave : json.at("waves")) {
            // A name's place in the list is its index in the bank: the first gets 0, the second 1.
            // The names must be distinct, since a repeated one adds no entry and the count does
            // not advance.
            m_contents->waveIndex.emplace(wave.get<std::string>(), m_contents->waveIndex.size());
        }
        for (const auto& group : json.at("groups")) {
            for (const auto& each : group.at("cues")) {
                auto cue = std::make_shared<const SoundCue>(ReadSoundCue(each));
                // If two cues have the same name, the first one stays, even across groups.
                m_contents->cues.emplace(cue->name, cue);
            }
        }
    } catch (const std::exception& failure) {
        throw FormatException(fmt::format("'{}' is no cue sheet: {}", sheet.string(), failure.what()));
    }
}

CueSheet::~CueSheet() = default;

void CueSheet::Decipher(std::uint64_t key, std::uint64_t nonce) {
    if (m_contents->isEnciphered && key != 0) {
        m_contents->key = {key, nonce};
        // Both hold waves made with the earlier key. Whoever still has a pointer to an old score
        // keeps that one.
        m_contents->waves.clear();
        m_contents->scores.clear();
    }
}

std::shared_ptr<const SoundCue> CueSheet::Find(std::string_view cue) const {
    const auto found = m_contents->cues.find(cue);
    return found == m_contents->cues.end() ? nullptr : found->second;
}

std::shared_ptr<const SoundScore> CueSheet::ScoreOf(const SoundCue& cue) {
    auto& score = m_contents->scores[&cue];
    if (!score) {
        std::vector<std::shared_ptr<SoundWave>> waves;
        for (const auto& track : cue.tracks) {
            try {
                waves.push_back(m_contents->Wave(track.wave));
            } catch (const Exception& failure) {
                // The inner message does not say which wave failed, so the names are added here.
                throw FormatException(fmt::format("The wave '{}' of the cue '{}' in the sheet '{}' cannot be read: {}",
                                                  track.wave, cue.name, m_name, failure.Message()));
            }
        }
        score = std::make_shared<const SoundScore>(cue, waves);
    }
    return score;
}

}  // namespace Host
