// How low and how large the player is, and where he stands in his room.
#include "app/playthrough/SimulatedPlayer.h"
#include "app/playthrough/Words.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/locomotion/LocomotionController.h"

#include <fmt/format.h>

namespace Fennic::Solvane {
namespace {

using Velin::VelinManager;

// Changes the player's stance and reports it. The deeds go through SimulatedPlayer, while the
// findings read the state from the game's own objects behind VelinManager, so a script can check
// what its deeds have brought about.
Truths Crouches(Arguments) {
    return VelinManager::Locomotion()->IsViewDownedForCrouch() ? Truths{""} : Truths();
}

Truths PlayScale(Arguments) {
    // The scale is given as the text that fmt makes of it, without rounding to a fixed number of
    // digits.
    return {fmt::format("{}", VelinManager::Objects()->Player()->PlayerScale())};
}

}  // namespace

void AddStanceWords(Words& words) {
    words.AddDeed("body", [](Arguments change) { return SimulatedPlayer::ChangeBodyAsync(change, 1); });
    words.AddDeed("recentre", [](Arguments) { return SimulatedPlayer::RecentreAsync(); });
    words.AddDeed("crouch", [](Arguments) { return SimulatedPlayer::ToggleCrouchAsync(); });
    words.AddFinding("crouches", Crouches);
    words.AddFinding("play scale", PlayScale);
}

}  // namespace Fennic::Solvane
