/*
 * Adds a shared tap to the mixer's list by an order and takes it out likewise; each order holds
 * its own reference, keeping the tap alive until it has run.
 */
#include "host/sound/mixer/LevelMeter.h"

#include "host/sound/SoundSystem.h"
#include "host/sound/mixer/SoundMixer.h"

namespace Host {

LevelMeter::LevelMeter() : m_tap(std::make_shared<LevelTap>()) {
    SoundSystem::Running().Mixer().Order([tap = m_tap](SoundMixer& mixer) { mixer.AddTap(*tap); });
}

LevelMeter::~LevelMeter() {
    if (SoundSystem::IsRunning()) {
        SoundSystem::Running().Mixer().Order([tap = m_tap](SoundMixer& mixer) { mixer.RemoveTap(*tap); });
    }
}

SoundLevels LevelMeter::Levels() const {
    return m_tap->levels.Levels();
}

}  // namespace Host
