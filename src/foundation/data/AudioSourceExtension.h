#pragma once

#include "host/sound/SoundClip.h"

namespace Fennic::AudioSourceExtension {

/// Plays `clip` on the source with this volume. Returns false, and changes nothing, if there is no clip or the volume
/// is not above 0.
bool Play(const Host::Ref<Host::ClipSource>& source, const Host::Ref<Host::SoundClip>& clip = nullptr,
          float volume = 1);

}  // namespace Fennic::AudioSourceExtension
