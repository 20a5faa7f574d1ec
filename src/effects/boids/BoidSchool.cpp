/*
 * Advances one flock on worker threads, using two copies of its state: the jobs read `m_previous`
 * and write `m_current`. `Schedule` takes the results of the step before, gathers the inputs into
 * `m_context`, and chains the measuring, moving and packing jobs. `FinishJobs` is where results
 * come back: it swaps the copies and publishes the centre and the visible count. The retrieve
 * methods then read the packed arrays, so drawing belongs between `Complete` and the next
 * `Schedule`.
 */
#include "effects/boids/BoidSchool.h"

#include "effects/boids/BoidSnapShot.h"
#include "effects/boids/BoidsManager.h"
#include "effects/boids/Leader.h"
#include "host/base/Log.h"
#include "host/base/Math.h"
#include "host/base/Random.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/objects/Clone.h"
#include "host/picture/Camera.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"
#include "platform/tracking/BaseTracker.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::Boids {
namespace {

using Platform::VRPlatformManager;

/// The player's head, or else the main camera. Null when there is neither.
const Host::Transform* Viewer() {
    if (VRPlatformManager::HasInstance()) {
        return VRPlatformManager::Instance()->HeadObject()->Place();
    }
    const auto camera = Host::Camera::Main();
    return camera ? camera->Place() : nullptr;
}

float TargetFrameRate() {
    const auto platform = VRPlatformManager::Platform();
    return platform ? platform->TargetFPS() : 72;
}

// The three axes are independent, so a corner lies farther out than `radius`: with 0.5 it is about
// 0.87 from the middle.
glm::vec3 RandomInCube(float radius) {
    return {Host::Random::Float(-radius, radius), Host::Random::Float(-radius, radius),
            Host::Random::Float(-radius, radius)};
}

}  // namespace

Host::Ref<Host::Transform> BoidSchool::TargetTransform() const {
    return m_spawnPosition ? m_spawnPosition : Host::Ref<Host::Transform>(Place());
}

void BoidSchool::RequestAddBoidSound(const Host::Ref<Host::SceneObject>& soundTemplate) {
    if (DisableBoidSound || m_soundObject || !soundTemplate) {
        Host::Log::Info("aaaaaa1:mouaru");
        return;
    }
    m_soundObject = Host::Clone(soundTemplate, Place());
    SoundSource = m_soundObject->GetBelow<FNSound::FNSSource>(Host::Inactive::Include);
}

// ---- Its life ----

void BoidSchool::OnCreated() {
    // Without boids `m_previous` stays empty, so `Schedule` starts nothing and the centre remains
    // `NoCenter`.
    if (m_param.Count < 1) {
        return;
    }
    if (m_snapshot && std::ssize(m_snapshot->DataList) == m_param.Count) {
        SpawnFromSnapshot();
    } else {
        SpawnAtRandom();
    }
    // The jobs write into these arrays by index and don't grow them, so they get their full length
    // here. The packed ones must hold the whole flock, for the case that every boid is visible.
    const std::size_t count = m_previous.boids.size();
    m_current = m_previous;
    m_matrices.resize(count);
    m_packedMatrices.resize(count);
    m_packedTimeOffsets.resize(count);
    m_context.Grid = NeighbourGrid(count);
    m_center = glm::vec3(0);
}

void BoidSchool::OnEnabled() {
    BoidsManager::AddBoids(this);
    // An authored source counts as the school's sound too: `Complete` moves its object, and
    // `RequestAddBoidSound` then refuses to add a second one.
    if (SoundSource) {
        m_soundObject = SoundSource->Self();
    }
}

void BoidSchool::OnDisabled() {
    BoidsManager::RemoveBoids(this);
    // The manager no longer completes this school once it is removed, so the school must collect a
    // running step itself.
    WaitComplete();
}

void BoidSchool::OnDestroyed() {
    // Must come first: running jobs hold spans into the buffers that the next line empties. It
    // also sets the centre and the count, which are reset below.
    FinishJobs();
    m_previous = {};  // which makes a late `Schedule` do nothing
    m_center = NoCenter;
    m_drawableCount = 0;
}

void BoidSchool::SpawnAtRandom() {
    const glm::vec3 centre = TargetTransform()->Position();
    for (int i = 0; i < m_param.Count; ++i) {
        const glm::vec3 offset = RandomInCube(m_spawnRadius);
        const glm::vec3 velocity = RandomInCube(m_spawnRadius);
        const float stamina = Host::Random::Float(0, 360);
        const float longStamina = Host::Random::Float(0, 360);
        m_previous.positions.push_back(centre + offset);
        // Looking along `-offset` turns the boid towards the spawn centre. Its first velocity is
        // drawn separately and may point elsewhere.
        m_previous.boids.emplace_back(Host::LookRotation(-offset), velocity, stamina, longStamina,
                                      Host::Random::Float(0, 1), m_param);
    }
}

void BoidSchool::SpawnFromSnapshot() {
    if (m_snapshot->UseColor) {
        m_Color = m_snapshot->Color;
    }
    for (const BoidSnapShot::Data& data : m_snapshot->DataList) {
        m_previous.positions.push_back(data.Position);
        m_previous.boids.emplace_back(data.Rotation, data.Velocity, data.Stamina, data.LongStamina,
                                      Host::Random::Float(0, 1), m_param);
    }
    // Feeds and saved times are paired by index, so different lengths leave the leaders as they
    // are.
    if (m_feeds.size() != m_snapshot->FeedDataList.size()) {
        return;
    }
    for (std::size_t i = 0; i < m_feeds.size(); ++i) {
        if (const auto leader = m_feeds[i].Target ? m_feeds[i].Target->Get<Leader>() : nullptr) {
            leader->CurrentTime = m_snapshot->FeedDataList[i].CurrentTime;
        }
    }
}

