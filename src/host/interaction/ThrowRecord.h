// Records the recent movement of a hand, which gives the velocity of a thrown thing. Used only inside this folder.
#pragma once

#include "host/base/Pose.h"
#include "host/frame/Subscription.h"
#include "host/objects/Ref.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <vector>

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

    /// Starts recording the movement of the hand's attach point. Teleports of the player's rig are left out. If another
    /// hand has let go just now, its record goes on.
    void Begin(const Ref<Interactor>& hand, const Transform& attach);
    void End() { m_listening.Clear(); }

    /// Adds the present pose, and forgets what is older than `duration` seconds. Call it once per frame. After a jump
    /// of the hand (`Interactor::NoteJump`), the record starts again.
    void Add(const Transform& attach, float duration);

    /// Returns the mean over the last `duration` seconds. `curve` gives the weight of each frame, from 0 (the oldest)
    /// to 1 (now).
    Speed Mean(float duration, const Curve& curve) const;

private:
    struct Frame {
        double time;
        Speed speed;
    };

    /// Whether a frame was left out, as during a pause. Meanwhile the hand may have gone anywhere.
    bool HasGap() const;

    void BeginTeleport(const Transform& origin);
    void EndTeleport(const Transform& origin);

    std::vector<Frame> m_frames;  // the oldest first
    Pose m_last;
    double m_lastTime = 0;

    Ref<Interactor> m_hand;
    int m_jumpCount = 0;  // the hand's jump count in the last frame

    SubscriptionGroup m_listening;
    Pose m_origin;  // the rig's pose before a teleport
};

}  // namespace Host
