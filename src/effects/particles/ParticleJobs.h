// The two worker jobs that advance the particles of an emitter by one frame:
//
//     MainProcessJob    moves, turns, colours and view-tests each particle, in parallel
//     CullingJob        then packs the visible particles for drawing
//
// Particles never appear or die: they wrap around inside their box, and fade out near its faces.
#pragma once

#include "effects/instancing/Instances.h"
#include "host/base/Bounds.h"
#include "host/base/Color.h"

#include <span>

namespace Fennic::ParticleJobs {

struct Particle {
    glm::vec3 Position{0};           // in the emitter's space, without the offset of an escape
    glm::quat Rotation{1, 0, 0, 0};  // in world space
    glm::vec3 Scale{1};
    glm::vec3 Velocity{0};  // in the emitter's space, per second
    float ColorOffset = 0;  // the phase of its shimmer, from -1 to 1
    bool BillBoard = false;

    // Its own spin axes, and its own factors for the emitter's `Spread` values, from -0.5 to 0.5.
    glm::vec3 RotateAxisA{0};
    glm::vec3 RotateAxisB{0};
    glm::vec3 RotateAxisEscaping{0};
    float RotateSpeedA = 0;
    float RotateSpeedB = 0;
    float RotateSpeedEscaping = 0;
    float PeriodX = 0;
    float AmplitudeX = 0;
    float PeriodZ = 0;
    float AmplitudeZ = 0;

    // The phases of its sway, in radians.
    float TimeX = 0;
    float TimeZ = 0;

    bool IsEscaping = false;
    float EscapeElapsed = 0;    // in seconds
    glm::vec3 EscapeOffset{0};  // to the farthest point of the escape, in the emitter's space

    // What is drawn in this frame.
    bool IsDrawable = false;
    Host::Color Color{1, 1, 1};
    glm::mat4 Matrix{1};
};

/// The emitter's transform, and its box in world space.
struct SpaceContext {
    glm::vec3 ToWorld(const glm::vec3& point) const { return TRS * glm::vec4(point, 1); }
    glm::vec3 ToLocal(const glm::vec3& point) const { return InverseTRS * glm::vec4(point, 1); }

    glm::mat4 TRS;
    glm::mat4 InverseTRS;
    Host::Bounds WorldBounds;
};

struct TimeContext {
    double Time;
    float DeltaTime;
};

struct ColorContext {
    Host::Color Top;
    Host::Color Bottom;
    float Interval;    // the speed of the shimmer, in radians per second
    float VoiceLevel;  // 1 doubles the brightness
};

/// How particles flee from hands. The emitter's fields explain the values.
struct ObstacleContext {
    float Radius;
    float Speed;
    float Time;
    float Mid;
    float PointOffsetRate;
};

/// A value that differs between particles.
struct Spread {
    /// Returns the value for a particle. `factor` is the particle's own, from -0.5 to 0.5.
    float At(float factor) const { return Middle + factor * Range; }

    float Middle;
    float Range;
};

/// How particles spin and sway.
struct StyleContext {
    Spread RotateSpeedA;
    Spread RotateSpeedB;
    bool UseWave;
    Spread WavePeriodX;
    Spread WaveAmplitudeX;
    Spread WavePeriodZ;
    Spread WaveAmplitudeZ;
};

struct MainProcessJob {
    static constexpr std::size_t BatchSize = 32;

    void Run(std::size_t index) const;

    std::span<Particle> particles;
    std::span<const glm::vec3> obstacles;  // in world space
    SpaceContext space;
    TimeContext time;
    CullingContext culling;
    ColorContext color;
    ObstacleContext obstacle;
    StyleContext style;
    glm::quat billBoardRotation;

private:
    void StartEscape(Particle& particle) const;
    float AdvanceEscape(Particle& particle) const;
    glm::vec3 Sway(Particle& particle) const;
    void Wrap(Particle& particle, glm::vec3 point) const;
    glm::quat Spin(const Particle& particle, float escape) const;
    Host::Color ColorAt(const Particle& particle, const glm::vec3& point) const;
    float AlphaAt(const glm::vec3& point) const;
};

struct CullingJob {
    void Run() const;

    std::span<const Particle> particles;
    std::span<glm::mat4> packedMatrices;
    std::span<glm::vec4> packedColors;
    std::size_t* packedCount;
};

}  // namespace Fennic::ParticleJobs
