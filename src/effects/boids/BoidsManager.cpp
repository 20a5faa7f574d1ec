/*
 * Drives the schools through each frame and draws them together. Schools, feeds and selecters
 * register in shared lists that work without a manager. The two registered hooks start schools
 * before the update or after skinning. The late hook completes the running steps, draws, and then
 * starts the schools timed for that moment. Separately, the manager can override two material
 * properties, and puts back the values it found when it is disabled.
 */
#include "effects/boids/BoidsManager.h"

#include "effects/boids/BoidSchool.h"
#include "effects/instancing/UpdateLoops.h"
#include "host/frame/ProfileSample.h"
#include "host/picture/materials/Material.h"
#include "host/picture/meshes/Mesh.h"

namespace Fennic::Solvane::Boids {
namespace {

const int TimeOffsetId = Host::PropertyId("_TimeOffset");
const int FishTypeId = Host::PropertyId("_FishType");
const int OverrideIntensityPropId = Host::PropertyId("_OverrideIntensity");
const int OverrideColorPropId = Host::PropertyId("_OverrideColor");

}  // namespace

// The per-boid numbers that the batcher carries. `DrawSchools` fills them under the same ids.
BoidsManager::BoidsManager() : m_batcher({TimeOffsetId, FishTypeId}) {}

// ---- Registries ----

void BoidsManager::AddBoids(const Host::Ref<BoidSchool>& school) {
    m_boids.push_back(school);
    // A school may register before there is a manager. `OnEnabled` then passes the culling mode on
    // later.
    if (HasInstance()) {
        school->SetCullingMode(Instance()->m_IsNoCulling);
    }
}

void BoidsManager::RemoveBoids(const Host::Ref<BoidSchool>& school) {
    std::erase(m_boids, school);
}

void BoidsManager::AddFeeds(const Host::Ref<GlobalBoidsFeed>& feeds) {
    m_feeds.push_back(feeds);
}

void BoidsManager::RemoveFeeds(const Host::Ref<GlobalBoidsFeed>& feeds) {
    std::erase(m_feeds, feeds);
}

void BoidsManager::SetBoidSelecter(const Host::Ref<TownDreamBoidsSelecter>& selecter) {
    m_dreamBoidSelecters.push_back(selecter);
}

void BoidsManager::RemoveBoidSelecter(const Host::Ref<TownDreamBoidsSelecter>& selecter) {
    std::erase(m_dreamBoidSelecters, selecter);
}

void BoidsManager::RequestBoidSelectState(TownDreamBoidsSelecter::SelectType type) {
    if (!m_dreamBoidSelecters.empty()) {
        // The selecter registered last gets the request. When it is removed, the one before it
        // takes over.
        m_dreamBoidSelecters.back()->ChangeState(type);
    }
}

// ---- Its life ----

void BoidsManager::OnEnabled() {
    using enum BoidUpdateTiming;
    m_managers.emplace_back(this);
    for (const Host::Ref<BoidSchool>& school : m_boids) {
        school->SetCullingMode(Instance()->m_IsNoCulling);
    }
    // `m_found` survives disabling, so it tells that an override was in use. `OnDisabled` took it
    // off the material, and it is put back here.
    if (m_found) {
        WriteOverride();
    }
    m_scheduling.Add(BoidUpdateLoop::RegisterPreUpdate([] { ScheduleSchools(PreUpdate); }));
    m_scheduling.Add(BoidUpdateLoop::RegisterAfterSkinning([] { ScheduleSchools(UpdateAfterSkinning); }));
}

void BoidsManager::OnDisabled() {
    std::erase(m_managers, Host::Ref<BoidsManager>(this));
    // Ends the hooks that `OnEnabled` registered, so this manager starts no more steps.
    m_scheduling.Clear();
    if (m_found && m_Material) {
        Write(*m_found);  // the material may serve other scenes, and outlives this one
    }
}

void BoidsManager::OnFrame() {
    // Repeated each frame, so that changes to the intensity or colour reach the material while the
    // override is on.
    if (m_IsOverrideColor) {
        WriteOverride();
    }
}

void BoidsManager::SetIsOverrideColor(bool isOverride) {
    // Acts on the change from on to off. Switching on needs no write here, since the next
    // `OnFrame` does it.
    if (std::exchange(m_IsOverrideColor, isOverride) && !isOverride) {
        WriteOverride();  // what was set since the last frame
    }
}

void BoidsManager::WriteOverride() {
    if (!m_Material || !IsActiveAndEnabled()) {
        return;
    }
    // The material's own values must be read before the first write, or `OnDisabled` would restore
    // the override itself. Later calls keep that first reading.
    if (!m_found) {
        m_found = Override{m_Material->GetFloat(OverrideIntensityPropId), m_Material->GetColor(OverrideColorPropId)};
    }
    Write({m_OverrideIntensity, m_OverrideColor});
}

void BoidsManager::Write(const Override& look) const {
    if (m_Material->Has(OverrideIntensityPropId)) {
        m_Material->SetFloat(OverrideIntensityPropId, look.intensity);
    }
    if (m_Material->Has(OverrideColorPropId)) {
        m_Material->SetColor(OverrideColorPropId, look.color);
    }
}

void BoidsManager::OnLateFrame() {
    // Comes first because drawing reads the arrays that the packing job fills. It also runs when
    // drawing is off, so that results and sound positions stay current.
    CompleteSchools();
    if (IsDrawBoids) {
        DrawSchools();
    }
    // Comes last because new jobs overwrite the packed arrays that `DrawSchools` has just copied.
    ScheduleSchools(BoidUpdateTiming::UpdateAfterLateUpdate);
}

// ---- The passes of a frame ----

void BoidsManager::ScheduleSchools(BoidUpdateTiming timing) {
    const Host::ProfileSample sample("BoidsManager.WaitSchedule");
    for (const Host::Ref<BoidSchool>& school : m_boids) {
        if (school->UpdateTiming == timing) {
            school->Schedule();
        }
    }
}

void BoidsManager::CompleteSchools() {
    const Host::ProfileSample sample("BoidsManager.WaitComplete");
    for (const Host::Ref<BoidSchool>& school : m_boids) {
        school->Complete();
    }
}

void BoidsManager::DrawSchools() {
    const Host::ProfileSample sample("BoidsManager.WaitDraw");
    m_batcher.Begin(m_Mesh, m_Material);
    for (const Host::Ref<BoidSchool>& school : m_boids) {
        // `from` counts within the school's visible boids and `to` within the batch: 40, 5 and a
        // length of 10 copy boids 40 to 49 to places 5 to 14.
        m_batcher.Add(school->GetDrawableCount(), [&](std::size_t from, std::size_t to, std::size_t length) {
            school->RetrieveMatrixList(from, m_batcher.Places(), to, length);
            school->RetrieveTimeOffsetBuffer(from, m_batcher.Numbers(TimeOffsetId), to, length);
            // Colour and fish type are the same for a whole school, so they are filled in instead
            // of copied per boid.
            std::ranges::fill(m_batcher.Colors().subspan(to, length), glm::vec4(school->GetColor()));
            std::ranges::fill(m_batcher.Numbers(FishTypeId).subspan(to, length),
                              static_cast<float>(school->FishType()));
        });
    }
    // Follows the last school, so schools can share a batch instead of ending one each.
    m_batcher.Flush();
}

}  // namespace Fennic::Solvane::Boids
