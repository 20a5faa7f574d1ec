// Lets a player without a headset take things. His hand cannot reach out, so its palm goes where his laser points, a
// few steps away if need be; otherwise it rests low on the right, where it also holds what he takes.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Layers.h"
#include "host/objects/Ref.h"

namespace Fennic::Solvane::Visit {

/// Goes on a hand, beside its interactor.
class LongArm final : public Host::Component {
    HOST_TYPE(LongArm, Host::Component, HOST_FIELD(m_palm), HOST_FIELD(m_reach), HOST_FIELD(m_layers))

protected:
    void OnFrame() override;

private:
    glm::vec3 PalmPosition() const;

    Host::Ref<Host::Transform> m_palm;  // the part of the hand that touches and holds
    float m_reach = 3;
    Host::LayerMask m_layers;  // of the things that can be taken
};

}  // namespace Fennic::Solvane::Visit
