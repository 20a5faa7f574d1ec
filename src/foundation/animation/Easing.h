// Eases by name, for numbers, vectors and colours:
//
//     window.SetAlpha(Easing::EaseOutCubic(0.0f, 1.0f, progress));
//
// and by a number that content stores, which is not that of `EaseFunction`.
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

/// A number without a name is an argument-out-of-range error.
float Ease(EasingFunction func, float start, float end, float value);

/// The value is held between 0 and 1, here and for `Spring`.
template <class T>
T Linear(const T& start, const T& end, float value) {
    return Host::Lerp(start, end, value);
}
inline glm::quat Linear(const glm::quat& start, const glm::quat& end, float value) {
    return Host::Nlerp(start, end, value);
}

/// Degrees, the shorter way round. The result may leave [0, 360).
float Clerp(float start, float end, float value);

/// How far a spring has come.
float GetSpringValue(float value);

template <class T>
T Spring(const T& start, const T& end, float value) {
    return start + (end - start) * GetSpringValue(value);
}

/// An offset about 0 that swings and dies away.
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
