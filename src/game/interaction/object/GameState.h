// The state of the game, as far as world objects need it. A missing part of the game restricts nothing: without the
// engine no sequence counts as playing, and without a `MemoryDiveManager` no memory dive does.
#pragma once

#include "platform/VRDefine.h"

namespace Fennic::InteractableObject::GameState {

/// The avatar whose right wrist bears the search device.
inline constexpr int PlayerAvatarIndex = 100;

bool IsNormalSequencePlaying();
bool IsAnySequencePlaying();
bool IsMemoryDiveMode();
bool IsThemeSongPause();
bool IsMoveAllowed();

/// Whether the player wears his own avatar, and its right hand shows its own mesh. Only then can he search and inspect.
bool HasOwnRightHand();

/// Whether he uses what that hand holds. In a pause, he presses the menu's buttons with the same trigger. `hand` is
/// `Left` or `Right`.
bool IsTriggerPressed(Platform::VRDefine::HandType hand);

}  // namespace Fennic::InteractableObject::GameState
