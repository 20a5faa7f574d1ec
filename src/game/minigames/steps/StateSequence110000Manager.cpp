/*
 * Times how long the object is held, frame by frame, and sends a pulse to the holding hand at each
 * interval. Letting go clears both timers, and a hold that lasts long enough plays the sequence
 * and ends the work for good.
 */
#include "game/minigames/steps/StateSequence110000Manager.h"

#include "engine/player/PlayerMath.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "game/interaction/object/InteractableObject.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::StateSequence {

void StateSequence110000Manager::OnFrame() {
    if (m_timer < 0 || !m_interactable || m_holdFinished) {
        return;
    }
    const bool wasHeld = std::exchange(m_isHeld, m_interactable->IsGrabbed());
    if (!m_isHeld) {
        m_holdTimer = m_vibrateTick = 0;
        return;
    }
    if (!wasHeld) {
        PlayIfSet(m_holdStartSound);
    }
    m_holdTimer += m_playTime.FrameTime();
    m_vibrateTick += m_playTime.FrameTime();
    if (m_vibrateTick > m_tickInterbal) {
        m_vibrateTick = 0;
        Pulse();
    }
    // With `m_timer` at 2, the first frame above 2 seconds gets here. Without a sequence the hold
    // never finishes, and the pulses go on until the player lets go.
    if (m_holdTimer > m_timer && m_onfinishHold) {
        m_holdFinished = true;
        m_onfinishHold->Play();
    }
}

void StateSequence110000Manager::Pulse() const {
    constexpr float Frequency = 0.2f;
    if (const auto platform = Platform::VRPlatformManager::Platform()) {
        const auto hand = Platform::VRPlatformManager::Instance()->CheckInteractorHandType(m_interactable);
        const float progress = Velin::PlayerMath::RateIn(0, m_timer, m_holdTimer);
        platform->Vibrate(hand, m_tickInterbal, m_hapticsPower.Evaluate(progress), Frequency);
    }
}

}  // namespace Fennic::Solvane::StateSequence
