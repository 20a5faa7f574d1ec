// A pause that ends by itself when its owner is destroyed. Content binds the proxy's two operations to events:
//
//     { "$type": "AutoDisposablePauseReservationProxy", "m_pauseCommitObject": "#menu", "m_pauseType": "MainMenu" }
//     "m_onOpened": [ { "to": "#proxy", "call": "ReservePause" } ]
#pragma once

#include "foundation/core/IRunner.h"
#include "game/menus/pause/PauseType.h"
#include "host/objects/Component.h"

#include <optional>

namespace Fennic::Solvane::Pause::Proxy {

/// Runs one action to pause and another to resume, never the same one twice in a row.
class PauseReservationToken {
public:
    using Action = std::shared_ptr<Module::Generic::IRunner<>>;

    PauseReservationToken(Action enablePause, Action disablePause)
        : m_enablePause(std::move(enablePause)), m_disablePause(std::move(disablePause)) {}

    bool Paused() const { return m_paused; }
    bool Disposed() const { return m_disposed; }

    void EnablePause();
    void DisablePause();

    /// Ends the pause if the token holds it. Every later call does nothing.
    void Dispose();

private:
    Action m_enablePause;
    Action m_disablePause;
    bool m_paused = false;
    bool m_disposed = false;
};

class AutoDisposablePauseReservationProxy final : public Host::Component {
    HOST_TYPE(AutoDisposablePauseReservationProxy, Host::Component, HOST_FIELD(m_pauseCommitObject),
              HOST_FIELD(m_pauseType), HOST_OPERATION(ReservePause), HOST_OPERATION(DisposePause))

public:
    /// Holds the reservation on the commit object, and clears the reason when that is destroyed.
    class Token final : public Host::Component {
        HOST_TYPE(Token, Host::Component)

    public:
        void Init(PauseType pauseType);
        void EnablePause() { m_token.value().EnablePause(); }
        void DisablePause() { m_token.value().DisablePause(); }

    private:
        std::optional<PauseReservationToken> m_token;
    };

    /// Both do nothing once the commit object is gone.
    void ReservePause();
    void DisposePause();

protected:
    void OnCreated() override;

private:
    Host::Ref<Host::SceneObject> m_pauseCommitObject;  // required: the pause ends with this object at the latest
    PauseType m_pauseType = PauseType::None;

    Host::Ref<Token> m_token;
};

}  // namespace Fennic::Solvane::Pause::Proxy
