/*
 * Copies the tracking-space poses of the head and of each tracked hand into the local poses of
 * their anchors, and passes over an anchor that is not set.
 */
#include "host/headset/HeadsetRig.h"

#include "host/headset/Headset.h"

namespace Host {

void HeadsetRig::OnFrame() {
    if (!Headset::IsPresent()) {
        return;
    }
    Follow(m_head, Headset::Head());
    if (Headset::IsTracked(Hand::Left)) {
        Follow(m_leftHand, Headset::Grip(Hand::Left));
    }
    if (Headset::IsTracked(Hand::Right)) {
        Follow(m_rightHand, Headset::Grip(Hand::Right));
    }
}

void HeadsetRig::Follow(const Ref<Transform>& anchor, const Pose& pose) {
    if (anchor) {
        anchor->SetLocalPose(pose);
    }
}

}  // namespace Host