// ---- One step ----

void BoidSchool::Schedule() {
    using namespace BoidsJob;
    // Has to precede everything else here: `PrepareContext` overwrites data that running jobs
    // read, and the swap decides which buffer the new spans call previous.
    FinishJobs();
    // `InitializeJob` divides by the number of boids, so an empty flock must not reach it.
    if (m_previous.boids.empty()) {
        return;
    }
    PrepareContext();
    const InitializeJob measure{m_previous.positions, m_previous.boids, &m_context};
    const MainProcessJob move{m_previous.positions, m_previous.boids, m_current.positions,
                              m_current.boids,      m_matrices,       &m_context};
    // Packing reads `m_current`, because the move job has just written the `Drawable` flags there.
    const CullingJob pack{m_current.boids, m_matrices, m_packedMatrices, m_packedTimeOffsets, &m_packedCount};

    const auto measured = Host::Jobs::Run(measure);
    const auto moved = Host::Jobs::ForEach(m_previous.boids.size(), MainProcessJob::BatchSize, move, measured);
    m_handle = Host::Jobs::Run(pack, moved);
    m_isScheduled = true;
}

void BoidSchool::PrepareContext() {
    // The jobs work on this copy, so a call such as `SetCullingMode` during a step takes effect in
    // the next one.
    m_context.Param = m_param;
    m_context.Culling = {
        .Distance = m_param.CullingDistance, .Degree = m_param.CullingDegree, .IsNoCulling = m_param.NoCulling};
    if (const Host::Transform* const viewer = Viewer()) {
        m_context.Culling.CameraPosition = viewer->Position();
        m_context.Culling.CameraForward = viewer->Forward();
    }
    m_context.DeltaTime = m_playTime.FrameTime();
    // Pushes are scaled by this to keep steering independent of the frame rate: at a target of 72,
    // a frame of 1/36 s gives 2.
    m_context.TimeRate = m_context.DeltaTime * TargetFrameRate();
    m_context.Scale = m_fishScale * m_fishScaleRate;
    // Alternates the steering half: frame 10 gives 0 for the even boids, frame 11 gives 1 for the
    // odd ones.
    m_context.NearStart = static_cast<std::size_t>(Host::Clock::FrameCount() % 2);
    CollectFeeds();
}

void BoidSchool::CollectFeeds() {
    const std::uint32_t enable = m_enableMasks | AdditionalEnableMask;
    const std::uint32_t disable = m_disableMasks | AdditionalDisableMask;
    m_context.FeedList.clear();
    for (const FeedSetting& setting : m_feeds) {
        if (!(disable & FeedMask::Category_Self) && setting.Target && setting.Target->IsActiveInHierarchy()) {
            m_context.FeedList.push_back(setting.CreateFeed(*Place()));
        }
    }
    for (const Host::Ref<GlobalBoidsFeed>& global : BoidsManager::Feeds()) {
        // A disabling bit beats an enabling one: a global feed that shares a bit with both masks
        // is left out.
        if (!(disable & FeedMask::Category_Global) && (global->Masks & enable) && !(global->Masks & disable)) {
            for (const FeedSetting& setting : global->Feeds) {
                // Global feeds are placed relative to their own object, whereas the school's feeds
                // above use the school's transform.
                m_context.FeedList.push_back(setting.CreateFeed(*global->Place()));
            }
        }
    }
}

void BoidSchool::FinishJobs() {
    // The flag lets the results be taken once per step. A second swap would bring the old state
    // back.
    if (std::exchange(m_isScheduled, false)) {
        m_handle.Complete();
        std::swap(m_previous, m_current);
        m_center = m_context.Center;
        // A separate copy, since the packing job may write `m_packedCount` while others ask for
        // the drawable count.
        m_drawableCount = m_packedCount;
    }
}

void BoidSchool::Complete() {
    FinishJobs();
    if (m_soundObject) {
        m_soundObject->Place()->SetPosition(m_center);
    }
}

void BoidSchool::WaitComplete() {
    CompleteWhenDoneAsync().Forget();
}

Host::Task<> BoidSchool::CompleteWhenDoneAsync() {
    // Checking once per frame means that `Complete` finds the jobs done and doesn't block. If the
    // manager has taken the results meanwhile, `FinishJobs` does nothing.
    while (!m_handle.IsDone()) {
        co_await Host::NextFrame(Lifetime());
    }
    Complete();
}

void BoidSchool::RetrieveMatrixList(std::size_t srcOffset, std::span<glm::mat4> dest, std::size_t destOffset,
                                    std::size_t length) const {
    // Offsets count visible boids, not flock indices. Entries from `GetDrawableCount` on are
    // leftovers of earlier steps.
    CopyRange<glm::mat4>(m_packedMatrices, srcOffset, dest, destOffset, length);
}

void BoidSchool::RetrieveTimeOffsetBuffer(std::size_t srcOffset, std::span<float> dest, std::size_t destOffset,
                                          std::size_t length) const {
    // Entry i belongs to the same boid as entry i of the matrix list, so both must be read with
    // the same range.
    CopyRange<float>(m_packedTimeOffsets, srcOffset, dest, destOffset, length);
}

}  // namespace Fennic::Solvane::Boids
