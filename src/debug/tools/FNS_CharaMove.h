// A plain body for a sound test room that has no player: the keyboard moves it, and it comes back when it has fallen.
#pragma once

#include "host/objects/Component.h"

namespace FNSound {

/// W, A, S, D or the arrows move the object along its own axes. A press of Space or Q lifts it for one frame, and one
/// of E lowers it. It has no gravity, and nothing stops it.
class FNS_CharaMove final : public Host::Component {
    HOST_TYPE(FNS_CharaMove, Host::Component, HOST_FIELD(m_speed), HOST_FIELD(m_gravity), HOST_FIELD(m_jumpPower))

protected:
    void OnFrame() override;

private:
    float m_speed = 3;        // metres per second
    float m_gravity = 9.81f;  // has no effect
    float m_jumpPower = 15;   // metres per second, up or down
};

/// Puts its object back at the origin, without rotation, once it is more than 20 m below.
class FNSoundLocomotion final : public Host::Component {
    HOST_TYPE(FNSoundLocomotion, Host::Component)

protected:
    void OnFrame() override;
};

}  // namespace FNSound
