/*
 * Each step first advances the existing particles and then emits new ones from random texels, so
 * particles still move on when the method returns early.
 */
#include "host/picture/particles/PointEffect.h"

#include "host/objects/Transform.h"

namespace Host {

float PointEffect::Lifetime() const {
    static const int first = PropertyId("LifeTIme");
    static const int middle = PropertyId("MiddleLifeTime");
    const bool isSet = m_values.Find(first) || m_values.Find(middle);
    return isSet ? m_values.GetFloat(first) + m_values.GetFloat(middle) : m_lifetime;
}

void PointEffect::Advance(float seconds) {
    m_cloud.Advance(seconds, {});
    static const int points = PropertyId("PositionTex");
    const Ref<Texture> texture = m_values.GetTexture(points);
    if (!m_isPlaying || !texture || seconds <= 0) {
        return;
    }
    // The fraction left in m_due carries over to the next step: at 600 per second, 0.004 seconds
    // make 2.4, so two texels are tried and 0.4 stays. An ignored texel uses up its turn, so a
    // sparse texture yields fewer particles than the rate.
    for (m_due += m_rate * seconds; m_due >= 1; --m_due) {
        const glm::vec4 point = texture->Pixel(m_random.Int(0, texture->Width()), m_random.Int(0, texture->Height()));
        if (point.w > 0) {
            m_cloud.Add({.place = Place()->PointToWorld(glm::vec3(point)),
                         .velocity = m_random.Direction() * m_drift,
                         .size = glm::vec2(m_size),
                         .life = Lifetime()});
        }
    }
}

}  // namespace Host
