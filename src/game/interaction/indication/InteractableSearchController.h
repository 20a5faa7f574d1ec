// The search device on the player's right wrist. When his left hand touches it, it sends a search wave, and the
// indicators of the scene fade in for as long as that runs.
#pragma once

#include "engine/core/values/ParamVelinValueTarget.h"
#include "game/interaction/indication/SearchWave.h"
#include "host/interaction/HandViewState.h"
#include "host/interaction/Interactable.h"

#include <optional>
#include <string>

namespace Host {
class StateAnimator;
}

namespace Fennic::Solvane::Interaction::Indicator {

class InteractableSearchController final : public SearchWaveSender<Host::Interactable>,
                                           public Host::IHandStateProvider {
    HOST_TYPE(InteractableSearchController, SearchWaveSender, HOST_FIELD(m_HandViewState),
              HOST_FIELD(m_HoverableDistance), HOST_FIELD(m_Animator), HOST_FIELD(m_AnimatorParamName),
              HOST_FIELD(m_SEName), HOST_FIELD(m_EnableForTutorial), HOST_FIELD(m_DoneFlagForTutorial),
              HOST_OPERATION(DoSearch))

public:
    /// Whether the player may search now: he is free to move, wears avatar 100 with its own right hand, and no guide
    /// holds that hand. Neither a normal sequence, a memory dive nor the theme song may go on.
    bool IsValid() const;

    /// Sends a wave, unless one runs.
    void DoSearch() { StartWave(*this); }

    bool IsHoverableBy(const Host::Ref<Host::Interactor>& interactor) const override;
    bool IsSelectableBy(const Host::Ref<Host::Interactor>& /*interactor*/) const override { return false; }
    Host::HandViewState State() const override { return m_HandViewState; }

protected:
    void OnFrame() override;
    void OnDisabled() override;
    void OnHoverEntered(const Host::HoverEnterArgs& args) override;

private:
    void OnWaveStarted() override;
    void OnWaveEnded() override;
    void SetIsAnimating(bool isAnimating);

    Host::HandViewState m_HandViewState = Host::HandViewState::Disable;
    float m_HoverableDistance = 0.03f;  // metres from the device's origin to the left hand's interactor
    Host::Ref<Host::StateAnimator> m_Animator;
    std::string m_AnimatorParamName = "IsActive";  // is true for one second after each touch
    std::string m_SEName = "SE_cmn_search_scan";
    Velin::ParamVelinValueTarget m_EnableForTutorial;         // while it reads 1, the device is always valid
    Velin::ParamVelinValueWriteTarget m_DoneFlagForTutorial;  // each wave sets it to 1

    std::optional<double> m_AnimatorStopRequestTime;
};

}  // namespace Fennic::Solvane::Interaction::Indicator
