// An interactor and an interactable. Checks whether one can touch or hold the other, and begins and ends this with all
// hooks and events. Used only inside this folder.
#pragma once

#include "host/base/Guarded.h"
#include "host/objects/Ref.h"

namespace Host {

class Interactable;
class Interactor;

namespace Interaction {

/// Calls a hook safely: `side` stays in memory during the call even if the hook destroys it, and an exception is
/// logged.
template <class Side, class HookOwner, class Args>
void CallHook(Side& side, void (HookOwner::*hook)(const Args&), const Args& args) {
    const Pin pin = PinOf(side);
    Guarded([&] { (side.*hook)(args); }, &side);
}

class Pair {
public:
    Pair(Ref<Interactor> interactor, Ref<Interactable> interactable)
        : m_interactor(std::move(interactor)), m_interactable(std::move(interactable)) {}

    /// Whether touching, or holding, is possible: both are active and enabled, they have a layer in common, and the
    /// tests of both allow it.
    bool MayHover() const;
    bool MaySelect() const;

    bool LayersMeet() const;

    /// These do nothing if touching has already begun or ended.
    void BeginHover() const;
    void EndHover(bool isCancelled) const;

    /// Makes the interactor hold the thing. It first releases what it held before. If only one can hold the thing, the
    /// others release it.
    void BeginSelection() const;
    void EndSelection(bool isCancelled) const;

    // ---- Cancelling all touching or holding of one side ----

    static void CancelHovers(Interactor& interactor);
    static void CancelHovers(Interactable& interactable);
    static void CancelSelections(Interactor& interactor);
    static void CancelSelections(Interactable& interactable);

private:
    /// The lists and hooks of both sides, either for touching or for holding.
    template <class EnterArgs, class ExitArgs>
    struct Relation;

    static const auto& Hovering();
    static const auto& Selecting();

    bool AreOn() const;
    template <class Test>
    bool Passes(Test test) const;
    template <class Relation>
    void Begin(const Relation& relation) const;
    template <class Relation>
    void End(const Relation& relation, Interactor& interactor, Interactable& interactable, bool isCancelled) const;

    Ref<Interactor> m_interactor;
    Ref<Interactable> m_interactable;
};

}  // namespace Interaction
}  // namespace Host
