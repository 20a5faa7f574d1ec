// Reads sound files of any common format, and writes FLAC:
//
//     SoundFile file(OpenSoundBytes("wind.flac"));
//     file.Read(0, samples);                          // interleaved, 1 is full scale
#pragma once

#include "host/sound/banks/SoundBytes.h"

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace Host {

/// Decoded samples in memory: `channels` values for each frame.
struct SoundSamples {
    int rate = 48000;
    int channels = 1;
    std::vector<float> values;

    std::int64_t Frames() const { return std::ssize(values) / channels; }
};

class SoundFile {
public:
    /// Throws `FormatException` if the bytes are not a sound file.
    explicit SoundFile(std::shared_ptr<const SoundBytes> bytes);
    ~SoundFile();

    int Rate() const;
    int Channels() const;
    std::int64_t Frames() const;

    /// The title that the file bears; empty if it has none.
    std::string Title() const;

    /// Reads frames from `first` on until `interleaved` is full. Returns false if some could not be read; these are
    /// silent.
    bool Read(std::int64_t first, std::span<float> interleaved);

    /// Reads the whole file. Throws `FormatException` if a part of it cannot be read.
    SoundSamples ReadAll();

private:
    struct Decoder;
    std::unique_ptr<Decoder> m_decoder;
};

/// Returns the samples as a FLAC file with 16 bits per sample. The same samples always give the same bytes.
std::vector<std::byte> WriteFlac(const SoundSamples& samples);

}  // namespace Host
