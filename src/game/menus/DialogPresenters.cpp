/*
 * Links dialogs to what the player sees and clicks. A click on a button becomes a `Respond` on the
 * model, whose answer and closing come back through the subscriptions and drive the animator or
 * the events. `DialogEvent` listens to a dialog set in its field, while the two presenters use the
 * one on their own object.
 */
#include "game/menus/DialogPresenters.h"

#include "engine/core/hub/VelinInput.h"
#include "engine/core/hub/VelinManager.h"
#include "foundation/core/Required.h"
#include "game/menus/MenuButton.h"
#include "game/menus/MenuTransition.h"
#include "host/animation/states/StateAnimator.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::UI::Dialog {
namespace {

using enum DialogResponseType;

template <class T>
void Require(const Host::Ref<T>& field, std::string_view name) {
    // Checked at creation, so a forgotten field shows up there by name and not at the first click.
    if (!field) {
        throw Host::EmptyReferenceException(NotSetText(name));
    }
}

/// The next click of somebody who clicks again and again would answer a question that he has not read.
Host::Task<> IgnoreQuickClicksAsync(Host::CancellationToken token) {
    constexpr double Pause = 0.4;  // seconds without a click
    constexpr int MostPauses = 5;  // then he may answer, however he clicks
    Velin::VelinInput& inputs = *Velin::VelinManager::Inputs();
    // Lasts until the coroutine ends, by return or by cancellation.
    const LasersOff lasersOff;
    for (int pauses = 0; pauses < MostPauses; ++pauses) {
        const std::int64_t last = inputs.FrameOfClick();
        co_await Host::Delay(Pause, token, {.isUnscaled = true});  // a pause that begins meanwhile needs the lasers
        // A pause without a new click ends the wait. One click in the first pause makes it 0.8
        // seconds in all, and constant clicking at most 5 times 0.4, or 2 seconds.
        if (inputs.FrameOfClick() == last) {
            co_return;
        }
    }
}

}  // namespace

void SwitchAnimatorDialogPresenter::OnCreated() {
    Require(m_animator, "animator");
    Require(m_yesButton, "yesButton");
    Require(m_noButton, "noButton");

    const auto dialog = Self()->Get<IDialogPresentable>();
    dialog->SubscribeSwitch([this](bool isOpen) { OnSwitched(isOpen); }).AddTo(this);
    m_yesButton->OnClickedAsObservable().Subscribe([dialog] { dialog->Respond(Yes); }).AddTo(this);
    m_noButton->OnClickedAsObservable().Subscribe([dialog] { dialog->Respond(No); }).AddTo(this);
    Self()->Get<IDialog>()->Subscribe([this](DialogResponseType response) { OnAnswered(response); }).AddTo(this);
}

void SwitchAnimatorDialogPresenter::OnSwitched(bool isOpen) {
    if (isOpen) {
        // A trigger left over from the last answer could otherwise play in the new opening.
        m_animator->Reset(m_yesTriggerParameter);
        m_animator->Reset(m_noTriggerParameter);
        IgnoreQuickClicksAsync(Lifetime()).Forget();
    }
    m_animator->Set(m_openParameter, isOpen);
}

void SwitchAnimatorDialogPresenter::OnAnswered(DialogResponseType response) {
    // The answer arrives before the closing, so the trigger is fired while the open parameter is
    // still true. `Cancel` fires none, and the dialog just closes.
    if (response == Yes) {
        m_animator->Fire(m_yesTriggerParameter);
    } else if (response == No) {
        m_animator->Fire(m_noTriggerParameter);
    }
}

void SwitchEventDialogPresenter::OnCreated() {
    Self()
        ->Get<IDialogPresentable>()
        ->SubscribeSwitch([this](bool isOpen) { (isOpen ? m_openEvent : m_closeEvent).Invoke(); })
        .AddTo(this);
}

void DialogEvent::OnCreated() {
    Require(m_dialog, "dialog");
    m_dialog->Subscribe([this](DialogResponseType response) { OnAnswered(response); }).AddTo(this);
}

void DialogEvent::OnAnswered(DialogResponseType response) {
    // The subscription outlasts disabling, so the check is made per answer. Answers given
    // meanwhile are not made up for later.
    if (!IsEnabled()) {
        return;
    }
    // `Cancel` invokes neither event, which includes a dialog that was destroyed while open.
    if (response == Yes) {
        m_yesEvent.Invoke();
    } else if (response == No) {
        m_noEvent.Invoke();
    }
}

}  // namespace Fennic::Solvane::UI::Dialog
