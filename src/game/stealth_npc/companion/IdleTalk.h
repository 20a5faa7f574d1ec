// Lets the companion say a short line now and then. After a quiet time, every second that she stands has a chance to
// start a line:
//
//     mayTalk ? m_idleTalk.Update(isStanding) : m_idleTalk.ResetTimer(true);
#pragma once

#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

namespace Fennic::Velin {
class FollowerLilySequenceManager;
}

namespace Fennic::Solvane::Lily {

class IdleTalk {
public:
    struct Setting {
        HOST_TYPE(Setting, void, HOST_FIELD(lotteryInterval), HOST_FIELD(lotteryProbability), HOST_FIELD(coolTime),
                  HOST_FIELD(coolTimeGrowth))

        float lotteryInterval = 1;    // seconds of standing between two draws
        int lotteryProbability = 10;  // the percentage of draws that play a line
        float coolTime = 10;          // seconds of quiet after a reset
        float coolTimeGrowth = 0;     // seconds by which each line lengthens the quiet time after it
    };

    explicit IdleTalk(const Setting& setting) : m_setting(setting) {}

    /// Without a manager she says nothing.
    void SetSequenceManager(const Host::Ref<Velin::FollowerLilySequenceManager>& manager);

    /// Advances the timers by one frame. The time to the next draw runs only with `enableLottery`, the quiet time
    /// always.
    void Update(bool enableLottery);

    /// Restarts the time to the next draw, with or without a quiet time before it.
    void ResetTimer(bool isCoolingDown);

private:
    Setting m_setting;
    Host::Ref<Velin::FollowerLilySequenceManager> m_sequenceManager;
    float m_lotteryTimer = 0;
    float m_coolTimer = 0;
    float m_growth = 0;  // seconds that the lines so far have added to the quiet time
};

}  // namespace Fennic::Solvane::Lily
