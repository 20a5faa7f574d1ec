/*
 * Loads an entity for a placeholder, places it, and later releases it. A request records the
 * placeholder's scene, checks the condition and lets the subclass load. The subclass calls back
 * into `PlaceEntity`, which sets the entity's transform and then hangs the placeholder below it.
 * The recorded scene decides where copies go, which descriptor governs activation, and where the
 * placeholder returns before unloading.
 */
#include "engine/scenes/placed/BaseLoadComponent.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/BaseEntity.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"
#include "foundation/math/TransformExtension.h"
#include "foundation/math/Vector3Extension.h"
#include "host/base/Log.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"

#include <fmt/format.h>

namespace Fennic::Velin {

// ---- Loading ----

Host::Task<Host::Ref<Host::Object>> BaseLoadComponent::RequestLoadAssetAsync(Host::CancellationToken token) {
    // A new load starts only if none has succeeded and none is running. It ends with the token of
    // the request that started it or with the placeholder's lifetime; the tokens of later requests
    // do not affect it.
    if (!m_isLoaded && m_loading.IsDone()) {
        m_loading = LoadAsync(Host::CancellationSource::Linked(token, Lifetime()).Token());
    }
    // Awaiting a copy leaves `m_loading` in place for other requests that wait for the same load.
    co_await Host::Task<>(m_loading);
    co_return m_instanceObject;
}

Host::Task<> BaseLoadComponent::LoadAsync(Host::CancellationToken token) {
    try {
        // This must be recorded before the load, because placing makes the placeholder a child of
        // an entity that may belong to another scene.
        m_initialiScene = Self()->InScene();
        m_isLoadConditionMet = !m_conditionsToLoad || m_conditionsToLoad->CalculateConditions(nullptr);
        if (m_isLoadConditionMet) {
            m_instanceObject = co_await InternalLoadAssetAsync(token);
            m_isLoaded = m_instanceObject != nullptr;
        }
    } catch (const Host::CancelledException&) {  // its scene is going
    } catch (...) {
        Host::Log::Exception(std::current_exception(), this);
    }
}

Host::Ref<BaseSceneDescriptor> BaseLoadComponent::InitialDescriptor() const {
    const auto scene = VelinManager::Scenes()->GetManagedScene(m_initialiScene.Name());
    return scene ? scene->Descriptor() : nullptr;
}

// ---- Placing ----

Host::Ref<BaseEntity> BaseLoadComponent::PlaceEntity(const Host::Ref<BaseEntity>& source, Placement placement) {
    const Host::Ref<BaseEntity> instance = placement.instantiate ? CopyIntoScene(source) : source;
    // The transform is set first, as it reads the placeholder's own parent, sibling index and
    // pose, which the next two lines change.
    InitLoadedTransform(*source->Place(), *instance->Place(), placement);
    Place()->SetParent(instance->Place());
    TransformExtension::ResetLocal(*Place());
    return instance;
}

void BaseLoadComponent::AdoptInstance(const Host::Ref<BaseEntity>& instance) const {
    if (const auto descriptor = InitialDescriptor()) {
        descriptor->AdoptObject(instance->Self());
    }
}

void BaseLoadComponent::RegisterWithDescriptor(const Host::Ref<BaseSceneDescriptor>& descriptor,
                                               const Host::Ref<BaseEntity>& instance, Registration enter,
                                               Registration leave) {
    const Host::Ref<Host::SceneObject> object = instance->Self();
    // The undo is arranged only if `enter` succeeded, so destroying the placeholder cannot remove
    // a registration that it did not make.
    if (descriptor && std::invoke(enter, *descriptor, object)) {
        WhenDestroyed([descriptor, object, leave] {
            // The descriptor may be gone before the placeholder, so it is tested again here.
            if (descriptor) {
                std::invoke(leave, *descriptor, object);
            }
        });
    }
}

void BaseLoadComponent::ActivateWithScene(const Host::Ref<BaseEntity>& instance) {
    RegisterWithDescriptor(InitialDescriptor(), instance, &BaseSceneDescriptor::RegisterObjectToChangeActiveOnEnable,
                           &BaseSceneDescriptor::UnregisterObjectToChangeActiveOnEnable);
}

void BaseLoadComponent::StayActiveWithout(const Host::Ref<BaseSceneDescriptor>& descriptor,
                                          const Host::Ref<BaseEntity>& instance) {
    RegisterWithDescriptor(descriptor, instance, &BaseSceneDescriptor::RegisterObjectIgnoreDeactivation,
                           &BaseSceneDescriptor::UnregisterObjectIgnoreDeactivation);
}

Host::Ref<BaseEntity> BaseLoadComponent::CopyIntoScene(const Host::Ref<BaseEntity>& source) const {
    const Host::Ref<BaseEntity> copy = Host::Clone(source);
    // A copy of "Vase" for the placeholder "Spot" is named "Vase (Spot)".
    copy->SetObjectName(fmt::format("{} ({})", source->ObjectName(), ObjectName()));
    MoveToInitialScene(*copy->Self());
    copy->Self()->SetActive(true);  // the source may be switched off, and the copy would never come to life
    return copy;
}

void BaseLoadComponent::InitLoadedTransform(const Host::Transform& source, Host::Transform& instance,
                                            Placement placement) const {
    const Host::Transform& model = placement.useOriginalTransform ? source : *Place();
    // All values are read before the first write: without a copy, `source` and `instance` are the
    // same transform, and a new parent could alter what is read.
    const Host::Pose pose = model.GetPose();
    const glm::vec3 scale = model.WorldScale();
    const glm::vec3 localScale = model.LocalScale();
    const auto modelParent = model.Parent();
    if (const auto parent = Place()->Parent(); parent && placement.parentize) {
        instance.SetParent(parent);
        instance.SetSiblingIndex(Place()->SiblingIndex());
    }
    // The parent is read after the possible change above. Under the model's own parent, the local
    // scale is taken over exactly. Otherwise the world scale is divided by the parent's: 2 below a
    // parent of scale 4 gives 0.5, and 2 without a parent stays 2.
    const auto parent = instance.Parent();
    instance.SetPose(pose);
    // Below an unevenly scaled parent, a turned object has no exact world scale.
    instance.SetLocalScale(parent == modelParent
                               ? localScale
                               : scale * Vector3Extension::Inverse(parent ? parent->WorldScale() : glm::vec3(1)));
}

void BaseLoadComponent::MoveToInitialScene(Host::SceneObject& root) const {
    if (m_initialiScene.IsValid()) {
        root.MoveTo(m_initialiScene);
    } else {  // the placeholder stood below an object that survives scene changes
        root.Survive();
    }
}

// ---- Unloading ----

Host::Task<> BaseLoadComponent::RequestUnloadAssetAsync() {
    if (!m_isLoaded) {
        co_return;
    }
    try {
        // The placeholder hangs below the entity, so it is detached first; otherwise releasing the
        // entity could destroy it while this method still runs.
        Place()->SetParent(nullptr);
        MoveToInitialScene(*Self());
        co_await InternalBeforeUnloadAssetAsync();
        m_instanceObject = nullptr;
        m_isLoaded = false;
        // This is reached only if the release did not throw. After a failure, the placeholder
        // remains.
        Host::Destroy(Self());
    } catch (...) {
        Host::Log::Exception(std::current_exception(), this);
    }
}

}  // namespace Fennic::Velin
