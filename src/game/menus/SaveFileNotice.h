// Tells the player what is wrong with his save files: that some could not be read when the program started, and that
// his game can no longer be saved, for example because the disk is full. Each message waits until he can walk about.
// The permanent scene has one, beside the `DialogFacade`.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/services/TextRef.h"

namespace Fennic::Solvane {

class SaveFileNotice final : public Host::Component {
    HOST_TYPE(SaveFileNotice, Host::Component, HOST_FIELD(m_unread), HOST_FIELD(m_unsaved), HOST_FIELD(m_seconds))

protected:
    void OnStarted() override { TellAsync(Lifetime()).Forget(); }

private:
    Host::Task<> TellAsync(Host::CancellationToken token);
    Host::Task<> ShowAsync(Host::TextRef message, Host::CancellationToken token);

    Host::TextRef m_unread;
    Host::TextRef m_unsaved;
    float m_seconds = 5;  // for which each message is shown
};

}  // namespace Fennic::Solvane
