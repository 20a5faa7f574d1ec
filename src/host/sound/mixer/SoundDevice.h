// A device through which the player hears. It pulls what it needs, on a thread of its own, for as long as it is open.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace Host {

class SoundDevice {
public:
    /// Fills pairs of left and right, 48,000 a second.
    using Pull = std::function<void(float* pairs, int count)>;

    /// Whether the machine has any device at the moment.
    static bool HasAny();

    /// The device with this id; the system's default one for an empty or unknown id. Null when it cannot be opened.
    static std::unique_ptr<SoundDevice> Open(const std::string& id, Pull pull);

    /// Nothing is pulled any more once this is through.
    ~SoundDevice();

    /// It was unplugged or has failed.
    bool IsLost() const;

private:
    explicit SoundDevice(Pull pull) : m_pull(std::move(pull)) {}

    Pull m_pull;
    std::uint32_t m_handle = 0;
};

}  // namespace Host
