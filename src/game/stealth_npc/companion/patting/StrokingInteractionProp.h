// Lets a sequence wait until the player has stroked a character's head to and fro. BaseMountInteractionProp.h shows the
// commands, and "ShowroomStroking" a whole prop.
//
// Below it stands an interactable whose hover events a `SendIntaractorParams` passes on. The two hand pivots are the
// prop's own children. The collider grows while a hand is held, so that a wide stroke does not leave it.
#pragma once

#include "game/stealth_npc/companion/patting/BaseMountInteractionProp.h"
#include "game/stealth_npc/companion/patting/CalcStrokingInteraction.h"

namespace Fennic::Velin {

class StrokingInteractionProp final : public BaseMountInteractionProp, public Solvane::Interaction::IStrokingProp {
    HOST_TYPE(StrokingInteractionProp, BaseMountInteractionProp, HOST_FIELD(m_interactionResult),
              HOST_FIELD(m_targetCharaId), HOST_FIELD(m_interactionRightHandPivot),
              HOST_FIELD(m_interactionLeftHandPivot), HOST_FIELD(m_colliderTransform),
              HOST_FIELD(m_colliderInteractionSpaceScale), HOST_FIELD(m_standbySetupTime),
              HOST_FIELD(m_strokeCompleteCount), HOST_FIELD(m_strokeCountDistance), HOST_FIELD(m_allowFailedTimer),
              HOST_FIELD(m_failedHoverTime), HOST_FIELD(m_allowSuccessTimer), HOST_FIELD(m_successTime),
              HOST_FIELD(m_isPaused), HOST_OPERATION(ChangePauseState))

public:
    void HoverEntered(Platform::VRDefine::HandType handType) override;
    void HoverExited(Platform::VRDefine::HandType handType) override;

    /// A pause freezes the hold, the counting and both timers.
    void ChangePauseState(bool isPaused) { m_isPaused = isPaused; }
    void SetIsPaused(bool isPaused) override { ChangePauseState(isPaused); }

protected:
    void OnSpawnBegun() override;
    void OnLateFrame() override;

private:
    CalcStrokingInteraction::Setting CalcSetting() const;

    Host::Ref<EntityAddonInteractionResultIndex> m_interactionResult;
    int m_targetCharaId = 0;  // the stroked character's index
    Host::Ref<Host::Transform> m_interactionRightHandPivot;
    Host::Ref<Host::Transform> m_interactionLeftHandPivot;
    Host::Ref<Host::Transform> m_colliderTransform;
    glm::vec3 m_colliderInteractionSpaceScale{2, 1.2f, 1.2f};  // its local scale while a hand is held
    float m_standbySetupTime = 0.25f;                          // seconds in which the hand is eased on, and off again
    int m_strokeCompleteCount = 5;                             // strokes that succeed
    float m_strokeCountDistance = 0.05f;                       // metres that the held hand travels in one stroke
    bool m_allowFailedTimer = false;  // it fails when no hand has come within `m_failedHoverTime` seconds
    float m_failedHoverTime = 3;
    bool m_allowSuccessTimer = false;  // it also succeeds when a hand was held for `m_successTime` seconds
    float m_successTime = 5;
    bool m_isPaused = false;

    std::optional<CalcStrokingInteraction> m_calcStrokingInteraction;  // created at the first spawn
    bool m_isCompoletedInteraction = false;  // whether this spawn has already given its answer
};

}  // namespace Fennic::Velin
