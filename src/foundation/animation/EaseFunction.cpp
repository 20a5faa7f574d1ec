/*
 * Evaluates an easing curve by using the number of its type as an index into a table, which
 * therefore has to keep the order of the names.
 */
#include "foundation/animation/EaseFunction.h"

#include "foundation/animation/Easing.h"

namespace Fennic::EaseFunction {
namespace {

using namespace Host::EaseEquations;

// By the numbers of `Types`.
constexpr std::array Equations = {
    &Linear,  //
    &InQuad,
    &Out<InQuad>,
    &InOut<InQuad>,  //
    &InCubic,
    &Out<InCubic>,
    &InOut<InCubic>,  //
    &InQuart,
    &Out<InQuart>,
    &InOut<InQuart>,  //
    &InQuint,
    &Out<InQuint>,
    &InOut<InQuint>,  //
    &InSine,
    &Out<InSine>,
    &InOut<InSine>,  //
    &InExpo,
    &Out<InExpo>,
    &InOut<InExpo>,  //
    &InCirc,
    &Out<InCirc>,
    &InOut<InCirc>,           //
    &Easing::GetSpringValue,  //
    &InBounce,
    &OutBounce,
    &InOut<InBounce>,  //
    &InBack,
    &Out<InBack>,
    &InOut<InBackWide>,  //
    &InElastic,
    &Out<InElastic>,
    &InOut<InElastic>,  //
};
// Both sides are 32, so a curve added to one list alone does not compile. Two swapped entries
// would go unnoticed.
static_assert(Equations.size() == static_cast<std::size_t>(Types::punch));

}  // namespace

float Evaluate(Types easeType, float t) {
    const auto number = static_cast<std::size_t>(easeType);
    return number < Equations.size() ? Equations[number](t) : 0;
}

float Evaluate(Types easeType, float start, float end, float value) {
    const auto number = static_cast<std::size_t>(easeType);
    // `InQuad` from 2 to 10 at 0.5 gives 2 + 8 * 0.25 = 4. A number outside the table gives 0, not
    // `start`.
    return number < Equations.size() ? start + (end - start) * Equations[number](value) : 0;
}

}  // namespace Fennic::EaseFunction
