/*
 * Answers yes-or-no questions about the running game, asking its singletons afresh at each call
 * and caching nothing. The test that a singleton is there comes before its use, and
 * short-circuiting keeps the rest from running when that test fails. Moving and the right hand
 * then count as unrestricted, while sequences, dives, theme song pauses and the trigger count as
 * false.
 */
#include "game/interaction/object/GameState.h"

#include "engine/characters/AvatarController.h"
#include "engine/core/hub/VelinInput.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "foundation/core/EnumExtension.h"
#include "game/exploration/dive/MemoryDiveManager.h"
#include "game/menus/pause/PauseSystem.h"

namespace Fennic::InteractableObject::GameState {

using Velin::VelinManager;

bool IsNormalSequencePlaying() {
    return VelinManager::IsExistAndInitialized() && VelinManager::Sequence()->IsNormalPlaying();
}

bool IsAnySequencePlaying() {
    return VelinManager::IsExistAndInitialized() && VelinManager::Sequence()->IsAnyPlaying();
}

bool IsMemoryDiveMode() {
    const auto& dive = Solvane::MemoryDive::MemoryDiveManager::Instance();
    return dive && dive->IsMemoryDiveMode();
}

bool IsThemeSongPause() {
    const auto& pause = Solvane::Pause::PauseSystem::Instance();
    // Looks for the one bit, so a pause type that combines `ThemeSong` with others still counts.
    return pause && EnumExtension::HasFlagBit(pause->CurrentPauseType(), Solvane::Pause::PauseType::ThemeSong);
}

bool IsMoveAllowed() {
    // Asks only for an instance, not for a finished start, so the locomotion is tested for null
    // before use.
    return !VelinManager::HasInstance() || !VelinManager::Locomotion() || VelinManager::Locomotion()->IsAllowMove();
}

bool HasOwnRightHand() {
    if (!VelinManager::IsExistAndInitialized()) {
        return true;
    }
    const auto& avatars = VelinManager::Objects()->Avatars();
    const auto& avatar = avatars->CurrentAvatar();
    // At index 100 a missing avatar still gives true, but a right hand in `Additional` mode gives
    // false.
    return avatars->CurrentIndex() == PlayerAvatarIndex &&
           !(avatar && avatar->HandRight()->MeshMode() == Velin::HandMeshMode::Additional);
}

bool IsTriggerPressed(Platform::VRDefine::HandType hand) {
    using Input = Velin::VelinInput;
    // Anything but `Left` reads the right trigger.
    const auto side =
        hand == Platform::VRDefine::HandType::Left ? Input::TargetHandType::Left : Input::TargetHandType::Right;
    return VelinManager::IsExistAndInitialized() &&
           !Solvane::Pause::PauseSystem::IsPaused(Solvane::Pause::PauseCategory::XRTKInteraction) &&
           VelinManager::Inputs()->ButtonStatus(side, Input::ButtonType::Trigger).IsActive();
}

}  // namespace Fennic::InteractableObject::GameState
