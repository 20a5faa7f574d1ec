/*
 * Drives one board from three sides: `UpdateParam` gives it content, `m_state` decides its size
 * and tint, and the trigger unfolds it while it is active. Folding, fading and scaling each have a
 * tween of their own, which is killed before its successor takes its place, so the three can
 * overlap without disturbing one another. `Open` and `Close` share `m_folding`, so whichever is
 * called last decides what happens next.
 */
#include "game/investigation/trial/hud/TrialGuideHUD.h"

#include "engine/player/interaction/InteractionTrigger.h"
#include "foundation/animation/MaterialTweens.h"
#include "game/menus/MenuFeedback.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/SceneObject.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "host/services/TextBinder.h"
#include "host/tweens/Sequence.h"
#include "host/tweens/TransformTweens.h"

namespace Fennic::Velin::Props::Inspection {
namespace {

constexpr Host::Color White{1, 1, 1};
constexpr Host::Color DarkGray{0.2f, 0.2f, 0.2f};

}  // namespace

void TrialGuideHUD::OnCreated() {
    // `UpdateParam` may have run already, and then its content must stay visible.
    wrapper->SetActive(m_initialized);
}

void TrialGuideHUD::OnStarted() {
    m_trigger->OnInteractorEnteredAsObservable()
        .Where([this] { return GetState() == State::Active; })
        .Subscribe([this] {
            Solvane::PlayMenuCue("SE_cmn_UIoperation_19");
            Solvane::PlayMenuCue("SE_cmn_UIoperation_4");
            // Sets no timer, and cancels a fold that still waits from `Open(true)` or `Close`, so
            // the text stays out until the interactor leaves.
            Open(false);
        })
        .AddTo(this);
    m_trigger->OnInteractorExitAsObservable().Subscribe([this] { Close(); }).AddTo(this);
    m_state.Subscribe([this](State state) { ShowState(state); }).AddTo(this);
}

void TrialGuideHUD::UpdateParam(int index, bool isCompleted, const Host::TextRef& localizedString,
                                const Host::Ref<Host::Sprite>& sprite) {
    m_initialized = true;
    m_isCompleted = isCompleted;
    wrapper->SetActive(true);
    // An index without a number sprite keeps the former number.
    if (index >= 0 && index < std::ssize(m_numberSprite)) {
        m_number->SetSprite(m_numberSprite[index]);
    }
    m_boardInitSpriteRenderer->SetEnabled(!isCompleted);
    m_boardCompletedSpriteRenderer->SetEnabled(isCompleted);
    m_text->SetReference(localizedString);
    if (sprite) {
        std::ranges::for_each(m_spriteRenderers, [&](const Picture& thumbnail) { thumbnail->SetSprite(sprite); });
    }
}

void TrialGuideHUD::ShowState(State state) {
    const bool isActive = state == State::Active;
    m_scaling.Kill();
    m_scaling =
        Host::TweenScale(Place(), glm::vec3(isActive ? m_activeScale : m_disableScale), m_scalingDurationSecond);
    for (const Picture& thumbnail : m_spriteRenderers) {
        thumbnail->SetColor(isActive ? White : DarkGray);
    }
    m_number->SetEnabled(!isActive);
    if (!isActive) {
        Close();
    }
}

// ---- Unfolding and fading ----

void TrialGuideHUD::Open(bool shouldAfterClose) {
    m_folding.Kill();
    m_animator->Play(m_isCompleted ? "TRI_GuideHUD_After_FrameIn" : "TRI_GuideHUD_Before_FrameIn");
    if (shouldAfterClose) {
        // The two waits add up: with 3 seconds here and 0.5 in `m_delaySecond`, the text starts to
        // fold after 3.5.
        After(m_openDurationSecond, [this] { Close(); });
    }
}

void TrialGuideHUD::Close() {
    After(m_delaySecond,
          [this] { m_animator->Play(m_isCompleted ? "TRI_GuideHUD_After_FrameOut" : "TRI_GuideHUD_Before_FrameOut"); });
}

/// Replaces the step that waits.
void TrialGuideHUD::After(float seconds, std::move_only_function<void()> step) {
    m_folding.Kill();
    m_folding = Host::Sequence().Interval(seconds).OnComplete(std::move(step)).LinkTo(this);
    m_folding.Play();
}

void TrialGuideHUD::Dither(float endValue) {
    Host::Sequence together;
    const auto fade = [&](const Host::Ref<Host::Visual>& visual) {
        // Every tween is inserted at 0, so they run side by side. Frames and thumbnails fade by a
        // material value, which leaves the tint from `ShowState` alone.
        together.Insert(0, TweenFloat(visual->OwnMaterial(), "_DitherAlpha", endValue, m_ditherDuration));
    };
    std::ranges::for_each(m_frameRenderers, fade);
    std::ranges::for_each(m_spriteRenderers, fade);
    // The number fades by the alpha of its colour instead, and ends as white with that alpha.
    together.Insert(0, Host::Tween::To([this] { return m_number->GetColor(); },
                                       [this](const Host::Color& color) { m_number->SetColor(color); },
                                       White.WithAlpha(endValue), m_ditherDuration));
    m_fading.Kill();
    m_fading = together.LinkTo(this);
    m_fading.Play();
}

}  // namespace Fennic::Velin::Props::Inspection
