// One member of a flock, and the rules that all members of its school follow. A calm school of small fish:
//
//     { "Count": 200, "MinSpeed": 0.4, "MaxSpeed": 1, "CullingDistance": 40, "CullingDegree": 23,
//       "LeaveDistance": 0.15, "LeavePower": 0.03, "LeaveRatePow": 1,
//       "UnionDistance": 0.6, "UnionPower": 0.05, "UnionRatePow": 1, "SyncDistance": 0.4, "SyncPower": 0.03,
//       "StaminaBaseValue": 1, "LongStaminaBaseValue": 1 }
#pragma once

#include "host/objects/types/Type.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

namespace Fennic::Solvane::Boids {

/// Distances are in metres. A power is the change of velocity in one frame at the device's target frame rate.
struct Param {
    HOST_TYPE(Param, void, HOST_FIELD(Count), HOST_FIELD(NoCulling), HOST_FIELD(CullingDistance),
              HOST_FIELD(CullingDegree), HOST_FIELD(MaxSpeed), HOST_FIELD(MinSpeed), HOST_FIELD(LeaveDistance),
              HOST_FIELD(LeavePower), HOST_FIELD(LeaveRatePow), HOST_FIELD(UnionDistance), HOST_FIELD(UnionPower),
              HOST_FIELD(UnionRatePow), HOST_FIELD(SyncDistance), HOST_FIELD(SyncPower), HOST_FIELD(StaminaCycle),
              HOST_FIELD(StaminaBaseValue), HOST_FIELD(StaminaAmplitude), HOST_FIELD(StaminaPower),
              HOST_FIELD(LongStaminaCycle), HOST_FIELD(LongStaminaBaseValue), HOST_FIELD(LongStaminaAmplitude),
              HOST_FIELD(LongStaminaPower))

    int Count = 0;

    // The view test; see `CullingContext`. A distance of 0 hides the school.
    bool NoCulling = false;
    float CullingDistance = 0;
    float CullingDegree = 0;

    // In metres per second. The minimum wins where it exceeds the maximum.
    float MaxSpeed = 0;
    float MinSpeed = 0;

    // Separation: each neighbour within the distance pushes by power * (its distance / LeaveDistance) ^ exponent.
    float LeaveDistance = 0;
    float LeavePower = 0;
    float LeaveRatePow = 0;

    // Cohesion turns a boid towards the middle of its neighbours, or of the flock when it has none.
    float UnionDistance = 0;
    float UnionPower = 0;
    float UnionRatePow = 0;

    // Alignment blends its velocity towards that of its neighbours, or of the flock, by this share in each frame.
    float SyncDistance = 0;
    float SyncPower = 0;

    // Two rhythms scale the way travelled, each by base + amplitude * sin(phase) ^ power. The phase advances by the
    // cycle, in degrees per second. A rhythm whose values are all 0 holds the school still.
    float StaminaCycle = 0;
    float StaminaBaseValue = 0;
    float StaminaAmplitude = 0;
    float StaminaPower = 0;
    float LongStaminaCycle = 0;
    float LongStaminaBaseValue = 0;
    float LongStaminaAmplitude = 0;
    float LongStaminaPower = 0;
};

/// The state of one member, apart from its position.
struct Boid {
    Boid() = default;
    Boid(const glm::quat& rotation, const glm::vec3& velocity, float stamina, float longStamina, float timeOffset,
         const Param& param);

    /// Advances both rhythms. A rhythm whose value is not a number, such as the root of a negative sine, takes its base
    /// value.
    void UpdateStamina(float deltaTime, const Param& param);

    glm::quat Rotation{1, 0, 0, 0};
    glm::vec3 Velocity{0};
    float Stamina = 0;  // the phase of the short rhythm, in degrees
    float StaminaValue = 0;
    float LongStamina = 0;  // the phase of the long rhythm, in degrees
    float LongStaminaValue = 0;
    float TimeOffset = 0;   // from 0 to 1; lets the shader sway each member in its own time
    bool Drawable = false;  // whether it passed the view test of the last step
};

}  // namespace Fennic::Solvane::Boids
