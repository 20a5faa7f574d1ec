/*
 * Connects a hand in the scene to the processor that holds the reading rules. Interactor events
 * are turned into psychometry objects and passed to the processor, which answers through runners
 * that invoke the authored events. The player itself keeps only the arguments of a grab, so that
 * it can end that grab on request.
 */
#include "game/exploration/psychometry/PsychometryPlayer.h"

#include "game/exploration/psychometry/InteractionProcessor.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/InteractionManager.h"
#include "host/interaction/Interactor.h"
#include "platform/devices/ButtonInputs.h"

namespace Fennic::Solvane::Psychometry::Impl {
namespace {

using Target = Host::Ref<IPsychometryObject>;

// The runner refers to the event member and does not copy it, so it must not be run after the
// player is gone.
template <class... T>
auto RunnerOf(Host::AuthoredEvent<T...>& event) {
    return Module::Generic::Runner::Create<T...>([&event](T... value) { event.Invoke(value...); });
}

}  // namespace

void BasePsychometryPlayer::OnCreated() {
    // Must come before the listeners are added, because they use `m_processor` without a check.
    m_processor.emplace(MakeParts());
    ListenToInteractor();
}

PsychometryPlayerProcessor::Parts BasePsychometryPlayer::MakeParts() {
    // Evaluated at each touch or grab, so a change of availability does not end a reading under
    // way. The processor tests for an empty target first, which makes the dereference valid.
    const auto accepts = [this](const Target& target) { return IsActiveAndEnabled() && Accepts(*target); };
    return {.inputTrigger = m_inputTrigger,
            .inputUntrigger = m_inputUntrigger,
            .targetValidator = Module::Generic::Validator::Create<Target>(accepts),
            .onHoverEntered = RunnerOf(m_onHoverEnterdEvent),
            .onHoverExited = RunnerOf(m_onHoverExitedEvent),
            .onSelectEntered = RunnerOf(m_onSelectEnteredEvent),
            .onSelectExited = RunnerOf(m_onSelectExitedEvent),
            .onResume = RunnerOf(m_onResume),
            .onCancel = RunnerOf(m_onCancel),
            .onUpdate = RunnerOf(m_onUpdate),
            .onComplete = RunnerOf(m_onComplete)};
}

void BasePsychometryPlayer::ListenToInteractor() {
    using Args = const Host::InteractionArgs&;
    static constexpr auto targetOf = [](Args args) { return FindBeside<IPsychometryObject>(args.interactable); };
    const auto onSelectEntered = [this](Args args) {
        // A second grab during a reading must not replace the arguments of the first. A grab that
        // the processor then refuses is recorded too, but `RequestSelectCancel` does not use it,
        // as no object is selected.
        if (!GetSelectedPsychometryObject()) {
            m_selection = args;  // before the event, whose listeners may cancel the selection
        }
        m_processor->OnSelectEntered(targetOf(args));
    };
    m_interactor->HoverEntered().Add([this](Args args) { m_processor->OnHoverEntered(targetOf(args)); }).AddTo(this);
    m_interactor->HoverExited().Add([this](Args args) { m_processor->OnHoverExited(targetOf(args)); }).AddTo(this);
    m_interactor->SelectEntered().Add(onSelectEntered).AddTo(this);
    m_interactor->SelectExited().Add([this](Args args) { m_processor->OnSelectExited(targetOf(args)); }).AddTo(this);
}

void BasePsychometryPlayer::OnFrame() {
    m_processor->Update();
}

void BasePsychometryPlayer::OnDisabled() {
    m_processor->Disable();
}

Host::Ref<IPsychometryObject> BasePsychometryPlayer::GetSelectedPsychometryObject() const {
    return m_processor ? m_processor->GetSelectedPsychometryObject() : nullptr;
}

void BasePsychometryPlayer::RequestSelectCancel() {
    if (GetSelectedPsychometryObject() && m_selection.manager && m_selection.interactor && m_selection.interactable) {
        // Passes a copy, because ending the grab can run listeners, and a new grab made there
        // would overwrite `m_selection` while an override still needs it.
        CancelSelection(Host::InteractionArgs(m_selection));
    }
}

void BasePsychometryPlayer::CancelSelection(const Host::InteractionArgs& selection) const {
    selection.manager->CancelSelection(selection.interactor, selection.interactable);
}

void PsychometryHoverPlayer::CancelSelection(const Host::InteractionArgs& selection) const {
    BasePsychometryPlayer::CancelSelection(selection);
    selection.manager->CancelSelection(selection.interactable);
    selection.manager->CancelSelection(selection.interactor);
}

}  // namespace Fennic::Solvane::Psychometry::Impl
