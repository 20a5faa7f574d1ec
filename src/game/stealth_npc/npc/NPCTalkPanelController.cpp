/*
 * Runs a talk mark frame by frame: it measures the player's distance, decides whether the mark may
 * open and whether it may be touched, then updates the icon and moves the mark to the player's
 * side. Gaze, distance, running sequences and other activities feed the opening. The hand events
 * set flags that the next frames read: a decision picks the closing motion and blocks touch until
 * the hand has let go.
 */
#include "game/stealth_npc/npc/NPCTalkPanelController.h"

#include "engine/characters/SubQuestManager.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/PlayerMath.h"
#include "engine/player/TrackingSpace.h"
#include "engine/text/interface/BaseGameMenuController.h"
#include "game/devices/scene/gauges/TweenFillableIndicator.h"
#include "game/exploration/dream/ExtendedDreamSystem.h"
#include "game/interaction/hands/OwnMotion.h"
#include "game/stealth_npc/companion/FollowerLily.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/Interactor.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"
#include "platform/VRPlatformManager.h"

#include <algorithm>
#include <array>
#include <utility>

namespace Fennic::Solvane::NPC {
namespace {

using Platform::VRPlatformManager;
using Velin::VelinManager;
using Velin::PlayerMath::Flat;

bool IsSomebodyTalking() {
    const auto& quests = SubQuest::SubQuestManager::Instance();
    return quests && quests->IsNPCTalking();
}

/// Whether a menu, the change to a dream, a sub quest or another talk has the player's attention.
bool IsPlayerOccupied() {
    const auto& menu = VelinManager::MainMenuController();
    const auto& quests = SubQuest::SubQuestManager::Instance();
    const auto dream = Visor::ExtendedDreamSystem::Find();
    return (menu && menu->IsOpen()) || (dream && dream->IsTransitionPlaying()) ||
           (quests && quests->IsSubQuestPlaying()) || IsSomebodyTalking();
}

/// Whether the companion is there to be seen, and walks, talks or is busy with a pat.
bool IsCompanionOccupied() {
    const auto& lily = Lily::FollowerLily::Instance();
    return lily && lily->Character()->IsRendererVisible() && !lily->IsEnabledTalkUI();
}

}  // namespace

void NPCTalkPanelController::OnCreated() {
    // Must be read before the first frame, which may replace the layers with the disabled mask.
    // This is the value that makes the mark touchable again.
    m_defaultMask = m_interactable->GetInteractionLayers();
    IndicaterTalkable = true;
    ResetIndicator();
}

void NPCTalkPanelController::OnFrame() {
    if (!VelinManager::IsExistAndInitialized() || !VelinManager::Objects()->Player()) {
        return;
    }
    const glm::vec3 base = m_baseTransform->Position();
    if (m_areaTransform) {
        m_areaTransform->SetPosition(base);
    }
    // Counted before the distance check, so the delay also runs while the player is far away. It
    // starts at 0, so a new mark stays closed for the delay too.
    m_notNormalPlayingTime =
        VelinManager::Sequence()->IsNormalPlaying() ? 0 : m_notNormalPlayingTime + Host::Clock::FrameTime();

    const glm::vec3 player = VelinManager::Objects()->Player()->Standpoint()->Position();
    const bool isNear = glm::distance(player, base) <= VisibleDistance;
    ShowCanvas(isNear && TalkTargetLoaded);
    if (!isNear) {
        return;
    }
    const Host::Transform& head = Velin::TrackingSpace::Head();
    const bool isTalkable = IsTalkable(head);
    // Once set, this lasts through the talk and then until the hands have let go. It is settled
    // before the layers below, because `IsTouchable` reads it.
    m_mustLetGo = m_mustLetGo && (IsSomebodyTalking() || !HasLetGo());
    m_interactable->SetInteractionLayers(TalkTargetLoaded && isTalkable && IsTouchable(head) ? m_defaultMask
                                                                                             : m_disabledMask);
    UpdateState(isTalkable);
    UpdatePlacement(player, head.Position());
    m_lookAt.Update();

    // `FrameIn` and `UnSelect` lead back to the resting icon, while `Activate` and `FrameOut` stay
    // at their end. A motion requested earlier in this frame makes `IsMotionEnd` false, so it is
    // not overwritten here.
    if (const auto& panel = m_talkPanelSelecter->TargetPanel(); panel && panel->IsMotionEnd()) {
        if (panel->CurrentMotion() == MotionName::FrameIn || panel->CurrentMotion() == MotionName::UnSelect) {
            panel->PlayAnimation(MotionName::Normal);
        }
    }
}

// ---- Opening and closing ----

bool NPCTalkPanelController::IsTalkable(const Host::Transform& head) const {
    if (m_talkPanelSelecter->CurrentPanelRequest() == TalkPanelRequest::Lily && IsCompanionOccupied()) {
        return false;
    }
    return IndicaterTalkable && !IsPlayerOccupied() && m_notNormalPlayingTime >= m_talkableNormalPlayingDelay &&
           glm::length(Flat(head.Position() - m_baseTransform->Position())) >= m_talkMarkDistance && IsLookedAt(head);
}

bool NPCTalkPanelController::IsLookedAt(const Host::Transform& head) const {
    // The gaze is tilted from the head's forward axis, which makes the vertical limits uneven.
    // With 43 and 15 degrees, a mark straight above or below the axis opens up to 28 degrees above
    // it and 58 below it.
    const glm::vec3 gaze = Host::AxisRotation(m_talkableGazeOffsetDegree, head.Right()) * head.Forward();
    const glm::vec3 toMark = m_canvasParent->Position() - head.Position();
    // A mark within about 3 centimetres of the head gives no usable direction, and counts as not
    // looked at.
    return glm::dot(toMark, toMark) >= 0.001f && Host::Angle(gaze, toMark) <= m_talkableGazeDegree;
}

bool NPCTalkPanelController::IsTouchable(const Host::Transform& head) const {
    // The canvas points at the player, so he faces the mark when the two forward axes are at least
    // 90 degrees apart.
    return !m_mustLetGo && Host::Angle(m_canvasParent->Forward(), head.Forward()) >= 90;
}

// ---- The hand ----

/// Whether no tracked hand is in the mark, and one has moved by itself. One that left because he turned comes back with
/// him, and asks for nothing. The hand of a mouse never rests there: it comes by a click for every talk.
bool NPCTalkPanelController::HasLetGo() const {
    constexpr float Fingertip = 0.02f;  // metres
    constexpr float OwnWay = 0.05f;
    const VRPlatformManager& hub = *VRPlatformManager::Instance();
    if (!hub.IsVRLoaded()) {
        return true;
    }
    const std::array hands{hub.LeftHandGrabInteractor(), hub.RightHandGrabInteractor()};
    const auto isInside = [this](const Host::Ref<Host::Interactor>& hand) {
        const glm::vec3 place = hand->Place()->Position();
        return std::ranges::any_of(m_interactable->Colliders(), [&](const Host::Ref<Host::Collider>& area) {
            return glm::distance(area->ClosestPoint(place), place) <= Fingertip;
        });
    };
    const auto hasMoved = [](const Host::Ref<Host::Interactor>& hand) {
        const auto motion = hand->Self()->Get<Interaction::OwnMotion>();
        // A hand without an `OwnMotion` counts as moved, or it could keep the mark locked for
        // good.
        return !motion || motion->Way() > OwnWay;
    };
    // One moved hand is enough, but both must be outside. If the left has moved 6 centimetres and
    // the right still rests in the mark, the result is false.
    return std::ranges::any_of(hands, hasMoved) && std::ranges::none_of(hands, isInside);
}

void NPCTalkPanelController::ShowCanvas(bool isShown) {
    if (m_canvasParent->Children().empty()) {
        return;
    }
    Host::SceneObject& visual = *m_canvasParent->Children().front()->Self();
    if (visual.IsActiveSelf() != isShown) {
        visual.SetActive(isShown);
        // The icon comes back at rest, as `Normal` or hidden according to `m_isShowUI`, and does
        // not resume the motion it had when it was switched off.
        if (isShown) {
            PlayRest();
        }
    }
}

void NPCTalkPanelController::UpdateState(bool isTalkable) {
    // A change takes two frames: the first stores the state and empties the gauge, the second
    // plays the icon's motion. If the answer flips back after one frame, the state flips back too
    // and the icon does not move.
    if (const FadeState state = isTalkable ? FadeState::Opened : FadeState::Closed; state != m_state) {
        m_state = state;
        ResetIndicator();
    } else if (m_isShowUI != isTalkable) {
        m_isShowUI = isTalkable;
        PlayMotion(isTalkable                                ? MotionName::FrameIn
                   : std::exchange(m_activateTrigger, false) ? MotionName::Activate
                                                             : MotionName::FrameOut);
    }
}

void NPCTalkPanelController::ResetIndicator() {
    if (m_indicator) {
        m_indicator->ResetCompletion();
    }
}

// ---- Its place ----

void NPCTalkPanelController::UpdatePlacement(const glm::vec3& player, const glm::vec3& head) {
    const glm::vec3 base = m_baseTransform->Position();
    glm::vec3 outward = Host::Normalised(Flat(player - base));
    // A player standing exactly on the base gives no direction, so the mark keeps its place.
    if (outward == glm::vec3(0)) {
        return;
    }
    const float angle = Host::SignedAngle(m_baseTransform->Forward(), outward, Host::Axis::Up);
    const bool isInSector = m_talkableRange < 0 || std::abs(angle) < m_talkableRange / 2;
    if (!isInSector) {
        // Outside the sector the mark stops at the nearer edge. With a range of 120 and the player
        // at 90 degrees, it stands at 60 degrees on his side and faces straight outward instead of
        // towards his head.
        outward =
            Host::AxisRotation(std::copysign(m_talkableRange / 2, angle), Host::Axis::Up) * m_baseTransform->Forward();
    }
    Place()->SetPosition(base + Host::Axis::Up * m_talkMarkHeight + outward * m_talkMarkDistance);
    if (!isInSector) {
        Face(outward);
    } else if (m_lookAt.Complete()) {
        Face(Flat(head - m_canvasParent->Position()));
    }
}

void NPCTalkPanelController::Face(const glm::vec3& direction) {
    // A turn of more than 90 degrees takes no time, so the mark is not seen swinging round.
    const bool isFarRound = Host::Angle(m_canvasParent->Forward(), direction) > 90;
    m_lookAt.LookAtTarget(m_canvasParent, direction, isFarRound ? 0 : m_lookAtTime);
}

// ---- The icon ----

void NPCTalkPanelController::SetTalkPanelSkin(TalkPanelRequest request) {
    // This has to be a copy. `TargetPanel` returns a reference to the member that `ChangePanel`
    // overwrites, so a reference would compare equal to the new panel every time.
    const Host::Ref<NPCTalkPanel> before = m_talkPanelSelecter->TargetPanel();
    m_talkPanelSelecter->ChangePanel(request);
    if (m_talkPanelSelecter->TargetPanel() != before) {
        PlayRest();
    }
}

void NPCTalkPanelController::PlayMotion(MotionName name) const {
    if (const auto& panel = m_talkPanelSelecter->TargetPanel()) {
        panel->PlayAnimation(name);
    }
}

void NPCTalkPanelController::OnSelectStart() {
    // The flag is set even while the icon is closed, and a second start before an end plays
    // nothing.
    if (!std::exchange(m_selectRequested, true) && m_isShowUI) {
        PlayMotion(MotionName::Select);
    }
}

void NPCTalkPanelController::OnSelectEnd() {
    const auto& panel = m_talkPanelSelecter->TargetPanel();
    // The exchange comes first, so the flag is cleared whichever test ends the call.
    if (!std::exchange(m_selectRequested, false) || !panel || panel->CurrentMotion() != MotionName::Select) {
        return;
    }
    // A closing requested earlier in this frame is not current yet, so the motion still reads as
    // `Select`. Checking the request keeps `UnSelect` from replacing that `Activate` or
    // `FrameOut`.
    m_isShowUI = panel->RequestedMotion() != MotionName::Activate && panel->RequestedMotion() != MotionName::FrameOut;
    if (m_isShowUI) {
        panel->PlayAnimation(MotionName::UnSelect);
    }
}

}  // namespace Fennic::Solvane::NPC
