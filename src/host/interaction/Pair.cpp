/*
 * Begins and ends touching and holding between one interactor and one interactable, and keeps the
 * lists of the two in step. A `Relation` names the lists and hooks of one kind, so that `Begin`
 * and `End` serve both kinds. The lists, which the base `On...ing` hooks update, are the only
 * record of the state. They are read again between hooks, because a hook can cancel, disable or
 * destroy either side.
 */
#include "host/interaction/Pair.h"

#include "host/interaction/Interactable.h"
#include "host/interaction/InteractionManager.h"
#include "host/interaction/Interactor.h"
#include "host/interaction/Roster.h"

#include <algorithm>

namespace Host::Interaction {
namespace {

template <class T>
bool Contains(const std::vector<Ref<T>>& list, const Ref<T>& item) {
    return std::ranges::find(list, item) != list.end();
}

}  // namespace

template <class EnterArgs, class ExitArgs>
struct Pair::Relation {
    using Enter = EnterArgs;
    using Exit = ExitArgs;

    std::vector<Ref<Interactable>> Interactor::* things;
    std::vector<Ref<Interactor>> Interactable::* interactors;
    // Calling a virtual function through such a pointer still reaches the override of the derived
    // class.
    void (InteractionSide::*entering)(const EnterArgs&);
    void (InteractionSide::*entered)(const EnterArgs&);
    void (InteractionSide::*exiting)(const ExitArgs&);
    void (InteractionSide::*exited)(const ExitArgs&);
};

// The return type is deduced, so this definition must stay above its first use in `BeginHover`.
const auto& Pair::Hovering() {
    using Side = InteractionSide;
    static constexpr Relation<HoverEnterArgs, HoverExitArgs> relation{&Interactor::m_hovered, &Interactable::m_hovering,
                                                                      &Side::OnHoverEntering, &Side::OnHoverEntered,
                                                                      &Side::OnHoverExiting,  &Side::OnHoverExited};
    return relation;
}

const auto& Pair::Selecting() {
    using Side = InteractionSide;
    // The order must match the fields of `Relation`. Entering and entered have the same signature,
    // as do exiting and exited, so a swap would still compile.
    static constexpr Relation<SelectEnterArgs, SelectExitArgs> relation{
        &Interactor::m_selected, &Interactable::m_selecting, &Side::OnSelectEntering,
        &Side::OnSelectEntered,  &Side::OnSelectExiting,     &Side::OnSelectExited};
    return relation;
}

bool Pair::AreOn() const {
    return m_interactor && m_interactable && m_interactor->IsActiveAndEnabled() && m_interactable->IsActiveAndEnabled();
}

bool Pair::LayersMeet() const {
    // Both references must be set. For example, "Socket" (0x20) and "Default" (0x1) share no bit
    // and do not meet.
    return m_interactor->GetInteractionLayers().Meet(m_interactable->GetInteractionLayers());
}

// One test that fails must not keep all others from being made.
template <class Test>
bool Pair::Passes(Test test) const {
    if (!AreOn() || !LayersMeet()) {
        return false;
    }
    // A test that does not run to its end leaves this false and so counts as a refusal.
    bool passes = false;
    Guarded([&] { passes = test(); }, m_interactable.HostObject());
    return passes;
}

bool Pair::MayHover() const {
    return Passes(
        [&] { return m_interactor->CanHover(m_interactable) && m_interactable->IsHoverableBy(m_interactor); });
}

bool Pair::MaySelect() const {
    return Passes(
        [&] { return m_interactor->CanSelect(m_interactable) && m_interactable->IsSelectableBy(m_interactor); });
}

// A hook may end what is just beginning, or switch one of the two off, which ends it as well.
template <class Relation>
void Pair::Begin(const Relation& relation) const {
    // Taken before the first hook and handed to `End`, which then need not dereference the `Ref`s
    // after a hook has destroyed one of the two.
    Interactor& interactor = *m_interactor;
    Interactable& interactable = *m_interactable;
    const Pin pins[] = {PinOf(interactor), PinOf(interactable)};
    const typename Relation::Enter args{{m_interactor, m_interactable, interactor.Manager()}};
    const auto isKnownToInteractor = [&] { return Contains(interactor.*relation.things, m_interactable); };
    const auto isOn = [&] {
        return isKnownToInteractor() && Contains(interactable.*relation.interactors, m_interactor);
    };

    CallHook(interactor, relation.entering, args);
    // If the interactor's own hook has already cancelled, its list no longer has the thing, and
    // the interactable must not hear of a beginning.
    if (AreOn() && isKnownToInteractor()) {
        CallHook(interactable, relation.entering, args);
    }
    if (!AreOn()) {
        // Catches what `OnDisabled` could not: if an override disables its object before it calls
        // the base hook, cancelling finds an empty list, and the base then adds the entry after
        // all.
        End(relation, interactor, interactable, true);
    }
    if (isOn()) {
        CallHook(interactor, relation.entered, args);
    }
    // Asked again because the interactor's `entered` handler may have ended the relation; the
    // interactable would otherwise get `entered` after `exited`.
    if (isOn()) {
        CallHook(interactable, relation.entered, args);
    }
}

// A hook may end the same once more, by switching one of the two off. Whoever has been told then is not told again.
template <class Relation>
void Pair::End(const Relation& relation, Interactor& interactor, Interactable& interactable, bool isCancelled) const {
    const Pin pins[] = {PinOf(interactor), PinOf(interactable)};
    const typename Relation::Exit args{{m_interactor, m_interactable, interactor.Manager()}, isCancelled};

    const bool tellsInteractor = Contains(interactor.*relation.things, m_interactable);
    if (tellsInteractor) {
        CallHook(interactor, relation.exiting, args);
    }
    // Read only after the interactor's hook. If that hook disables the thing, a nested `End` tells
    // the interactable and erases the entry, so this is false and the outer call skips it.
    const bool tellsInteractable = Contains(interactable.*relation.interactors, m_interactor);
    if (tellsInteractable) {
        CallHook(interactable, relation.exiting, args);
    }
    // Uses the saved answers, since the exiting hooks have by now erased the entries from the
    // lists.
    if (tellsInteractor) {
        CallHook(interactor, relation.exited, args);
    }
    if (tellsInteractable) {
        CallHook(interactable, relation.exited, args);
    }
}

void Pair::BeginHover() const {
    if (AreOn() && !m_interactor->IsHovering(m_interactable)) {
        Begin(Hovering());
    }
}

void Pair::EndHover(bool isCancelled) const {
    // Does not ask `AreOn`, because ending must also work for a side that is just being disabled.
    if (m_interactor && m_interactable) {
        End(Hovering(), *m_interactor, *m_interactable, isCancelled);
    }
}

void Pair::BeginSelection() const {
    if (!AreOn() || m_interactor->IsSelecting(m_interactable)) {
        return;
    }
    // With `One`, if the left hand holds a bell and the right hand takes it, the left hand first
    // gets an ordinary exit with `isCancelled` false. With `Several`, it keeps its hold.
    if (m_interactable->GetSelectMode() == SelectMode::One) {
        for (const Ref<Interactor>& other : std::vector(m_interactable->Selecting())) {
            Pair(other, m_interactable).EndSelection(false);
        }
    }
    // Whatever the interactor still holds is released as well, so it holds one thing at a time.
    // The copy is needed because ending erases from the list.
    for (const Ref<Interactable>& held : std::vector(m_interactor->Selected())) {
        Pair(m_interactor, held).EndSelection(false);
    }
    // The exit hooks above may have disabled or destroyed either side, and `Begin` dereferences
    // both.
    if (AreOn()) {
        Begin(Selecting());
    }
}

void Pair::EndSelection(bool isCancelled) const {
    if (m_interactor && m_interactable) {
        End(Selecting(), *m_interactor, *m_interactable, isCancelled);
    }
}

void Pair::CancelHovers(Interactor& interactor) {
    // Walks a copy, as ending shrinks the list. If a hook has already ended a later entry, `End`
    // finds it in neither list and tells nobody.
    for (const Ref<Interactable>& hovered : std::vector(interactor.Hovered())) {
        Pair(&interactor, hovered).EndHover(true);
    }
}

void Pair::CancelHovers(Interactable& interactable) {
    for (const Ref<Interactor>& hovering : std::vector(interactable.Hovering())) {
        Pair(hovering, &interactable).EndHover(true);
    }
}

void Pair::CancelSelections(Interactor& interactor) {
    for (const Ref<Interactable>& held : std::vector(interactor.Selected())) {
        Pair(&interactor, held).EndSelection(true);
    }
}

void Pair::CancelSelections(Interactable& interactable) {
    // With `SelectMode::Several` there can be more than one holder; two hands get two separate
    // exits, both marked as cancelled.
    for (const Ref<Interactor>& holding : std::vector(interactable.Selecting())) {
        Pair(holding, &interactable).EndSelection(true);
    }
}

}  // namespace Host::Interaction
