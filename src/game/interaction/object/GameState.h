// What world objects ask about the game around them. Whatever is absent forbids nothing: without the engine no sequence
// plays, and without its manager no dive goes on.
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

/// `hand` is `Left` or `Right`.
bool IsTriggerPressed(Platform::VRDefine::HandType hand);

}  // namespace Fennic::InteractableObject::GameState
