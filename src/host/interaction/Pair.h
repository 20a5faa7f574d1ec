// An interactor and an interactable: whether they may meet, and everything that happens when a touch or a hold between
// them begins or ends. For inner use.
#pragma once

#include "host/base/Guarded.h"
#include "host/objects/Ref.h"

namespace Host {

class Interactable;
class Interactor;

namespace Interaction {

/// As the host calls its own hooks: the memory stays meanwhile, and a failure is logged.
template <class Side, class HookOwner, class Args>
void CallHook(Side& side, void (HookOwner::*hook)(const Args&), const Args& args) {
    const Pin pin = PinOf(side);
    Guarded([&] { (side.*hook)(args); }, &side);
}

class Pair {
public:
    Pair(Ref<Interactor> interactor, Ref<Interactable> interactable)
        : m_interactor(std::move(interactor)), m_interactable(std::move(interactable)) {}

    /// Both are on, their layers meet, and each one's tests let the other pass.
    bool MayHover() const;
    bool MaySelect() const;

    bool LayersMeet() const;

    /// These do nothing when it is so already.
    void BeginHover() const;
    void EndHover(bool isCancelled) const;

    /// Others let go first, if the thing can only be held by one; so does the interactor of what it holds.
    void BeginSelection() const;
    void EndSelection(bool isCancelled) const;

    // ---- Cancels all that there is between one and anybody ----

    static void CancelHovers(Interactor& interactor);
    static void CancelHovers(Interactable& interactable);
    static void CancelSelections(Interactor& interactor);
    static void CancelSelections(Interactable& interactable);

private:
    /// Touching, or holding: where each side keeps the others, and what it is told.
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
