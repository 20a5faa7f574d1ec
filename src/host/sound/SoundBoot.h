// The three components that start the sound system: error log, output device and frame update. Each lives on an object
// of its own from the program's start to its end.
#pragma once

#include "host/objects/Component.h"

#include <memory>
#include <string>

namespace Host {

class SoundDevice;

/// Writes the errors of the sound system to the log.
class SoundErrorLog : public Component {
    HOST_TYPE(SoundErrorLog, Component)

protected:
    void OnCreated() override;
};

/// Keeps the selected output device open, and reopens it after it was lost or changed. Without a device, sound is still
/// mixed, but nobody hears it.
class SoundOutput : public Component {
    HOST_TYPE(SoundOutput, Component, HOST_FIELD(m_deviceId))

public:
    SoundOutput();
    ~SoundOutput() override;

protected:
    void OnCreated() override;

private:
    void Check();
    void Open();
    void Close();

    std::string m_deviceId;  // selected at the start; empty for the system's default
    std::string m_openId;
    std::unique_ptr<SoundDevice> m_device;
    double m_nextTry = 0;
};

/// Updates the sound system in each frame. Further components of this type have no effect.
class SoundRuntime : public Component {
    HOST_TYPE(SoundRuntime, Component)

protected:
    void OnCreated() override;
};

}  // namespace Host
