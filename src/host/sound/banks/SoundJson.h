// Reads cues and sound projects from JSON. Throws `FormatException` for an invalid one; the text names it.
#pragma once

#include "host/sound/banks/SoundCue.h"
#include "host/sound/banks/SoundProject.h"

#include <nlohmann/json_fwd.hpp>

namespace Host {

/// A track's "atMs" is one time, or a list of the times at which the same recording sounds.
SoundCue ReadSoundCue(const nlohmann::json& json);
SoundProject ReadSoundProject(const nlohmann::json& json);

}  // namespace Host
