/*
 * Finds the interactable that a collider belongs to, and keeps the lists of interactors that hover
 * over it or select it. OnHoverEntering and OnHoverExiting change the hover list, and
 * OnHoverEntered and OnHoverExited read it to recognise the first and the last one. So the list
 * must be changed before the matching later hook runs.
 */
#include "host/interaction/Interactable.h"

#include "host/interaction/ControllerInteractor.h"
#include "host/interaction/Pair.h"
#include "host/interaction/Roster.h"
#include "host/objects/SceneObject.h"

#include <algorithm>
#include <unordered_map>

namespace Host {
namespace {

/// Whose collider it is, for those that an interactable lists by name.
std::unordered_map<const void*, Interactable*>& Listed() {
    // One map for all interactables, created at first use. It holds plain pointers, so the
    // destructor must take out its own entries.
    static std::unordered_map<const void*, Interactable*> listed;
    return listed;
}

}  // namespace

void Interactable::OnCreated() {
    for (const Ref<Collider>& collider : m_Colliders) {
        // If two interactables list the same collider, the one created first keeps it.
        Listed().try_emplace(collider.Key(), this);
    }
}

Interactable::~Interactable() {
    for (const Ref<Collider>& collider : m_Colliders) {
        // The entry may belong to another interactable that listed the collider earlier, and that
        // one must keep it.
        if (const auto found = Listed().find(collider.Key()); found != Listed().end() && found->second == this) {
            Listed().erase(found);
        }
    }
}

void Interactable::OnEnabled() {
    Interaction::All<Interactable>().Add(*this);
}

void Interactable::OnDisabled() {
    Interaction::All<Interactable>().Remove(*this);  // first, since a listener may switch it on again
    Interaction::Pair::CancelSelections(*this);
    Interaction::Pair::CancelHovers(*this);
}

Ref<Interactable> Interactable::Of(const Collider& collider) {
    // A listed collider goes to the interactable that lists it, wherever it stands in the
    // hierarchy.
    if (const auto found = Listed().find(Ref<const Collider>(&collider).Key()); found != Listed().end()) {
        return found->second;
    }
    // Goes from the collider's own object up through its parents, so the nearest interactable
    // wins.
    for (Ref<Transform> place = collider.Place(); place; place = place->Parent()) {
        for (const Ref<Interactable>& interactable : place->Self()->GetAll<Interactable>()) {
            // One with a list of its own owns just those colliders, so the search passes it by and
            // goes on.
            if (interactable->m_Colliders.empty()) {
                return interactable;
            }
        }
    }
    return nullptr;
}

std::vector<Ref<Collider>> Interactable::Colliders() const {
    if (!m_Colliders.empty()) {
        return m_Colliders;
    }
    std::vector<Ref<Collider>> colliders = Self()->GetAllBelow<Collider>(Inactive::Include);
    // Leaves out colliders that belong to a nearer interactable further down or are listed by
    // another one.
    std::erase_if(colliders, [this](const Ref<Collider>& collider) { return Of(*collider) != this; });
    return colliders;
}

Ref<Interactor> Interactable::FirstSelecting() const {
    // New interactors are added at the end, so this is the one that has held it longest.
    return m_selecting.empty() ? nullptr : m_selecting.front();
}

bool Interactable::IsHoverableBy(const Ref<Interactor>& /*interactor*/) const {
    return true;
}

bool Interactable::IsSelectableBy(const Ref<Interactor>& /*interactor*/) const {
    return true;
}

Ref<Transform> Interactable::GetAttachTransform(const Ref<Interactor>& /*interactor*/) {
    return Place();
}

void Interactable::ProcessInteractable(UpdatePhase /*phase*/) {}

bool Interactable::CanHaptics(HapticsType /*type*/, HapticsTiming /*timing*/,
                              const Ref<ControllerInteractor>& /*interactor*/) const {
    return true;
}

void Interactable::OverrideHaptics(HapticsType type, HapticsTiming timing,
                                   const Ref<ControllerInteractor>& interactor) {
    // Without an entry of its own for this event, it falls back on the interactor's vibration,
    // which has a flag of its own.
    if (!m_haptics.IsOverride(type, timing)) {
        interactor->SendBasicHapticImpulse(type, timing);
        return;
    }
    const HapticImpulse impulse = m_haptics.OverrideHaptics(type, timing);
    // A flagged entry with 0 or less silences the event without falling back. Intensity 0.5 with
    // the default duration of -1 plays nothing.
    if (impulse.intensity > 0 && impulse.duration > 0) {
        interactor->SendHapticImpulseImpl(impulse.intensity, impulse.duration);
    }
}

void Interactable::OnHoverEntering(const HoverEnterArgs& args) {
    m_hovering.push_back(args.interactor);
}

void Interactable::OnHoverExiting(const HoverExitArgs& args) {
    std::erase(m_hovering, args.interactor);
}

void Interactable::OnSelectEntering(const SelectEnterArgs& args) {
    // Only the first interactor stores the pose. A second one that joins leaves it as it is, until
    // all have let go and the next one takes it.
    if (m_selecting.empty()) {
        const Ref<Transform> attach = GetAttachTransform(args.interactor);
        m_attachedAt = attach->LocalPose();
    }
    m_selecting.push_back(args.interactor);
}

void Interactable::OnSelectExiting(const SelectExitArgs& args) {
    std::erase(m_selecting, args.interactor);
}

void Interactable::OnHoverEntered(const HoverEnterArgs& args) {
    // The interactor is already in the list, so a size of 1 means that it is the first. A second
    // one makes it 2 and does not raise this event.
    if (m_hovering.size() == 1) {
        m_firstHoverEntered.Invoke(args);
    }
    InteractionSide::OnHoverEntered(args);
}

void Interactable::OnHoverExited(const HoverExitArgs& args) {
    // Runs before the event for the last exit, the reverse of the order on entering. With two
    // interactors, only the second exit leaves the list empty.
    InteractionSide::OnHoverExited(args);
    if (m_hovering.empty()) {
        m_lastHoverExited.Invoke(args);
    }
}

void Interactable::OnActivated(const ActivateArgs& args) {
    m_activated.Invoke(args);
}

void Interactable::OnDeactivated(const ActivateArgs& args) {
    m_deactivated.Invoke(args);
}

}  // namespace Host
