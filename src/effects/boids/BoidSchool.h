// One flock: a fixed number of fish or birds that keep apart, stay together, match their headings and react to feeds.
// It is simulated on worker threads, and drawn by the scene's `BoidsManager`:
//
//     { "$type": "BoidSchool", "m_Color": "#F0A050", "m_spawnRadius": 0.5, "m_param": { "Count": 200, ... },
//       "m_feeds": [ { "Target": "#leader", "Distance": 20, "Power": -2, "PowerPower": 1 } ] }
//
// Boid.h explains the parameters and Feed.h the feeds. All memory is allocated when the school is created.
#pragma once

#include "effects/boids/BoidsJob.h"
#include "host/base/Color.h"
#include "host/frame/PlayTime.h"
#include "host/frame/Task.h"
#include "host/jobs/Jobs.h"
#include "host/objects/Component.h"

#include <span>
#include <vector>

namespace FNSound {
class FNSSource;
}

namespace Fennic::Solvane::Boids {

class BoidSnapShot;

/// When in a frame the jobs of a school start. They always end in the manager's next late hook.
HOST_ENUM(BoidUpdateTiming,
          PreUpdate,              // early: the result is drawn in the same frame
          UpdateAfterLateUpdate,  // right after the manager has drawn: the result is drawn in the next frame
          UpdateAfterSkinning)    // after all late hooks: the result is drawn in the next frame

class BoidSchool final : public Host::Component {
    HOST_TYPE(BoidSchool, Host::Component, HOST_FIELD(AdditionalEnableMask), HOST_FIELD(AdditionalDisableMask),
              HOST_FIELD(UpdateTiming), HOST_FIELD(m_snapshot), HOST_FIELD(m_Color), HOST_FIELD(m_FishType),
              HOST_FIELD(m_enableMasks), HOST_FIELD(m_disableMasks), HOST_FIELD(m_param), HOST_FIELD(m_feeds),
              HOST_FIELD(m_spawnPosition), HOST_FIELD(m_spawnRadius), HOST_FIELD(m_fishScale),
              HOST_FIELD(DisableBoidSound), HOST_FIELD(SoundSource), HOST_FIELD(m_fishScaleRate),
              HOST_OPERATION(SetCullingMode))

public:
    /// The centre of a school that has no boids: far from everything.
    static constexpr glm::vec3 NoCenter{50000};

    /// The mean position of the boids in the last completed step.
    glm::vec3 Center() const { return m_center; }

    const Host::Color& GetColor() const { return m_Color; }
    int FishType() const { return m_FishType; }
    const Param& GetParam() const { return m_param; }

    /// Returns the transform at which the boids spawn: the authored spawn position, or the school's own without one.
    Host::Ref<Host::Transform> TargetTransform() const;

    /// Switches the view test off (true) or on, from the next step on.
    void SetCullingMode(bool isNoCulling) { m_param.NoCulling = isNoCulling; }

    /// Gives the school a copy of the template as its sound, unless it has one already or `DisableBoidSound` is set.
    void RequestAddBoidSound(const Host::Ref<Host::SceneObject>& soundTemplate);

    // ---- One step, as the manager drives it ----

    /// Starts the jobs of one step, after completing those that still run.
    void Schedule();

    /// Waits for the jobs, and moves the sound to the centre.
    void Complete();

    /// Completes the step without blocking, in the first frame in which the jobs are done.
    void WaitComplete();

    /// Returns the number of boids that were visible in the last completed step.
    std::size_t GetDrawableCount() const { return m_drawableCount; }

    /// Copy the transforms and the time offsets of the visible boids. Call them only between `Complete` and `Schedule`.
    void RetrieveMatrixList(std::size_t srcOffset, std::span<glm::mat4> dest, std::size_t destOffset,
                            std::size_t length) const;
    void RetrieveTimeOffsetBuffer(std::size_t srcOffset, std::span<float> dest, std::size_t destOffset,
                                  std::size_t length) const;

    FeedMask AdditionalEnableMask;   // added to `m_enableMasks`
    FeedMask AdditionalDisableMask;  // added to `m_disableMasks`
    BoidUpdateTiming UpdateTiming = BoidUpdateTiming::UpdateAfterSkinning;
    bool DisableBoidSound = false;              // makes `RequestAddBoidSound` do nothing
    Host::Ref<FNSound::FNSSource> SoundSource;  // its object follows the centre

private:
    /// One complete state of the flock.
    struct BoidBuffer {
        std::vector<glm::vec3> positions;
        std::vector<Boid> boids;
    };

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    void SpawnAtRandom();
    void SpawnFromSnapshot();
    void PrepareContext();
    void CollectFeeds();
    void FinishJobs();
    Host::Task<> CompleteWhenDoneAsync();

    Host::Ref<BoidSnapShot> m_snapshot;  // the start state; ignored unless it holds exactly `Count` boids
    Host::Color m_Color{1, 1, 1};
    int m_FishType = 0;                           // lets the shader vary the mesh
    FeedMask m_enableMasks{FeedMask::Layer_All};  // the school obeys global feeds that share a bit with this mask
    FeedMask m_disableMasks;                      // and that share none with this one
    Param m_param;
    std::vector<FeedSetting> m_feeds;  // a feed works only while its target is active
    Host::Ref<Host::Transform> m_spawnPosition;
    float m_spawnRadius = 0;  // half the edge of the cube in which boids spawn; also bounds their first velocity
    float m_fishScale = 1;
    float m_fishScaleRate = 1;  // multiplies the scale, for animations

    Host::PlayTime m_playTime;
    Host::Ref<Host::SceneObject> m_soundObject;
    glm::vec3 m_center = NoCenter;
    std::size_t m_drawableCount = 0;
    bool m_isScheduled = false;  // a step was started, and its results have not been taken yet
    Host::JobHandle m_handle;

    // These belong to the jobs from `Schedule` until they have finished.
    Context m_context;
    BoidBuffer m_previous;
    BoidBuffer m_current;
    std::vector<glm::mat4> m_matrices;
    std::vector<glm::mat4> m_packedMatrices;
    std::vector<float> m_packedTimeOffsets;
    std::size_t m_packedCount = 0;
};

}  // namespace Fennic::Solvane::Boids
