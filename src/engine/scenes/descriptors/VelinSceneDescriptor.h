// A descriptor for any kind of scene, which `m_mode` selects. The default is an event scene.
//
//     {"$type": "VelinSceneDescriptor", "m_mode": "Background", "m_isOverrideCameraFar": true, "m_cameraFar": 300}
//
// Unlike `SceneDescriptorEvent`, it loads the sub-scenes of an event scene in parallel, and all of them become active.
// It registers the scene's preloads, but does not request them.
#pragma once

#include "engine/scenes/descriptors/BaseEventSceneDescriptor.h"
#include "foundation/data/ColorDefine.h"

namespace Fennic::Velin {

class VelinSceneDescriptor final : public BaseEventSceneDescriptor {
    HOST_TYPE(VelinSceneDescriptor, BaseEventSceneDescriptor, HOST_FIELD(m_mode),
              HOST_FIELD(m_isOverrideCameraClearColor), HOST_FIELD(m_cameraClearColor),
              HOST_FIELD(m_isOverrideCameraNear), HOST_FIELD(m_cameraNear), HOST_FIELD(m_isOverrideCameraFar),
              HOST_FIELD(m_cameraFar))

public:
    /// A `Background` changes to its sound scene when it becomes active. An `EventSceneAdditional` has no steps of its
    /// own.
    HOST_INNER_ENUM(DescriptorModeType, EventScene, Background, EventSceneAdditional)

    DescriptorModeType Mode() const { return m_mode; }

    void ApplySceneOverrides() override;

protected:
    BusyPriorityType WaitBusyPriorityBeforeComplete() const override;
    Host::Task<> InternalInitializeSceneEarlyAsync(SceneLoadOption loadOption, Token token) override;
    Host::Task<> InternalInitializeSceneAsync(SceneLoadOption loadOption, Token token) override;
    void InternalOnSceneDescriptorActivated() override;

private:
    bool IsEventScene() const { return m_mode == DescriptorModeType::EventScene; }
    std::vector<Host::Task<>> StartSceneLoads(SceneLoadOption loadOption) const;

    DescriptorModeType m_mode = DescriptorModeType::EventScene;
    bool m_isOverrideCameraClearColor = false;
    Host::Color m_cameraClearColor = ColorDefine::Black;
    bool m_isOverrideCameraNear = false;
    float m_cameraNear = 0.01f;  // metres
    bool m_isOverrideCameraFar = false;
    float m_cameraFar = 2000;  // metres
};

}  // namespace Fennic::Velin
