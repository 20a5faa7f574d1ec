/*
 * Keeps particles in the object's own space and moves them in worker jobs. `Setup` spawns them and
 * sizes the draw lists, `Schedule` starts a step that moves and then culls them, and `Complete`
 * waits for it, after which the retrieve methods copy the results out. The jobs work on this
 * object's own arrays, so nothing may touch these until the handle is complete.
 */
#include "effects/particles/ParticleEmittor.h"

#include "host/base/Math.h"
#include "host/base/Random.h"
#include "host/frame/Clock.h"
#include "host/objects/SceneObject.h"
#include "host/picture/Camera.h"
#include "host/picture/visuals/MeshVisual.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic {

using namespace ParticleJobs;

ParticleEmittor::~ParticleEmittor() {
    // The jobs hold a pointer to `m_DrawCount` and use the lists, so they must be over before the
    // members are destroyed.
    m_Handle.Finish();
}

void ParticleEmittor::Setup(const Host::Ref<Host::Camera>& camera) {
    // A step under way still uses the arrays that are cleared and resized below.
    m_Handle.Complete();
    m_Camera = camera;
    // Positions that are already there are kept. If the mesh yields none either, the emittor has
    // no particles.
    if (m_Positions.empty()) {
        CalculatePositions();
    }
    const SpaceContext space = CurrentSpace();
    m_Particles.clear();
    for (const glm::vec3& position : m_Positions) {
        m_Particles.push_back(Spawn(position, space));
    }
    // Leaves room for each particle, for the case that none is culled.
    m_DrawMatrixList.resize(m_Particles.size());
    m_DrawColorList.resize(m_Particles.size());
    m_DrawCount = 0;
}

Particle ParticleEmittor::Spawn(const glm::vec3& position, const SpaceContext& space) const {
    using Host::Random;
    glm::vec3 point = space.ToWorld(position);
    // The position decides only x and z, while the height is drawn anew, so the particles fill the
    // bounds from the start. With bounds from 1 to 5, a random 0.25 gives a height of 2.
    point.y = Host::Lerp(space.WorldBounds.low.y, space.WorldBounds.high.y, Random::Float(0, 1));
    // Runs from -0.5 to 0.5, so that it can shift a value either way.
    const auto factor = [] { return Random::Float(0, 1) - 0.5f; };
    return {.Position = space.ToLocal(point),
            .Scale = glm::vec3(m_Scale * Random::Float(m_ScaleRangeMin, m_ScaleRangeMax)),
            .Velocity = m_Velocity * Random::Float(m_VelocityScaleMin, m_VelocityScaleMax),
            .ColorOffset = Random::Float(-1, 1),
            .BillBoard = m_rotateMode == RotateMode::BillBoard,
            .RotateAxisA = Random::Direction(),
            .RotateAxisB = Random::Direction(),
            .RotateAxisEscaping = Random::Direction(),
            .RotateSpeedA = factor(),
            .RotateSpeedB = factor(),
            .RotateSpeedEscaping = factor(),
            .PeriodX = factor(),
            .AmplitudeX = factor(),
            .PeriodZ = factor(),
            .AmplitudeZ = factor(),
            .TimeX = Random::Float(0, 1),
            .TimeZ = Random::Float(0, 1)};
}

void ParticleEmittor::CalculatePositions() {
    // Each vertex becomes a start position, so the mesh's vertex count sets the number of
    // particles.
    if (const auto visual = Self()->Get<Host::MeshVisual>(); visual && visual->GetMesh()) {
        m_Positions = visual->GetMesh()->Vertices();
    }
}

// Takes effect with the next `Schedule`, which hands the colours to its job.
void ParticleEmittor::SetColor(const Host::Color& top, const Host::Color& bottom) {
    m_ColorTop = top;
    m_ColorBottom = bottom;
}

// ---- One step ----

