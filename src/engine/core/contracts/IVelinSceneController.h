// The scenes of the story.
#pragma once

#include "host/objects/Ref.h"

#include <string>

namespace Fennic::Velin {

class IManagedScene {
public:
    virtual ~IManagedScene() = default;
    virtual const std::string& Name() const = 0;
};

class IVelinSceneController {
public:
    virtual ~IVelinSceneController() = default;

    /// The active one. Empty when it is none of the story's.
    virtual Host::Ref<IManagedScene> GetCurrentManagedScene() const = 0;
};

}  // namespace Fennic::Velin
