// The source of a sound file's bytes: a file on disk, a part of a wave bank, or memory.
#pragma once

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>
#include <vector>

namespace Host {

class SoundBytes {
public:
    virtual ~SoundBytes() = default;
    virtual std::int64_t Size() const = 0;

    /// Copies the bytes from offset `at` on and returns their number, which is smaller than `bytes` at the end. May be
    /// called from any thread.
    virtual std::size_t Read(std::int64_t at, std::span<std::byte> bytes) const = 0;
};

/// Opens a file on disk. Throws `MissingFileException` if it cannot be opened.
std::shared_ptr<const SoundBytes> OpenSoundBytes(const std::filesystem::path& file);

class SoundBytesInMemory final : public SoundBytes {
public:
    explicit SoundBytesInMemory(std::vector<std::byte> bytes) : m_bytes(std::move(bytes)) {}

    std::int64_t Size() const override { return std::ssize(m_bytes); }
    std::size_t Read(std::int64_t at, std::span<std::byte> bytes) const override;

private:
    std::vector<std::byte> m_bytes;
};

}  // namespace Host
