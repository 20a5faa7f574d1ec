/*
 * Routes each dialog type to its model and holds the player's locomotion while a dialog is open.
 * `OpenAsync` opens a model, listens for its answer and waits, by the clock for a message and for
 * the answer otherwise. The models report their opening and closing to `OnSwitched`, whoever
 * caused it, and the count kept there decides when locomotion is released.
 */
#include "game/menus/DialogFacade.h"

#include "engine/player/locomotion/LocomotionController.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"

namespace Fennic::Solvane::UI::Dialog {

void DialogFacade::OnCreated() {
    if (!s_instance) {
        s_instance = this;
    }
    for (const auto& model : {m_message, m_modal, m_dialog}) {
        if (model) {
            model->SubscribeSwitch([this](bool isOpen) { OnSwitched(isOpen); }).AddTo(this);
        }
    }
}

Host::Task<DialogResponseType> DialogFacade::OpenAsync(DialogType dialogType, float messageShowDuration,
                                                       DialogMessage dialogMessage, bool playSound,
                                                       Host::CancellationToken token) {
    token.ThrowIfCancelled();
    const auto model = ModelOf(dialogType);
    if (model) {
        model->Open(dialogMessage, playSound);
    }
    // `Open` leaves a dialog that is already open as it is, so this check tells whether the
    // caller's text is the one being asked. A call without a text joins whatever question is open.
    if (!model || !model->IsAsking(dialogMessage)) {
        co_return DialogResponseType::Cancel;
    }

    // Once there is an answer, the dialog may belong to somebody else, so it is left alone from then on.
    std::optional<DialogResponseType> answer;
    // `value_or` keeps the first answer: after a `Yes`, a `No` to the next opening changes nothing
    // here.
    const auto listening = model->Subscribe([&answer](DialogResponseType given) { answer = answer.value_or(given); });
    // `model` turns empty when the dialog is destroyed, which ends the wait as well.
    const auto isPending = [&] { return !answer && model; };
    try {
        if (dialogType == DialogType::Message) {
            // By the clock, which also runs in a pause: the message lies over the system menu, and takes its clicks.
            const double end = Host::Clock::Time() + messageShowDuration - Host::Clock::Tolerance;
            // A message of 3 seconds opened at 10 ends at 13, less the tolerance. An earlier
            // answer does not shorten the wait, but it is the one returned.
            co_await Host::WaitUntil([end] { return Host::Clock::Time() >= end; }, token);
        } else {
            co_await Host::WaitWhile(isPending, token);
        }
    } catch (const Host::CancelledException&) {
        // This closes the dialog for all who wait on it, so another caller with the same text gets
        // `Cancel`.
        if (isPending()) {
            model->Cancel();
        }
        throw;
    }
    if (isPending()) {
        model->Respond(DialogResponseType::Yes);  // a message's time is up
    }
    // `Respond` publishes before it returns, so a message's `Yes` has already arrived in `answer`.
    // `Cancel` stands in when the dialog went away without one.
    co_return answer.value_or(DialogResponseType::Cancel);
}

void DialogFacade::Open(DialogType dialogType, float messageShowDuration, const DialogMessage& dialogMessage,
                        bool playSound) {
    if (dialogType == DialogType::Message) {
        // A message needs the timer in `OpenAsync` to close it. The other dialogs stay open until
        // somebody responds, so opening the model is enough.
        OpenAsync(dialogType, messageShowDuration, dialogMessage, playSound, Lifetime()).Forget();
    } else if (const auto model = ModelOf(dialogType)) {
        model->Open(dialogMessage, true);
    }
}

void DialogFacade::Respond(DialogType dialogType, DialogResponseType responseType) {
    if (const auto model = QuestionOf(dialogType)) {
        model->Respond(responseType);
    }
}

Host::Subscription DialogFacade::Subscribe(DialogType dialogType, std::function<void(DialogResponseType)> action) {
    const auto model = QuestionOf(dialogType);
    return model ? model->Subscribe(std::move(action)) : Host::Subscription();
}

bool DialogFacade::IsAwaitingAnswer() const {
    return (m_modal && m_modal->IsAwaiting()) || (m_dialog && m_dialog->IsAwaiting());
}

Host::Ref<DialogModel> DialogFacade::ModelOf(DialogType dialogType) const {
    return dialogType == DialogType::Message ? m_message : QuestionOf(dialogType);
}

// Returns nothing for a `Message`, which is why `Respond` and `Subscribe` have no effect on one.
Host::Ref<DialogModel> DialogFacade::QuestionOf(DialogType dialogType) const {
    switch (dialogType) {
        case DialogType::Modal:
            return m_modal;
        case DialogType::Dialog:
            return m_dialog;
        default:
            return nullptr;
    }
}

void DialogFacade::OnSwitched(bool isOpen) {
    using Velin::LocomotionController;
    // Counted before the controller is looked up, so that the count stays right without one. With
    // two dialogs open, closing one takes it from 2 to 1 and locomotion stays disabled until it
    // reaches 0.
    m_openCount += isOpen ? 1 : -1;
    const auto locomotion = LocomotionController::Find();
    if (!locomotion) {
        return;
    }
    if (!IsOpened()) {
        locomotion->DisposeLocomotionMode(this);
    } else if (isOpen) {
        locomotion->ReserveLocomotionMode(LocomotionController::ModeReserveType::DisableBySystem, this);
    }
}

}  // namespace Fennic::Solvane::UI::Dialog
