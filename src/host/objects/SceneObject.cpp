/*
 * Creates scene objects, moves them between scenes, switches them and searches them by tag.
 * Changes to what is active follow one pattern: the structure or the switch changes first, then
 * Lifecycle recomputes the active state and runs the hooks inside the call. The record of a scene
 * is read from the root alone, so a child climbs there to find its scene.
 */
#include "host/objects/SceneObject.h"

#include "host/base/Errors.h"
#include "host/base/Log.h"
#include "host/injection/Container.h"
#include "host/objects/Assembly.h"
#include "host/objects/Layers.h"
#include "host/objects/Lifecycle.h"
#include "host/objects/Stage.h"

#include <fmt/format.h>

#include <algorithm>

namespace Host {

Ref<SceneObject> SceneObject::Create(std::string name, const Ref<Transform>& parent) {
    SceneObject& object = Assembly::MakeObject(std::move(name));
    // A destroyed parent reads as null here, so the object then becomes a root.
    Assembly::Place(object, parent.Get(), &Stage::Running().HomeOfNewRoots());
    Lifecycle::Update(object);
    return &object;
}

SceneRecord* SceneObject::Record() const {
    const Transform* root = Place();
    while (root->m_parent) {
        root = root->m_parent;
    }
    return root->Self()->m_record;
}

Scene SceneObject::InScene() const {
    const auto& scenes = Stage::Running().scenes;
    // Survivors and templates have no entry in this list, so they get a Scene that is not valid.
    const auto found = std::ranges::find(scenes, Record(), &std::shared_ptr<SceneRecord>::get);
    return found == scenes.end() ? Scene() : Scene(*found);
}

void SceneObject::SetLayer(int layer) {
    if (layer < 0 || layer >= Layers::Count) {
        throw ArgumentOutOfRangeException("layer", layer);
    }
    m_layer = layer;
}

void SceneObject::SetActive(bool isActive) {
    // Below an inactive parent this only stores the switch: no hook runs until the parent becomes
    // active.
    m_isActiveSelf = isActive;
    Lifecycle::Update(*this);
}

void SceneObject::Survive() {
    if (Place()->m_parent) {
        Log::Warning("Only a root can survive scene changes.", this);
        return;
    }
    Lifecycle::Move(*this, nullptr, &Stage::Running().survivors);
}

void SceneObject::MoveTo(const Scene& scene) {
    if (!scene.IsValid()) {
        throw ArgumentException("The scene is not loaded.", "scene");
    }
    if (Place()->m_parent) {
        throw InvalidOperationException(fmt::format("{} is no root, so it cannot change scenes.", ObjectName()));
    }
    Lifecycle::Move(*this, nullptr, scene.m_record.get());
}

Ref<Component> SceneObject::Add(const Type& type) {
    const Ref<Component> component = &Assembly::AddComponent(*this, type);
    // Injection comes before Update, so that a created hook already finds what was injected.
    Container::Arrive(*component);
    Lifecycle::Update(*component);
    return component;
}

std::vector<Transform*> SceneObject::AllRoots() {
    const Stage& stage = Stage::Running();
    std::vector<Transform*> roots;
    for (const auto& scene : stage.scenes) {
        std::ranges::copy(scene->roots, std::back_inserter(roots));
    }
    std::ranges::copy(stage.survivors.roots, std::back_inserter(roots));
    return roots;
}

Ref<SceneObject> SceneObject::FindTagged(std::string_view tag) {
    for (const Transform* const root : AllRoots()) {
        if (SceneObject* const found = root->Self()->TaggedBelow(tag)) {
            return found;
        }
    }
    return {};
}

SceneObject* SceneObject::TaggedBelow(std::string_view tag) {
    // Nothing below an inactive object is active, so the whole branch can be skipped.
    if (!m_isActiveInHierarchy) {
        return nullptr;
    }
    // Checked before the children, so of a parent and child with the same tag the parent is found.
    if (m_tag == tag) {
        return this;
    }
    for (const Transform* const child : m_place->Children()) {
        if (SceneObject* const found = child->Self()->TaggedBelow(tag)) {
            return found;
        }
    }
    return nullptr;
}

}  // namespace Host
