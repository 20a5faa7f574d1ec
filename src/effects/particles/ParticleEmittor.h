// Fills a box with ambient particles, such as sparks or bubbles, that drift, sway, shimmer and dodge the player's
// hands. It needs a `ParticleEmittorManager` that lists it, updates it and draws it:
//
//     { "$type": "ParticleEmittor", "m_Bounds": { "m_size": [2, 2, 2] }, "m_Velocity": [0, 0.15, 0], "m_Scale": 0.02 }
//
// There is one particle for each of `m_Positions`. If that list is empty, the vertices of a `MeshVisual` on the same
// object are used; disable that visual, or it is drawn as well.
#pragma once

#include "effects/particles/ParticleJobs.h"
#include "host/frame/PlayTime.h"
#include "host/jobs/Jobs.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <span>
#include <vector>

namespace Host {
class Camera;
}

namespace Fennic {

class ParticleEmittor final : public Host::Component {
    HOST_TYPE(ParticleEmittor, Host::Component, HOST_FIELD(m_Bounds), HOST_FIELD(m_Velocity),
              HOST_FIELD(m_VelocityScaleMin), HOST_FIELD(m_VelocityScaleMax), HOST_FIELD(m_UseWave),
              HOST_FIELD(m_WavePeriodX), HOST_FIELD(m_WavePeriodXRange), HOST_FIELD(m_WaveAmplitudeX),
              HOST_FIELD(m_WaveAmplitudeXRange), HOST_FIELD(m_WavePeriodZ), HOST_FIELD(m_WavePeriodZRange),
              HOST_FIELD(m_WaveAmplitudeZ), HOST_FIELD(m_WaveAmplitudeZRange), HOST_FIELD(m_ColorGradientInterval),
              HOST_FIELD(m_ColorTop), HOST_FIELD(m_ColorBottom), HOST_FIELD(m_Scale), HOST_FIELD(m_ScaleRangeMin),
              HOST_FIELD(m_ScaleRangeMax), HOST_FIELD(m_ObstacleRadius), HOST_FIELD(m_EscapePower),
              HOST_FIELD(m_EscapeTime), HOST_FIELD(m_EscapeMid), HOST_FIELD(m_EscapePointOffset),
              HOST_FIELD(m_rotateMode), HOST_FIELD(m_baseRotateSpeedA), HOST_FIELD(m_rotateSpeedRangeA),
              HOST_FIELD(m_baseRotateSpeedB), HOST_FIELD(m_rotateSpeedRangeB), HOST_FIELD(m_Positions))

public:
    HOST_INNER_ENUM(RotateMode,
                    BillBoard,   // each particle's z axis points along the view
                    RandomAxis)  // each spins about two axes of its own

    /// The box stays aligned with the world's axes. Along an axis of size 0, particles neither wrap nor fade.
    struct Box {
        HOST_TYPE(Box, void, HOST_FIELD(m_centre), HOST_FIELD(m_size))

        glm::vec3 m_centre{0};  // in metres from the emitter
        glm::vec3 m_size{0};    // scaled with the emitter
    };

    /// Waits for the jobs. A manager may schedule an emitter that was never active, and so gets no destroyed hook.
    ~ParticleEmittor() override;

    /// Spawns all particles anew. They are culled for this camera, and face it.
    void Setup(const Host::Ref<Host::Camera>& camera);

    /// Fills `m_Positions` with the vertices of the mesh on the same object. Without a mesh it does nothing.
    void CalculatePositions();

    /// Replaces the two colours of the shimmer, from the next step on.
    void SetColor(const Host::Color& top, const Host::Color& bottom);

    // ---- One step, as the manager drives it ----

    /// Starts the jobs of one step, after completing those that still run. It does nothing while the emitter is
    /// disabled or has no camera. `CullingContext` explains the first three values; a voice level of 1 doubles the
    /// brightness.
    void Schedule(float cullingDegree, float cullingDistance, bool isNoCulling, float voiceLevel);

    /// Waits for the jobs. Returns false when the emitter was never scheduled, or is disabled.
    bool Complete();

    /// The number of visible particles, and functions that copy their transforms and colours. Call them only between
    /// `Complete` and `Schedule`.
    std::size_t GetDrawCount() const { return m_DrawCount; }
    void RetrieveMatrixList(std::size_t srcOffset, std::span<glm::mat4> dest, std::size_t destOffset,
                            std::size_t length) const;
    void RetrieveColorList(std::size_t srcOffset, std::span<glm::vec4> dest, std::size_t destOffset,
                           std::size_t length) const;

private:
    ParticleJobs::SpaceContext CurrentSpace() const;
    ParticleJobs::StyleContext CurrentStyle() const;
    ParticleJobs::Particle Spawn(const glm::vec3& position, const ParticleJobs::SpaceContext& space) const;
    void CollectObstacles();

    Box m_Bounds;
    std::vector<glm::vec3> m_Positions;  // in the emitter's space; each particle starts at a random height instead

    // The drift, in the emitter's space per second, and the range of each particle's factor on it.
    glm::vec3 m_Velocity{0};
    float m_VelocityScaleMin = 0.8f;
    float m_VelocityScaleMax = 1.2f;

    // The sway along x and z. A period is a speed in radians per second; a range is the spread between particles.
    bool m_UseWave = false;
    float m_WavePeriodX = 0;
    float m_WavePeriodXRange = 0;
    float m_WaveAmplitudeX = 0;
    float m_WaveAmplitudeXRange = 0;
    float m_WavePeriodZ = 0;
    float m_WavePeriodZRange = 0;
    float m_WaveAmplitudeZ = 0;
    float m_WaveAmplitudeZRange = 0;

    // The shimmer between two colours, in radians per second. Their alpha is not used.
    float m_ColorGradientInterval = 2;
    Host::Color m_ColorTop{1, 1, 1};
    Host::Color m_ColorBottom{1, 1, 1};

    // The scale of the mesh, and the range of each particle's factor on it.
    float m_Scale = 1;
    float m_ScaleRangeMin = 0.8f;
    float m_ScaleRangeMax = 1.2f;

    float m_ObstacleRadius = 0.2f;     // a hand nearer than this many metres starts an escape
    float m_EscapePower = 0.2f;        // how far the particle flees, in metres
    float m_EscapeTime = 3;            // the seconds until it is back on its path; at 0 it never flees
    float m_EscapeMid = 0.2f;          // the share of that time after which it is farthest out
    float m_EscapePointOffset = 0.2f;  // seconds of drift that are added to the way out

    // The spin about both axes in radians per second, and its spread between particles.
    RotateMode m_rotateMode = RotateMode::BillBoard;
    float m_baseRotateSpeedA = 0;
    float m_rotateSpeedRangeA = 0;
    float m_baseRotateSpeedB = 0;
    float m_rotateSpeedRangeB = 0;

    Host::Ref<Host::Camera> m_Camera;
    bool m_IsFirst = true;  // true until it is scheduled for the first time
    Host::PlayTime m_playTime;
    Host::JobHandle m_Handle;

    // These belong to the jobs from `Schedule` until they have finished.
    std::vector<ParticleJobs::Particle> m_Particles;
    std::vector<glm::vec3> m_ObstacleList;
    std::vector<glm::mat4> m_DrawMatrixList;
    std::vector<glm::vec4> m_DrawColorList;
    std::size_t m_DrawCount = 0;
};

}  // namespace Fennic
