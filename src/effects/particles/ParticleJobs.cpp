#include "effects/particles/ParticleJobs.h"

#include "host/base/Math.h"
#include "host/tweens/Ease.h"

namespace Fennic::ParticleJobs {

void MainProcessJob::Run(std::size_t index) const {
    Particle& particle = particles[index];
    if (!particle.IsEscaping) {
        StartEscape(particle);
    }
    const glm::vec3 sway = Sway(particle);
    particle.Position += particle.Velocity * time.DeltaTime + sway;
    const float escape = particle.IsEscaping ? AdvanceEscape(particle) : 0;
    const glm::vec3 offset = (particle.EscapeOffset + particle.Velocity * obstacle.PointOffsetRate) * escape;

    const glm::vec3 point = space.ToWorld(particle.Position + offset);
    Wrap(particle, point);
    particle.Color = ColorAt(particle, point);
    particle.IsDrawable = culling.Sees(point);
    particle.Rotation =
        particle.BillBoard ? billBoardRotation : Host::Normalised(particle.Rotation * Spin(particle, escape));
    particle.Matrix = PlaceOf(point, particle.Rotation, particle.Scale);
}

/// Lets the particle flee straight away from the first obstacle that is near, but not so near that it has no direction.
void MainProcessJob::StartEscape(Particle& particle) const {
    if (obstacle.Time <= 0) {
        return;
    }
    const glm::vec3 point = space.ToWorld(particle.Position);
    for (const glm::vec3& each : obstacles) {
        const float distance = glm::distance(each, point);
        if (distance >= 0.01f && distance < obstacle.Radius) {
            const glm::vec3 target = point + (point - each) / distance * obstacle.Speed;
            particle.EscapeOffset = space.ToLocal(target) - particle.Position;
            particle.IsEscaping = true;
            return;
        }
    }
}

/// Returns how far out the particle is, from 0 (on its path) to 1, and lets the time of its escape pass.
float MainProcessJob::AdvanceEscape(Particle& particle) const {
    const float elapsed = particle.EscapeElapsed;
    const float peak = obstacle.Mid * obstacle.Time;
    const float linear = obstacle.Mid > Saturate(elapsed / obstacle.Time)
                             ? Saturate(elapsed / peak)
                             : 1 - Saturate((elapsed - peak) / (obstacle.Time - peak));
    particle.IsEscaping = elapsed <= obstacle.Time;
    particle.EscapeElapsed = particle.IsEscaping ? elapsed + time.DeltaTime : 0;
    return (linear + Host::EaseValue(Host::Ease::InOutCubic, linear)) / 2;
}

/// Advances both phases, and returns the way that the particle sways in this frame. An escaping one does not sway.
glm::vec3 MainProcessJob::Sway(Particle& particle) const {
    const float beforeX = particle.TimeX;
    const float beforeZ = particle.TimeZ;
    particle.TimeX += time.DeltaTime * style.WavePeriodX.At(particle.PeriodX);
    particle.TimeZ += time.DeltaTime * style.WavePeriodZ.At(particle.PeriodZ);
    if (!style.UseWave || particle.IsEscaping) {
        return glm::vec3(0);
    }
    return {style.WaveAmplitudeX.At(particle.AmplitudeX) * (std::cos(particle.TimeX) - std::cos(beforeX)), 0,
            style.WaveAmplitudeZ.At(particle.AmplitudeZ) * (std::cos(particle.TimeZ) - std::cos(beforeZ))};
}

/// Brings a particle that has left the box back in at the opposite face. An axis of size 0 does not wrap.
void MainProcessJob::Wrap(Particle& particle, glm::vec3 point) const {
    const auto& [low, high] = space.WorldBounds;
    bool hasLeft = false;
    for (int axis = 0; axis < 3; ++axis) {
        if (high[axis] > low[axis] && (point[axis] < low[axis] || point[axis] > high[axis])) {
            point[axis] = low[axis] + Host::Repeat(point[axis] - low[axis], high[axis] - low[axis]);
            hasLeft = true;
        }
    }
    if (hasLeft) {
        particle.Position = space.ToLocal(point);
    }
}

/// Returns the turn of this frame. The farther a particle escapes, the more it tumbles about a third axis.
glm::quat MainProcessJob::Spin(const Particle& particle, float escape) const {
    const Spread& a = style.RotateSpeedA;
    const Spread& b = style.RotateSpeedB;
    const glm::quat calm = glm::angleAxis(time.DeltaTime * a.At(particle.RotateSpeedA), particle.RotateAxisA) *
                           glm::angleAxis(time.DeltaTime * b.At(particle.RotateSpeedB), particle.RotateAxisB);
    if (escape == 0) {
        return calm;
    }
    const float speed = (a.At(particle.RotateSpeedEscaping) + b.At(particle.RotateSpeedEscaping)) / 2;
    return Host::Slerp(calm, glm::angleAxis(time.DeltaTime * speed, particle.RotateAxisEscaping), escape);
}

Host::Color MainProcessJob::ColorAt(const Particle& particle, const glm::vec3& point) const {
    const auto shimmer = static_cast<float>(std::sin(particle.ColorOffset + time.Time * color.Interval));
    const Host::Color mixed = Host::Lerp(color.Top, color.Bottom, shimmer * 0.5f + 0.5f);
    return (mixed * (1 + color.VoiceLevel)).WithAlpha(AlphaAt(point));
}

/// Fades over the last tenth of the culling distance, and towards each face over a tenth of the box's height.
float MainProcessJob::AlphaAt(const glm::vec3& point) const {
    const float distance = glm::distance(point, culling.CameraPosition);
    float alpha = 1 - Saturate((distance - 0.9f * culling.Distance) / (0.1f * culling.Distance));
    const auto& [low, high] = space.WorldBounds;
    const float band = (high.y - low.y) * 0.1f;
    for (int axis = 0; axis < 3; ++axis) {
        if (band > 0 && high[axis] > low[axis]) {
            alpha = std::min(alpha, Saturate(std::min(point[axis] - low[axis], high[axis] - point[axis]) / band));
        }
    }
    return alpha;
}

void CullingJob::Run() const {
    std::size_t count = 0;
    for (const Particle& particle : particles) {
        if (particle.IsDrawable) {
            packedMatrices[count] = particle.Matrix;
            packedColors[count] = glm::vec4(particle.Color);
            ++count;
        }
    }
    *packedCount = count;
}

}  // namespace Fennic::ParticleJobs
