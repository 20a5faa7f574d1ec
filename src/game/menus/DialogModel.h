// One dialog: whether it is open, and what the player answers. Presenters on the same object show it and turn its
// buttons into answers (DialogPresenters.h). Callers go through `DialogFacade`.
//
// The model's object stays active all the time. Only the panel below it is switched on and off.
#pragma once

#include "host/objects/Component.h"
#include "host/services/TextRef.h"
#include "host/streams/Stream.h"

#include <functional>
#include <optional>

namespace Host {
class TextBinder;
}

namespace FNSound {
class FNSSource;
}

namespace Fennic::Solvane::UI::Dialog {

HOST_ENUM(DialogResponseType, Cancel, Yes, No)

/// The text of a dialog. Without one, the dialog keeps the text that it has.
using DialogMessage = std::optional<Host::TextRef>;

class IDialog {
public:
    virtual ~IDialog() = default;

    /// Calls `action` with each answer. The dialog still counts as open inside that call.
    virtual Host::Subscription Subscribe(std::function<void(DialogResponseType)> action) = 0;

    /// Does nothing while the dialog is open. Without `playSound`, the opening and its answer are silent.
    virtual void Open(const DialogMessage& dialogMessage, bool playSound) = 0;

    /// Answers an open dialog with `Cancel`.
    virtual void Cancel() = 0;
};

/// What presenters see of a dialog.
class IDialogPresentable {
public:
    virtual ~IDialogPresentable() = default;

    /// Calls `action` with true when the dialog opens, and with false when it closes.
    virtual Host::Subscription SubscribeSwitch(std::function<void(bool)> action) = 0;

    /// Publishes the answer and closes the dialog. Only the first answer of an opening counts.
    virtual void Respond(DialogResponseType responseType) = 0;
};

class DialogBase : public Host::Component, public IDialog {
    HOST_TYPE(DialogBase, Host::Component)
};

class DialogModel final : public DialogBase, public IDialogPresentable {
    HOST_TYPE(DialogModel, DialogBase, HOST_FIELD(m_dialogMessageLocalizeStringEvent), HOST_FIELD(m_openSound),
              HOST_FIELD(m_yesSound), HOST_FIELD(m_noSound), HOST_FIELD(m_cancelSound), HOST_OPERATION(Respond),
              HOST_OPERATION(Cancel))

public:
    Host::Subscription Subscribe(std::function<void(DialogResponseType)> action) override;
    Host::Subscription SubscribeSwitch(std::function<void(bool)> action) override;
    void Open(const DialogMessage& dialogMessage, bool playSound) override;
    void Respond(DialogResponseType responseType) override;
    void Cancel() override { Respond(DialogResponseType::Cancel); }

    /// Whether the dialog is open.
    bool IsAwaiting() const { return m_state != State::Closed; }

    /// Whether the dialog shows this text and has no answer yet.
    bool IsAsking(const DialogMessage& dialogMessage) const;

    /// Whether the dialog has been destroyed. An open one answers `Cancel` then.
    bool Disposed() const { return m_disposed; }

protected:
    void OnDestroyed() override;

private:
    enum class State { Closed, Asking, Answering };

    const Host::Ref<FNSound::FNSSource>& SoundOf(DialogResponseType responseType) const;

    Host::Ref<Host::TextBinder> m_dialogMessageLocalizeStringEvent;

    // Each sound may be left out.
    Host::Ref<FNSound::FNSSource> m_openSound;
    Host::Ref<FNSound::FNSSource> m_yesSound;
    Host::Ref<FNSound::FNSSource> m_noSound;
    Host::Ref<FNSound::FNSSource> m_cancelSound;

    State m_state = State::Closed;
    bool m_disposed = false;
    bool m_playSound = true;
    Host::Subject<DialogResponseType> m_responseSubject;
    Host::Subject<bool> m_switchSubject;
};

}  // namespace Fennic::Solvane::UI::Dialog
