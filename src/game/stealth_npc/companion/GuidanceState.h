// The state in which the companion leads the way: she walks to a point, turns there, and takes a pose until the
// guidance ends. She halts while any sequence plays, and never asks for a pat. `LilyGuidance` is what starts it.
#pragma once

#include "game/stealth_npc/companion/GuidanceMode.h"
#include "game/stealth_npc/companion/LilyStateBase.h"
#include "host/animation/clips/Curve.h"

#include <string>

namespace Host {
class Transform;
}

namespace Fennic::Solvane::Lily {

class FollowUpMover;

class GuidanceState final : public LilyStateBase {
public:
    /// The animation id of her own clips, and that of the set which names her two turns. These names must be clips of
    /// her own set too.
    static constexpr int k_lilyCharaID = 1040;
    static constexpr int TurnNamesCharaID = 1000;

    struct Parameter {
        std::string normalFacial = "Default_F_001";
        std::string idleMotion = "Lily_m_001";
        std::string moveMotion = "Lily_m_200";
        float arrivalDistance = 0.1f;  // the distance in metres to the end of her path at which she has arrived
        float arrivalTurnTime = 1.3f;  // seconds of the turn at the point
        Host::Curve turnTweenCurve = Host::Curve::Smooth(0, 0, 1, 1);
    };

    struct StateInParameter final : StateInParameterBase {
        StateInParameter() = default;
        StateInParameter(Host::Ref<Host::Transform> point, std::string facial, std::string motion, GuidanceMode kind);

        Host::Ref<Host::Transform> guidancePoint;
        std::string arrivalFacial = "Default_F_001";
        std::string arrivalMotion = "Lily_m_001";
        GuidanceMode mode = GuidanceMode::CallPlayer;
    };

    GuidanceState(FollowerLily& lily, FollowUpMover& mover, Parameter parameter)
        : LilyStateBase(lily), m_mover(mover), m_parameter(std::move(parameter)) {}

    /// Needs a `StateInParameter`.
    void In(const StateInParameterBase* parameter) override;
    void Update() override;
    void Out() override;

    /// If the player is now nearer to the point than she is, places her beside him.
    void OnPlayerTeleportCompleted(const Host::Ref<Velin::ITeleportTarget>& teleportTarget) override;

private:
    enum class State { Move, ArrivalTurn, ArrivalIdle };

    void Pose(const std::string& motion);
    void Update_Move();
    void Arrival();
    void Update_ArrivalTurn();
    void ToIdle();
    float GoalYaw() const;
    float GoalDeltaYaw() const;

    FollowUpMover& m_mover;
    Parameter m_parameter;
    StateInParameter m_guidance;
    State m_state = State::Move;
    float m_arrivalTimer = 0;  // seconds since she arrived
    float m_arrivalInYaw = 0;  // her heading when she arrived, in degrees
};

}  // namespace Fennic::Solvane::Lily
