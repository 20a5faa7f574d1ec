/*
 * Counts down the quiet time first and then the time to the next draw, which may start a line.
 */
#include "game/stealth_npc/companion/IdleTalk.h"

#include "game/stealth_npc/companion/patting/FollowerLilySequenceManager.h"
#include "host/base/Random.h"
#include "host/frame/Clock.h"

namespace Fennic::Solvane::Lily {

void IdleTalk::SetSequenceManager(const Host::Ref<Velin::FollowerLilySequenceManager>& manager) {
    m_sequenceManager = manager;
}

void IdleTalk::Update(bool enableLottery) {
    if (!m_sequenceManager) {
        return;
    }
    if (m_coolTimer > 0) {
        m_coolTimer -= Host::Clock::FrameTime();
        return;
    }
    if (!enableLottery) {
        return;
    }
    m_lotteryTimer += Host::Clock::FrameTime();
    if (m_lotteryTimer >= m_setting.lotteryInterval) {
        m_lotteryTimer = 0;
        if (Host::Random::Int(0, 100) < m_setting.lotteryProbability) {
            m_sequenceManager->PlayIdleSequence();
            // This only takes effect at the next reset with a quiet time, and no reset clears it:
            // with a `coolTime` of 10 and a growth of 5, two lines make the next quiet time 20
            // seconds.
            m_growth += m_setting.coolTimeGrowth;
        }
    }
}

void IdleTalk::ResetTimer(bool isCoolingDown) {
    m_lotteryTimer = 0;
    m_coolTimer = isCoolingDown ? m_setting.coolTime + m_growth : 0;
}

}  // namespace Fennic::Solvane::Lily
