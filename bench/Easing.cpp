#include "Bench.h"

#include "foundation/animation/EaseFunction.h"
#include "host/tweens/EaseEquations.h"

namespace {

using Fennic::EaseFunction::Types;
using namespace Host::EaseEquations;

constexpr int Calls = 1'000'000;

float Progress(int i) {
    return static_cast<float>(i & 1023) / 1023;
}

MEASURE(EasesBySelectorAgainstTheirEquations, "at most 3") {
    constexpr std::array Selectors = {Types::InQuad, Types::OutCubic, Types::InOutSine, Types::OutExpo,
                                      Types::InCirc, Types::OutBack,  Types::OutBounce, Types::InOutQuint};
    return Bench::Ratio(
        [&] {
            float sum = 0;
            for (int i = 0; i < Calls; ++i) {
                sum += Fennic::EaseFunction::Evaluate(Selectors[static_cast<std::size_t>(i) % Selectors.size()],
                                                      Progress(i));
            }
            Bench::Keep(sum);
        },
        [] {
            float sum = 0;
            for (int i = 0; i < Calls; i += 8) {
                sum += InQuad(Progress(i)) + Out<InCubic>(Progress(i + 1)) + InOut<InSine>(Progress(i + 2)) +
                       Out<InExpo>(Progress(i + 3)) + InCirc(Progress(i + 4)) + Out<InBack>(Progress(i + 5)) +
                       OutBounce(Progress(i + 6)) + InOut<InQuint>(Progress(i + 7));
            }
            Bench::Keep(sum);
        });
}

}  // namespace
