// Moves three anchor objects with the player's head and hands, early in each frame, before components that depend on
// them. Without a headset the anchors do not move, and neither does that of a hand that is not tracked.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Transform.h"

namespace Host {

struct Pose;

class HeadsetRig : public Component {
    HOST_TYPE(HeadsetRig, Component, HOST_FIELD(m_head), HOST_FIELD(m_leftHand), HOST_FIELD(m_rightHand),
              HOST_ORDER(-80))

protected:
    void OnFrame() override;

private:
    static void Follow(const Ref<Transform>& anchor, const Pose& pose);

    // All three must be children of the object that represents the origin of tracking space.
    Ref<Transform> m_head;
    Ref<Transform> m_leftHand;
    Ref<Transform> m_rightHand;
};

}  // namespace Host
