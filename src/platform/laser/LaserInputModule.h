// Makes a pointer of each laser: finds what it hits, and tells those objects that it comes and goes, presses, clicks
// and drags. Any component can listen; see `Host::PointerClickReceiver` and its like.
//
// Owners choose what lasers may hit. The highest mode that anybody reserves wins:
//
//     LaserInputModule::Instance()->ReserveLayerMode(VRDefine::LaserLayerMode::IgnoreObject, this);
//     LaserInputModule::Instance()->DisposeLayerMode(this);
#pragma once

#include "foundation/core/ReservePriorityList.h"
#include "host/objects/Layers.h"
#include "host/pointer/PointerModule.h"
#include "host/pointer/PointerRecord.h"
#include "platform/VRDefine.h"

#include <memory>
#include <vector>

namespace Host {
class Camera;
class ColliderCaster;
}  // namespace Host

namespace Fennic::Platform {

class LaserController;
class LaserPointerEventData;

class DataLayerMaskLaser final : public Host::Object {
    HOST_TYPE(DataLayerMaskLaser, Host::Object, HOST_FIELD(m_uiLayers), HOST_FIELD(m_physicsLayers),
              HOST_FIELD(m_physicsInMenuLayers), HOST_FIELD(m_debugLayers))

public:
    /// What lasers can hit at all.
    std::uint32_t UiLayers() const { return m_uiLayers; }

    /// Of these, where they hit colliders: usually, and while a menu is open.
    std::uint32_t PhysicsLayers() const { return m_physicsLayers; }
    std::uint32_t PhysicsInMenuLayers() const { return m_physicsInMenuLayers; }

    std::uint32_t DebugLayers() const { return m_debugLayers; }

private:
    Host::LayerMask m_uiLayers;
    Host::LayerMask m_physicsLayers;
    Host::LayerMask m_physicsInMenuLayers;
    Host::LayerMask m_debugLayers;
};

class LaserInputModule final : public Host::PointerModule {
    HOST_TYPE(LaserInputModule, Host::PointerModule, HOST_FIELD(_dragThreshould), HOST_FIELD(m_dataLayerMasks))

public:
    /// So many lasers work at a time.
    static constexpr int LAZER_MAX = 4;

    /// The one that was created last.
    static const Host::Ref<LaserInputModule>& Instance() { return s_module; }

    /// The camera that looks along the laser at hand, for canvases. It draws nothing. Empty without a module.
    static Host::Ref<Host::Camera> ModuleCamera();

    void AddLaser(const Host::Ref<LaserController>& l);

    /// Its pointer leaves what it was on, without a click.
    void RemoveLaser(const Host::Ref<LaserController>& l);

    // ---- What lasers may hit ----

    void ReserveLayerMode(VRDefine::LaserLayerMode mode, const Host::Identity& source);
    void DisposeLayerMode(const Host::Identity& source);

    /// The highest mode that is reserved, or `Default` when none is.
    VRDefine::LaserLayerMode CurrentLayerMode() const {
        return static_cast<VRDefine::LaserLayerMode>(m_reserveLayerMode.CurrentPriority());
    }

    /// Other layers for all modes, from now on.
    void ChangeDataLayerMask(const Host::Ref<DataLayerMaskLaser>& data);

    /// Until the mode changes.
    void SetUICameraMask(std::uint32_t mask);

    void Process() override;

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    struct Pointer {
        Host::Ref<LaserController> laser;
        std::shared_ptr<LaserPointerEventData> data;
    };

    void MakeCamera();
    void ApplyLayerMode(VRDefine::LaserLayerMode mode);
    void Process(LaserController& laser, LaserPointerEventData& data);
    void Cast(const LaserController& laser, LaserPointerEventData& data);
    void FindHit(LaserPointerEventData& data);

    static void Press(LaserPointerEventData& data);
    static void Release(LaserPointerEventData& data, bool mayClick);
    void Drag(LaserPointerEventData& data) const;

    static inline Host::Ref<LaserInputModule> s_module;

    float _dragThreshould = 0.2f;
    Host::Ref<DataLayerMaskLaser> m_dataLayerMasks;
    Host::Ref<Host::Camera> m_uiCamera;
    Host::Ref<Host::ColliderCaster> m_raycasterPhysic;
    std::vector<Pointer> m_pointers;  // in the order in which the lasers came
    std::vector<Host::PointerHit> m_hits;
    ReservePriorityList m_reserveLayerMode{static_cast<int>(VRDefine::LaserLayerMode::MAX)};
};

}  // namespace Fennic::Platform
