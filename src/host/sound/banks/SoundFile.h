// Sound files of any common kind, read and written:
//
//     SoundFile file(OpenSoundBytes("wind.flac"));
//     file.Read(0, samples);                          // interleaved, 1 is full scale
#pragma once

#include "host/sound/banks/SoundBytes.h"

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

namespace Host {

/// Samples at hand: `channels` values for each frame.
struct SoundSamples {
    int rate = 48000;
    int channels = 1;
    std::vector<float> values;

    std::int64_t Frames() const { return std::ssize(values) / channels; }
};

class SoundFile {
public:
    /// Throws `FormatException` when the bytes are no sound file.
    explicit SoundFile(std::shared_ptr<const SoundBytes> bytes);
    ~SoundFile();

    int Rate() const;
    int Channels() const;
    std::int64_t Frames() const;

    /// Reads frames from `first` on until `interleaved` is full. False when some could not be read; those are silent.
    bool Read(std::int64_t first, std::span<float> interleaved);

    /// The whole file. Throws `FormatException` when a part of it cannot be read.
    SoundSamples ReadAll();

private:
    struct Decoder;
    std::unique_ptr<Decoder> m_decoder;
};

/// Losslessly packed to 16 bits. The same samples give the same bytes.
std::vector<std::byte> WriteFlac(const SoundSamples& samples);

}  // namespace Host
