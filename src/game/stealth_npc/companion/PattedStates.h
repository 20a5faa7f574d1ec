// The two states of a pat. In `WaitPatted` the companion asks for it by a start sequence, and then waits for the hand.
// In `BeingPatted` she enjoys it until the hand has gone. Each way out plays one of her reactions, and leads to
// `Follow`.
#pragma once

#include "game/stealth_npc/companion/LilyStateBase.h"
#include "host/frame/Cancellation.h"
#include "host/objects/types/Type.h"

#include <string>

namespace Fennic::Solvane::Lily {

class WaitPattedState final : public LilyStateBase {
public:
    struct Setting {
        HOST_TYPE(Setting, void, HOST_FIELD(facial), HOST_FIELD(motion), HOST_FIELD(timerOut), HOST_FIELD(awayDistance))

        // These two clips are not played: the start sequence animates her.
        std::string facial = "Default_F_024";
        std::string motion = "Lily_m_200";
        float timerOut = 5;      // seconds that she waits after the start sequence
        float awayDistance = 2;  // the distance in metres at which the player counts as gone
    };

    WaitPattedState(FollowerLily& lily, Setting setting) : LilyStateBase(lily), m_setting(std::move(setting)) {}

    void In(const StateInParameterBase* parameter) override;
    void Update() override;
    void Out() override { m_visit.Cancel(); }

private:
    void OnStartSequenceEnded(bool isCompleted);

    Setting m_setting;
    Host::CancellationSource m_visit;  // ends with this stay in the state, which the start sequence may outlast
    bool m_isFinishSequence = false;
    float m_timeOutTimer = 0;
};

class BeingPattedState final : public LilyStateBase {
public:
    struct Setting {
        HOST_TYPE(Setting, void, HOST_FIELD(facial), HOST_FIELD(motion), HOST_FIELD(finishDelay),
                  HOST_FIELD(successTime))

        std::string facial = "Default_F_046";
        std::string motion = "Lily_m_327";
        float finishDelay = 0.5f;  // seconds without contact that end the pat
        float successTime = 1;     // the total seconds of contact that make the pat a success
    };

    BeingPattedState(FollowerLily& lily, Setting setting) : LilyStateBase(lily), m_setting(std::move(setting)) {}

    void In(const StateInParameterBase* parameter) override;
    void Update() override;

private:
    void Finish();

    Setting m_setting;
    float m_finishTimer = 0;
    float m_pattedTimer = 0;
};

}  // namespace Fennic::Solvane::Lily
