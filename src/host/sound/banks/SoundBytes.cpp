/*
 * Supplies sound bytes from a file on disk or from memory through one interface. Reads carry their
 * own offset and change no member, so several threads can share one object. A short count tells
 * the caller that the bytes ended or that reading failed.
 */
#include "host/sound/banks/SoundBytes.h"

#include "host/base/Errors.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <fmt/format.h>

#include <algorithm>

namespace Host {
namespace {

class BytesOnDisk final : public SoundBytes {
public:
    explicit BytesOnDisk(const std::filesystem::path& file) : m_descriptor(open(file.c_str(), O_RDONLY | O_CLOEXEC)) {
        struct stat state{};
        if (m_descriptor < 0 || fstat(m_descriptor, &state) != 0 || !S_ISREG(state.st_mode)) {
            // The destructor does not run when a constructor throws, so the descriptor is closed
            // by hand. Opening a folder for reading can succeed, which is why the file type is
            // tested too.
            Close();
            throw MissingFileException(fmt::format("'{}' cannot be opened.", file.string()));
        }
        m_size = state.st_size;
    }
    // A copy would close the same descriptor a second time.
    BytesOnDisk(const BytesOnDisk&) = delete;
    BytesOnDisk& operator=(const BytesOnDisk&) = delete;
    ~BytesOnDisk() override { Close(); }

    std::int64_t Size() const override { return m_size; }

    std::size_t Read(std::int64_t at, std::span<std::byte> bytes) const override {
        std::size_t done = 0;
        while (done < bytes.size()) {
            // pread may deliver less than was asked for, hence the loop; it also leaves the
            // descriptor's shared position alone.
            const ssize_t count =
                pread(m_descriptor, bytes.data() + done, bytes.size() - done, at + static_cast<std::int64_t>(done));
            if (count <= 0) {
                break;
            }
            done += static_cast<std::size_t>(count);
        }
        return done;
    }

private:
    void Close() {
        if (m_descriptor >= 0) {
            close(m_descriptor);
        }
    }

    int m_descriptor;
    std::int64_t m_size = 0;
};

}  // namespace

std::shared_ptr<const SoundBytes> OpenSoundBytes(const std::filesystem::path& file) {
    return std::make_shared<BytesOnDisk>(file);
}

std::size_t SoundBytesInMemory::Read(std::int64_t at, std::span<std::byte> bytes) const {
    if (at < 0 || at >= Size()) {
        return 0;
    }
    // With 10 bytes held, a request for 4 at offset 8 copies 2.
    const auto count = std::min(bytes.size(), m_bytes.size() - static_cast<std::size_t>(at));
    std::copy_n(m_bytes.begin() + at, count, bytes.begin());
    return count;
}

}  // namespace Host
