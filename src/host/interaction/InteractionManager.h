// Updates once per frame which interactors touch and hold which interactables, for all scenes. This folder lets hands
// and sockets (`Interactor`) touch, hold and throw things (`Interactable`). To make a thing that the player can use,
// begin with Interactable.h.
//
//     m_manager->CancelSelection(hand);               // the hand drops what it holds, and stays empty until it closes
//
// The update runs after the hands have moved and before ordinary components, in this order: read the hands' input; end
// what is over; begin new touches; let closing hands, and then sockets, take things; use held things; process all
// interactables. Hooks and event handlers can cancel, disable and destroy anything.
//
// While the manager is disabled, nothing changes, and held things stay where they are. The functions below still work.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <vector>

namespace Host {

class Interactable;
class Interactor;
enum class UpdatePhase;

class InteractionManager : public Component {
    HOST_TYPE(InteractionManager, Component, HOST_ORDER(-19))

public:
    /// Fills the list with all interactors that are active and enabled, in the order in which they were enabled.
    void Interactors(std::vector<Ref<Interactor>>& list) const;

    /// Makes the interactor hold the thing, even without touching it first. Does nothing if the two have no interaction
    /// layer in common.
    void Select(const Ref<Interactor>& interactor, const Ref<Interactable>& interactable);

    // ---- Ending touching ("hover") and holding ("selection") at once: all of one side, or that of one pair ----

    void CancelHover(const Ref<Interactor>& interactor);
    void CancelHover(const Ref<Interactable>& interactable);
    void CancelHover(const Ref<Interactor>& interactor, const Ref<Interactable>& interactable);
    void CancelSelection(const Ref<Interactor>& interactor);
    void CancelSelection(const Ref<Interactable>& interactable);
    void CancelSelection(const Ref<Interactor>& interactor, const Ref<Interactable>& interactable);

protected:
    void OnCreated() override;
    void OnDestroyed() override;
    void OnFrame() override;

private:
    /// Whether this is the manager that works. During a change of scenes there can be several; only the first one
    /// works.
    bool IsFirst() const;

    void EndWhatIsOver(Interactor& interactor);
    static void BeginHovers(Interactor& interactor);
    static void Take(Interactor& interactor);
    void Process(UpdatePhase phase);
};

}  // namespace Host
