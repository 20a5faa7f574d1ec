// The scene controller's record of one loaded scene, with its descriptor and its background.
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

    /// The scene's descriptor and background. Each is empty until it has registered itself, and again once the scene is
    /// being unloaded.
    const Host::Ref<BaseSceneDescriptor>& Descriptor() const { return m_descriptor; }
    const Host::Ref<ObjBackground>& VelinBackground() const { return m_background; }

    /// Whether the scene stays loaded in every scene change.
    bool IsPermanent() const { return m_isPermanent; }

    /// Whether the scene stays loaded if the next multi-scene change names it again. Scenes with a descriptor are
    /// always reloaded.
    bool IsReuseable() const { return m_isReuseable; }

    /// Returns the descriptor's scene entity with this index or, if the scene has no descriptor, the background's prop.
    /// Empty if there is none.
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
