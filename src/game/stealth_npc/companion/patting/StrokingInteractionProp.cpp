/*
 * Passes hover events and frames to a stroke calculator, and answers the waiting interaction with
 * success or failure at most once per spawn. The calculator is built at the first spawn and reset
 * at later ones, and hovers before that are dropped. It keeps running after a despawn, when no
 * answer is given.
 */
#include "game/stealth_npc/companion/patting/StrokingInteractionProp.h"

#include "engine/entities/addons/EntityAddonInteractionResultIndex.h"

namespace Fennic::Velin {

void StrokingInteractionProp::OnSpawnBegun() {
    if (m_calcStrokingInteraction) {
        m_calcStrokingInteraction->InitParamaters();
    } else {
        // The only call of `CalcSetting()`, so it does not run again for later spawns.
        m_calcStrokingInteraction.emplace(CalcSetting());
    }
    m_isCompoletedInteraction = false;
}

CalcStrokingInteraction::Setting StrokingInteractionProp::CalcSetting() const {
    // A timer that is not allowed is passed as `nullopt`, whatever its seconds say.
    return {.targetCharaId = m_targetCharaId,
            .interactionRightHandPivot = m_interactionRightHandPivot,
            .interactionLeftHandPivot = m_interactionLeftHandPivot,
            .colliderTransform = m_colliderTransform,
            .myTransform = Place(),
            .colliderInteractionSpaceScale = m_colliderInteractionSpaceScale,
            .standbySetupTime = m_standbySetupTime,
            .strokeCompleteCount = m_strokeCompleteCount,
            .strokeCountDistance = m_strokeCountDistance,
            .completeTime = m_allowSuccessTimer ? std::optional(m_successTime) : std::nullopt,
            .failedTime = m_allowFailedTimer ? std::optional(m_failedHoverTime) : std::nullopt};
}

void StrokingInteractionProp::HoverEntered(Platform::VRDefine::HandType handType) {
    if (m_calcStrokingInteraction) {
        m_calcStrokingInteraction->InteractionStart(handType);
    }
}

void StrokingInteractionProp::HoverExited(Platform::VRDefine::HandType handType) {
    if (m_calcStrokingInteraction) {
        m_calcStrokingInteraction->InteractionEnd(handType);
    }
}

// A despawned prop still eases the hand off while it fades, but must not end somebody else's interaction.
void StrokingInteractionProp::OnLateFrame() {
    using State = CalcStrokingInteraction::InteractionState;
    if (m_isPaused || !m_calcStrokingInteraction) {
        return;
    }
    m_calcStrokingInteraction->CalcStroking();
    const State state = m_calcStrokingInteraction->CheckInteractionState();
    // The exchange must stay last: it marks the answer as given, which may happen only when the
    // state is final and the prop is spawned.
    if (state != State::Progress && IsSpawned() && !std::exchange(m_isCompoletedInteraction, true)) {
        EndInteraction(*m_interactionResult, state == State::Success);
    }
}

}  // namespace Fennic::Velin
