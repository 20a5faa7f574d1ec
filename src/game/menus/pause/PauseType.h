// The reasons for which the game pauses, and the two sides of the pause system that the container hands out:
//
//     m_pauseActivatable->EnablePause(this, PauseType::SystemMenu);
//     if (m_pauseValidator->ValidatePauseCategoryEnabled(PauseCategory::NavMesh)) { ... }
#pragma once

#include "host/objects/Identity.h"
#include "platform/PauseData.h"

namespace Fennic::Solvane::Pause {

/// One bit for each reason. `PauseSystem::TypeToCategory` says what each of them stops.
HOST_ENUM(PauseType, None = 0, System = 1, MainMenu = 2, InventoryMenu = 4, SystemMenu = 8, Fade = 16,
          MemoryDiveEffect = 32, TitleMenu = 64, MemoryRoomEffect = 128, ThemeSong = 256)

/// Sets and clears reasons. They are not counted: the first `DisablePause` clears a reason, whoever has set it.
class IPauseActivatable {
public:
    virtual ~IPauseActivatable() = default;
    virtual void EnablePause(const Host::Identity& fromObject, PauseType type) = 0;
    virtual void DisablePause(const Host::Identity& fromObject, PauseType type) = 0;
};

class IPauseValidator {
public:
    virtual ~IPauseValidator() = default;

    /// Whether every bit of `category` is paused. Always true for `None`.
    virtual bool ValidatePauseCategoryEnabled(PauseCategory category) const = 0;
};

}  // namespace Fennic::Solvane::Pause
