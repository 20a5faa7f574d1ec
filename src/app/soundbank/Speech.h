// Creates speech for lines that have no recordings yet.
#pragma once

#include "host/sound/banks/SoundFile.h"

#include <string>

namespace SoundBank {

/// Returns `text`, spoken in a voice of the installed speech program, such as "en" or "ja". If none is installed,
/// returns a soft murmur of about the same length.
Host::SoundSamples Speak(const std::string& text, const std::string& voice);

}  // namespace SoundBank
