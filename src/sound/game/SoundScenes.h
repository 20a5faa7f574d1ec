// Finds the sound scene of a place: an additional scene that holds its sounds.
#pragma once

#include <string>
#include <string_view>

namespace FNSound {

/// Returns the name of the sound scene, such as "AdvTownDay_sound" for "AdvTownDay". Empty for a scene without sounds.
std::string SoundSceneOf(std::string_view gameScene);

}  // namespace FNSound
