// Carries the snapping and placement values of a grabbable prop. Code sets them; none is authored.
//
// Deprecated. Use 'EntityAddonPickup' instead.
#pragma once

#include "engine/entities/addons/BaseEntityAddon.h"

#include <vector>

namespace Fennic::Velin {

class BaseEntityProp;

class EntityAddonGrabbableParam final : public BaseEntityAddon {
    HOST_TYPE(EntityAddonGrabbableParam, BaseEntityAddon)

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

    bool ShouldSnapping = false;
    float Radius = 0;
    int Index = 0;
    std::vector<Prop> GrabbleProps;
    Prop TargetProp;
    int TargetPropIndex = 0;
    glm::vec3 TargetPrevPos{0};
    glm::quat TargetPrevRot{0, 0, 0, 0};
    glm::vec3 SnapPos{0};
    glm::quat SnapRot{0, 0, 0, 0};
    bool IsPlacable = false;

private:
    void OnAwake() override {}
    void OnEntityReset() override {}
    void OnEntityDestroyed() override {}
};

}  // namespace Fennic::Velin
