// The templates from which the engine creates objects of its own. They are set on the hub's component.
#pragma once

#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

namespace Host {
class SceneObject;
}

namespace Fennic::Velin {

struct VelinPrefabs {
    HOST_TYPE(VelinPrefabs, void, HOST_FIELD(Player), HOST_FIELD(Emotion), HOST_FIELD(SpeakerFollower),
              HOST_FIELD(ExamineReticle), HOST_FIELD(ExamineBox))

    Host::Ref<Host::SceneObject> Player;
    Host::Ref<Host::SceneObject> Emotion;
    Host::Ref<Host::SceneObject> SpeakerFollower;
    Host::Ref<Host::SceneObject> ExamineReticle;
    Host::Ref<Host::SceneObject> ExamineBox;
};

}  // namespace Fennic::Velin
