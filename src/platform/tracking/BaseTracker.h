// The tracked parts of the player: head and hands. These components are on the objects of the player's rig.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

namespace Fennic::Platform {

class BaseTracker : public Host::Component {
    HOST_TYPE(BaseTracker, Host::Component, HOST_FIELD(_trackerTransform))

public:
    const Host::Ref<Host::Transform>& TrackerTransform() const { return _trackerTransform; }
    Host::Transform* MyTransform() const { return Place(); }

private:
    Host::Ref<Host::Transform> _trackerTransform;
};

class HeadTracker final : public BaseTracker {
    HOST_TYPE(HeadTracker, BaseTracker, HOST_FIELD(_neckAnchor))

public:
    /// Returns the neck's transform, or the head's own one if no neck is set.
    Host::Ref<Host::Transform> NeckAnchor() const;

private:
    Host::Ref<Host::Transform> _neckAnchor;
};

}  // namespace Fennic::Platform
