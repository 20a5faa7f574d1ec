/*
 * Reads bus levels from the running sound system at each call, and keeps no values of its own
 * between calls.
 */
#include "sound/game/VoiceVfx.h"

#include "host/sound/SoundSystem.h"
#include "sound/library/SoundManager.h"

namespace FNSound {

float VoiceVfx::GetBusLevel(std::string_view busName) {
    return SoundManager::HasInstance() ? GetBusAnalyzerInfo(busName).peak[0] : 0;
}

Host::SoundLevels VoiceVfx::GetBusAnalyzerInfo(std::string_view busName) {
    return Host::SoundSystem::Running().BusLevels(busName);
}

}  // namespace FNSound
