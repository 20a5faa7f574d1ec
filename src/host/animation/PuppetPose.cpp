/*
 * Combines poses entry by entry, as layers are stacked. `Mix` moves a pose towards another, `Add`
 * puts weighted differences on top, and `SetToNoChange` makes the neutral start for collecting
 * differences. `Mix` and `Add` pass their three lists through `ForEachPair`, which applies the
 * mask.
 */
#include "host/animation/PuppetPose.h"

#include "host/base/Math.h"

namespace Host {
namespace {

/// Calls `change(entry, other)` for each pair that the flags let pass.
template <class T, class F>
void ForEachPair(std::vector<T>& entries, const std::vector<T>& others, const std::vector<std::uint8_t>* flags,
                 F&& change) {
    // The index runs over `entries` alone, so `others` and the flags need at least as many
    // entries.
    for (std::size_t i = 0; i < entries.size(); ++i) {
        if (!flags || (*flags)[i]) {
            change(entries[i], others[i]);
        }
    }
}

glm::quat ShorterWay(const glm::quat& from, const glm::quat& to, float t) {
    if (t >= 1) {
        return to;
    }
    // A quaternion and its negative are the same rotation; flipping the sign on a negative dot
    // product avoids the long way round.
    const float sign = glm::dot(from, to) < 0 ? -1.0f : 1.0f;
    return glm::normalize(from * (1 - t) + to * (sign * t));
}

}  // namespace

void Mix(PuppetPose& pose, const PuppetPose& above, float weight, const PoseMask* mask) {
    ForEachPair(pose.turns, above.turns, mask ? &mask->turns : nullptr,
                [&](glm::quat& turn, const glm::quat& other) { turn = ShorterWay(turn, other, weight); });
    ForEachPair(pose.numbers, above.numbers, mask ? &mask->numbers : nullptr,
                [&](float& number, float other) { number = Lerp(number, other, weight); });
    ForEachPair(pose.calls, above.calls, mask ? &mask->calls : nullptr, [&](CallValue& call, const CallValue& other) {
        // Numbers are averaged by weight, so a call without weight does not pull them: own weight
        // 0 and another call of weight 1 with the number 10, mixed at 0.5, give (0 + 10 * 0.5) /
        // 0.5 = 10. If both shares are 0, the numbers stay, which avoids dividing by zero.
        const float own = call.weight * (1 - weight);
        const float added = other.weight * weight;
        call.weight = own + added;
        for (std::size_t i = 0; i < call.numbers.size() && call.weight > 0; ++i) {
            call.numbers[i] = (call.numbers[i] * own + other.numbers[i] * added) / call.weight;
        }
    });
}

void Add(PuppetPose& pose, const PuppetPose& change, float weight, const PoseMask* mask) {
    // The change goes on the right because `ClipSampler` takes it as conjugate(first) * turn;
    // first * conjugate(first) * turn gives the turn again.
    ForEachPair(pose.turns, change.turns, mask ? &mask->turns : nullptr,
                [&](glm::quat& turn, const glm::quat& by) { turn = turn * ShorterWay(NoRotation, by, weight); });
    ForEachPair(pose.numbers, change.numbers, mask ? &mask->numbers : nullptr,
                [&](float& number, float by) { number += by * weight; });
    ForEachPair(pose.calls, change.calls, mask ? &mask->calls : nullptr, [&](CallValue& call, const CallValue& by) {
        call.weight = std::max(call.weight, by.weight);
        for (std::size_t i = 0; i < call.numbers.size(); ++i) {
            call.numbers[i] += by.numbers[i] * weight;
        }
    });
}

void SetToNoChange(PuppetPose& pose, const PuppetPose& model) {
    pose.turns.assign(model.turns.size(), NoRotation);
    pose.numbers.assign(model.numbers.size(), 0);
    // New calls have weight 0, so they trigger no operation.
    pose.calls.assign(model.calls.size(), {});
}

}  // namespace Host