void ParticleEmittor::Schedule(float cullingDegree, float cullingDistance, bool isNoCulling, float voiceLevel) {
    if (!m_Camera || !IsEnabled()) {
        return;
    }
    // The step before must be over, since the obstacle list is refilled next and the same
    // particles go to a new job.
    m_Handle.Complete();
    CollectObstacles();
    const Host::Transform& eye = *m_Camera->Place();
    const MainProcessJob move{
        .particles = m_Particles,
        .obstacles = m_ObstacleList,
        .space = CurrentSpace(),
        .time = {Host::Clock::Time(), m_playTime.FrameTime()},
        .culling = {eye.Position(), eye.Forward(), cullingDistance, cullingDegree, isNoCulling},
        .color = {m_ColorTop, m_ColorBottom, m_ColorGradientInterval, voiceLevel},
        .obstacle = {m_ObstacleRadius, m_EscapePower, m_EscapeTime, m_EscapeMid, m_EscapePointOffset},
        .style = CurrentStyle(),
        .billBoardRotation = Host::LookRotation(eye.Forward())};
    const auto moved = Host::Jobs::ForEach(m_Particles.size(), MainProcessJob::BatchSize, move);
    // Passing `moved` makes the culling wait for all moves, as both jobs use the same particles.
    // The handle of this last job therefore stands for the whole step.
    m_Handle = Host::Jobs::Run(CullingJob{m_Particles, m_DrawMatrixList, m_DrawColorList, &m_DrawCount}, moved);
    m_IsFirst = false;
}

void ParticleEmittor::CollectObstacles() {
    // Cleared in any case, so without a rig the particles have no obstacles left over from an
    // earlier step.
    m_ObstacleList.clear();
    if (const auto& rig = Platform::VRPlatformManager::Instance()) {
        m_ObstacleList.push_back(rig->LeftHandObject()->Place()->Position());
        m_ObstacleList.push_back(rig->RightHandObject()->Place()->Position());
    }
}

SpaceContext ParticleEmittor::CurrentSpace() const {
    const auto [position, rotation] = Place()->GetPose();
    const glm::vec3 scale = Place()->WorldScale();
    // An axis with a scale of 0 has no finite inverse, so it gets 0: a scale of (2, 0, 4) becomes
    // (0.5, 0, 0.25).
    const glm::vec3 inverseScale = glm::mix(1.0f / scale, glm::vec3(0), glm::equal(scale, glm::vec3(0)));
    const glm::quat back = glm::inverse(rotation);
    // The inverse has to undo the move and the rotation first and the scale last. `PlaceOf` scales
    // first, so it takes two of them, multiplied. The bounds take the absolute size, as a mirrored
    // object has a negative scale.
    return {.TRS = PlaceOf(position, rotation, scale),
            .InverseTRS = PlaceOf({}, Host::NoRotation, inverseScale) * PlaceOf(back * -position, back, glm::vec3(1)),
            .WorldBounds = Host::Bounds::Around(position + m_Bounds.m_centre, glm::abs(m_Bounds.m_size * scale))};
}

StyleContext ParticleEmittor::CurrentStyle() const {
    // The pairs hold a base value and then its range.
    return {.RotateSpeedA = {m_baseRotateSpeedA, m_rotateSpeedRangeA},
            .RotateSpeedB = {m_baseRotateSpeedB, m_rotateSpeedRangeB},
            .UseWave = m_UseWave,
            .WavePeriodX = {m_WavePeriodX, m_WavePeriodXRange},
            .WaveAmplitudeX = {m_WaveAmplitudeX, m_WaveAmplitudeXRange},
            .WavePeriodZ = {m_WavePeriodZ, m_WavePeriodZRange},
            .WaveAmplitudeZ = {m_WaveAmplitudeZ, m_WaveAmplitudeZRange}};
}

bool ParticleEmittor::Complete() {
    m_Handle.Complete();
    // False until a first step was scheduled, when the lists hold no result yet, and while the
    // component is disabled.
    return !m_IsFirst && IsEnabled();
}

// Does not wait for the jobs, so `Complete` has to be called after the latest `Schedule` and
// before this.
void ParticleEmittor::RetrieveMatrixList(std::size_t srcOffset, std::span<glm::mat4> dest, std::size_t destOffset,
                                         std::size_t length) const {
    CopyRange<glm::mat4>(m_DrawMatrixList, srcOffset, dest, destOffset, length);
}

// Needs `Complete` first, like the matrices. A range that does not fit throws before anything is
// copied.
void ParticleEmittor::RetrieveColorList(std::size_t srcOffset, std::span<glm::vec4> dest, std::size_t destOffset,
                                        std::size_t length) const {
    CopyRange<glm::vec4>(m_DrawColorList, srcOffset, dest, destOffset, length);
}

}  // namespace Fennic
