// Places sounds around the player's head.
#pragma once

#include <glm/vec3.hpp>

namespace FNSound {

class FNSPositionUtil {
public:
    /// Turns an offset to where the listener faces, up and down aside. Unchanged without a listener.
    static glm::vec3 RotationCurrentListenerY(const glm::vec3& v);

    /// Maps a value from one range to another, at whose ends the result stops.
    static float Map(float OldMin, float OldMax, float NewMin, float NewMax, float OldValue);
};

/// Right, left, right and so on, so that sounds one after the other do not all sit on one spot.
class FNSPositionGenerator {
public:
    float GetAlternateFluctuationPos(float width) { return m_AlternateFluctuationPosCount++ % 2 == 0 ? width : -width; }

private:
    unsigned m_AlternateFluctuationPosCount = 0;
};

}  // namespace FNSound
