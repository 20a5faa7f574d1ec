// One recording of a wave bank, decoded in pieces. The `WaveReader` loads and unloads the pieces, the mixer reads them.
#pragma once

#include "host/sound/banks/SoundFile.h"

#include <atomic>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace Host {

class SoundWave {
public:
    static constexpr std::int64_t PieceFrames = 16384;

    /// The samples of a piece: `PieceFrames` samples of the first channel, then those of the next.
    using Piece = std::unique_ptr<const float[]>;

    /// `name` appears in error texts. Throws `FormatException` if the bytes are not a sound file.
    SoundWave(std::string name, std::shared_ptr<const SoundBytes> bytes);

    /// Creates a recording whose samples are all loaded.
    SoundWave(std::string name, const SoundSamples& samples);
    ~SoundWave();

    const std::string& Name() const { return m_name; }
    int Rate() const { return m_rate; }
    int Channels() const { return m_channels; }
    std::int64_t Frames() const { return m_frames; }
    std::int64_t PieceCount() const { return std::ssize(m_pieces); }

    /// Whether all pieces stay in memory once loaded. That is so for recordings of up to 5 seconds, and for those
    /// without a file; others are streamed.
    bool IsKept() const { return !m_file || m_frames <= 5 * std::int64_t{m_rate}; }

    // Called by the mixer.

    /// Whether the frames from `first` up to, but not including, `end` are loaded. Frames outside the recording count
    /// as loaded.
    bool HasFrames(std::int64_t first, std::int64_t end) const;

    /// Returns `count` samples of a channel from frame `first` on, silent outside the recording. The result points into
    /// the recording where possible, else to `scratch`, which must have room for `count` samples.
    const float* Samples(int channel, std::int64_t first, std::int64_t count, float* scratch) const;

    // Called by the reader, from one thread at a time.

    bool HasPiece(std::int64_t index) const { return PieceAt(index) != nullptr; }

    /// Loads a piece. Returns false if the file is damaged there; the missing part is silent.
    bool ReadPiece(std::int64_t index);

    /// Unloads a piece and returns its samples. The mixer may still read them until its current block is finished, so
    /// the caller must keep them until then.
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
