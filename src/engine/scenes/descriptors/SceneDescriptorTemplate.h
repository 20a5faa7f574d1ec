// The plain descriptor: it starts its scene up, and has no overrides, sub-scenes or sound scene.
#pragma once

#include "engine/scenes/descriptors/BaseSceneDescriptor.h"

namespace Fennic::Velin {

class SceneDescriptorTemplate final : public BaseSceneDescriptor {
    HOST_TYPE(SceneDescriptorTemplate, BaseSceneDescriptor)

public:
    void ApplySceneOverrides() override {}
};

}  // namespace Fennic::Velin
