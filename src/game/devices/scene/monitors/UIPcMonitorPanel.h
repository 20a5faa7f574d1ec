// The screen of a terminal, which opens and closes with an animation and a sound:
//
//     {"$type": "UIPcMonitorPanel", "m_disableOnStart": true, "m_closeAnimationDuration": 0.3, "m_seOpen": "SE_..."}
//     "m_eventOnEnter": [{"to": "#screen", "call": "Open"}], "m_eventOnExit": [{"to": "#screen", "call": "Close"}]
//
// Its animator needs an integer parameter, named by `m_paramTransition`: 0 opens the screen, and 1 closes it.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/objects/types/Enum.h"

namespace Host {
class StateAnimator;
}

namespace Fennic::Solvane::UI::PCMonitor {

class UIPcMonitorPanel final : public Host::Component {
    HOST_TYPE(UIPcMonitorPanel, Host::Component, HOST_FIELD(m_targetObject), HOST_FIELD(m_disableOnStart),
              HOST_FIELD(m_animator), HOST_FIELD(m_paramTransition), HOST_FIELD(m_closeAnimationDuration),
              HOST_FIELD(m_seOpen), HOST_FIELD(m_seClose), HOST_OPERATION(Open), HOST_OPERATION(Close),
              HOST_OPERATION(PlayAnimation))

public:
    HOST_INNER_ENUM(AnimationType, Open, Close)

    /// Shows the screen, even if it is closing or has not started yet.
    void Open();
    /// Plays the closing animation, and hides the screen after `m_closeAnimationDuration`.
    void Close() { ProcessCloseAsync(m_closing.Token()).Forget(); }
    void PlayAnimation(AnimationType type);

protected:
    void OnStarted() override;
    void OnDestroyed() override { m_closing.Cancel(); }

private:
    Host::SceneObject& Target() const;
    Host::Task<> ProcessCloseAsync(Host::CancellationToken token);
    void PlayCue(const std::string& cueName) const;

    Host::Ref<Host::SceneObject> m_targetObject;  // the object to show and hide; if not set, the panel's own
    bool m_disableOnStart = false;
    Host::Ref<Host::StateAnimator> m_animator;  // if not set, the one on the panel's own object
    std::string m_paramTransition = "Transition";
    float m_closeAnimationDuration = 1;  // seconds of game time
    std::string m_seOpen;
    std::string m_seClose;

    bool m_wasOpened = false;
    Host::CancellationSource m_closing;  // cancels all closing since the last opening
};

}  // namespace Fennic::Solvane::UI::PCMonitor
