// Leads the player along a spline. The leader hurries when he is close behind, waits when he lags, and stops at wait
// points until the scene lets her go on. She begins by waiting:
//
//     "m_eventOnEnd": [ { "to": "#leader", "call": "EndWait", "with": -1 } ]       // on to wait point 0
//
// All her sequences are optional. She stands still while one of them plays, except for those of the first wait and of
// the wait points.
#pragma once

#include "host/objects/Component.h"

namespace Fennic {
class SplinePath;
}

namespace Fennic::Velin {
class BaseSequenceComponent;
}

namespace Fennic::Solvane::Stealth {

class StealthPlayer;

class St00LilyMovement final : public Host::Component {
    HOST_TYPE(St00LilyMovement, Host::Component, HOST_FIELD(m_waiRurFirstSequence), HOST_FIELD(m_waitRurSequence),
              HOST_FIELD(m_restartSequence), HOST_FIELD(m_waitEventSequence), HOST_FIELD(m_endSequence),
              HOST_FIELD(m_speed), HOST_FIELD(m_maxSpeed), HOST_FIELD(m_accelaration), HOST_FIELD(m_look),
              HOST_FIELD(m_waitRurDistance), HOST_FIELD(m_restartDistance), HOST_FIELD(m_speedUpDistance),
              HOST_FIELD(m_verticalNoiseSpeed), HOST_FIELD(m_verticalNoiseAmmount), HOST_FIELD(m_path),
              HOST_FIELD(m_lilyWaitPoints), HOST_FIELD(m_optionDontWaitRur), HOST_FIELD(m_player),
              HOST_OPERATION(EndWait), HOST_OPERATION(EndMove))

public:
    HOST_INNER_ENUM(State,
                    WaitEvent,  // waits for `EndWait`
                    Moving,
                    WaitRur,  // waits for the player
                    End)

    State CurrentState() const { return m_state; }

    /// Goes on to the wait point after this one.
    void EndWait(int index);

    /// Stops for good, without the end sequence.
    void EndMove() { m_state = State::End; }

private:
    using SequenceRef = Host::Ref<Velin::BaseSequenceComponent>;

    void OnStarted() override;
    void OnFrame() override;
    bool IsPlayerWithin(float distance) const;
    void Accelerate();
    void Move();
    void StopAtWaitPoint();

    SequenceRef m_waiRurFirstSequence;  // played when she first waits for the player
    SequenceRef m_waitRurSequence;      // played each later time that she waits for him
    SequenceRef m_restartSequence;      // played when he has caught up
    SequenceRef m_waitEventSequence;    // played at a wait point, with its index as the input
    SequenceRef m_endSequence;

    // Distances are in metres, and speeds in metres per second.
    Host::Ref<SplinePath> m_path;
    std::vector<float> m_lilyWaitPoints;  // along the path, in rising order
    float m_look = 0;                     // how far ahead on the path she looks
    float m_speed = 0;
    float m_maxSpeed = 0;      // her speed while the player is within `m_speedUpDistance`
    float m_accelaration = 0;  // metres per second, each second
    float m_speedUpDistance = 0;
    float m_waitRurDistance = 0;  // she waits when he is at least this far away
    float m_restartDistance = 0;  // she goes on when he is nearer than this
    bool m_optionDontWaitRur = false;
    float m_verticalNoiseSpeed = 0;    // how fast she bobs
    float m_verticalNoiseAmmount = 0;  // and how high, at her greatest speed
    Host::Ref<StealthPlayer> m_player;

    State m_state = State::WaitEvent;
    float m_currentDistance = 0;
    float m_currentSpeed = 0;
    float m_moveTime = 0;
    int m_waitIndex = 0;
    bool m_isWaitRurNormal = false;  // whether she has waited for the player before
};

}  // namespace Fennic::Solvane::Stealth
