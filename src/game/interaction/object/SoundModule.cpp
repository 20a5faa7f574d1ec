/*
 * Plays a sound only when the touched or grabbed state really flips, so a release without a grab
 * stays silent.
 */
#include "game/interaction/object/SoundModule.h"

#include "sound/placed/FNSSource.h"

namespace Fennic::InteractableObject {

void SoundSource::PlaySound() const {
    if (m_HasSource && m_Source) {
        m_Source->PlaySound();
    }
}

void SoundModule::Change(bool& state, bool value, const SoundSource& sound) {
    if (std::exchange(state, value) != value) {
        sound.PlaySound();
    }
}

}  // namespace Fennic::InteractableObject
