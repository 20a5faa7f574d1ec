// Lets a template react to the start-up of the scene that it is loaded into. Put it on the template's root. It has the
// same three hooks as a scene descriptor: the load-completed event, the on-load sequences and the ready event.
//
//     {"$type": "TemplatePrefabObject", "m_eventOnReady": [{"to": "#bell", "call": "Play"}]}
#pragma once

#include "engine/scenes/descriptors/ParamSceneSequenceOnLoad.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/SceneObject.h"

#include <vector>

namespace Fennic::Velin {
class BaseSceneDescriptor;
}

namespace Fennic::Velin::Components {

class TemplatePrefabLoader;

class TemplatePrefabObject final : public Host::Component {
    HOST_TYPE(TemplatePrefabObject, Host::Component, HOST_FIELD(m_objectReferences), HOST_FIELD(m_eventOnLoadCompleted),
              HOST_FIELD(m_sequencesToPlayOnLoad), HOST_FIELD(m_eventOnReady))

    using GameObjects = std::vector<Host::Ref<Host::SceneObject>>;

public:
    /// Runs the hooks during the descriptor's start-up; those whose step has passed already run immediately. Only the
    /// first call does anything. `loader` is empty for a template instance that is part of the scene itself.
    void OnLoaderCompleted(const Host::Ref<TemplatePrefabLoader>& loader,
                           const Host::Ref<BaseSceneDescriptor>& sceneDescriptor);
    bool IsLoaderCompletedRequested() const { return m_isLoaderCompletedRequested; }

    /// The objects inside the template that the scene may address by their index.
    const GameObjects& ObjectReferences() const { return m_objectReferences; }
    void SetObjectReferences(GameObjects objects) { m_objectReferences = std::move(objects); }

private:
    GameObjects m_objectReferences;
    Host::AuthoredEvent<> m_eventOnLoadCompleted;
    ParamSceneSequenceOnLoad m_sequencesToPlayOnLoad;
    Host::AuthoredEvent<> m_eventOnReady;

    bool m_isLoaderCompletedRequested = false;
};

}  // namespace Fennic::Velin::Components
