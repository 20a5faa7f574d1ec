// Uses each laser as a pointer: finds the object that it hits, and sends that object events when the pointer enters,
// leaves, presses, clicks or drags. Components receive them by interfaces such as `Host::PointerClickReceiver`.
//
// Owners can reserve a mode that decides what lasers can hit. The highest reserved mode wins:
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
    /// The layers that lasers can hit.
    std::uint32_t UiLayers() const { return m_uiLayers; }

    /// The layers on which they also hit colliders: normally, and while a menu is open.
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
    /// The number of lasers that can work at the same time.
    static constexpr int LAZER_MAX = 4;

    /// Returns the module that was created last.
    static const Host::Ref<LaserInputModule>& Instance() { return s_module; }

    /// Returns the camera that looks along the laser being processed. Panels need it as their event camera; it draws
    /// nothing. Empty if there is no module.
    static Host::Ref<Host::Camera> ModuleCamera();

    void AddLaser(const Host::Ref<LaserController>& l);

    /// Removes a laser. The object that it was pointing at gets the event for leaving, but no click.
    void RemoveLaser(const Host::Ref<LaserController>& l);

    /// Returns the lasers that point at this object, or at one below it.
    std::vector<Host::Ref<LaserController>> LasersOn(const Host::Ref<Host::SceneObject>& object) const;

    // ---- What lasers can hit ----

    void ReserveLayerMode(VRDefine::LaserLayerMode mode, const Host::Identity& source);
    void DisposeLayerMode(const Host::Identity& source);

    /// Returns the highest reserved mode, or `Default` if there is none.
    VRDefine::LaserLayerMode CurrentLayerMode() const {
        return static_cast<VRDefine::LaserLayerMode>(m_reserveLayerMode.CurrentPriority());
    }

    /// Replaces the layers of all modes.
    void ChangeDataLayerMask(const Host::Ref<DataLayerMaskLaser>& data);

    /// Sets the layers that lasers can hit, until the mode changes.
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
    void FindHit(LaserPointerEventData& data, float lead);

    static void Press(LaserPointerEventData& data);
    static void Release(LaserPointerEventData& data, bool mayClick);
    void Drag(LaserPointerEventData& data) const;

    static inline Host::Ref<LaserInputModule> s_module;

    float _dragThreshould = 0.2f;
    Host::Ref<DataLayerMaskLaser> m_dataLayerMasks;
    Host::Ref<Host::Camera> m_uiCamera;
    Host::Ref<Host::ColliderCaster> m_raycasterPhysic;
    std::vector<Pointer> m_pointers;  // in the order in which the lasers were added
    std::vector<Host::PointerHit> m_hits;
    ReservePriorityList m_reserveLayerMode{static_cast<int>(VRDefine::LaserLayerMode::MAX)};
};

}  // namespace Fennic::Platform
