/*
 * Plays the sounds of a dive's start and end, and copies the sepia rate and colour into a
 * monochrome handle. The copy does not follow later changes, so `Apply` must be repeated.
 */
#include "game/exploration/dive/MemoryDiveEffect.h"

#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::MemoryDive {

void MemoryDiveEffect::CallDiveOnSound() const {
    if (m_references.MemoryDive_On) {
        m_references.MemoryDive_On->PlaySound();
    }
}

void MemoryDiveEffect::CallDiveOffSound() const {
    if (m_references.MemoryDive_Off) {
        m_references.MemoryDive_Off->PlaySound();
    }
}

void MemoryDiveEffect::Apply(MonochromeController::Handle* handle) const {
    if (handle) {
        handle->Intensity = m_sepiaRate;
        handle->Color = m_sepiaColor;
    }
}

}  // namespace Fennic::Solvane::MemoryDive
