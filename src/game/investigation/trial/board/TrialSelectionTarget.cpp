/*
 * Shows a target with its ring, its gauge and a text board, and announces when a card has been
 * held on it long enough. The target keeps the state and passes it to the view only when it
 * changes; the view answers each change by emptying the gauge, and in `Holding` fills it and then
 * publishes `m_completed`. Judging the card is left to the subscriber, which answers through
 * `Correct` or `Incorrect`. The text board fades in by a tween of its own.
 */
#include "game/investigation/trial/board/TrialSelectionTarget.h"

#include "foundation/animation/MaterialTweens.h"
#include "game/investigation/trial/board/FireAlone.h"
#include "game/menus/MenuFeedback.h"
#include "host/objects/SceneObject.h"
#include "host/objects/Transform.h"
#include "host/panel/Panel.h"
#include "host/panel/PanelGroup.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "host/services/TextBinder.h"

namespace Fennic::Velin::Props::Inspection {

// ---- The board ----

void TrialSelectionTargetBoard::OnCreated() {
    m_canvasGroup->SetAlpha(0);
}

void TrialSelectionTargetBoard::SetLocalizeString(const Host::TextRef& text) {
    const auto group = m_canvasGroup;
    m_text->SetReference(text);
    // Killed before the alpha is reset, or a fade still running would write over the 0.
    m_tween.Kill();
    group->SetAlpha(0);
    m_tween = Host::Tween::To([group] { return group->Alpha(); }, [group](float alpha) { group->SetAlpha(alpha); }, 1,
                              m_fadeDuration)
                  .Delay(m_delayDuration)
                  .LinkTo(this);
}

// ---- The view ----

void TrialSelectionTargetView::OnStateChanged(TrialTargetState state) {
    using enum TrialTargetState;
    const auto gauge = m_gaugeRenderer->OwnMaterial();
    m_sequence.Kill();
    // Comes after the kill, so that no tween refills it. A hold that is broken off thus begins
    // again at 0.
    gauge->SetFloat("_FillAmount", 0);
    switch (state) {
        case Hide:
            m_boardCanvas->SetEnabled(false);
            return SetIsShown(false);
        case Disable:
            return SetIsInPlay(false);
        case Normal:
            // Undoes `Hide` and `Disable` alike: the first switches the renderers off, the second
            // only greys and fades the ring.
            SetIsInPlay(true);
            SetIsShown(true);
            return m_animator->Set("isHover", false);
        case Hovering:
            return m_animator->Set("isHover", true);
        case Holding:
            m_sequence = TweenFloat(gauge, "_FillAmount", 1, m_holdDuration)
                             .OnComplete([this] { m_completed.Publish(); })
                             .LinkTo(this);
            return;
        case Completed:
            return Fire("fin");
    }
    throw Host::ArgumentOutOfRangeException("state", std::to_underlying(state));
}

void TrialSelectionTargetView::Fire(std::string_view trigger) {
    FireAlone(*m_animator, {"init", "correct", "incorrect", "fin"}, trigger);
}

void TrialSelectionTargetView::SetIsShown(bool isShown) {
    for (const auto& renderer : m_renderers) {
        renderer->SetEnabled(isShown);
    }
}

/// A ring that is out of play is also faint: not everybody tells its grey from the colour of the others.
void TrialSelectionTargetView::SetIsInPlay(bool isInPlay) {
    constexpr float Faint = 0.2f;
    const auto ring = m_ringRenderer->OwnMaterial();
    m_boardCanvas->SetEnabled(isInPlay);
    ring->SetFloat("_LocalMonochrome", isInPlay ? 0 : 1);
    ring->SetFloat("_Alpha", isInPlay ? 1 : Faint);
}

// ---- The target ----

void TrialSelectionTarget::Init(std::shared_ptr<const TargetData> targetData, const TargetAnchor& anchor) {
    m_data = std::move(targetData);
    m_anchor = anchor;
    SetBoard(anchor.LocalizePrevKey);
    Show();
}

void TrialSelectionTarget::SetBoard(const Host::TextRef& text) {
    m_trialSelectionTargetBoard->Self()->SetActive(!text.IsEmpty());
    if (!text.IsEmpty()) {
        m_trialSelectionTargetBoard->SetLocalizeString(text);
    }
}

glm::vec3 TrialSelectionTarget::Position() const {
    return Place()->Position();
}

void TrialSelectionTarget::Show() {
    // The view's `Show` below runs even if the target was already in `Normal` and `ChangeState`
    // did nothing.
    ChangeState(State::Normal);
    m_selectionTargetView->Show();
}

void TrialSelectionTarget::Correct(const Host::TextRef& text) {
    SetBoard(text);
    // `m_state` stays as it is, so `OnStateChanged` does not run and empty the gauge.
    m_selectionTargetView->Correct();
    Solvane::PlayMenuCue("SE_cmn_sinmon_adapt");
}

void TrialSelectionTarget::Incorrect() {
    m_selectionTargetView->Incorrect();
    // Empties the gauge, and lets the next `Holding` count as a change, so that it fills again.
    ChangeState(State::Normal);
    Solvane::PlayMenuCue("SE_cmn_sinmon_mistake");
}

void TrialSelectionTarget::ChangeState(State state) {
    // Without the comparison, a state asked for again each frame would restart the gauge each
    // time.
    if (std::exchange(m_state, state) != state) {
        m_selectionTargetView->OnStateChanged(state);
    }
}

}  // namespace Fennic::Velin::Props::Inspection
