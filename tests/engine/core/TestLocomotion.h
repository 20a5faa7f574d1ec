// A test version of the player's locomotion. It only records what others request.
#pragma once

#include "engine/core/contracts/ILocomotionController.h"

#include <functional>

namespace Fennic::Velin {

struct TestLocomotion : ILocomotionController {
    void Initialize() override {
        // Tests may leave the hook unset, and calling an empty std::function would throw
        // std::bad_function_call.
        if (onInitialize) {
            onInitialize();
        }
    }
    std::shared_ptr<ReserveContainer::ScopeToken> CreateReserveTokenLocomotionMode(ModeReserveType type) override {
        // Keeps the latest type and forgets those before it. The tokens of all types come from one
        // container, so a test can't tell from it which type a token was reserved for.
        lastType = type;
        return reservations.CreateReserveToken();
    }
    void ForceResetToInitialState() override { ++resets; }
    void SetViewDownedForCrouch(bool isDowned) override { isViewDowned = isDowned; }

    std::function<void()> onInitialize;
    ModeReserveType lastType = ModeReserveType::DisableDefault;
    ReserveContainer reservations;
    int resets = 0;
    bool isViewDowned = false;
};

}  // namespace Fennic::Velin
