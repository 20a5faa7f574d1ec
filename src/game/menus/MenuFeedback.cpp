/*
 * Gives the controls of menus their sound and their vibration through the shared sound and
 * tracking managers, and quietly leaves out whichever of the two does not exist.
 */
#include "game/menus/MenuFeedback.h"

#include "platform/VRPlatformManager.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/SEManager.h"

namespace Fennic::Solvane {

void PlayMenuCue(const std::string& cueName) {
    if (const auto effects = FNSound::SoundManager::SE()) {
        effects->Play2D(cueName);
    }
}

void PlayHoverFeedback(const std::string& cueName, float duration, float power) {
    using Platform::VRPlatformManager;
    constexpr float Frequency = 0.5f;
    // Without trackers no primary hand is known, so only the vibration is dropped; the cue below
    // plays all the same.
    if (const auto trackers = VRPlatformManager::Trackers()) {
        VRPlatformManager::Platform()->Vibrate(trackers->PrimaryHand(), duration, power, Frequency);
    }
    PlayMenuCue(cueName);
}

}  // namespace Fennic::Solvane
