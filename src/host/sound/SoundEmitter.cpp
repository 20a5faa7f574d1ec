/*
 * Registers listeners with the hearing while they are enabled, and gives an emitter's player its
 * place from the object's position and the spread in use. Changed distances wait in m_nextSpread
 * until Update3D copies them as a whole and places the sounds again.
 */
#include "host/sound/SoundEmitter.h"

#include "host/objects/Transform.h"
#include "host/sound/SoundSystem.h"

namespace Host {

void SoundListener::OnEnabled() {
    SoundSystem::Running().Hearing().Add(*this);
}

void SoundListener::OnDisabled() {
    SoundSystem::Running().Hearing().Remove(*this);
}

SoundEmitter::SoundEmitter() {
    m_player.SetPlace([this] { return SoundSystem::Running().Hearing().EarsAt(Place()->Position(), m_spread); });
    WhenDestroyed([this] { m_player.StopForGood(); });
}

void SoundEmitter::SetMinMaxDistance(float minimum, float maximum) {
    m_nextSpread.minimum = minimum;
    m_nextSpread.maximum = maximum;
}

void SoundEmitter::SetInteriorField(float radius, float distance) {
    m_nextSpread.radius = radius;
    m_nextSpread.interior = distance;
}

void SoundEmitter::Update3D() {
    m_spread = m_nextSpread;
    m_player.Place();
}

}  // namespace Host
