// A place for a fact card: a ring with a gauge that fills while a card is held on it, and a board with a line of text.
// `TrialSelectionProp` changes its state. "Hearing/Target" is the template.
#pragma once

#include "game/investigation/trial/board/TrialSelectPreset.h"
#include "host/objects/Component.h"
#include "host/streams/Stream.h"
#include "host/tweens/Tween.h"

namespace Host {
class Panel;
class PanelGroup;
class SpriteVisual;
class StateAnimator;
class TextBinder;
}  // namespace Host

namespace Fennic::Velin::Props::Inspection {

/// The state of a target. Other code calls this type `TrialSelectionTarget::State`.
HOST_ENUM(TrialTargetState, Hide,
          Disable,  // is grey: its phase is still to come
          Normal,
          Hovering,  // a card is near
          Holding,   // a card lies on it, and its gauge fills
          Completed)

/// The text above a target, which fades in anew with each change.
class TrialSelectionTargetBoard final : public Host::Component {
    HOST_TYPE(TrialSelectionTargetBoard, Host::Component, HOST_FIELD(m_canvasGroup), HOST_FIELD(m_text),
              HOST_FIELD(m_fadeDuration), HOST_FIELD(m_delayDuration))

public:
    void SetLocalizeString(const Host::TextRef& text);

protected:
    void OnCreated() override;

private:
    Host::Ref<Host::PanelGroup> m_canvasGroup;
    Host::Ref<Host::TextBinder> m_text;
    float m_fadeDuration = 0;  // seconds, as is the delay before it
    float m_delayDuration = 0;

    Host::Tween m_tween;
};

/// Its animator has the bool "isHover" and the triggers "init", "correct", "incorrect" and "fin".
class TrialSelectionTargetView final : public Host::Component {
    HOST_TYPE(TrialSelectionTargetView, Host::Component, HOST_FIELD(m_boardCanvas), HOST_FIELD(m_animator),
              HOST_FIELD(m_gaugeRenderer), HOST_FIELD(m_ringRenderer), HOST_FIELD(m_holdDuration),
              HOST_FIELD(m_holdCancelDuration), HOST_FIELD(m_renderers))

public:
    /// Throws `ArgumentOutOfRangeException` for a state without a name.
    void OnStateChanged(TrialTargetState state);

    void Show() { Fire("init"); }
    void Correct() { Fire("correct"); }
    void Incorrect() { Fire("incorrect"); }

    /// Published each time the gauge is full.
    Host::Observable<Host::Unit> Completed() const { return m_completed; }

private:
    void Fire(std::string_view trigger);
    void SetIsShown(bool isShown);
    void SetIsInPlay(bool isInPlay);

    Host::Ref<Host::Panel> m_boardCanvas;
    Host::Ref<Host::StateAnimator> m_animator;
    Host::Ref<Host::SpriteVisual> m_gaugeRenderer;           // is filled by "_FillAmount"
    Host::Ref<Host::SpriteVisual> m_ringRenderer;            // is greyed by "_LocalMonochrome"
    float m_holdDuration = 0;                                // seconds in which the gauge fills
    float m_holdCancelDuration = 0;                          // content may give it; the gauge empties at once
    std::vector<Host::Ref<Host::SpriteVisual>> m_renderers;  // are off while the target is hidden

    Host::Tween m_sequence;
    Host::Subject<Host::Unit> m_completed;
};

class TrialSelectionTarget final : public Host::Component {
    HOST_TYPE(TrialSelectionTarget, Host::Component, HOST_FIELD(m_trialSelectionTargetBoard),
              HOST_FIELD(m_selectionTargetView))

public:
    using State = TrialTargetState;

    /// Shows the target as this anchor of that phase.
    void Init(std::shared_ptr<const TargetData> targetData, const TargetAnchor& anchor);
    const std::shared_ptr<const TargetData>& Data() const { return m_data; }
    const TargetAnchor& Anchor() const { return m_anchor; }

    /// An empty text hides the board.
    void SetBoard(const Host::TextRef& text);

    glm::vec3 Position() const;

    // ---- Its state ----

    State GetState() const { return m_state; }

    /// Whether a card can hover over it, or lie on it.
    bool IsInteractable() const { return m_state >= State::Normal && m_state <= State::Holding; }

    void Show();
    void Hover() { ChangeState(State::Hovering); }
    void UnHover() { ChangeState(State::Normal); }
    void Hold() { ChangeState(State::Holding); }
    void UnHold() { ChangeState(State::Hovering); }
    void Disable() { ChangeState(State::Disable); }
    void Hide() { ChangeState(State::Hide); }
    void Complete() { ChangeState(State::Completed); }

    // ---- The judgement ----

    /// Published each time a card has been held on the target for long enough.
    Host::Observable<Host::Unit> Completed() const { return m_selectionTargetView->Completed(); }

    /// Shows `text` on the board, and leaves the state as it is.
    void Correct(const Host::TextRef& text);

    /// Shows that the card was wrong, and returns to `Normal`.
    void Incorrect();

protected:
    void OnCreated() override { m_selectionTargetView->OnStateChanged(m_state); }

private:
    void ChangeState(State state);

    Host::Ref<TrialSelectionTargetBoard> m_trialSelectionTargetBoard;
    Host::Ref<TrialSelectionTargetView> m_selectionTargetView;

    State m_state = State::Hide;
    std::shared_ptr<const TargetData> m_data;
    TargetAnchor m_anchor;
};

}  // namespace Fennic::Velin::Props::Inspection
