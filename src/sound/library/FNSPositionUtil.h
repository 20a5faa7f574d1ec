// Places sounds around the player's head.
#pragma once

#include <glm/vec3.hpp>

namespace FNSound {

class FNSPositionUtil {
public:
    /// Rotates an offset about the vertical axis, into the direction that the listener faces. Returns it unchanged if
    /// there is no listener.
    static glm::vec3 RotationCurrentListenerY(const glm::vec3& v);

    /// Maps a value linearly from one range to another, and clamps the result to the new range.
    static float Map(float OldMin, float OldMax, float NewMin, float NewMax, float OldValue);
};

/// Alternates between `width` (right) and `-width` (left), so that successive sounds do not all come from one spot.
class FNSPositionGenerator {
public:
    float GetAlternateFluctuationPos(float width) { return m_AlternateFluctuationPosCount++ % 2 == 0 ? width : -width; }

private:
    unsigned m_AlternateFluctuationPosCount = 0;
};

}  // namespace FNSound
