#include "sound/library/FNSPositionUtil.h"

#include "host/base/Math.h"
#include "host/objects/Transform.h"
#include "sound/library/FNSoundListener.h"

namespace FNSound {

glm::vec3 FNSPositionUtil::RotationCurrentListenerY(const glm::vec3& v) {
    const auto listener = FNSoundListener::CurrentListener();
    // Only the turn about the vertical axis counts, so nodding or tilting the head does not raise
    // or lower the offset.
    return listener ? glm::angleAxis(glm::radians(listener->Place()->EulerAngles().y), Host::Axis::Up) * v : v;
}

float FNSPositionUtil::Map(float OldMin, float OldMax, float NewMin, float NewMax, float OldValue) {
    // From 0..10 to 0..1, 5 gives 0.5 and 12 gives 1.2, cut to 1. The old range must not be empty.
    const float r = (NewMax - NewMin) * (OldValue - OldMin) / (OldMax - OldMin) + NewMin;
    return r >= NewMax ? NewMax : r <= NewMin ? NewMin : r;
}

}  // namespace FNSound
