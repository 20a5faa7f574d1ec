// Carries the snapping and placement values of an `ADVGrabbableProp`, whose header shows their use. A thing that the
// player may pick up at any time takes an `EntityAddonPickup` instead.
#pragma once

#include "engine/entities/BaseEntityProp.h"
#include "engine/entities/addons/BaseEntityAddon.h"

#include <vector>

namespace Fennic::Velin {

class EntityAddonGrabbableParam final : public BaseEntityAddon {
    HOST_TYPE(EntityAddonGrabbableParam, BaseEntityAddon, HOST_FIELD(ShouldSnapping), HOST_FIELD(Radius),
              HOST_FIELD(Index), HOST_FIELD(GrabbleProps), HOST_FIELD(TargetProp), HOST_FIELD(TargetPropIndex),
              HOST_FIELD(TargetPrevPos), HOST_FIELD(TargetPrevRot), HOST_FIELD(SnapPos), HOST_FIELD(SnapRot),
              HOST_FIELD(IsPlacable))

public:
    using Prop = Host::Ref<BaseEntityProp>;

    /// Sets all values at once.
    void SetValue(bool shouldSnapping, float radius, int index, std::vector<Prop> grabbableProps, Prop targetProp,
                  int targetPropIndex, const glm::vec3& snapPos, const glm::quat& snapRot,
                  const glm::vec3& targetPrevPos, const glm::quat& targetPrevRot, bool isPlacable) {
        ShouldSnapping = shouldSnapping;
        Radius = radius;
        Index = index;
        GrabbleProps = std::move(grabbableProps);
        TargetProp = std::move(targetProp);
        TargetPropIndex = targetPropIndex;
        SnapPos = snapPos;
        SnapRot = snapRot;
        TargetPrevPos = targetPrevPos;
        TargetPrevRot = targetPrevRot;
        IsPlacable = isPlacable;
    }

    bool ShouldSnapping = false;     // the thing fades over to the snap pose, instead of being taken where it is
    float Radius = 0;                // of the sphere that a hand has to touch, in metres
    int Index = 0;                   // the result index of the general interaction
    std::vector<Prop> GrabbleProps;  // the things and places that belong together
    Prop TargetProp;                 // what the player sees: the thing that moves, or the place
    int TargetPropIndex = 0;         // for a place: the global prop on which the thing is put; -1 for `TargetProp`
    glm::vec3 TargetPrevPos{0};      // the world pose to which a released thing returns
    glm::quat TargetPrevRot{0, 0, 0, 0};
    glm::vec3 SnapPos{0};  // the thing's local pose in the hand, or on the place
    glm::quat SnapRot{0, 0, 0, 0};
    bool IsPlacable = false;  // true for a place, false for a thing to take

private:
    void OnAwake() override {}
    void OnEntityReset() override {}
    void OnEntityDestroyed() override {}
};

}  // namespace Fennic::Velin
