// The three components that bring sound to life. Each survives from the program's start to its end on an object of its
// own.
#pragma once

#include "host/objects/Component.h"

#include <memory>
#include <string>

namespace Host {

class SoundDevice;

/// Writes the faults of the sound system to the log.
class SoundErrorLog : public Component {
    HOST_TYPE(SoundErrorLog, Component)

protected:
    void OnCreated() override;
};

/// Lets the player hear: keeps the selected device open. While there is none, sound goes on unheard.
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

    std::string m_deviceId;  // to begin with; empty for the system's default
    std::string m_openId;
    std::unique_ptr<SoundDevice> m_device;
    double m_nextTry = 0;
};

/// Runs the sound system's part of each frame. A second one changes nothing.
class SoundRuntime : public Component {
    HOST_TYPE(SoundRuntime, Component)

protected:
    void OnCreated() override;
};

}  // namespace Host
