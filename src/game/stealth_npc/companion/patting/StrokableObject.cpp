/*
 * Eases the avatar's hands onto pivots while they are in the trigger, and tells listeners how far
 * each free hand has moved sideways. Trigger callbacks only flip a flag per side. The late frame
 * then moves each weight towards that flag, poses the hand and raises the event, so a hand that
 * has left still fades out but no longer reports.
 */
#include "game/stealth_npc/companion/patting/StrokableObject.h"

#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/objects/Transform.h"
#include "host/physics/Collider.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane::Lily {

StrokerHand::StrokerHand(const StrokableParameter& parameter, HandType handType,
                         const Host::Ref<Host::Transform>& handPivot)
    : m_parameter(parameter),
      m_handType(handType),
      m_handPivot(handPivot),
      m_baseHandPosition(handPivot->LocalPosition()) {}

void StrokerHand::Update() {
    // At a `snapSpeed` of 4, a full fade takes a quarter of a second, and a hand that returns
    // midway goes on from its current weight.
    m_weight = Host::MoveTowards(m_weight, m_isEntered ? 1.0f : 0.0f, m_parameter.snapSpeed * Host::Clock::FrameTime());
    const auto hand = m_weight > 0 ? FindAvatarHand(m_handType) : nullptr;
    if (!hand) {
        m_strokingLR = 0;
        return;
    }
    // Taken before `SetPose` overwrites the position, so the stroke follows the free hand. With a
    // width of 0.1, an x of 0.05 gives 0.5 and 0.15 gives 1.5, as nothing clamps it.
    const glm::vec3 free = m_parameter.center->PointToLocal(hand->Position());
    hand->SetPose(HoldOnPivot(*m_handPivot, m_baseHandPosition, free, hand->Rotation(), m_weight));
    m_strokingLR = m_parameter.strokeWidth != 0 ? free.x / m_parameter.strokeWidth : 0;
}

void StrokableObject::OnCreated() {
    // Each hand copies `m_parameter` and the pivot's position here, so later changes to the field
    // do not reach it.
    m_hands[HandSide::L] = StrokerHand(m_parameter, HandType::Left, m_handPivotL);
    m_hands[HandSide::R] = StrokerHand(m_parameter, HandType::Right, m_handPivotR);
}

// While this component is disabled, it does not learn that a hand has left.
void StrokableObject::OnDisabled() {
    for (StrokerHand& hand : m_hands) {
        hand.LetGo();
    }
}

void StrokableObject::OnEntered(const Host::Ref<Host::Collider>& other) {
    if (const int side = SideOf(other); side != HandSide::None) {
        m_hands[side].SetIsEntered(true);
        Platform::VRPlatformManager::Instance()->ForceGrabCancel(HandType::Both);
    }
}

void StrokableObject::OnLeft(const Host::Ref<Host::Collider>& other) {
    if (const int side = SideOf(other); side != HandSide::None) {
        m_hands[side].SetIsEntered(false);
    }
}

void StrokableObject::OnLateFrame() {
    for (StrokerHand& hand : m_hands) {
        hand.Update();
        if (hand.IsEntered()) {
            OnStrokingEvent.Invoke(hand.StrokingLR());
        }
    }
}

int StrokableObject::SideOf(const Host::Ref<Host::Collider>& collider) const {
    for (const int side : {HandSide::L, HandSide::R}) {
        if (collider && collider->ObjectName() == m_handNames.at(side)) {
            return side;
        }
    }
    return HandSide::None;
}

}  // namespace Fennic::Solvane::Lily
