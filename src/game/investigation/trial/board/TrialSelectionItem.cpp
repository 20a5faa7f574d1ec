/*
 * Keeps the state, the place and the description window of a fact card. State changes pass through
 * `ChangeState`, which updates the trigger, the collider and the view only if the state is new.
 * During a carry, the smoothed steps of `UpdatePosition` leave a velocity, from which `OnFrame`
 * chooses between `Selecting` and `Moving`.
 */
#include "game/investigation/trial/board/TrialSelectionItem.h"

#include "engine/core/hub/VelinInput.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/player/interaction/InteractionTrigger.h"
#include "foundation/math/TransformExtension.h"
#include "game/investigation/trial/TrialInteraction.h"
#include "game/investigation/trial/board/TrialSelectionItemView.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/physics/Collider.h"

namespace Fennic::Velin::Props::Inspection {

using Platform::VRDefine::HandType;

void TrialSelectionItem::Setup(const std::string& id, const std::string& textFactId,
                               const Host::Ref<Host::Sprite>& sprite) {
    m_id = id;
    // Must be set before the view is filled, because `GetNameLocalizedString()` reads it.
    m_textId = textFactId;
    m_selectionItemView->Setup(GetNameLocalizedString(), GetDescriptionLocalizedString(textFactId), sprite);
    ResetPosition();
    ChangeState(State::Hide);
}

// ---- Its state ----

void TrialSelectionItem::Show() {
    Release();
    m_selectionItemView->Show();
}

void TrialSelectionItem::Select() {
    ChangeState(State::Selecting);
    // Speed left from an earlier carry would otherwise affect the first step and the choice of
    // state.
    m_velocity = {};
}

void TrialSelectionItem::Hold(const glm::vec3& position) {
    ChangeState(State::Holding);
    UpdatePosition(position, true);
}

void TrialSelectionItem::OnFrame() {
    if (IsSelectOrMoving()) {
        // Both sides are squares: with a limit of 0.25, a speed of 0.6 gives 0.36 and counts as
        // moving, while 0.4 gives 0.16 and does not.
        ChangeState(glm::dot(m_velocity, m_velocity) > m_moveDistance ? State::Moving : State::Selecting);
    }
}

void TrialSelectionItem::ChangeState(State state) {
    if (std::exchange(m_state, state) != state) {
        ShowState();
    }
}

// `OnCreated` calls this directly, since the initial `Hide` is no change that `ChangeState` would
// pass on.
void TrialSelectionItem::ShowState() {
    m_trigger->SetInteractable(m_state == State::CanTouch);
    m_trigger->MyCollider()->SetEnabled(m_state == State::CanTouch);
    m_selectionItemView->OnStateChanged(m_state);
}

Host::Observable<HandType> TrialSelectionItem::OnInteractionAsObservable() {
    using enum UInput::TargetHandType;
    const auto closing = [this](HandType hand, UInput::TargetHandType side) {
        const auto& inputs = VelinManager::Inputs();
        return inputs->ButtonStatus(side, UInput::ButtonType::Trigger)
            .ActivatedAsObservable()
            .Merge(inputs->ButtonStatus(side, UInput::ButtonType::Grab).ActivatedAsObservable())
            .Where([this, hand] { return m_trigger->IsPointeredBy(hand); })
            .Select([hand] { return hand; });
    };
    // The last filter covers clicks and both hands, and is evaluated for each event. If one pull
    // gives both a click and a button event, the second is dropped once a subscriber has selected
    // the card.
    return m_trigger->OnInteractorClickAsObservable()
        .Select([](const EventArgsInteract& click) { return click.HandType(); })
        .Merge(closing(HandType::Left, Left), closing(HandType::Right, Right))
        .TakeUntilDestroyed(this)
        .Where([this] { return m_state == State::CanTouch && TrialInteraction::IsPlayersTurn(); });
}

// ---- Its place ----

glm::vec3 TrialSelectionItem::Offset() const {
    return Place()->Position() - m_trigger->Place()->Position();
}

void TrialSelectionItem::UpdatePosition(const glm::vec3& position, bool forceImmediately) {
    if (forceImmediately) {
        m_velocity = {};
        Place()->SetPosition(position);
    } else {
        // `SmoothDamp` also updates `m_velocity`, which must persist from one frame to the next.
        Place()->SetPosition(
            Host::SmoothDamp(Place()->Position(), position, m_velocity, m_smoothTime, Host::Clock::FrameTime()));
    }
}

void TrialSelectionItem::ResetPosition() {
    TransformExtension::ResetLocal(*Place(), true, true, true);
}

void TrialSelectionItem::SplitWindow(const Host::Ref<Host::Transform>& parent) {
    const auto& window = m_selectionItemView->Window();
    // Only the first split records the window's home. A second one before `JoinWindow` would
    // record the temporary parent instead.
    if (!m_windowPlace) {
        m_windowPlace = {window->Parent(), window->LocalPose(), window->LocalScale()};
    }
    window->SetParent(parent);
}

void TrialSelectionItem::JoinWindow() {
    // Taking the record out makes a repeated join do nothing, and lets the next split record
    // afresh.
    const auto place = std::exchange(m_windowPlace, std::nullopt);
    if (const auto& window = m_selectionItemView->Window(); window && place) {
        // The parent comes first, because the saved pose and scale are relative to it.
        window->SetParent(place->Parent);
        window->SetLocalPose(place->LocalPose);
        window->SetLocalScale(place->LocalScale);
    }
}

}  // namespace Fennic::Velin::Props::Inspection
