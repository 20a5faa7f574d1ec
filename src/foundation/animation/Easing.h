// Easing functions by name, for numbers, vectors and colours:
//
//     window.SetAlpha(Easing::EaseOutCubic(0.0f, 1.0f, progress));
//
// `Ease` chooses the function by a number that content stores. `EaseFunction` has other numbers for the same curves.
// New code takes `Host::Ease`.
#pragma once

#include "host/base/Math.h"
#include "host/objects/types/Enum.h"
#include "host/tweens/EaseEquations.h"

namespace Fennic {

HOST_ENUM(EasingFunction, Linear, Clerp, Spring, InQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart,
          InOutQuart, InQuint, OutQuint, InOutQuint, InSine, OutSine, InOutSine, InExpo, OutExpo, InOutExpo, InCirc,
          OutCirc, InOutCirc, InBounce, OutBounce, InOutBounce, InBack, OutBack, InOutBack, InElastic, OutElastic,
          InOutElastic)

namespace Easing {

namespace Equations = Host::EaseEquations;

/// Throws an `ArgumentOutOfRangeException` for a number without a name.
float Ease(EasingFunction func, float start, float end, float value);

/// `value` is limited to the range from 0 to 1, here and in `Spring`.
template <class T>
T Linear(const T& start, const T& end, float value) {
    return Host::Lerp(start, end, value);
}
inline glm::quat Linear(const glm::quat& start, const glm::quat& end, float value) {
    return Host::Nlerp(start, end, value);
}

/// Interpolates an angle in degrees the shorter way round. The result may lie outside [0, 360).
float Clerp(float start, float end, float value);

/// Returns how far a spring has moved from its start (0) to its end (1).
float GetSpringValue(float value);

template <class T>
T Spring(const T& start, const T& end, float value) {
    return start + (end - start) * GetSpringValue(value);
}

/// Returns an offset that swings around 0 and dies away.
float Punch(float amplitude, float value);

/// Defines an ease for everything that can be added and scaled.
#define FENNIC_EASING(Name, Equation)                   \
    template <class T>                                  \
    T Name(const T& start, const T& end, float value) { \
        return start + (end - start) * Equation(value); \
    }
#define FENNIC_EASINGS(Family)                                            \
    FENNIC_EASING(EaseIn##Family, Equations::In##Family)                  \
    FENNIC_EASING(EaseOut##Family, Equations::Out<Equations::In##Family>) \
    FENNIC_EASING(EaseInOut##Family, Equations::InOut<Equations::In##Family>)

FENNIC_EASINGS(Quad)
FENNIC_EASINGS(Cubic)
FENNIC_EASINGS(Quart)
FENNIC_EASINGS(Quint)
FENNIC_EASINGS(Sine)
FENNIC_EASINGS(Expo)
FENNIC_EASINGS(Circ)
FENNIC_EASINGS(Bounce)
FENNIC_EASINGS(Elastic)
FENNIC_EASING(EaseInBack, Equations::InBack)
FENNIC_EASING(EaseOutBack, Equations::Out<Equations::InBack>)
FENNIC_EASING(EaseInOutBack, Equations::InOut<Equations::InBackWide>)

#undef FENNIC_EASINGS
#undef FENNIC_EASING

}  // namespace Easing
}  // namespace Fennic
