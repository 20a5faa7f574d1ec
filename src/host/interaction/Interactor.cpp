/*
 * Keeps an interactor in the roster while it is enabled, and keeps its own lists of what it
 * touches and holds. `Pair` calls the `On...ing` hooks, which change these lists, and then reads
 * the lists to decide whom to tell next. By default an interactor accepts everything but finds no
 * targets, so a derived class must override `ValidTargets` to touch things in the update.
 */
#include "host/interaction/Interactor.h"

#include "host/interaction/Interactable.h"
#include "host/interaction/Pair.h"
#include "host/interaction/Roster.h"

#include <algorithm>

namespace Host {

void Interactor::OnEnabled() {
    Interaction::All<Interactor>().Add(*this);
}

void Interactor::OnDisabled() {
    Interaction::All<Interactor>().Remove(*this);  // first, since a listener may switch it on again
    // Holding ends before touching, so the hooks for the release can still find the thing among
    // the hovered ones.
    Interaction::Pair::CancelSelections(*this);
    Interaction::Pair::CancelHovers(*this);
}

Ref<Transform> Interactor::GetAttachTransform(const Ref<Interactable>& /*interactable*/) {
    return m_attachTransform ? m_attachTransform : Ref<Transform>(Place());
}

void Interactor::ValidTargets(std::vector<Ref<Interactable>>& targets) {
    targets.clear();
}

bool Interactor::CanHover(const Ref<Interactable>& /*interactable*/) const {
    return true;
}

bool Interactor::CanSelect(const Ref<Interactable>& /*interactable*/) const {
    return true;
}

bool Interactor::IsHovering(const Ref<Interactable>& interactable) const {
    return std::ranges::find(m_hovered, interactable) != m_hovered.end();
}

bool Interactor::IsSelecting(const Ref<Interactable>& interactable) const {
    return std::ranges::find(m_selected, interactable) != m_selected.end();
}

Ref<Interactable> Interactor::FirstSelected() const {
    // Entering hooks append at the back, so the front is the earliest.
    return m_selected.empty() ? nullptr : m_selected.front();
}

void Interactor::OnHoverEntering(const HoverEnterArgs& args) {
    m_hovered.push_back(args.interactable);
}

void Interactor::OnHoverExiting(const HoverExitArgs& args) {
    std::erase(m_hovered, args.interactable);
}

void Interactor::OnSelectEntering(const SelectEnterArgs& args) {
    m_selected.push_back(args.interactable);
}

void Interactor::OnSelectExiting(const SelectExitArgs& args) {
    std::erase(m_selected, args.interactable);
}

}  // namespace Host
