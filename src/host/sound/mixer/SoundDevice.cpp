#include "host/sound/mixer/SoundDevice.h"

#include "host/sound/mixer/SoundScore.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <future>
#include <thread>

namespace Host {
namespace {

constexpr Uint16 PulledFrames = 512;  // about 11 ms

SDL_AudioSpec WantedFormat() {
    SDL_AudioSpec wanted{};
    wanted.freq = MixRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = PulledFrames;
    return wanted;
}

/// Whether there is any output device. Where sound goes over the network, there may be a default device that is in no
/// list. It is tried only once: where there is none, the system's library complains on the terminal each time.
bool IsAnyConnected() {
    if (SDL_GetNumAudioDevices(0) != 0) {
        return true;
    }
    static const bool hasUnlisted = [] {
        const SDL_AudioSpec wanted = WantedFormat();
        const SDL_AudioDeviceID device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
        SDL_CloseAudioDevice(device);
        return device != 0;
    }();
    return hasUnlisted;
}

/// Sound is switched on at first use and stays so until the program's end. While there is no sound system, or only one
/// without any device, the search begins anew every few seconds: another one may have come.
bool IsReady() {
    using Clock = std::chrono::steady_clock;
    constexpr std::chrono::seconds Pause{5};
    static bool isReady = false;
    static Clock::time_point next;
    if (!isReady && Clock::now() >= next) {
        SDL_SetMainReady();
        isReady = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && IsAnyConnected();
        if (!isReady) {
            SDL_QuitSubSystem(SDL_INIT_AUDIO);
        }
        next = Clock::now() + Pause;
    }
    return isReady;
}

}  // namespace

bool SoundDevice::HasAny() {
    return IsReady() && IsAnyConnected();
}

std::unique_ptr<SoundDevice> SoundDevice::Open(const std::string& id, Pull pull) {
    if (!IsReady()) {
        return nullptr;
    }
    std::unique_ptr<SoundDevice> device(new SoundDevice(std::move(pull)));
    SDL_AudioSpec wanted = WantedFormat();
    wanted.userdata = device->m_pull.get();
    wanted.callback = [](void* pull, Uint8* bytes, int size) {
        constexpr int PairSize = 2 * sizeof(float);
        if (const Pull& call = *static_cast<const Pull*>(pull)) {
            call(reinterpret_cast<float*>(bytes), size / PairSize);
        } else {
            std::fill_n(bytes, size, Uint8{0});
        }
    };
    device->m_handle = SDL_OpenAudioDevice(id.empty() ? nullptr : id.c_str(), 0, &wanted, nullptr, 0);
    if (device->m_handle == 0 && !id.empty()) {
        device->m_handle = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    }
    if (device->m_handle == 0) {
        return nullptr;
    }
    SDL_PauseAudioDevice(device->m_handle, 0);
    return device;
}

/// The library waits for the device's thread, which never ends if the system's sound server hangs. So another thread
/// waits for it, and is left behind then.
SoundDevice::~SoundDevice() {
    constexpr std::chrono::seconds Patience{1};
    if (m_handle == 0) {
        return;
    }
    SDL_LockAudioDevice(m_handle);
    *m_pull = nullptr;
    SDL_UnlockAudioDevice(m_handle);
    std::packaged_task<void()> close([pull = m_pull, handle = m_handle] { SDL_CloseAudioDevice(handle); });
    const std::future<void> closed = close.get_future();
    std::thread(std::move(close)).detach();
    closed.wait_for(Patience);
}

bool SoundDevice::IsLost() const {
    return SDL_GetAudioDeviceStatus(m_handle) == SDL_AUDIO_STOPPED;
}

}  // namespace Host
