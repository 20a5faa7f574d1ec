// Shows messages and questions to the player, in the three dialogs of the permanent scene. He cannot move while one is
// open:
//
//     const auto answer = co_await DialogFacade::Instance()->OpenAsync(DialogType::Dialog, 0, m_question, true, token);
//     if (answer == DialogResponseType::Yes) { ... }
#pragma once

#include "game/menus/DialogModel.h"
#include "host/frame/Task.h"

namespace Fennic::Solvane::UI::Dialog {

/// A `Message` closes itself, a `Modal` waits for its one button, and a `Dialog` for yes or no.
HOST_ENUM(DialogType, Message, Modal, Dialog)

class DialogFacade final : public Host::Component {
    HOST_TYPE(DialogFacade, Host::Component, HOST_FIELD(m_message), HOST_FIELD(m_modal), HOST_FIELD(m_dialog))

public:
    /// The first facade that was created, for as long as it lives. Empty when there is none.
    static const Host::Ref<DialogFacade>& Instance() { return s_instance; }

    /// Whether any of the three dialogs is open.
    bool IsOpened() const { return m_openCount > 0; }

    /// Whether a `Modal` or a `Dialog` waits for the player.
    bool IsAwaitingAnswer() const;

    /// Opens a dialog, and returns its answer one frame after it was given. A `Message` answers `Yes` after
    /// `messageShowDuration` seconds of game time. Cancelling the token closes the dialog.
    ///
    /// If this dialog is already open with the same text, the caller gets the same answer. If it is open with another
    /// text, or does not exist, nothing is shown and the answer is `Cancel` at once.
    Host::Task<DialogResponseType> OpenAsync(DialogType dialogType, float messageShowDuration,
                                             DialogMessage dialogMessage, bool playSound,
                                             Host::CancellationToken token = {});

    /// Opens a dialog without waiting for its answer. `Modal` and `Dialog` play their sounds whatever `playSound` says.
    void Open(DialogType dialogType, float messageShowDuration, const DialogMessage& dialogMessage, bool playSound);

    // ---- For `Modal` and `Dialog`. With `Message` these do nothing ----

    void Respond(DialogType dialogType, DialogResponseType responseType);
    void Cancel(DialogType dialogType) { Respond(dialogType, DialogResponseType::Cancel); }
    Host::Subscription Subscribe(DialogType dialogType, std::function<void(DialogResponseType)> action);

protected:
    void OnCreated() override;

private:
    /// Returns the model of a dialog. Empty for an unknown type, and for a dialog that has been destroyed.
    Host::Ref<DialogModel> ModelOf(DialogType dialogType) const;
    Host::Ref<DialogModel> QuestionOf(DialogType dialogType) const;

    void OnSwitched(bool isOpen);

    static inline Host::Ref<DialogFacade> s_instance;

    Host::Ref<DialogModel> m_message;
    Host::Ref<DialogModel> m_modal;
    Host::Ref<DialogModel> m_dialog;

    int m_openCount = 0;
};

}  // namespace Fennic::Solvane::UI::Dialog
