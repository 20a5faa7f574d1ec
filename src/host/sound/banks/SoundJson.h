// Cues and projects from the JSON in which they are written. A wrong one throws `FormatException`, whose text names it.
#pragma once

#include "host/sound/banks/SoundCue.h"
#include "host/sound/banks/SoundProject.h"

#include <nlohmann/json_fwd.hpp>

namespace Host {

SoundCue ReadSoundCue(const nlohmann::json& json);
SoundProject ReadSoundProject(const nlohmann::json& json);

}  // namespace Host
