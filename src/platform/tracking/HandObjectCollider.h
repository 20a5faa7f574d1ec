// The collider with which a hand touches things. Things that the hand has grabbed are held at its pivot.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "platform/VRDefine.h"

namespace Host {
class Collider;
}

namespace Fennic::Platform {

class HandObjectCollider final : public Host::Component {
    HOST_TYPE(HandObjectCollider, Host::Component, HOST_FIELD(m_pivotOverrideGrab))

public:
    /// The hand that this collider belongs to. `HandTracker` sets it.
    VRDefine::HandType HandType() const { return m_handType; }
    void SetHandType(VRDefine::HandType hand) { m_handType = hand; }

    Host::Transform* MyTransform() const { return Place(); }

    /// Returns the transform at which grabbed things are held. By default this is the collider's own one.
    Host::Ref<Host::Transform> PivotGrab() const;

    /// Returns the first collider on the same object.
    const Host::Ref<Host::Collider>& Collider();

private:
    VRDefine::HandType m_handType = VRDefine::HandType::Left;
    Host::Ref<Host::Transform> m_pivotOverrideGrab;
    Host::Ref<Host::Collider> m_collider;
};

}  // namespace Fennic::Platform
