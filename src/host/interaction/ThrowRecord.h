// How a hand has moved lately, for the speed of what it lets go. For inner use.
#pragma once

#include "host/base/Pose.h"
#include "host/frame/Subscription.h"
#include "host/objects/Ref.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <array>

namespace Host {

class Curve;
class Interactor;
class RigTeleport;
class Transform;

class ThrowRecord {
public:
    struct Speed {
        glm::vec3 velocity{0};         // metres per second
        glm::vec3 angularVelocity{0};  // radians per second
    };

    /// Follows an attach point of the hand from now on. Where the hand's rig teleports, that does not count.
    void Begin(const Ref<Interactor>& hand, const Transform& attach);
    void End() { m_listening.Clear(); }

    /// Once in each frame. After a jump of the hand (`Interactor::NoteJump`) the record begins anew.
    void Add(const Transform& attach);

    /// The mean over the latest frames; `curve` gives their weight, from 0 for `duration` seconds ago to 1 for now.
    Speed Mean(float duration, const Curve& curve) const;

private:
    struct Frame {
        double time;
        Speed speed;
    };

    void BeginTeleport(const Transform& origin);
    void EndTeleport(const Transform& origin);

    std::array<Frame, 20> m_frames{};
    int m_count = 0;  // of all frames, also those that were written over
    Pose m_last;

    Ref<Interactor> m_hand;
    int m_jumpCount = 0;  // of the hand, at the last frame

    SubscriptionGroup m_listening;
    Pose m_origin;  // before a teleport
};

}  // namespace Host
