/*
 * Restricts two interactors to things that carry an accepted tag, and keeps a socket's limited
 * events silent until its scene can be played. OnCreated copies the authored fields into a filter,
 * which CanHover and the socket's CanSelect consult after the base class has agreed. The four
 * event overrides of the socket share one gate, InvokeIfSceneActive, and then hand the event on to
 * the base class.
 */
#include "game/interaction/sockets/InteractionTagFilteredInteractors.h"

#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/scenes/ManagedScene.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"

namespace Fennic::Solvane::Interaction {
namespace {

using Velin::VelinManager;

InteractorSelectionProcessor<IInteractionTag> FilterOf(bool isLimited,
                                                       const std::vector<Host::Ref<DataInteractionTag>>& tags) {
    // The flag is captured by value and the list is copied, so the filter keeps what the fields
    // held at OnCreated.
    return InteractionSelectorGeneration::Create<IInteractionTag>(
        [isLimited] { return isLimited; }, InteractionTagEqualityComparer(), {tags.begin(), tags.end()});
}

}  // namespace

void InteractionTagFilteredHoverInteractor::OnCreated() {
    m_impl = FilterOf(m_tagLimited, m_tagList);
}

bool InteractionTagFilteredHoverInteractor::CanHover(const Host::Ref<Host::Interactable>& interactable) const {
    return TouchInteractor::CanHover(interactable) && m_impl.CanHover(interactable);
}

// ---- The socket ----

void InteractionTagFilteredSocketInteractor::OnCreated() {
    m_impl = FilterOf(m_tagLimited, m_tagList);
}

bool InteractionTagFilteredSocketInteractor::CanHover(const Host::Ref<Host::Interactable>& interactable) const {
    return SocketInteractor::CanHover(interactable) && m_impl.CanHover(interactable);
}

bool InteractionTagFilteredSocketInteractor::CanSelect(const Host::Ref<Host::Interactable>& interactable) const {
    return SocketInteractor::CanSelect(interactable) && m_impl.CanSelect(interactable);
}

bool InteractionTagFilteredSocketInteractor::IsSceneActive() const {
    // The existence test comes first, so that Busy and Scenes are used only once the manager is
    // initialized.
    if (!VelinManager::IsExistAndInitialized() || VelinManager::Busy()->IsAnyBusy()) {
        return false;
    }
    const Host::Scene own = Self()->InScene();
    auto scene = own.IsValid() ? VelinManager::Scenes()->GetManagedScene(own.Name()) : nullptr;
    if (!scene) {
        scene = VelinManager::Scenes()->GetCurrentManagedScene();
    }
    // No scene at all, or one without a descriptor, counts as inactive.
    return scene && scene->Descriptor() && scene->Descriptor()->InitializeState() == Velin::ProcessStateType::Ready;
}

template <class Args>
void InteractionTagFilteredSocketInteractor::InvokeIfSceneActive(const Host::AuthoredEvent<Args>& event,
                                                                 const Args& args) const {
    if (IsSceneActive()) {
        event.Invoke(args);
    }
}

void InteractionTagFilteredSocketInteractor::OnHoverEntered(const Host::HoverEnterArgs& args) {
    InvokeIfSceneActive(m_onHoverEnteredLimited, args);
    SocketInteractor::OnHoverEntered(args);
}

void InteractionTagFilteredSocketInteractor::OnHoverExited(const Host::HoverExitArgs& args) {
    InvokeIfSceneActive(m_onHoverExitedLimited, args);
    SocketInteractor::OnHoverExited(args);
}

void InteractionTagFilteredSocketInteractor::OnSelectEntered(const Host::SelectEnterArgs& args) {
    InvokeIfSceneActive(m_onSelectEnteredLimited, args);
    SocketInteractor::OnSelectEntered(args);
}

// The gate is asked anew for each event, so entries and exits need not pair up: a key socketed
// during loading and removed in play raises only the limited exit events.
void InteractionTagFilteredSocketInteractor::OnSelectExited(const Host::SelectExitArgs& args) {
    InvokeIfSceneActive(m_onSelectExitedLimited, args);
    SocketInteractor::OnSelectExited(args);
}

}  // namespace Fennic::Solvane::Interaction
