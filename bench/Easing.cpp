/*
 * Compares easing through a selector, chosen at run time, with direct calls of the same eight
 * equations. Both sides fill one list of values from the same progress, so the ratio shows the
 * price of the selection. Keeping the list stops the compiler from dropping the work.
 */
#include "Bench.h"

#include "foundation/animation/EaseFunction.h"
#include "host/tweens/EaseEquations.h"

namespace {

using Fennic::EaseFunction::Types;
using namespace Host::EaseEquations;

// Must stay a multiple of eight, since the second loop writes eight values per step; its last
// block is 1016 to 1023.
constexpr std::size_t Calls = 1024;

float Progress(std::size_t i) {
    return static_cast<float>(i) / (Calls - 1);
}

/// Both sides write their values to a list. If they added them up, each call would wait for the sum of those before.
MEASURE(EasesBySelectorAgainstTheirEquations, "at most 3") {
    // The order has to match the eight calls in the second loop.
    constexpr std::array Selectors = {Types::InQuad, Types::OutCubic, Types::InOutSine, Types::OutExpo,
                                      Types::InCirc, Types::OutBack,  Types::OutBounce, Types::InOutQuint};
    std::array<float, Calls> values;
    return Bench::Ratio(
        [&] {
            for (std::size_t i = 0; i < Calls; ++i) {
                values[i] = Fennic::EaseFunction::Evaluate(Selectors[i % Selectors.size()], Progress(i));
            }
            Bench::Keep(values);
        },
        [&] {
            for (std::size_t i = 0; i < Calls; i += 8) {
                values[i] = InQuad(Progress(i));
                values[i + 1] = Out<InCubic>(Progress(i + 1));
                values[i + 2] = InOut<InSine>(Progress(i + 2));
                values[i + 3] = Out<InExpo>(Progress(i + 3));
                values[i + 4] = InCirc(Progress(i + 4));
                values[i + 5] = Out<InBack>(Progress(i + 5));
                values[i + 6] = OutBounce(Progress(i + 6));
                values[i + 7] = InOut<InQuint>(Progress(i + 7));
            }
            Bench::Keep(values);
        });
}

}  // namespace
