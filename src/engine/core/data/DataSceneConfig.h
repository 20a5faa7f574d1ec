// The scenes that the engine itself has to know.
#pragma once

#include "foundation/core/SceneObject.h"
#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <string>
#include <vector>

namespace Fennic::Velin {

class DataSceneConfig : public Host::Object {
    HOST_TYPE(DataSceneConfig, Host::Object, HOST_FIELD(BlankScene), HOST_FIELD(BuiltInScenes),
              HOST_FIELD(SceneNameTitle))

public:
    SceneObject BlankScene;
    std::vector<SceneObject> BuiltInScenes;  // those that come with the program, not with the story
    std::string SceneNameTitle;
};

}  // namespace Fennic::Velin
