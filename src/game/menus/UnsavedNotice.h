// Tells the player once in a run of the program that his game cannot be saved, for example because the disk is full.
// The message waits until he can walk about. The permanent scene has one, beside the `DialogFacade`.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/services/TextRef.h"

namespace Fennic::Solvane {

class UnsavedNotice final : public Host::Component {
    HOST_TYPE(UnsavedNotice, Host::Component, HOST_FIELD(m_message), HOST_FIELD(m_seconds))

protected:
    void OnStarted() override { TellAsync(Lifetime()).Forget(); }

private:
    Host::Task<> TellAsync(Host::CancellationToken token);

    Host::TextRef m_message;
    float m_seconds = 5;  // for which the message is shown
};

}  // namespace Fennic::Solvane
