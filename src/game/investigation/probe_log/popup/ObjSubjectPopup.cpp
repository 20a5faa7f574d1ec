/*
 * Runs one subject's popup through its pooled life: set up, opened at a place in the tree,
 * selected, and put to sleep until the next use. Its looks follow largely from its depth and from
 * its steps to the selected popup, so `Setup` comes before `Open`, and degrees are marked before
 * `OnPopupSelected`. A touch either asks for selection or toggles the descriptions. A combined
 * fact stays pending until its showing ends or is cut short, and is then published once.
 */
#include "game/investigation/probe_log/popup/ObjSubjectPopup.h"

#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"
#include "game/interaction/hands/PlayerHands.h"
#include "game/investigation/probe_log/diagram/CircleMover.h"
#include "game/investigation/probe_log/diagram/CorrelationDiagramDragger.h"
#include "game/investigation/probe_log/diagram/DiagramLine.h"
#include "game/investigation/probe_log/diagram/SubjectState.h"
#include "game/investigation/probe_log/facts/FactItemDetector.h"
#include "game/investigation/probe_log/facts/FactItemInteractable.h"
#include "game/investigation/probe_log/popup/PopupHands.h"
#include "game/investigation/probe_log/popup/PopupIcon.h"
#include "game/investigation/probe_log/popup/PopupIconMover.h"
#include "game/investigation/probe_log/popup/PopupInteractable.h"
#include "host/frame/Finally.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {
namespace {

using Brightness = PopupBrightness::Brightness;

constexpr int MiddleRing = 2;  // the depth of the subjects that take facts
constexpr float DeepIconScale = 0.5f;

}  // namespace

// ---- Its life ----

void ObjSubjectPopup::Init(Host::Ref<CorrelationDiagramDragger> dragger, Host::Ref<PopupDescriptions> descriptions) {
    m_dragger = std::move(dragger);
    // A pooled popup comes here on each use. Only the dragger is replaced then; subscribing again
    // would make each touch and each fact count twice.
    if (std::exchange(m_isInitialized, true)) {
        return;
    }
    m_popupIcon->Init(std::move(descriptions));
    if (const auto switcher = Self()->GetBelow<PopupIconSwitcher>(Host::Inactive::Include)) {
        switcher->Init(m_dragger->Anchor());
    }
    m_interactable->TouchEntered()
        .Add([this](const Host::Ref<Host::Interactor>& hand) { OnHoverEntered(hand); })
        .AddTo(this);
    OnSleepAsObservable().Subscribe([this] { OnSleep(); }).AddTo(this);
    // Drops the pending fact, so that a sleep after the end of the game finds nothing to publish.
    Velin::VelinManager::Events()->GameEndedAsObservable().Subscribe([this] { m_newFactId.reset(); }).AddTo(this);
    if (m_factItemDetector) {
        m_factItemDetector->OnFactItemDetected()
            .Add([this](const std::string& id) { UpdateByFactItem(id); })
            .AddTo(this);
        m_factItemDetector->OnOtherFactItemDetected()
            .Add([this](const std::string& id) { UpdateFailedByFactItem(id); })
            .AddTo(this);
    }
}

void ObjSubjectPopup::Setup(std::shared_ptr<SubjectState> subjectState, Velin::SubjectDisplaySize displaySize) {
    m_subjectState = std::move(subjectState);
    SetObjectName("Subject-" + Id());
    m_popupIcon->Setup(m_subjectState, displaySize);
    m_isOtherPopupOpened = false;
}

void ObjSubjectPopup::Open(Popup parent, const glm::vec3& position, int depth) {
    m_parent = std::move(parent);
    m_depth = depth;
    m_openedPosition = position;
    m_diagramLine->Setup(m_parent ? m_parent->m_popupIcon->IconTransform() : nullptr, m_popupIcon->IconTransform());
    // With three entries, depths 1 and 2 use the first and second, and depth 3 already gets 0.5.
    // The depth has to be at least 1, as the index is one less.
    m_scalePivot->SetLocalScale(
        glm::vec3(depth < std::ssize(m_iconSizeList) ? m_iconSizeList[depth - 1] : DeepIconScale));
    Place()->SetLocalPose({m_parent ? m_parent->Place()->LocalPosition() : position, Host::NoRotation});
    m_circleMover->Init(position, m_parent ? m_parent->m_circleMover : nullptr);
    m_circleMover->SetIsSelected(false);
    m_circleMover->SetEnabled(true);
    Self()->SetActive(true);

    // Until a selection arrives, the ring alone decides: with a fixed depth of 2, depths 1 and 2
    // unfold and depth 3 starts as a speck.
    SetIsUnfolded(IsFixed());
    UpdateIconMovement();
    UpdateNewMark();
    m_popupIcon->UpdateIcon();
    m_popupIcon->SetFact(m_subjectState->IsAnyFactCombined(), m_subjectState->IsCompleteFact(),
                         m_subjectState->Thumbnail());
    if (m_factItemDetector) {
        m_factItemDetector->Initialize(m_subjectState);
        m_factItemDetector->Self()->SetActive(m_subjectState->CanCombineFact());
    }
    m_isShown = true;
}

