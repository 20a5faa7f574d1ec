// Tells and asks the player things, by the three dialogs of the permanent scene. He cannot move while one is open:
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

    /// Opens a dialog and returns its answer, in the frame after that was given. A `Message` answers `Yes` after
    /// `messageShowDuration` seconds of game time. A token that fires closes the dialog and cancels the task.
    ///
    /// While that dialog is open already, a caller with the same text shares its answer. Another text cannot be shown,
    /// and whatever is not shown is answered `Cancel` at once.
    Host::Task<DialogResponseType> OpenAsync(DialogType dialogType, float messageShowDuration,
                                             DialogMessage dialogMessage, bool playSound,
                                             Host::CancellationToken token = {});

    /// The same, and nobody waits. Only a `Message` can be silent.
    void Open(DialogType dialogType, float messageShowDuration, const DialogMessage& dialogMessage, bool playSound);

    // ---- For `Modal` and `Dialog`. With `Message` these do nothing ----

    void Respond(DialogType dialogType, DialogResponseType responseType);
    void Cancel(DialogType dialogType) { Respond(dialogType, DialogResponseType::Cancel); }
    Host::Subscription Subscribe(DialogType dialogType, std::function<void(DialogResponseType)> action);

protected:
    void OnCreated() override;

private:
    /// Empty for an unknown type, and for a dialog that is gone.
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
