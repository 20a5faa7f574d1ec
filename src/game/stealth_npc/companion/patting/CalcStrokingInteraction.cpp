/*
 * Steps a hand through easing on, holding and easing off, and writes its pose over the avatar's in
 * each frame of those phases. The phase tells where the hand is, the interaction state how the
 * attempt went, and the two change separately. Strokes are read from the right pivot, so it has to
 * be moved for the frame before anything is counted. A result stays until the next reset.
 */
#include "game/stealth_npc/companion/patting/CalcStrokingInteraction.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/VelinObjectController.h"
#include "foundation/math/Ramp.h"
#include "game/stealth_npc/companion/patting/HandHold.h"
#include "host/frame/Clock.h"

namespace Fennic::Velin {

// The later members read `m_setting`, not the moved-from parameter, so it must stay declared
// first. Construct this while the pivot and the collider are at rest, because their present values
// become the baseline.
CalcStrokingInteraction::CalcStrokingInteraction(Setting setting)
    : m_setting(std::move(setting)),
      m_targetCharacter(VelinManager::Objects()->GetCharacter(m_setting.targetCharaId)),
      m_baseHandPosition(m_setting.interactionRightHandPivot->LocalPosition()),
      m_colliderOriginalScale(m_setting.colliderTransform->LocalScale()) {
    InitParamaters();
}

void CalcStrokingInteraction::InitParamaters() {
    m_interactionState = InteractionState::Progress;
    m_strokeCount = 0;
    m_lastHandPosition.reset();
    m_interactionTimer = m_waitFailedTimer = 0;
    // A hand that is easing off is dropped before the phase is read below, so the failure time can
    // run again. One that is easing on or held is kept through the reset.
    if (m_phase == Phase::EasingOff) {
        Release();
    }
    m_isCheckHoverdHand = m_phase == Phase::Idle;
}

// ---- Hands come and go ----

void CalcStrokingInteraction::InteractionStart(HandType handType) {
    // After a success the same hand is not taken back. It has to be released first.
    const bool isBack =
        m_phase == Phase::EasingOff && handType == m_selectHandType && m_interactionState == InteractionState::Progress;
    if (m_phase != Phase::Idle && !isBack) {
        return;
    }
    m_isCheckHoverdHand = false;
    m_selectHandType = handType;
    m_phase = Phase::EasingOn;
    // The strokes so far and `m_standbyTimer` are kept: with an easing of 0.5 s, a held hand that
    // slipped off 0.2 s ago needs only 0.2 s to be held again. The holding time and the stroke
    // mark start afresh.
    m_interactionTimer = 0;
    m_lastHandPosition.reset();
    m_setting.colliderTransform->SetLocalScale(m_setting.colliderInteractionSpaceScale);
}

void CalcStrokingInteraction::InteractionEnd(HandType handType) {
    if (m_phase != Phase::Idle && handType == m_selectHandType) {
        m_phase = Phase::EasingOff;
        m_setting.colliderTransform->SetLocalScale(m_colliderOriginalScale);
    }
}

// ---- Each frame ----

void CalcStrokingInteraction::CalcStroking() {
    UpdateFailureWait();
    // Comes before the hand is looked up, since it may release the hand and leave no side to look
    // for.
    UpdateEasing();
    const auto hand = m_phase != Phase::Idle ? Solvane::Lily::FindAvatarHand(m_selectHandType) : nullptr;
    if (!hand) {
        return;
    }
    Hold(*hand);
    if (m_phase == Phase::Holding && m_interactionState == InteractionState::Progress) {
        // The right pivot serves for a left hand too, because `Hold` moves both pivots from the
        // same rest position.
        DecisionCount(m_setting.interactionRightHandPivot->LocalPosition());
        DecisionTimerCount();
    }
}

void CalcStrokingInteraction::UpdateFailureWait() {
    if (!m_setting.failedTime || !m_isCheckHoverdHand) {
        return;
    }
    m_waitFailedTimer += Host::Clock::FrameTime();
    if (m_waitFailedTimer >= *m_setting.failedTime) {
        m_interactionState = InteractionState::Failed;
        m_isCheckHoverdHand = false;
    }
}

void CalcStrokingInteraction::UpdateEasing() {
    if (m_phase != Phase::EasingOn && m_phase != Phase::EasingOff) {
        return;
    }
    const float goal = m_phase == Phase::EasingOn ? m_setting.standbySetupTime : 0;
    m_standbyTimer = Host::MoveTowards(m_standbyTimer, goal, Host::Clock::FrameTime());
    // The exact comparison works because the timer lands on its goal and does not overshoot. With
    // an easing time of 0 the hand is held in the same frame.
    if (m_standbyTimer != goal) {
        return;
    }
    if (m_phase == Phase::EasingOn) {
        m_phase = Phase::Holding;
    } else {
        Release();
    }
}

void CalcStrokingInteraction::Release() {
    m_standbyTimer = 0;
    m_phase = Phase::Idle;
    m_selectHandType = HandType::None;
    m_setting.colliderTransform->SetLocalScale(m_colliderOriginalScale);
}

void CalcStrokingInteraction::Hold(Host::Transform& hand) const {
    constexpr glm::vec3 BesideRest{0.025f, 0, 0};  // metres
    const float weight = Ramp(0, m_setting.standbySetupTime, m_standbyTimer);
    const glm::vec3 free = m_setting.myTransform->PointToLocal(hand.Position());
    const auto holdOn = [&](Host::Transform& pivot) {
        return Solvane::Lily::HoldOnPivot(pivot, m_baseHandPosition + BesideRest, free, hand.Rotation(), weight);
    };
    const Host::Pose right = holdOn(*m_setting.interactionRightHandPivot);
    const Host::Pose left = holdOn(*m_setting.interactionLeftHandPivot);
    hand.SetPose(m_selectHandType == HandType::Left ? left : right);
}

// ---- Counting ----

void CalcStrokingInteraction::DecisionCount(const glm::vec3& heldPosition) {
    const float stroke = m_setting.strokeCountDistance;
    const float fromRest = glm::distance(m_baseHandPosition, heldPosition);
    // The first mark needs half a stroke from rest. With a stroke of 0.04 m, a hand at -0.02 sets
    // the mark, and at +0.03 it has moved 0.05 and counts once, which moves the mark there.
    // Further than 0.08 from rest nothing counts and the mark stays.
    if (!m_lastHandPosition) {
        if (fromRest >= stroke / 2) {
            m_lastHandPosition = heldPosition;
        }
    } else if (fromRest <= 2 * stroke && glm::distance(*m_lastHandPosition, heldPosition) >= stroke) {
        m_lastHandPosition = heldPosition;
        if (++m_strokeCount >= m_setting.strokeCompleteCount) {
            Succeed();
        }
    }
}

void CalcStrokingInteraction::DecisionTimerCount() {
    // Runs only while the hand is fully held, so easing does not add to the time.
    m_interactionTimer += Host::Clock::FrameTime();
    if (m_setting.completeTime && m_interactionTimer >= *m_setting.completeTime) {
        Succeed();
    }
}

void CalcStrokingInteraction::Succeed() {
    m_interactionState = InteractionState::Success;
    // The collider keeps its interaction scale until the hand leaves or the easing ends.
    m_phase = Phase::EasingOff;
}

}  // namespace Fennic::Velin
