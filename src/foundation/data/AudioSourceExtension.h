#pragma once

#include "host/sound/SoundClip.h"

namespace Fennic::AudioSourceExtension {

/// Gives the source a clip and a volume, and plays it. False, and nothing changes, without a clip or volume.
bool Play(const Host::Ref<Host::ClipSource>& source, const Host::Ref<Host::SoundClip>& clip = nullptr,
          float volume = 1);

}  // namespace Fennic::AudioSourceExtension
