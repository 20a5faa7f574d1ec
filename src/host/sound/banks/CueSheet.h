// A cue sheet with its recordings: the cues that players can play.
//
//     const auto sheet = SoundSystem::Running().RegisterSheet("se_hall", folder / "hall.acb", folder / "hall.awb");
//     player.SetCue(sheet, "SE_hall_door");
#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

namespace Host {

struct SoundCue;
struct SoundScore;

class CueSheet {
public:
    /// Throws `MissingFileException`, `SerializationException` or `FormatException`, whose texts name the file.
    CueSheet(std::string name, const std::filesystem::path& sheet, const std::filesystem::path& waves);
    ~CueSheet();

    const std::string& Name() const { return m_name; }

    /// Sets the key for reading encrypted recordings, which counts from the next `SetCue` on. Has no effect with key 0,
    /// or if the sheet is not marked as encrypted. The cipher only prevents casual listening.
    void Decipher(std::uint64_t key, std::uint64_t nonce);

    // For the sound system's own classes.

    /// Returns the cue with this name, or null.
    std::shared_ptr<const SoundCue> Find(std::string_view cue) const;

    /// Returns the cue prepared for the mixer. Throws `FormatException` if it or one of its recordings cannot be read.
    std::shared_ptr<const SoundScore> ScoreOf(const SoundCue& cue);

private:
    struct Contents;

    std::string m_name;
    std::unique_ptr<Contents> m_contents;
};

}  // namespace Host