void ObjSubjectPopup::Close() {
    if (m_isOpened && m_isShown) {
        ClosePopup(false);
    }
    Self()->SetActive(false);
}

void ObjSubjectPopup::OnSleep() {
    // This comes first, while the popup still counts as shown; otherwise `Close` would skip the
    // closing of open descriptions.
    Close();
    EndFactUpdate();
    ExitFactItemMode();
    m_isShown = false;
    m_selectionDegree = -1;
    m_parent = nullptr;
}

const std::string& ObjSubjectPopup::Id() const {
    return m_subjectState->Id();
}

const Host::Ref<Host::Transform>& ObjSubjectPopup::NodeTransform() const {
    return m_iconMover->NodeTransform();
}

void ObjSubjectPopup::SyncNodePosition(const Host::Transform& nodeTransform) {
    m_iconMover->SyncNodePosition(nodeTransform);
}

// ---- Its looks ----

void ObjSubjectPopup::SetIsUnfolded(bool isUnfolded) {
    m_popupIcon->SetTitle(isUnfolded, m_subjectState->TitleText());
    isUnfolded ? m_diagramLine->Show() : m_diagramLine->Hide();
    isUnfolded ? m_iconMover->ShowIcon() : m_iconMover->ShowParticle();
}

void ObjSubjectPopup::UpdateIconMovement() {
    IsNear() ? m_iconMover->SetStopped() : m_iconMover->SetHovering();
}

void ObjSubjectPopup::UpdateNewMark() {
    m_newImage->SetActive(m_subjectState->IsObtained() && !m_subjectState->IsReadRecursively());
}

// ---- Selection ----

void ObjSubjectPopup::Select(int degree) {
    // For a popup at depth 3, `Select(0)` gives it 0, its parent 1 and the root 2. The walk stops
    // at the first ancestor that isn't shown.
    for (Popup popup = this; popup && popup->m_isShown; popup = popup->m_parent) {
        popup->m_selectionDegree = degree++;
    }
}

void ObjSubjectPopup::Deselect() {
    m_selectionDegree = -1;
    if (m_isOpened) {
        ClosePopup(false);
    }
}

// Climbs to the nearest ancestor with a known degree, and stores the results on the way back. If
// the selection's parent has 1, a sibling of the selection gets 2; a child of the selection gets
// 1. `Select` must have marked the path to the root first: an unknown root stays at -1, and its
// child would get 0 like the selection itself.
int ObjSubjectPopup::DeriveDegree() {
    if (m_selectionDegree == -1 && m_parent) {
        m_selectionDegree = m_parent->DeriveDegree() + 1;
    }
    return m_selectionDegree;
}

void ObjSubjectPopup::OnPopupSelected(const Popup& selected) {
    if (!m_isShown) {
        return;
    }
    // This fills in `m_selectionDegree`, so it has to run before the `IsNear` calls below.
    const int degree = DeriveDegree();
    if (selected.Get() == this) {
        m_dragger->MoveByScript(-m_circleMover->OriginalPosition());
    }
    m_circleMover->SetIsSelected(IsNear());
    SetIsUnfolded(IsNear());
    UpdateIconMovement();
    // On a fixed ring only the selection is bright, and a neighbour with degree 1 is not. On a
    // deeper ring that neighbour is bright too.
    const bool isBright = IsFixed() ? degree == 0 : degree <= 1;
    m_iconBrightness->SetBrightness(isBright ? Brightness::High : Brightness::Middle);
}

// ---- Descriptions ----

void ObjSubjectPopup::OnHoverEntered(const Host::Ref<Host::Interactor>& interactor) {
    if (m_dragger->IsDragging() || !IsNear() || m_isFactItemSelected) {
        return;
    }
    // With a fixed depth of 2, a neighbour at depth 2 asks to be selected, while one at depth 3
    // falls through and toggles its descriptions.
    if (m_selectionDegree == 1 && IsFixed()) {
        m_selectedAction.Publish(this);
    } else if (m_isOpened) {
        ClosePopup(false);
    } else if (m_subjectState->IsObtained()) {
        OpenPopup(interactor);
    }
}

void ObjSubjectPopup::OpenPopup(const Host::Ref<Host::Interactor>& interactor) {
    OpenIconAsync(interactor).Forget();
    m_isOpened = true;
    // The mark for something new isn't updated here; it stays until `ClosePopup`.
    m_subjectState->SetRead();
    m_openedAction.Publish(this);
}

