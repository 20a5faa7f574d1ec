// What the scene controller knows of one loaded scene: its descriptor and its background, once they have registered.
//
//     if (const auto scene = VelinManager::Scenes()->GetManagedScene("Harbour")) {
//         const auto boat = scene->GetSceneEntity(0);
//     }
#pragma once

#include "engine/core/contracts/IVelinSceneController.h"
#include "host/objects/Ref.h"
#include "host/objects/Scene.h"

#include <string>

namespace Fennic::Velin {

class BaseEntity;
class BaseSceneDescriptor;
class ObjBackground;

class ManagedScene final : public IManagedScene {
public:
    explicit ManagedScene(Host::Scene scene) : m_scene(std::move(scene)) {}

    const Host::Scene& Scene() const { return m_scene; }
    const std::string& Name() const override { return m_scene.Name(); }
    const std::string& ToString() const { return Name(); }

    /// Both are empty until they have registered, and again once the scene is being unloaded.
    const Host::Ref<BaseSceneDescriptor>& Descriptor() const { return m_descriptor; }
    const Host::Ref<ObjBackground>& VelinBackground() const { return m_background; }

    /// Whether every scene change leaves the scene loaded.
    bool IsPermanent() const { return m_isPermanent; }

    /// Whether the scene stays loaded when a multi-scene change wants it again. A scene with a descriptor never does.
    bool IsReuseable() const { return m_isReuseable; }

    /// The descriptor's scene entity with this index or, without a descriptor, the background's prop. Empty when there
    /// is none.
    Host::Ref<BaseEntity> GetSceneEntity(int index) const;

private:
    friend class VelinSceneController;

    Host::Ref<ISceneDescriptor> RegisteredDescriptor() const override;

    Host::Scene m_scene;
    Host::Ref<BaseSceneDescriptor> m_descriptor;
    Host::Ref<ObjBackground> m_background;
    bool m_isPermanent = false;
    bool m_isReuseable = true;
};

}  // namespace Fennic::Velin
