/*
 * Lets a touch of the left hand send a search wave. `IsHoverableBy` decides whether the touch
 * counts; `OnHoverEntered` then raises the animator's flag and asks for a wave, which reports back
 * through `OnWaveStarted` and `OnWaveEnded` to switch the scene's indicators on and off. The
 * animator's flag has its own timer in `OnFrame`, so it does not follow the length of the wave.
 */
#include "game/interaction/indication/InteractableSearchController.h"

#include "game/interaction/guide/HandGuideManager.h"
#include "game/interaction/hands/PlayerHands.h"
#include "game/interaction/indication/InteractableIndicator.h"
#include "game/interaction/object/GameState.h"
#include "host/animation/states/StateAnimator.h"
#include "host/frame/Clock.h"
#include "host/interaction/Interactor.h"
#include "platform/VRPlatformManager.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/SEManager.h"

namespace Fennic::Solvane::Interaction::Indicator {

bool InteractableSearchController::IsValid() const {
    using namespace InteractableObject::GameState;
    // The tutorial's value overrules all the conditions below, so it has to be read first.
    if (m_EnableForTutorial.GetValue(nullptr) == 1) {
        return true;
    }
    const bool isHandGuided = Guide::HandGuideManager::HasInstance() && Guide::HandGuideManager::RightSelecting();
    return !IsNormalSequencePlaying() && IsMoveAllowed() && !IsMemoryDiveMode() && HasOwnRightHand() &&
           !IsThemeSongPause() && !isHandGuided;
}

// A hand that rests on the device goes on touching it, also after its wave. It has to leave before it sends another
// one.
bool InteractableSearchController::IsHoverableBy(const Host::Ref<Host::Interactor>& interactor) const {
    // Has to come before the test for a running wave: the touch starts one itself, and would
    // otherwise lose its hover at the next query.
    if (std::ranges::count(Hovering(), interactor) > 0) {
        return true;
    }
    if (Platform::VRPlatformManager::HasInstance() && PlayerHands::SideOf(interactor) != PlayerHands::HandType::Left) {
        return false;
    }
    // The null test guards the read of the position. `IsValid` comes last, so that the game's
    // state is queried only for a hand within reach.
    return interactor && !IsWaveRunning() &&
           glm::distance(Place()->Position(), interactor->Place()->Position()) <= m_HoverableDistance && IsValid();
}

void InteractableSearchController::OnHoverEntered(const Host::HoverEnterArgs& args) {
    SetIsAnimating(true);
    DoSearch();
    Interactable::OnHoverEntered(args);
}

void InteractableSearchController::OnFrame() {
    constexpr double AnimationSeconds = 1;
    // After a touch at 10.0 the flag falls in the first frame later than 11.0. That also empties
    // the time, so it happens once; a new touch before then starts the second afresh.
    if (m_AnimatorStopRequestTime && Host::Clock::Time() - *m_AnimatorStopRequestTime > AnimationSeconds) {
        SetIsAnimating(false);
    }
}

void InteractableSearchController::OnDisabled() {
    SearchWaveSender::OnDisabled();
    SetIsAnimating(false);
}

void InteractableSearchController::SetIsAnimating(bool isAnimating) {
    m_AnimatorStopRequestTime = isAnimating ? std::optional(Host::Clock::Time()) : std::nullopt;
    if (m_Animator) {
        m_Animator->Set(m_AnimatorParamName, isAnimating);
    }
}

void InteractableSearchController::OnWaveStarted() {
    InteractableIndicatorManager::Instance().SetIsActive(true);
    m_DoneFlagForTutorial.SetValue(nullptr, 1);
    if (const auto effects = FNSound::SoundManager::SE()) {
        effects->Play2D(m_SEName);
    }
}

void InteractableSearchController::OnWaveEnded() {
    InteractableIndicatorManager::Instance().SetIsActive(false);
}

}  // namespace Fennic::Solvane::Interaction::Indicator
