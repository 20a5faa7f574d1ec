// Keeps the player from walking, turning and teleporting until the end of the caller's scope:
//
//     const auto standing = HoldPlayer(ModeReserveType::DisableBySystem);
#pragma once

#include "engine/core/hub/VelinManager.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "host/frame/Finally.h"

namespace Fennic::Solvane::MemoryRoom {

using ModeReserveType = Velin::ILocomotionController::ModeReserveType;

inline auto HoldPlayer(ModeReserveType type) {
    const auto token = Velin::VelinManager::Locomotion()->CreateReserveTokenLocomotionMode(type);
    return Host::Finally([token] { token->Dispose(); });
}

}  // namespace Fennic::Solvane::MemoryRoom
