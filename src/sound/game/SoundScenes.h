// Which places of the game have sounds of their own: a scene that is loaded beside the game's.
#pragma once

#include <string>
#include <string_view>

namespace FNSound {

/// "AdvTownDay" has "AdvTownDay_sound". Empty for a scene without sounds.
std::string SoundSceneOf(std::string_view gameScene);

}  // namespace FNSound
