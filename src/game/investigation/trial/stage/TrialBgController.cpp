/*
 * Passes the trial's mental value on to the background components beside this one. It gathers them
 * at the start if none were assigned, waits until the engine has finished initialising, because
 * the state store is read then, and keeps one subscription for as long as the component lives.
 */
#include "game/investigation/trial/stage/TrialBgController.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/StateFileDefine.h"
#include "engine/state/VelinStateController.h"
#include "game/investigation/trial/TrialStateUtils.h"
#include "host/objects/SceneObject.h"

namespace Solvane::Scenes::Game::TestExamination {

using namespace Fennic::Velin;

void TrialBgController::OnStarted() {
    if (m_bgControllers.empty()) {
        const auto beside = Self()->GetAll<BaseTrialBgController>();
        m_bgControllers.assign(beside.begin(), beside.end());
    }
    VelinManager::InitializeCompletedAsObservable().Subscribe([this] { FollowMood(); }).AddTo(this);
}

void TrialBgController::FollowMood() {
    using StateFileDefine::INDEX_TRIAL_MENTAL;
    using TrialStateUtils::MaxMental;
    TrialStateUtils::ChangesOf(INDEX_TRIAL_MENTAL)
        .StartWith(VelinManager::States()->GetFileVariable(INDEX_TRIAL_MENTAL))
        .Subscribe([this](int value) {
            for (const auto& controller : m_bgControllers) {
                // A stored 5 arrives as 2 and a stored -7 as -2, so that a receiver can add
                // INDEX_OFFSET and stay within the entries 0 to 4.
                controller->UpdateBg(std::clamp(value, -MaxMental, MaxMental));
            }
        })
        .AddTo(this);
}

}  // namespace Solvane::Scenes::Game::TestExamination
