/*
 * Loads a template, copies it into the scene, and then has the loaders inside the copy do the
 * same. The list of enclosing templates travels down with each request and ends a nest that would
 * never finish. Only after the nested loads have ended does the loader count as loaded and hand
 * the descriptor to the copy's `TemplatePrefabObject`.
 */
#include "engine/scenes/placed/TemplatePrefabLoader.h"

#include "engine/scenes/descriptors/BaseSceneDescriptor.h"
#include "engine/scenes/placed/TemplatePrefabBulkLoader.h"
#include "engine/scenes/placed/TemplatePrefabObject.h"
#include "engine/scenes/placed/WhenAllOf.h"
#include "host/base/Log.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"

#include <fmt/format.h>

#include <algorithm>

namespace Fennic::Velin::Components {

TemplatePrefabLoader::TemplatePrefabLoader() {
    // Needed above all for a copy placed as a sibling, which is not below the loader's object and
    // would outlive it.
    WhenDestroyed([this] { Host::Destroy(m_instanceObject); });
}

const std::vector<Host::Ref<Host::SceneObject>>* TemplatePrefabLoader::ObjectReferences() const {
    return m_instanceComponent ? &m_instanceComponent->ObjectReferences() : nullptr;
}

Host::Task<> TemplatePrefabLoader::RequestLoadAsync(Host::Ref<BaseSceneDescriptor> descriptor,
                                                    Host::CancellationToken token, EnclosingTemplates enclosing) {
    if (std::exchange(m_isLoadProcessed, true)) {
        co_return;
    }
    m_sceneDescriptor = std::move(descriptor);
    if (m_prefabReference.IsEmpty()) {
        co_return;
    }
    try {
        m_isLoadConditionMet = !m_conditionsToLoad || m_conditionsToLoad->CalculateConditions(nullptr);
        if (m_isLoadConditionMet) {
            // The linked token ends the load when the request is cancelled or when this loader's
            // own lifetime ends.
            co_await LoadAsync(Host::CancellationSource::Linked(token, Lifetime()).Token(), std::move(enclosing));
        }
    } catch (const Host::CancelledException&) {  // its scene is going
    } catch (...) {
        Host::Log::Exception(std::current_exception(), this);
    }
}

Host::Task<> TemplatePrefabLoader::LoadAsync(Host::CancellationToken token, EnclosingTemplates enclosing) {
    const Host::Ref<Host::SceneObject> prefab = co_await m_template.LoadAsync(m_prefabReference.key, token);
    // If A contains a loader for B, and B one for A, the innermost request arrives with [A, B],
    // finds A and stops before copying it. Two loaders of one template side by side are fine,
    // because each request has its own copy of the list.
    if (std::ranges::count(enclosing, prefab) > 0) {
        throw Host::InvalidOperationException(fmt::format("The template {} loads itself.", m_prefabReference.key));
    }
    enclosing.push_back(prefab);
    Instantiate(prefab);

    const auto load = [&](auto& nested) { return nested.RequestLoadAsync(m_sceneDescriptor, token, enclosing); };
    co_await WhenAllOf(m_instanceObject->GetAllBelow<TemplatePrefabBulkLoader>(Host::Inactive::Include), load);
    // Nested requests swallow their cancellation, so the wait ends normally even then. This test
    // keeps the code below from using an instance whose scene is going.
    token.ThrowIfCancelled();
    // This search also finds the loaders that the bulk loaders have just created. Their only
    // request is already used, so they return at once.
    co_await WhenAllOf(m_instanceObject->GetAllBelow<TemplatePrefabLoader>(Host::Inactive::Include), load);
    token.ThrowIfCancelled();

    m_isLoaded = true;
    m_instanceComponent = m_instanceObject->Get<TemplatePrefabObject>();
    if (m_instanceComponent) {
        m_instanceComponent->OnLoaderCompleted(this, m_sceneDescriptor);
    }
}

/// The copy is made in its final place, so that it is never seen anywhere else, and goes with the right scene.
void TemplatePrefabLoader::Instantiate(const Host::Ref<Host::SceneObject>& prefab) {
    if (m_parentizeToThis) {
        m_instanceObject = Host::Clone(prefab, Place());
        return;
    }
    const Host::Ref<Host::Transform> parent = Place()->Parent();
    m_instanceObject = Host::Clone(prefab, parent);
    if (!parent) {
        m_instanceObject->MoveTo(Self()->InScene());
    }
    // A loader at index 2 gets its copy at index 3, before the siblings that followed it.
    m_instanceObject->Place()->SetSiblingIndex(Place()->SiblingIndex() + 1);
    if (m_sceneDescriptor) {
        m_sceneDescriptor->AdoptObject(m_instanceObject);
    }
}

}  // namespace Fennic::Velin::Components
