// An audio output device. While it is open, it requests the samples that it needs on a thread of its own.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace Host {

class SoundDevice {
public:
    /// Must fill `pairs` with `count` pairs of left and right samples. The device plays 48,000 pairs a second.
    using Pull = std::function<void(float* pairs, int count)>;

    /// Whether any output device is connected.
    static bool HasAny();

    /// Opens the device with this id, or the system's default one for an empty or unknown id. Returns null if that
    /// fails.
    static std::unique_ptr<SoundDevice> Open(const std::string& id, Pull pull);

    /// Closes the device. `pull` is not called any more once this returns. If the device hangs, this takes a second.
    ~SoundDevice();

    /// Whether the device was unplugged or has failed.
    bool IsLost() const;

private:
    explicit SoundDevice(Pull pull) : m_pull(std::make_shared<Pull>(std::move(pull))) {}

    std::shared_ptr<Pull> m_pull;  // shared with the device's thread
    std::uint32_t m_handle = 0;
};

}  // namespace Host
