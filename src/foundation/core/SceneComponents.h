// Small components that scenes place to do one thing when they appear.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/panel/PanelElement.h"

#include <string>
#include <vector>

namespace Fennic {

/// Deactivates objects once: when it starts, or already when it is created.
class DeactivateOnStart final : public Host::Component {
    HOST_TYPE(DeactivateOnStart, Host::Component, HOST_FIELD(m_targets), HOST_FIELD(m_isOnAwake))

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    void Deactivate();

    std::vector<Host::Ref<Host::SceneObject>> m_targets;
    bool m_isOnAwake = false;
    bool m_hasProcessed = false;
};

/// Destroys its own scene object, which therefore exists for one frame at most.
class DestroySelf final : public Host::Component {
    HOST_TYPE(DestroySelf, Host::Component)

protected:
    void OnCreated() override;
};

/// Plays a state of the object's animator each time it is enabled.
class DefaultAnimationState final : public Host::Component {
    HOST_TYPE(DefaultAnimationState, Host::Component, HOST_FIELD(DefaultStateName))

protected:
    void OnEnabled() override;

private:
    std::string DefaultStateName;
};

/// A part of a panel that takes hits and draws nothing, such as the margin around a small button.
class DummyGraphic final : public Host::PanelElement {
    HOST_TYPE(DummyGraphic, Host::PanelElement)

protected:
    const Host::Geometry* UpdateShape(const glm::vec3& /*eye*/) override { return nullptr; }
};

}  // namespace Fennic
