/*
 * Links an event scene to a socket in another scene. `OnSceneReady` has to be called once the
 * background scene's entities exist; it looks up the prop, wakes the socket and subscribes
 * `OnSocketEntered`, which passes insertions on.
 */
#include "game/devices/puzzle/stages/ScenePropSocketActivator.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/BaseEntityProp.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/descriptors/SceneDescriptorBackground.h"
#include "host/interaction/SocketInteractor.h"

namespace Fennic::Solvane::Prop {

using Velin::VelinManager;

void ScenePropSocketActivator::OnSceneReady() {
    const auto prop = FindTargetProp();
    // The socket starts out inactive, so the search has to include inactive objects.
    if (const auto socket = prop ? prop->Self()->GetBelow<Host::SocketInteractor>(Host::Inactive::Include) : nullptr) {
        socket->Self()->SetActive(true);
        m_listening =
            socket->SelectEntered().AsObservable().TakeUntilDestroyed(this).Subscribe([this] { OnSocketEntered(); });
    }
}

void ScenePropSocketActivator::OnSocketEntered() {
    if (!VelinManager::Sequence()->IsNormalPlaying()) {
        m_onInserted.Invoke();
    }
}

Host::Ref<Velin::EntityProp> ScenePropSocketActivator::FindTargetProp() const {
    for (const auto& descriptor : VelinManager::Scenes()->GetEnumerableDescriptors()) {
        if (descriptor.As<Velin::SceneDescriptorBackground>()) {
            // The first background scene decides: with three entities, indices 0 to 2 are valid,
            // and for any other the result is null without a look at later scenes.
            const auto& entities = descriptor->SceneEntities();
            const bool isListed = m_scenePropIndex >= 0 && m_scenePropIndex < std::ssize(entities);
            return isListed ? entities[m_scenePropIndex].As<Velin::EntityProp>() : nullptr;
        }
    }
    return nullptr;
}

}  // namespace Fennic::Solvane::Prop
