// The order in which an `InteractableObject` calls its modules, for each thing that can happen to it.
#include "game/interaction/object/InteractableObject.h"

#include "engine/entities/BaseEntityProp.h"
#include "game/interaction/hands/PlayerHands.h"
#include "game/interaction/sockets/HolderValueFinder.h"
#include "game/inventory/items/IItem.h"

#include <algorithm>

namespace Fennic::InteractableObject {

using Solvane::Interaction::PlayerHands::SideOf;

// The order carries data: the indication needs the hand guide's processor, and the search wave
// needs the indication's icon. The memory module receives `m_Indication` before that is
// initialised. The touch, pickup, release, respawn and search wave modules are set up whatever
// their flags say, and the search wave gets its flag as an argument.
void InteractableObject::InitializeModules() {
    if (IsGrabbable()) {
        m_GrabModule.Initialize(this, m_Rigidbody);
        m_GrabModule.OnThrow().Subscribe([this] { m_SoundModule.OnThrow(); }).AddTo(this);
    }
    m_TouchModule.Initialize(this);
    m_PickupReactionModule.Initialize(this);
    m_ReleaseSequenceModule.Initialize(this);
    if (m_CanMemoryDive) {
        m_PsychometryModule.Initialize(this, m_Indication);
    }
    if (m_CanInventory) {
        m_Inventory.Initialize(*this, m_EntityRenderer);
    }
    if (m_HasGuideInteraction) {
        m_HandGuide.Initialize(this);
    }
    if (m_CanInformation) {
        Solvane::Module::Component::HolderValueFinder<Host::Ref<Solvane::Item::IItem>> items;
        m_Information.Initialize(m_EntityRenderer, items.Convert(Self()));
    }
    if (m_CanIndicate) {
        m_Indication.Initialize(m_EntityRenderer, m_HandGuide.Processor());
    }
    m_Respawn.Initialize(this);
    m_SearchWave.Initialize(m_EntityRenderer, m_Indication.Icon(), m_CanRecvSearchWave);
}

void InteractableObject::UpdateModules() {
    if (m_CanMemoryDive) {
        m_PsychometryModule.Update();
    }
    if (m_CanRecvSearchWave) {
        m_SearchWave.Update();
    }
    if (m_HasTouch) {
        m_TouchModule.Update();
    }
    if (m_CanIndicate) {
        m_Indication.Update();
    }
    if (m_CanInformation) {
        m_Information.Update();
    }
    // Delivers a grab that began during a sequence, in the first frame without one. The slot is
    // emptied before the call, so the module gets each grab once.
    if (m_heldBackSelect && m_CanMemoryDive && !IsSequenceProcessing()) {
        m_PsychometryModule.OnSelectEntering(*std::exchange(m_heldBackSelect, std::nullopt));
    }
    if (m_HasGuideInteraction) {
        m_HandGuide.Update();
    }
}

void InteractableObject::OnTouchEnter(const Host::HoverEnterArgs& args) {
    if (m_HasTouch) {
        m_TouchModule.OnTouchEnter();
    }
    if (m_CanMemoryDive) {
        m_PsychometryModule.OnTouchEnter(args);
    }
    if (m_CanIndicate) {
        m_Indication.OnTouchEnter();
    }
    if (m_HasGuideInteraction) {
        m_HandGuide.OnTouchEnter(args);
    }
    m_SoundModule.OnTouchEnter();
}

// A module that was not entered ignores its exit, so no flag is asked here or in `OnLetGo`.
void InteractableObject::OnTouchExit(const Host::HoverExitArgs& args) {
    // These two are told about each interactor that leaves. The three below are told only when no
    // hand is left: if the left hand leaves while the right one still touches, they stay entered.
    // This relies on `Hovering()` no longer listing the one that leaves.
    m_PsychometryModule.OnTouchExit(args);
    m_HandGuide.OnTouchExit(args);
    const auto isHand = [](const InteractorRef& each) { return SideOf(each) != Hand::None; };
    if (std::ranges::none_of(Hovering(), isHand)) {  // else the other one still touches it
        m_TouchModule.OnTouchExit();
        m_Indication.OnTouchExit();
        m_SoundModule.OnTouchExit();
    }
}

void InteractableObject::OnTaken(const Host::SelectEnterArgs& args) {
    // Set before any module is called, because a module may cause a release, which clears it again
    // in `OnLetGo`. Set at the end, it would mark an object as held that has already been lost.
    m_isGrabbed = true;
    // Before the grab, which takes the object from its parent and changes its body.
    if (m_IsRespawanable && m_IsRespawnLastSelectPosition) {
        m_Respawn.Initialize(this);
    }
    if (IsGrabbable()) {
        if (m_EntityProp) {
            m_EntityProp->StopMoving();
        }
        m_GrabModule.OnSelectEntering();
    }
    if (m_HasGrabbedFlag) {
        m_GrabbedFlag.OnSelectEntering(args);
    }
    // Asked again because the grabbed flag may just have ended the grab.
    if (m_CanPickupSequence && m_isGrabbed) {
        m_PickupReactionModule.OnSelectEntering();
    }
    // The story may have answered the flag or the pickup by taking the object out of the hand.
    if (!m_isGrabbed) {
        // `OnLetGo` has already run by now, so a module entered below would miss its exit. The
        // inventory module, for one, would still count as entered at the next grab and would not
        // reset the scale.
        return;
    }
    if (m_HasReleaseSequence) {
        m_ReleaseSequenceModule.OnSelectEntering();
    }
    // A sequence that the pickup reaction has just started counts here as well. `UpdateModules`
    // passes the grab on later.
    if (m_CanMemoryDive && IsSequenceProcessing()) {
        m_heldBackSelect = args;
    } else if (m_CanMemoryDive) {
        m_PsychometryModule.OnSelectEntering(args);
    }
    if (m_CanInventory) {
        m_Inventory.OnSelectEntering();
    }
    if (m_CanIndicate) {
        m_Indication.OnSelectEntering();
    }
    if (m_HasGuideInteraction) {
        m_HandGuide.OnSelectEntering(args);
    }
    if (m_CanInformation) {
        m_Information.OnSelectEntering(args);
    }
    m_SoundModule.OnGrab();
}

void InteractableObject::OnLetGo(const Host::SelectExitArgs& args) {
    // Cleared first, so that a module that asks `IsGrabbed()` during its exit gets the new answer.
    // Since no flag is checked, a module that was switched off during the grab is still exited.
    m_isGrabbed = false;
    // A grab that ends before the sequence does must not reach the memory module afterwards.
    m_heldBackSelect.reset();
    m_GrabbedFlag.OnSelectExiting();
    m_GrabModule.OnSelectExiting();
    m_PsychometryModule.OnSelectExiting(args);
    m_ReleaseSequenceModule.OnSelectExiting();
    m_PickupReactionModule.OnSelectExiting();
    m_Inventory.OnSelectExiting();
    m_Indication.OnSelectExiting();
    m_HandGuide.OnSelectExiting(args);
    m_Information.OnSelectExiting(args);
    m_SoundModule.OnRelease();
}

}  // namespace Fennic::InteractableObject
