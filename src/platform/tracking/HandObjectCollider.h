// The part of a hand that things feel. Where it has grabbed something, they hang at its pivot.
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
    /// Set by the hand that it belongs to.
    VRDefine::HandType HandType() const { return m_handType; }
    void SetHandType(VRDefine::HandType hand) { m_handType = hand; }

    Host::Transform* MyTransform() const { return Place(); }

    /// Its own place when none is set.
    Host::Ref<Host::Transform> PivotGrab() const;

    /// The first one on its object.
    const Host::Ref<Host::Collider>& Collider();

private:
    VRDefine::HandType m_handType = VRDefine::HandType::Left;
    Host::Ref<Host::Transform> m_pivotOverrideGrab;
    Host::Ref<Host::Collider> m_collider;
};

}  // namespace Fennic::Platform
