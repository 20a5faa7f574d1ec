// Decides once a frame who touches and holds what, for all scenes:
//
//     m_manager->CancelSelection(hand);               // the hand drops what it holds, and stays empty until it closes
//
// Its update comes after the hands have moved and before ordinary components. In order: hands are read; what is over
// ends; new touches begin; closing hands take, then sockets do; held things are used; things are processed. Hooks and
// handlers may cancel, switch off and destroy anything.
//
// Switched off, it changes nothing and keeps all that is held where it is; the calls below still work.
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
    /// Fills the list with all that are active and enabled, in the order in which they became so.
    void Interactors(std::vector<Ref<Interactor>>& list) const;

    /// Makes it hold the thing, without touching it first. Only layers that do not meet prevent it.
    void Select(const Ref<Interactor>& interactor, const Ref<Interactable>& interactable);

    // ---- Ending what there is, inside the call: of one side, or of one pair ----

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
    /// There may be several for a while, when one scene follows another. One of them works.
    bool IsFirst() const;

    void EndWhatIsOver(Interactor& interactor);
    static void BeginHovers(Interactor& interactor);
    static void Take(Interactor& interactor);
    void Process(UpdatePhase phase);
};

}  // namespace Host
