/*
 * Ties the sound system to the log, the frame loop and an output device. In a frame, the output
 * first checks its device, then the runtime begins the system's frame, and after skinning it ends
 * it. While a device is open, it pulls its samples from the mixer itself; SetPulled tells the
 * system which of the two cases holds.
 */
#include "host/sound/SoundBoot.h"

#include "host/base/Log.h"
#include "host/frame/Clock.h"
#include "host/frame/FrameLoop.h"
#include "host/sound/SoundSystem.h"
#include "host/sound/mixer/SoundDevice.h"
#include "host/sound/mixer/SoundMixer.h"

#include <fmt/format.h>

namespace Host {

void SoundErrorLog::OnCreated() {
    SoundSystem::Running()
        .ErrorsAsObservable()
        .Subscribe([this](const std::string& line) { Log::Error(line, this); })
        .AddTo(this);
}

// Constructor and destructor stand here because the unique_ptr needs the complete SoundDevice,
// which the header only declares.
SoundOutput::SoundOutput() = default;
SoundOutput::~SoundOutput() = default;

void SoundOutput::OnCreated() {
    if (!m_deviceId.empty()) {
        // This merely selects the device. The first Check opens it, as none is open yet.
        SoundSystem::Running().SelectOutput(m_deviceId);
    }
    FrameLoop::Running().AddBefore(FrameSlot::Devices, [this] { Check(); }).AddTo(this);
    WhenDestroyed([this] { Close(); });
}

void SoundOutput::Check() {
    // Close drops the lost device below, so a loss is reported once and not in each frame.
    const bool isLost = m_device && m_device->IsLost();
    if (isLost) {
        SoundSystem::Running().ReportError(m_openId.empty() ? "The default sound device is lost."
                                                            : fmt::format("The sound device '{}' is lost.", m_openId));
    }
    const bool isOther = m_openId != SoundSystem::Running().SelectedOutput();
    // Without a device, a new try follows after a second at the earliest, in unscaled time, so
    // that a paused game still gets its sound back.
    const bool triesAgain = !m_device && Clock::UnscaledTime() >= m_nextTry;
    if (isLost || isOther || triesAgain) {
        Close();
        Open();
    }
}

void SoundOutput::Open() {
    constexpr double SecondsBetweenTries = 1;
    SoundSystem& system = SoundSystem::Running();
    // Noted before anything can fail. Otherwise a device that does not open would look like a
    // changed selection in each frame, and the wait between tries would be skipped.
    m_openId = system.SelectedOutput();
    m_nextTry = Clock::UnscaledTime() + SecondsBetweenTries;
    if (!SoundDevice::HasAny()) {
        return;
    }
    system.SetPulled(true);  // first, as the device pulls from the moment that it is open
    m_device =
        SoundDevice::Open(m_openId, [&mixer = system.Mixer()](float* pairs, int count) { mixer.Mix(count, pairs); });
    if (!m_device) {
        system.SetPulled(false);
    }
}

void SoundOutput::Close() {
    // The device goes before the flag falls, the reverse of the order in Open.
    m_device = nullptr;
    SoundSystem::Running().SetPulled(false);
}

void SoundRuntime::OnCreated() {
    FrameLoop::Running()
        .Add(FrameSlot::Devices,
             [] { SoundSystem::Running().BeginFrame(Clock::UnscaledFrameTime(), Clock::FrameCount()); })
        .AddTo(this);
    FrameLoop::Running().AddAfter(FrameSlot::Skinning, [] { SoundSystem::Running().EndFrame(); }).AddTo(this);
}

}  // namespace Host
