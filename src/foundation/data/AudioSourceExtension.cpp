/*
 * Starts a clip on a source once the clip and the volume have passed a test.
 */
#include "foundation/data/AudioSourceExtension.h"

namespace Fennic::AudioSourceExtension {

bool Play(const Host::Ref<Host::ClipSource>& source, const Host::Ref<Host::SoundClip>& clip, float volume) {
    if (volume <= 0 || !clip) {
        return false;
    }
    // Clip and volume are set before playback, so it starts with both.
    source->SetClip(clip);
    source->SetVolume(volume);
    source->Play();
    return true;
}

}  // namespace Fennic::AudioSourceExtension
