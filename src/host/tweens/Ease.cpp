/*
 * Uses the number of an `Ease` as an index into a table of equations and runs the one it finds.
 * Both ends of the progress are answered before the lookup, so the equations need not be exact
 * there.
 */
#include "host/tweens/Ease.h"

#include "host/tweens/EaseEquations.h"

#include <array>

namespace Host {
namespace {

using namespace EaseEquations;

// By the numbers of `Ease`.
constexpr std::array Equations = {
    &Out<InQuad>, &Linear,                              // unset, linear
    &InSine,      &Out<InSine>,    &InOut<InSine>,      //
    &InQuad,      &Out<InQuad>,    &InOut<InQuad>,      //
    &InCubic,     &Out<InCubic>,   &InOut<InCubic>,     //
    &InQuart,     &Out<InQuart>,   &InOut<InQuart>,     //
    &InQuint,     &Out<InQuint>,   &InOut<InQuint>,     //
    &InExpo,      &Out<InExpo>,    &InOut<InExpo>,      //
    &InCirc,      &Out<InCirc>,    &InOut<InCirc>,      //
    &InElastic,   &Out<InElastic>, &InOut<InElastic>,   //
    &InBack,      &Out<InBack>,    &InOut<InBackWide>,  //
    &InBounce,    &OutBounce,      &InOut<InBounce>,    //
};
static_assert(Equations.size() == static_cast<std::size_t>(Ease::InOutBounce) + 1);

}  // namespace

float EaseValue(Ease ease, float t) {
    // `InExpo` gives about 0.001 at 0, and `InCirc` gives NaN beyond 1, so neither end is left to
    // the equations.
    if (t <= 0) {
        return 0;
    }
    if (t >= 1) {
        return 1;
    }
    const auto number = static_cast<std::size_t>(ease);
    // The table has 32 entries, so the stored numbers 32 to 35 fall past its end and give `t` back
    // unchanged.
    return number < Equations.size() ? Equations[number](t) : t;
}

}  // namespace Host