Host::Task<> ObjSubjectPopup::OpenIconAsync(Host::Ref<Host::Interactor> interactor) {
    const auto run = m_opening.Start(Lifetime());
    m_handController->StartControl(interactor);
    // The hand is let go when the opening is over, however it ends, and not when the descriptions
    // close. The controller may be gone by then.
    const Host::Finally freeHand([this] {
        if (m_handController) {
            m_handController->StopControl();
        }
    });
    co_await m_popupIcon->StartTweenOpen(Interaction::PlayerHands::PalmOf(interactor), m_subjectState->TitleText(),
                                         run.Token());
}

void ObjSubjectPopup::ClosePopup(bool isOtherPopupOpened) {
    // Ends an opening that still runs, so that it doesn't work against the closing tween.
    m_opening.Cancel();
    m_popupIcon->StartTweenClose();
    m_isOpened = false;
    UpdateNewMark();
    // When another popup takes over, no closing is published: passed on to `OnAnyPopupClosed`, it
    // would bring back titles that have to stay hidden.
    if (!isOtherPopupOpened) {
        m_closedAction.Publish(this);
    }
}

void ObjSubjectPopup::OnAnyPopupOpened(const Popup& opened) {
    m_isOtherPopupOpened = m_isShown && opened.Get() != this;
    if (!m_isOtherPopupOpened) {
        return;
    }
    if (m_isOpened) {
        ClosePopup(true);
    }
    m_popupIcon->HideTitle();
}

void ObjSubjectPopup::OnAnyPopupClosed(const Popup& /*closed*/) {
    // Only a popup that hid its title for another one shows it again.
    if (std::exchange(m_isOtherPopupOpened, false)) {
        m_popupIcon->ShowTitle();
    }
}

// ---- Facts ----

void ObjSubjectPopup::EnterFactItemMode() {
    m_isFactItemSelected = true;
    if (m_depth != MiddleRing) {
        m_iconBrightness->SetBrightness(Brightness::Low);
        return m_popupIcon->EndHoveredScale();
    }
    m_iconBrightness->SetBrightness(Brightness::High);
    m_popupIcon->SetFactItemScale();
    m_circleMover->SetIsFactCombinationMode(true);
    m_iconMover->SetHovering();
}

void ObjSubjectPopup::ExitFactItemMode() {
    m_isFactItemSelected = false;
    m_popupIcon->EndHoveredScale();
    if (m_depth == MiddleRing) {
        m_circleMover->SetIsFactCombinationMode(false);
        m_iconMover->SetStopped();
    }
}

void ObjSubjectPopup::OnFactItemSelectEntered() {
    if (m_isShown) {
        EnterFactItemMode();
    }
}

void ObjSubjectPopup::OnFactItemSelectExited() {
    // Letting go of a fact that is just being combined must not end the mode; `EndFactUpdate` sees
    // to that after the showing.
    if (m_isShown && !IsFactUpdating()) {
        ExitFactItemMode();
    }
}

void ObjSubjectPopup::UpdateByFactItem(const std::string& factItemId) {
    if (!m_subjectState->CanCombineFact()) {
        return;
    }
    // Reports a fact that is still being shown, before its id is overwritten below. The state
    // takes the new fact before the showing starts, because the showing reads the title and
    // thumbnail from it.
    EndFactUpdate();
    m_subjectState->SetFact(factItemId);
    m_newFactId = factItemId;
    ShowNewFactAsync().Forget();
}

Host::Task<> ObjSubjectPopup::ShowNewFactAsync() {
    const auto run = m_factUpdate.Start(Lifetime());
    co_await m_popupIcon->UpdateByFactItemAsync(m_subjectState->TitleText(), m_subjectState->Thumbnail(), run.Token());
    EndFactUpdate();
}

// Whatever cuts the showing short, the fact is reported: its message must not be lost. Only the end of the game drops
// it.
void ObjSubjectPopup::EndFactUpdate() {
    // Taking the id out at once makes a second call do nothing, so an early cut and the end of the
    // showing can't both report the fact.
    if (const std::optional<std::string> factItemId = std::exchange(m_newFactId, std::nullopt)) {
        m_factUpdate.Cancel();
        // The player may already hold another fact; then the mode goes on until that one is let
        // go.
        if (FactItemInteractable::InHands().empty()) {
            ExitFactItemMode();
        }
        m_factUpdated.Publish(*factItemId);
    }
}

void ObjSubjectPopup::UpdateFailedByFactItem(const std::string& factItemId) {
    // A rejected item changes neither the subject's state nor the pending fact; it is only shown
    // and published.
    if (m_subjectState->CanCombineFact()) {
        m_popupIcon->UpdateFailedByFactItem();
        m_factUpdateFailed.Publish(factItemId);
    }
}

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
