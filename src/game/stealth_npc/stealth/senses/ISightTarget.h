// Something that a `SightCalculator` can see.
#pragma once

#include "host/objects/Ref.h"

namespace Host {
class SceneObject;
class Transform;
}  // namespace Host

namespace Fennic::Solvane::Stealth {

class SightCalculator;

class ISightTarget {
public:
    virtual ~ISightTarget() = default;

    virtual Host::Ref<Host::SceneObject> gameObject() const = 0;

    /// The point that has to be in sight.
    virtual Host::Ref<Host::Transform> SightTransform() const = 0;

    /// Called when the target comes into sight, in every fixed step in which it is seen (the first included), and when
    /// it is lost from sight.
    virtual void OnEnterSight(SightCalculator& /*source*/) {}
    virtual void OnStaySight(SightCalculator& /*source*/) {}
    virtual void OnExitSight(SightCalculator& /*source*/) {}
};

}  // namespace Fennic::Solvane::Stealth
