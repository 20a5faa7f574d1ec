// Lets the stage of a trial show its mood, the mental value of TrialStateUtils.h. `TrialBgController` hands that value
// to the other components of this folder, at its start and with each change.
//
// A mood runs from -2 to 2; a stored value beyond that counts as the nearest end. Every list of colours has five
// entries, from the worst mood to the best.
#pragma once

#include "host/objects/Component.h"

#include <vector>

namespace Solvane::Scenes::Game::TestExamination {

class BaseTrialBgController : public Host::Component {
    HOST_TYPE(BaseTrialBgController, Host::Component)

public:
    /// From a mood to its entry in a list.
    static constexpr int INDEX_OFFSET = 2;

    /// Begins to change to a mood from -2 to 2.
    virtual void UpdateBg(int value) = 0;
};

class TrialBgController final : public Host::Component {
    HOST_TYPE(TrialBgController, Host::Component, HOST_FIELD(m_bgControllers))

protected:
    void OnStarted() override;

private:
    void FollowMood();

    std::vector<Host::Ref<BaseTrialBgController>> m_bgControllers;  // if empty, those on this object
};

}  // namespace Solvane::Scenes::Game::TestExamination
