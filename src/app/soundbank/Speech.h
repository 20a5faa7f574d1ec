// Spoken lines for stories that have no recordings yet.
#pragma once

#include "host/sound/banks/SoundFile.h"

#include <string>

namespace SoundBank {

/// `text` in a voice of the installed speech program, such as "en" or "ja"; without one, a soft murmur that takes as
/// long as the line would.
Host::SoundSamples Speak(const std::string& text, const std::string& voice);

}  // namespace SoundBank
