/*
 * Holds one recording as an array of atomic pointers to pieces, where null means not loaded.
 * `SetPiece` publishes a finished piece and `TakePiece` takes it out again, so the mixer can read
 * through `Samples` without a lock while another thread loads. What is missing or lies outside the
 * recording sounds as silence.
 */
#include "host/sound/banks/SoundWave.h"

#include <algorithm>
#include <cstdint>
#include <span>

namespace Host {
namespace {

// Rounds up: 16384 frames make one piece, 16385 make two, and 0 make none.
std::size_t PiecesOf(std::int64_t frames) {
    return static_cast<std::size_t>((frames + SoundWave::PieceFrames - 1) / SoundWave::PieceFrames);
}

}  // namespace

// The fields are initialized in the order of their declaration, so `m_file` exists before its
// rate, channels and frames are asked for.
SoundWave::SoundWave(std::string name, std::shared_ptr<const SoundBytes> bytes)
    : m_name(std::move(name)),
      m_file(std::make_unique<SoundFile>(std::move(bytes))),
      m_rate(m_file->Rate()),
      m_channels(m_file->Channels()),
      m_frames(m_file->Frames()),
      m_pieces(PiecesOf(m_frames)) {}

SoundWave::SoundWave(std::string name, const SoundSamples& samples)
    : m_name(std::move(name)),
      m_rate(samples.rate),
      m_channels(samples.channels),
      m_frames(samples.Frames()),
      m_pieces(PiecesOf(m_frames)) {
    for (std::int64_t index = 0; index < PieceCount(); ++index) {
        const std::int64_t first = index * PieceFrames;
        const std::int64_t count = std::min(PieceFrames, m_frames - first);
        SetPiece(index, std::span(samples.values)
                            .subspan(static_cast<std::size_t>(first * m_channels),
                                     static_cast<std::size_t>(count * m_channels)));
    }
}

SoundWave::~SoundWave() {
    // The slots hold raw pointers, so each piece must be taken out to be freed.
    for (std::int64_t index = 0; index < PieceCount(); ++index) {
        TakePiece(index);
    }
}

bool SoundWave::HasFrames(std::int64_t first, std::int64_t end) const {
    first = std::max<std::int64_t>(first, 0);
    end = std::min(end, m_frames);
    // Starts at the piece that contains `first`: frames 20000 to 40000 need pieces 1 and 2.
    for (std::int64_t index = first / PieceFrames; index * PieceFrames < end; ++index) {
        if (!HasPiece(index)) {
            return false;
        }
    }
    return true;
}

const float* SoundWave::Samples(int channel, std::int64_t first, std::int64_t count, float* scratch) const {
    const auto rowAt = [&](std::int64_t frame) -> const float* {
        const float* const piece = frame < 0 || frame >= m_frames ? nullptr : PieceAt(frame / PieceFrames);
        return piece ? piece + channel * PieceFrames + frame % PieceFrames : nullptr;
    };
    const auto leftIn = [&](std::int64_t frame) {
        return frame < 0 ? -frame : PieceFrames - frame % PieceFrames;  // pieces are silent beyond the wave's end
    };
    // Without a copy only if the whole range lies in one loaded piece, as a channel's samples are
    // contiguous only within a piece.
    if (const float* const row = rowAt(first); row && count <= leftIn(first)) {
        return row;
    }
    // Goes from one piece border to the next. From frame -10 with 64 samples, it writes 10 zeros,
    // then copies 54 samples from piece 0.
    for (std::int64_t done = 0; done < count;) {
        const std::int64_t length = std::min(count - done, leftIn(first + done));
        if (const float* const row = rowAt(first + done)) {
            std::copy_n(row, length, scratch + done);
        } else {
            std::fill_n(scratch + done, length, 0.0f);
        }
        done += length;
    }
    return scratch;
}

// Needs a recording with a file and an empty slot. A damaged piece is stored too, so it counts as
// loaded afterwards.
bool SoundWave::ReadPiece(std::int64_t index) {
    const std::int64_t first = index * PieceFrames;
    std::vector<float> interleaved(static_cast<std::size_t>(std::min(PieceFrames, m_frames - first) * m_channels));
    const bool isWhole = m_file->Read(first, interleaved);
    SetPiece(index, interleaved);
    return isWhole;
}

SoundWave::Piece SoundWave::TakePiece(std::int64_t index) {
    return Piece(m_pieces[static_cast<std::size_t>(index)].exchange(nullptr));
}

void SoundWave::SetPiece(std::int64_t index, std::span<const float> interleaved) {
    // The array starts as zeros, which keeps the last piece silent after the recording's end.
    auto piece = std::make_unique<float[]>(static_cast<std::size_t>(PieceFrames * m_channels));
    const std::size_t channels = static_cast<std::size_t>(m_channels);
    for (std::size_t channel = 0; channel < channels; ++channel) {
        float* const row = piece.get() + channel * PieceFrames;
        for (std::size_t frame = 0; frame * channels < interleaved.size(); ++frame) {
            // Turns L0 R0 L1 R1 into one row per channel: L0 L1, and `PieceFrames` further on R0
            // R1.
            row[frame] = interleaved[frame * channels + channel];
        }
    }
    // Stored only once it is filled, so a reader sees either null or a complete piece. The slot
    // now owns the array; a pointer already there would be lost.
    m_pieces[static_cast<std::size_t>(index)].store(piece.release());
}

}  // namespace Host
