/*
 * Holds the state of one dialog, which goes from closed to asking in `Open`, and through answering
 * back to closed in `Respond`. Listeners get the answer first and the closing after it. Calls that
 * do not fit the state are ignored.
 */
#include "game/menus/DialogModel.h"

#include "host/frame/Finally.h"
#include "host/services/TextBinder.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::UI::Dialog {
Host::Subscription DialogModel::Subscribe(std::function<void(DialogResponseType)> action) {
    return m_responseSubject.Subscribe(std::move(action));
}

Host::Subscription DialogModel::SubscribeSwitch(std::function<void(bool)> action) {
    return m_switchSubject.Subscribe(std::move(action));
}

void DialogModel::Open(const DialogMessage& dialogMessage, bool playSound) {
    // Answering still counts as open, so a listener cannot reopen the dialog from inside the
    // answer.
    if (m_disposed || IsAwaiting()) {
        return;
    }
    if (dialogMessage) {
        m_dialogMessageLocalizeStringEvent->SetReference(*dialogMessage);
    }
    m_playSound = playSound;
    if (playSound) {
        PlayIfSet(m_openSound);
    }
    m_state = State::Asking;
    m_switchSubject.Publish(true);
}

void DialogModel::Respond(DialogResponseType responseType) {
    if (m_state != State::Asking) {
        return;
    }
    if (m_playSound) {
        PlayIfSet(SoundOf(responseType));
    }
    // Set before publishing, so that a listener who responds again is ignored.
    m_state = State::Answering;
    const Host::Pin pin = Host::PinOf(*this);  // a listener may destroy the dialog
    const Host::Finally closed([this] { m_state = State::Closed; });
    // Destroyed in reverse order: the panel is told to close first, then the state becomes closed.
    // Both happen even if a listener throws.
    const Host::Finally hidden([this] { m_switchSubject.Publish(false); });
    m_responseSubject.Publish(responseType);
}

bool DialogModel::IsAsking(const DialogMessage& dialogMessage) const {
    return m_state == State::Asking &&
           (!dialogMessage || *dialogMessage == m_dialogMessageLocalizeStringEvent->Reference());
}

void DialogModel::OnDestroyed() {
    // Set first, so that nobody can open the dialog again. The stream completes last, or its
    // listeners would miss the final `Cancel`.
    m_disposed = true;
    Cancel();
    m_responseSubject.Complete();
}

const Host::Ref<FNSound::FNSSource>& DialogModel::SoundOf(DialogResponseType responseType) const {
    switch (responseType) {
        case DialogResponseType::Yes:
            return m_yesSound;
        case DialogResponseType::No:
            return m_noSound;
        case DialogResponseType::Cancel:
            return m_cancelSound;
    }
    // Leaves `Respond` before the state changes, so the dialog is still open.
    throw Host::ArgumentOutOfRangeException("responseType", std::to_underlying(responseType));
}

}  // namespace Fennic::Solvane::UI::Dialog
