// Drives and draws all enabled schools, with one mesh and one material. A scene with flocks needs exactly one:
//
//     { "$type": "BoidsManager", "m_Mesh": "Street/Fish", "m_Material": "Street/FishSkin" }
//
// The material's shader gets "_BaseColor", "_TimeOffset" and "_FishType" for each boid; the stock look "Fish" uses them
// all. Schools, global feeds and the selecter register here whether a manager exists or not.
#pragma once

#include "effects/boids/TownDreamBoidsSelecter.h"
#include "effects/instancing/InstanceBatcher.h"
#include "host/base/Color.h"
#include "host/frame/RunSlot.h"
#include "host/objects/Component.h"

#include <optional>
#include <vector>

namespace Fennic::Solvane::Boids {

class BoidSchool;
class GlobalBoidsFeed;
enum class BoidUpdateTiming;

class BoidsManager final : public Host::Component {
    HOST_TYPE(BoidsManager, Host::Component, HOST_FIELD(IsDrawBoids), HOST_FIELD(m_Mesh), HOST_FIELD(m_Material),
              HOST_FIELD(m_IsNoCulling), HOST_FIELD(m_IsOverrideColor), HOST_FIELD(m_OverrideIntensity),
              HOST_FIELD(m_OverrideColor))

public:
    BoidsManager();

    /// The manager that was enabled first, of those that are enabled.
    static Host::Ref<BoidsManager> Instance() { return HasInstance() ? m_managers.front() : nullptr; }
    static bool HasInstance() { return !m_managers.empty(); }

    // ---- Registries, in the order of enabling ----

    /// A manager sets the culling mode of all schools, also of those that register later.
    static void AddBoids(const Host::Ref<BoidSchool>& school);
    static void RemoveBoids(const Host::Ref<BoidSchool>& school);

    static void AddFeeds(const Host::Ref<GlobalBoidsFeed>& feeds);
    static void RemoveFeeds(const Host::Ref<GlobalBoidsFeed>& feeds);
    static const std::vector<Host::Ref<GlobalBoidsFeed>>& Feeds() { return m_feeds; }

    /// `RequestBoidSelectState` uses the selecter that has registered last.
    static void SetBoidSelecter(const Host::Ref<TownDreamBoidsSelecter>& selecter);
    static void RemoveBoidSelecter(const Host::Ref<TownDreamBoidsSelecter>& selecter);

    /// Shows a flock set of the registered selecter. Without one it does nothing.
    static void RequestBoidSelectState(TownDreamBoidsSelecter::SelectType type);

    // ---- One colour for all boids ----

    /// Whether the override's colour and intensity are written to the material in every frame. When this is switched
    /// off, the material keeps the last ones. It gets its own back when the manager is destroyed.
    bool IsOverrideColor() const { return m_IsOverrideColor; }
    void SetIsOverrideColor(bool isOverride);

    const Host::Color& OverrideColor() const { return m_OverrideColor; }
    void SetOverrideColor(const Host::Color& color) { m_OverrideColor = color; }

    /// How strongly the colour covers the schools' own, from 0 to 1.
    float OverrideIntensity() const { return m_OverrideIntensity; }
    void SetOverrideIntensity(float intensity) { m_OverrideIntensity = intensity; }

    /// For whoever changes the override over time.
    Host::RunSlot& ColorChanging() { return m_colorChanging; }

    bool IsDrawBoids = true;  // when false, the schools are simulated but not drawn

private:
    void OnCreated() override { m_IsNoCulling = false; }
    void OnEnabled() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisabled() override;

    struct Override {
        float intensity;
        Host::Color color;
    };
    void Write(const Override& look) const;
    void WriteOverride();

    static void ScheduleSchools(BoidUpdateTiming timing);
    static void CompleteSchools();
    void DrawSchools();

    static inline std::vector<Host::Ref<BoidsManager>> m_managers;
    static inline std::vector<Host::Ref<BoidSchool>> m_boids;
    static inline std::vector<Host::Ref<GlobalBoidsFeed>> m_feeds;
    static inline std::vector<Host::Ref<TownDreamBoidsSelecter>> m_dreamBoidSelecters;

    Host::Ref<Host::Mesh> m_Mesh;  // the mesh of one boid, which faces along z
    Host::Ref<Host::Material> m_Material;
    bool m_IsNoCulling = false;  // cleared when the manager is created
    bool m_IsOverrideColor = false;
    float m_OverrideIntensity = 0;
    Host::Color m_OverrideColor;

    Host::RunSlot m_colorChanging;
    std::optional<Override> m_found;  // the material's own values, from before the first override

    InstanceBatcher m_batcher;
    Host::SubscriptionGroup m_scheduling;
};

}  // namespace Fennic::Solvane::Boids
