// Two indicators for auto mode and fast forward.
#pragma once

#include "engine/core/sequences/SequenceController.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <string>

namespace Host {
class StateAnimator;
}

namespace Fennic::Velin {

/// Shows one object in auto mode, and another in fast forward.
class UISequenceIndigator final : public Host::Component {
    HOST_TYPE(UISequenceIndigator, Host::Component, HOST_FIELD(_contentOnAutoProgress),
              HOST_FIELD(_contentOnFastforward))

public:
    /// Hides both objects, and begins to follow the forward mode. The interface rig calls this once.
    void OnParentStart();

private:
    void Show(PlayerForwardType mode) const;

    Host::Ref<Host::SceneObject> _contentOnAutoProgress;
    Host::Ref<Host::SceneObject> _contentOnFastforward;
};

/// Sets one trigger of an animator when auto mode or fast forward begins, and another when the mode returns to normal.
class UISequenceAutoModeIndigator final : public Host::Component {
    HOST_TYPE(UISequenceAutoModeIndigator, Host::Component, HOST_FIELD(m_animator), HOST_FIELD(m_triggerNameOn),
              HOST_FIELD(m_triggerNameOff))

private:
    void OnStarted() override;
    void FollowForwardMode();
    void OnForwardModeChanged(PlayerForwardType mode);

    Host::Ref<Host::StateAnimator> m_animator;
    std::string m_triggerNameOn;
    std::string m_triggerNameOff;

    PlayerForwardType m_previousMode = PlayerForwardType::Normal;
};

}  // namespace Fennic::Velin
