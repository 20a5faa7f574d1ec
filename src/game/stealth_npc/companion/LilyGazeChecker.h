// Decides whether the player has been looking at the companion from close by, for long enough:
//
//     m_gazeChecker.Update(true);                     // in every frame
//     if (m_gazeChecker.IsGazed()) { ... }
//
// The gaze is tilted down from where his head points, as eyes are when they look at something small on the ground.
#pragma once

#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

namespace Host {
class Collider;
}

namespace Fennic::Solvane::Lily {

class LilyGazeChecker {
public:
    struct Setting {
        HOST_TYPE(Setting, void, HOST_FIELD(gazeCollider), HOST_FIELD(gazePitchOffset), HOST_FIELD(minDistance),
                  HOST_FIELD(maxDistance), HOST_FIELD(gazeTime))

        Host::Ref<Host::Collider> gazeCollider;  // what the gaze has to hit; it is made a trigger
        float gazePitchOffset = 15;              // degrees of the downward tilt
        float minDistance = 0.1f;                // metres from the eye; nearer hits are ignored
        float maxDistance = 1.5f;                // metres from the eye; farther hits are ignored
        float gazeTime = 1;                      // seconds for which he has to look without a break
    };

    explicit LilyGazeChecker(const Setting& setting);

    /// While it is not enabled, the count starts over.
    void Update(bool isEnable);
    bool IsGazed() const { return m_isGazed; }

private:
    bool IsGazeOnHer() const;

    Setting m_setting;
    float m_timer = 0;
    bool m_isGazed = false;
};

}  // namespace Fennic::Solvane::Lily
