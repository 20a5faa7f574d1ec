// Moves its anchors as the player moves his head and hands, in its frame hook, before all that depends on them. Without
// a headset it leaves them alone, and so it does with a hand that is not tracked.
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

    // All three below the object that stands for the origin of tracking space.
    Ref<Transform> m_head;
    Ref<Transform> m_leftHand;
    Ref<Transform> m_rightHand;
};

}  // namespace Host
