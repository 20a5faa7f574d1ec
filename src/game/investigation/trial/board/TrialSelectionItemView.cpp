/*
 * Turns each state of a fact card into animator triggers and into a description window that
 * slides, unfolds and fades. `OnStateChanged` asks for a close whatever state comes in, and for
 * `Selecting` it queues an opening behind that. Both sequences move the same transforms and text,
 * so an opening ends the close just before it moves anything, while a close ends an opening at
 * once.
 */
#include "game/investigation/trial/board/TrialSelectionItemView.h"

#include "game/investigation/trial/board/FireAlone.h"
#include "host/base/Errors.h"
#include "host/panel/TextVisual.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "host/services/TextBinder.h"
#include "host/tweens/Sequence.h"
#include "host/tweens/TransformTweens.h"

namespace Fennic::Velin::Props::Inspection {
namespace {

constexpr std::string_view IsSelect = "isSelect";

// The window goes one unit left and then 0.77 up, from y -0.5 to 0.27; closing passes the same
// corner in reverse.
constexpr glm::vec3 BeginWindowPos{0, -0.5f, -0.05f};
constexpr glm::vec3 MidWindowPos{-1, -0.5f, -0.05f};
constexpr glm::vec3 EndWindowPos{-1, 0.27f, -0.05f};
constexpr glm::vec3 ClosedScale{1, 0, 1};
constexpr Host::Color Unseen{1, 1, 1, 0};

}  // namespace

void TrialSelectionItemView::OnCreated() {
    // Kept because closing fades the text to `Unseen`, after which the text itself no longer holds
    // its authored colour.
    m_initColor = m_descriptionText->GetColor();
}

void TrialSelectionItemView::Setup(Host::TextRef label, Host::TextRef description,
                                   const Host::Ref<Host::Sprite>& sprite) {
    m_localizedLabel = std::move(label);
    m_localizedDescription = std::move(description);
    m_renderer->SetSprite(sprite);
}

void TrialSelectionItemView::Show() {
    m_label->SetReference(m_localizedLabel);
    m_description->SetReference(m_localizedDescription);
    Fire("init");
}

void TrialSelectionItemView::OnStateChanged(TrialItemState state) {
    using enum TrialItemState;
    CloseWindow();
    switch (state) {
        case Hide:
            return Fire("hide");
        case Disable:
            return Fire("fin");
        case CanTouch:
            return m_animator->Set(IsSelect, false);
        case Selecting:
            // The flag must be read before it is set. The first `Selecting` after `CanTouch` finds
            // it false and opens without delay; one that follows `Moving` or `Holding` finds it
            // still true and waits `m_spawnDelay`.
            OpenWindow(!m_animator->Get<bool>(IsSelect));
            return m_animator->Set(IsSelect, true);
        case Moving:
        case Holding:
            return;
        case Fixed:
            return Fire("fixed");
    }
    throw Host::ArgumentOutOfRangeException("state", std::to_underlying(state));
}

void TrialSelectionItemView::Fire(std::string_view trigger) {
    FireAlone(*m_animator, {"hide", "init", "fin", "fixed"}, trigger);
}

// ---- The description window ----

void TrialSelectionItemView::OpenWindow(bool shouldSkipDelay) {
    const EaseConfig& steps = m_spawnWindowsConfig;
    m_openTween.Kill();
    // The close runs on during the interval, so an opening killed in that time leaves it
    // undisturbed. The callback then kills it and empties `m_closeTween`, which lets the next
    // `CloseWindow` build a new one.
    m_openTween =
        Host::Sequence()
            .Interval(shouldSkipDelay ? 0 : m_spawnDelay)
            .Call([this] { std::exchange(m_closeTween, std::nullopt).value_or(Host::Tween()).Kill(); })
            .Append(Host::TweenLocalPosition(m_window, MidWindowPos, steps.SlideDuration).Ease(steps.SlideEase))
            .Append(Host::TweenLocalPosition(m_window, EndWindowPos, steps.MoveDuration))
            .Append(Host::TweenScale(m_windowDescription, glm::vec3(1), steps.ScaleDuration).Ease(steps.ScaleEase))
            .Join(FadeDescription(m_initColor, steps.FadeDuration).Delay(steps.FadeDelay))
            .LinkTo(this);
    m_openTween.Play();
}

void TrialSelectionItemView::CloseWindow() {
    const EaseConfig& steps = m_despawnWindowConfig;
    m_openTween.Kill();
    // A finished close stays on record too, so `Moving` followed by `Holding` does not play it
    // twice.
    if (m_closeTween) {
        return;
    }
    m_closeTween =
        Host::Sequence()
            .Append(FadeDescription(Unseen, steps.FadeDuration))
            .Join(Host::TweenScale(m_windowDescription, ClosedScale, steps.ScaleDuration)
                      .Ease(steps.ScaleEase)
                      .Delay(steps.FadeDelay))
            .Append(Host::TweenLocalPosition(m_window, MidWindowPos, steps.MoveDuration))
            .Append(Host::TweenLocalPosition(m_window, BeginWindowPos, steps.SlideDuration).Ease(steps.SlideEase))
            .LinkTo(this);
    m_closeTween->Play();
}

Host::Tween TrialSelectionItemView::FadeDescription(const Host::Color& color, float seconds) const {
    // The lambdas hold the text itself and not the view.
    const auto text = m_descriptionText;
    return Host::Tween::To([text] { return text->GetColor(); }, [text](const Host::Color& now) { text->SetColor(now); },
                           color, seconds);
}

}  // namespace Fennic::Velin::Props::Inspection
