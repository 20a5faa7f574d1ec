/*
 * Advances one state and samples its clips. Each step picks the clips, weighs them by the
 * parameters and measures their blended length, in this order, since each stage reads what the one
 * before it stored. The length then turns seconds into normalised time, which all clips of the
 * state share. `Show` uses the clips, weights and time that the last `Advance` left.
 */
#include "host/animation/states/StatePlay.h"

#include "host/animation/clips/ClipSlots.h"
#include "host/animation/graphs/PoseMixing.h"
#include "host/base/Math.h"

namespace Host {

bool StatePlay::Advance(double seconds, const StateChart::State& state, const StateInputs& inputs,
                        std::vector<ClipEvent>& events) {
    TakeClips(state, inputs);
    Weigh(state, inputs.parameters);
    Measure();

    const double before = m_time;
    const bool wasNew = m_isNew;
    // A step of 0 seconds leaves the state new, so its first moment is still to come in the next
    // step that has a duration.
    m_isNew = m_isNew && seconds == 0;
    const bool isFirst = wasNew && !m_isNew;
    if (state.timeBy != StateChart::None) {
        m_time = inputs.parameters[state.timeBy];
    } else if (!isFirst) {
        const float speed = state.speedBy == StateChart::None ? state.speed : inputs.parameters[state.speedBy];
        // With a length of 2 seconds and speed 1, a step of 0.5 seconds adds 0.25. `Measure` keeps
        // the divisor above 0.
        m_time += seconds * speed / m_length;
    }
    for (const Source& source : m_sources) {
        if (const MotionClip* const clip = source.clip.Clip().Get(); clip && source.weight > 0) {
            clip->CollectEvents(before * clip->Length(), m_time * clip->Length(), isFirst, events);
        }
    }
    return !wasNew;
}

void StatePlay::TakeClips(const StateChart::State& state, const StateInputs& inputs) {
    m_sources.resize(state.motions.size());
    for (std::size_t i = 0; i < m_sources.size(); ++i) {
        // Looked up in every step, so a changed slot takes effect while the state plays. The
        // sampler is replaced only if the clip differs.
        const Ref<MotionClip> clip = inputs.slots.InPlaceOf(state.motions[i].clip);
        if (m_sources[i].clip.Clip() != clip) {
            m_sources[i].clip = ClipSampler(clip);
        }
        if (inputs.puppet) {
            m_sources[i].clip.Bind(*inputs.puppet);
        }
    }
}

// Without blend parameters the weights keep their initial 1.
void StatePlay::Weigh(const StateChart::State& state, std::span<const float> parameters) {
    if (state.blendBy.size() == 1) {
        WeighNeighbours(state.motions, parameters[state.blendBy[0]]);
    } else if (state.blendBy.size() == 2) {
        WeighByDistance(state.motions, {parameters[state.blendBy[0]], parameters[state.blendBy[1]]});
    }
}

// Only the two clips beside the value count, the nearer one more.
void StatePlay::WeighNeighbours(const std::vector<StateChart::Motion>& motions, float value) {
    // The motions must be in ascending order of `at.x`. For clips at 0 and 1, a value of 0.25
    // gives weights 0.75 and 0.25. Below the first or above the last, that clip gets weight 1.
    for (std::size_t i = 0; i < motions.size(); ++i) {
        const float at = motions[i].at.x;
        if (value <= at) {
            m_sources[i].weight = i == 0 ? 1 : InverseLerp(motions[i - 1].at.x, at, value);
        } else {
            m_sources[i].weight = i + 1 == motions.size() ? 1 : 1 - InverseLerp(at, motions[i + 1].at.x, value);
        }
    }
}

void StatePlay::WeighByDistance(const std::vector<StateChart::Motion>& motions, const glm::vec2& value) {
    constexpr float Hit = 1e-8f;
    bool isHit = false;
    for (std::size_t i = 0; i < motions.size(); ++i) {
        const glm::vec2 way = value - motions[i].at;
        const float square = glm::dot(way, way);
        isHit = isHit || square < Hit;
        // Weights fall with the square of the distance: 1 at distance 1, 0.25 at distance 2. The
        // lower limit prevents a division by zero.
        m_sources[i].weight = 1 / std::max(square, Hit);
    }
    for (Source& source : m_sources) {
        // When the value lies on a clip, only clips that close keep their weight.
        source.weight = isHit && source.weight < 1 / Hit ? 0 : source.weight;
    }
}

void StatePlay::Measure() {
    constexpr float LengthWithoutClip = 0.1f;
    float length = 0;
    float sum = 0;
    m_loops = false;
    for (const Source& source : m_sources) {
        if (const MotionClip* const clip = source.clip.Clip().Get(); clip && source.weight > 0) {
            length += clip->Length() * source.weight;
            sum += source.weight;
            m_loops = m_loops || clip->Loops();
        }
    }
    // The weighted mean: clips of 1 and 2 seconds with weights 0.75 and 0.25 give 1.25. Without a
    // clip, a fixed length lets time run on, so transitions that wait for a time still come due.
    m_length = length > 0 ? length / sum : LengthWithoutClip;
}

void StatePlay::Show(PuppetPose& pose, PoseKind kind) {
    MixSources(
        pose, m_sources.size(), [&](std::size_t i) { return m_sources[i].weight; },
        [&](std::size_t i, PuppetPose& shown) {
            ClipSampler& clip = m_sources[i].clip;
            clip.Show(shown, m_time * clip.Length(), kind);
        });
}

}  // namespace Host
