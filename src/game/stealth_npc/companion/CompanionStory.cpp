/*
 * Gives the companion's parts short ways to reach the engine through `VelinManager`, which must be
 * running for each call. Nothing is stored here.
 */
#include "game/stealth_npc/companion/CompanionStory.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/state/VelinStateController.h"

namespace Fennic::Solvane::Lily::Story {

using Velin::VelinManager;

void CountPat() {
    const auto& states = VelinManager::States();
    states->SetFileVariable(PatCountFileVariable, states->GetFileVariable(PatCountFileVariable) + 1);
}

bool IsAnySequencePlaying() {
    return VelinManager::Sequence()->IsAnyPlaying();
}

// Call it only while there is a player, as the pointer is dereferenced without a check.
Velin::EntityPlayer& Player() {
    return *VelinManager::Objects()->Player();
}

}  // namespace Fennic::Solvane::Lily::Story
