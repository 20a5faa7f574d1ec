/*
 * Evaluates a clip's tracks and writes them to the places that the puppet assigned to them. `Bind`
 * must come before `Show`, because it stores the plain pointers that `Show` reads.
 */
#include "host/animation/clips/ClipSampler.h"

#include "host/base/Math.h"

namespace Host {
void ClipSampler::Bind(Puppet& puppet) {
    m_bound = m_clip.Get();
    if (m_bound) {
        m_places = &puppet.PlacesOf(*m_bound);
        // Old hints may remain from other places; `Curve::Evaluate` checks a hint before it uses
        // it.
        m_keys.resize(m_places->size());
    }
}

void ClipSampler::Show(PuppetPose& pose, double seconds, PoseKind kind) {
    if (!m_bound) {
        return;
    }
    const float time = m_bound->TimeAt(seconds);
    const bool isChange = kind == PoseKind::Changes;
    for (std::size_t i = 0; i < m_places->size(); ++i) {
        const TrackPlace& place = (*m_places)[i];
        if (place.in == TrackPlace::In::Nothing) {
            continue;
        }
        Numbers numbers = NumbersAt(i, time);
        if (place.in == TrackPlace::In::Turns) {
            const glm::quat turn = EulerRotation({numbers[0], numbers[1], numbers[2]});
            // The difference is what must follow the first rotation to reach the current one,
            // matching the order in `Add`.
            pose.turns[place.at[0]] = isChange ? glm::conjugate(place.firstTurn) * turn : turn;
            continue;
        }
        // Differences are taken per number: a first value of 2 and a current value of 5 give 3.
        for (std::size_t n = 0; isChange && n < place.count; ++n) {
            numbers[n] -= place.first[n];
        }
        if (place.in == TrackPlace::In::Calls) {
            // Weight 1 marks the call as fully present; mixing layers scales it later.
            pose.calls[place.at[0]] = {numbers, 1};
            continue;
        }
        for (std::size_t n = 0; n < place.count; ++n) {
            pose.numbers[place.at[n]] = numbers[n];
        }
    }
}

ClipSampler::Numbers ClipSampler::NumbersAt(std::size_t track, float time) {
    const auto& curves = m_bound->Tracks()[track].curves;
    Numbers numbers{};
    for (std::size_t n = 0; n < (*m_places)[track].count; ++n) {
        // Stepped tracks take the last key's value, so flags and whole numbers get no values in
        // between.
        numbers[n] = (*m_places)[track].isStepped ? curves[n].Step(time) : curves[n].Evaluate(time, m_keys[track]);
    }
    return numbers;
}

}  // namespace Host
