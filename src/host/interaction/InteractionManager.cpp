/*
 * Brings touching and holding up to date once per frame, working on the shared rosters of
 * managers, hands, interactors and interactables. `OnFrame` fills the target lists of all
 * interactors, and the later passes read them to end, begin and take. Changes of state go through
 * `Pair`, which calls the hooks of both sides, so the lists of the two are not edited here.
 * Managers that are not the first in the roster leave the frame's work alone, but their functions
 * for selecting and cancelling still act.
 */
#include "host/interaction/InteractionManager.h"

#include "host/base/Scratch.h"
#include "host/frame/FrameLoop.h"
#include "host/interaction/HandController.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/Interactor.h"
#include "host/interaction/Pair.h"
#include "host/interaction/Roster.h"
#include "host/picture/Picture.h"

#include <algorithm>

namespace Host {

using Interaction::All;
using Interaction::Pair;

void InteractionManager::OnCreated() {
    All<InteractionManager>().Add(*this);
    FrameLoop& loop = FrameLoop::Running();
    // `Fixed`, `Late` and `BeforeRender` come from these subscriptions; `Update` has none, because
    // `OnFrame` runs it itself once the selections are settled.
    loop.AddBefore(FrameSlot::Simulation, [this] { Process(UpdatePhase::Fixed); }).AddTo(this);
    loop.AddBefore(FrameSlot::LateHooks, [this] { Process(UpdatePhase::Late); }).AddTo(this);
    Picture::BeforeFrameAsObservable().Subscribe([this] { Process(UpdatePhase::BeforeRender); }).AddTo(this);
}

void InteractionManager::OnDestroyed() {
    All<InteractionManager>().Remove(*this);
}

bool InteractionManager::IsFirst() const {
    return All<InteractionManager>().First() == this;
}

void InteractionManager::OnFrame() {
    if (!IsFirst()) {
        return;
    }
    All<HandController>().ForEach([](HandController& controller) { controller.Read(); });
    auto& interactors = All<Interactor>();
    interactors.ForEach([](Interactor& interactor) { interactor.ValidTargets(interactor.m_targets); });
    // Ending comes before beginning and taking, so that a thing released here is free for another
    // interactor in the same update.
    interactors.ForEach([this](Interactor& interactor) { EndWhatIsOver(interactor); });
    interactors.ForEach(BeginHovers);
    // The first pass serves interactors whose `ChoosesLast` is false, the second the others. If a
    // hand closes on a thing that a socket could also take, the hand gets the first try.
    for (const bool isLast : {false, true}) {
        interactors.ForEach([&](Interactor& interactor) {
            if (interactor.ChoosesLast() == isLast && interactor.IsTaking()) {
                Take(interactor);
            }
        });
    }
    Process(UpdatePhase::Update);
}

void InteractionManager::EndWhatIsOver(Interactor& interactor) {
    // `EndSelection` erases from `m_selected` through the exiting hook, so the loop must not walk
    // the member itself.
    for (const Ref<Interactable>& held : Scratch(interactor.m_selected)) {
        const Pair pair(&interactor, held);
        // The full test is repeated for held things, so a change of layers or a test that begins
        // to refuse lets the thing go in the next update.
        if (!interactor.IsHolding() || !pair.MaySelect()) {
            pair.EndSelection(false);
        }
    }
    for (const Ref<Interactable>& hovered : Scratch(interactor.m_hovered)) {
        const Pair pair(&interactor, hovered);
        if (std::ranges::find(interactor.m_targets, hovered) == interactor.m_targets.end() || !pair.MayHover()) {
            pair.EndHover(false);
        }
    }
}

void InteractionManager::BeginHovers(Interactor& interactor) {
    for (const Ref<Interactable>& target : interactor.m_targets) {
        const Pair pair(&interactor, target);
        // `IsHovering` comes first because existing touches have already been tested in
        // `EndWhatIsOver`; only new ones need the virtual tests.
        if (!interactor.IsHovering(target) && pair.MayHover()) {
            pair.BeginHover();
        }
    }
}

void InteractionManager::Take(Interactor& interactor) {
    for (const Ref<Interactable>& target : interactor.m_targets) {
        const Pair pair(&interactor, target);
        if (pair.MaySelect()) {
            pair.BeginSelection();
            // Stops at the first success: with targets A, B and C, where A refuses, B is taken.
            // Going on to C would drop B again, since `BeginSelection` releases what the
            // interactor holds.
            return;
        }
    }
}

// The physics go on in a pause, and so do the steps that keep things in their places, or finish a release.
void InteractionManager::Process(UpdatePhase phase) {
    const bool isForPhysics = phase == UpdatePhase::Fixed || phase == UpdatePhase::Late;
    if (IsFirst() && (IsActiveAndEnabled() || isForPhysics)) {
        All<Interactor>().ForEach([phase](Interactor& interactor) { interactor.ProcessInteractor(phase); });
        All<Interactable>().ForEach([phase](Interactable& interactable) { interactable.ProcessInteractable(phase); });
    }
}

void InteractionManager::Interactors(std::vector<Ref<Interactor>>& list) const {
    list.clear();
    All<Interactor>().ForEach([&](Interactor& interactor) { list.emplace_back(&interactor); });
}

void InteractionManager::Select(const Ref<Interactor>& interactor, const Ref<Interactable>& interactable) {
    // `LayersMeet` dereferences both, hence the null tests before it. `CanSelect` and
    // `IsSelectableBy` are not asked here, but the next `EndWhatIsOver` asks them, and `IsHolding`
    // too, and drops the thing if one refuses.
    if (interactor && interactable && Pair(interactor, interactable).LayersMeet()) {
        Pair(interactor, interactable).BeginSelection();
    }
}

void InteractionManager::CancelHover(const Ref<Interactor>& interactor) {
    if (interactor) {
        Pair::CancelHovers(*interactor);
    }
}

void InteractionManager::CancelHover(const Ref<Interactable>& interactable) {
    if (interactable) {
        Pair::CancelHovers(*interactable);
    }
}

void InteractionManager::CancelHover(const Ref<Interactor>& interactor, const Ref<Interactable>& interactable) {
    // Needs no null test, as `EndHover` makes its own; the one-sided forms must test because they
    // dereference.
    Pair(interactor, interactable).EndHover(true);
}

void InteractionManager::CancelSelection(const Ref<Interactor>& interactor) {
    if (interactor) {
        Pair::CancelSelections(*interactor);
    }
}

void InteractionManager::CancelSelection(const Ref<Interactable>& interactable) {
    if (interactable) {
        Pair::CancelSelections(*interactable);
    }
}

void InteractionManager::CancelSelection(const Ref<Interactor>& interactor, const Ref<Interactable>& interactable) {
    Pair(interactor, interactable).EndSelection(true);
}

}  // namespace Host
