// One recording of a bank, decoded in pieces: the reader brings and drops them, the mixer only looks.
#pragma once

#include "host/sound/banks/SoundFile.h"

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace Host {

class SoundWave {
public:
    static constexpr std::int64_t PieceFrames = 16384;

    /// The samples of a piece: channel after channel, `PieceFrames` each.
    using Piece = std::unique_ptr<const float[]>;

    /// `name` is for error texts. Throws `FormatException` when the bytes are no sound file.
    SoundWave(std::string name, std::shared_ptr<const SoundBytes> bytes);

    /// A wave that is there from the start.
    SoundWave(std::string name, const SoundSamples& samples);
    ~SoundWave();

    const std::string& Name() const { return m_name; }
    int Rate() const { return m_rate; }
    int Channels() const { return m_channels; }
    std::int64_t Frames() const { return m_frames; }
    std::int64_t PieceCount() const { return std::ssize(m_pieces); }

    /// Up to 5 seconds are kept once they were read; of longer waves only what is about to be heard.
    bool IsKept() const { return m_frames <= 5 * std::int64_t{m_rate}; }

    // For the mixer.

    /// Whether the frames from `first` to before `end` are there. What lies outside the wave always is.
    bool HasFrames(std::int64_t first, std::int64_t end) const;

    /// `count` samples of a channel from `first` on, silent outside the wave: in place where possible, else in
    /// `scratch`, which holds `count`.
    const float* Samples(int channel, std::int64_t first, std::int64_t count, float* scratch) const;

    // For the reader, one thread at a time.

    bool HasPiece(std::int64_t index) const { return PieceAt(index) != nullptr; }

    /// False when the file is damaged there; the missing part is silent.
    bool ReadPiece(std::int64_t index);

    /// Takes a piece away. The mixer may still be looking at it until its present block is over.
    Piece TakePiece(std::int64_t index);

private:
    const float* PieceAt(std::int64_t index) const { return m_pieces[static_cast<std::size_t>(index)].load(); }
    void SetPiece(std::int64_t index, std::span<const float> interleaved);

    std::string m_name;
    std::unique_ptr<SoundFile> m_file;
    int m_rate;
    int m_channels;
    std::int64_t m_frames;
    std::vector<std::atomic<const float*>> m_pieces;
};

}  // namespace Host
