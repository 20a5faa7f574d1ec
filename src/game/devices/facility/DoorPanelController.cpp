/*
 * Turns the gauge's events into a few flags and a fill rate, and from these chooses the panel's
 * animation each frame. The event methods only record state and handle sounds. OnFrame then undoes
 * a completion if that is due, steps through the transition table once the running animation
 * allows it, and writes the fill. What is on display is kept by the data holder, so this code asks
 * it for the current animation and skin instead of remembering them. One static reference to the
 * panel completed last is shared by all panels.
 */
#include "game/devices/facility/DoorPanelController.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"
#include "game/interaction/object/GameState.h"
#include "host/base/Math.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"

namespace Fennic::Solvane {
namespace {

using Velin::VelinManager;
using AnimationType = DoorPanelDataHolder::AnimationType;
using enum AnimationType;

/// Where a state leads. Of the first three, the first that applies and is given counts.
struct Transitions {
    AnimationType from;
    // An empty entry means that the condition is ignored in this state and the next one is tried.
    // FrameOut has none, so it runs on to None even under a hand.
    std::optional<AnimationType> ifComplete;
    std::optional<AnimationType> ifHovered;
    std::optional<AnimationType> ifShown;
    AnimationType otherwise;
};

// clang-format off
constexpr Transitions AllTransitions[] = {
    // from          complete  hovered      shown    otherwise
    {None,           {},       {},          FrameIn, None},
    {FrameIn,        Unlocked, WaitToHover, Wait,    FrameOut},
    {FrameOut,       {},       {},          {},      None},
    {Hover,          Unlocked, Hover,       {},      HoverToWait},
    {HoverToWait,    Unlocked, Hover,       {},      Wait},
    {Unlocked,       Unlocked, {},          {},      UnlockedToWait},
    {UnlockedToWait, Unlocked, WaitToHover, {},      Wait},
    {Wait,           Unlocked, WaitToHover, Wait,    FrameOut},
    {WaitToHover,    Unlocked, Hover,       {},      HoverToWait},
};
// clang-format on

glm::vec3 AlongFloor(const glm::vec3& way) {
    // Drops the height, so that a player on another level counts by floor distance alone: 3 m
    // along one floor axis and 4 m along the other give 5 m, whatever the height.
    return Host::ProjectOnPlane(way, Host::Axis::Up);
}

}  // namespace

// ---- Its life ----

void DoorPanelController::OnCreated() {
    if (m_panelType == PanelType::NotTouchable) {
        m_dataHolder->DisableCollision();
    }
}

void DoorPanelController::OnEnabled() {
    // A panel that is enabled near the player starts in Wait at once, without framing in.
    m_dataHolder->PlayAnimation(GetCurrentSkin(), CheckShowable() ? Wait : None);
}

void DoorPanelController::OnStarted() {
    m_isAROffice = VelinManager::HasInstance() &&
                   std::ranges::any_of(VelinManager::Scenes()->GetEnumerableDescriptors(),
                                       [](const auto& descriptor) { return descriptor->SceneName().contains("AR"); });
}

DoorPanelController::DoorPanelSkin DoorPanelController::GetCurrentSkin() const {
    return m_isAROffice && m_requestPanelSkin == DoorPanelSkin::Normal ? DoorPanelSkin::AR : m_requestPanelSkin;
}

bool DoorPanelController::CheckShowable() const {
    const auto& hub = Platform::VRPlatformManager::Instance();
    // Without a platform manager there is no head to measure from, and the panel counts as near.
    return !hub || glm::length(AlongFloor(hub->HeadObject()->Place()->Position() - Place()->Position())) <=
                       m_panelEnableDistance;
}

// ---- The gauge's events ----

void DoorPanelController::OnPlay() {
    m_isHovered = true;
    if (const auto& sound = m_dataHolder->GetSound(GetCurrentSkin()).Hover) {
        sound->PlaySound();
    }
}

void DoorPanelController::OnSetRate(float value) {
    // Under a hand, 0.4 after 0.6 leaves the fill at 0.6. Without a hand the value is taken as it
    // is, so the gauge can drain.
    m_requestRate = m_isHovered ? std::max(m_requestRate, value) : value;
}

void DoorPanelController::OnCancel() {
    m_isHovered = false;
    // Does nothing unless the panel is complete. The fill is left alone here, and falls through
    // OnSetRate or ResetIndicator.
    RequestCancelComplete();
    if (const auto& sound = m_dataHolder->GetSound(GetCurrentSkin()).Hover) {
        sound->StopSound();
    }
}

void DoorPanelController::OnComplete() {
    // Has to be set before the request below, which is recorded only for a complete panel.
    m_isComplete = true;
    if (std::exchange(m_lastController, this)) {
        RequestCancelComplete();
    }
    // IsComplete() is false for a Block panel, so that one fills without the completion sound.
    if (const auto& sound = m_dataHolder->GetSound(GetCurrentSkin()).Completion; sound && IsComplete()) {
        sound->PlaySound();
    }
}

void DoorPanelController::ResetIndicator() {
    if (!m_isHovered) {
        m_requestRate = 0;
    }
}

// ---- Each frame ----

void DoorPanelController::OnFrame() {
    // The request stays pending while a normal sequence plays, and is served in the first frame
    // without one.
    if (m_completeRequest && !InteractableObject::GameState::IsNormalSequencePlaying()) {
        UndoCompletion();
    }
    // One-shot animations are never cut short. Flags that change meanwhile take effect when the
    // animation ends.
    if (m_dataHolder->IsLoop() || m_dataHolder->IsMotionEnd()) {
        AdvanceAnimation();
    }
    m_dataHolder->SetIndicatorGaugeRate(CalcIndicatorGauge());
}

void DoorPanelController::UndoCompletion() {
    // The flags are cleared before the gauge is cancelled: if that leads back to OnCancel, the
    // panel no longer counts as complete and no new request is left behind.
    m_isComplete = false;
    m_completeRequest = false;
    if (const auto& gauge = m_dataHolder->Indicator(); gauge && gauge->IsCompleted()) {
        gauge->Cancel();
        gauge->ResetCompletion();
    }
}

// A waiting panel in the wrong skin frames out as if the player had left, and comes back in the right one.
void DoorPanelController::AdvanceAnimation() const {
    const AnimationType current = m_dataHolder->CurrentAnimationType();
    const DoorPanelSkin skin = m_dataHolder->CurrentSkin();
    const bool isShown = CheckShowable() && (current != Wait || skin == GetCurrentSkin());
    if (const AnimationType next = NextAnimation(current, IsComplete(), m_isHovered, isShown); next != current) {
        // Only a hidden panel takes up a new skin. A visible one keeps its skin until it has
        // framed out.
        m_dataHolder->PlayAnimation(current == None ? GetCurrentSkin() : skin, next);
    }
}

AnimationType DoorPanelController::NextAnimation(AnimationType current, bool isComplete, bool isHovered, bool isShown) {
    // The search result is used unchecked, so each animation type needs a row in the table. When a
    // hand and the player leave a panel in Hover, the rows lead through HoverToWait, Wait and
    // FrameOut to None.
    const Transitions& row = *std::ranges::find(AllTransitions, current, &Transitions::from);
    if (isComplete && row.ifComplete) {
        return *row.ifComplete;
    }
    if (isHovered && row.ifHovered) {
        return *row.ifHovered;
    }
    return isShown && row.ifShown ? *row.ifShown : row.otherwise;
}

float DoorPanelController::CalcIndicatorGauge() const {
    // Reads the flag and not IsComplete(), so that a full Block panel also shows a full gauge. The
    // second test keeps the gauge full while Unlocked is current or requested, even after the
    // completion was undone.
    if (m_isComplete || m_dataHolder->NextAnimationType() == Unlocked) {
        return 1;
    }
    const auto& gauge = m_dataHolder->Indicator();
    return gauge ? Host::EaseValue(gauge->EaseType(), m_requestRate) : m_requestRate;
}

}  // namespace Fennic::Solvane
