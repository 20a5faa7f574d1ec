// A thing in a scene: a name, a place, and components that make it do something.
//
//     const auto lamp = Host::SceneObject::Create("Lamp");
//     lamp->Add<Light>()->SetRange(4);
//     for (const auto& light : room->GetAllBelow<Light>()) { ... }
//
// Look-ups find components by their class, its bases and its interfaces. A result that may be missing is a `Ref`, which
// can be empty. Returned lists belong to the caller and allocate nothing, so they can be used in every frame.
//
// This folder holds the objects of a scene. Begin here, then read Component.h (behaviour), Ref.h (references that
// notice when an object is destroyed) and types/Type.h (what content can set and call).
#pragma once

#include "host/base/Scratch.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/objects/Scene.h"
#include "host/objects/Transform.h"

#include <functional>
#include <vector>

namespace Host {

/// Whether a look-up includes objects that are not active.
enum class Inactive : std::uint8_t { Skip, Include };

class SceneObject final : public Object {
    HOST_TYPE(SceneObject, Object, HOST_OPERATION(SetActive))

public:
    /// Creates an object among the roots of the active scene, or below `parent` at its origin.
    static Ref<SceneObject> Create(std::string name, const Ref<Transform>& parent = nullptr);

    Transform* Place() const { return m_place.get(); }

    /// The scene that the object belongs to. Not valid for templates and for objects that survive scene changes.
    Scene InScene() const;

    const std::string& Tag() const { return m_tag; }
    void SetTag(std::string tag) { m_tag = std::move(tag); }

    /// The index of the layer, from 0 to 31.
    int Layer() const { return m_layer; }
    void SetLayer(int layer);

    // ---- Active ----

    /// The object's own switch, whatever the objects above it are.
    bool IsActiveSelf() const { return m_isActiveSelf; }

    /// Switches the object on or off. Created, enabled and disabled hooks run inside the call.
    void SetActive(bool isActive);

    /// Whether the object and all objects above it are switched on.
    bool IsActiveInHierarchy() const { return m_isActiveInHierarchy; }

    // ---- Scenes ----

    /// Keeps a root when scenes are unloaded. For a child it only logs a warning.
    void Survive();

    /// Moves a root to another loaded scene.
    void MoveTo(const Scene& scene);

    // ---- Components ----

    /// Adds a component. It is injected inside the call, and created and enabled too if the object is active.
    template <class T>
    Ref<T> Add() {
        return Add(TypeOf<T>()).template As<T>();
    }
    Ref<Component> Add(const Type& type);

    // ---- Look-ups: on this object, below it (itself first, then depth-first), above it (itself first) ----

    template <class T>
    Ref<T> Get() const;
    template <class T>
    ScratchList<Ref<T>> GetAll() const;
    template <class T>
    Ref<T> GetBelow(Inactive inactive = Inactive::Skip) const;
    template <class T>
    ScratchList<Ref<T>> GetAllBelow(Inactive inactive = Inactive::Skip) const;
    template <class T>
    Ref<T> GetAbove(Inactive inactive = Inactive::Skip) const;

    // ---- Over all loaded scenes, in the order of their loading, survivors last; never in templates ----

    template <class T>
    static Ref<T> FindFirst(Inactive inactive = Inactive::Skip);
    template <class T>
    static ScratchList<Ref<T>> FindAll(Inactive inactive = Inactive::Skip);

    /// Returns the first active object with this tag, or an empty reference.
    static Ref<SceneObject> FindTagged(std::string_view tag);

private:
    friend class Assembly;
    friend class Cloner;
    friend class Destruction;
    friend class Lifecycle;
    friend class Stage;
    friend class Transform;

    SceneObject() = default;
    SceneRecord* Record() const;
    SceneObject* TaggedBelow(std::string_view tag);
    static std::vector<Transform*> AllRoots();

    /// Calls `use` for each component that is a `T`, until it returns true.
    template <class T, class Use>
    bool ForEach(Use&& use) const;
    template <class T, class Use>
    bool ForEachBelow(Inactive inactive, Use&& use) const;

    std::shared_ptr<SceneObject> m_own;  // keeps the object until it is destroyed
    std::shared_ptr<Transform> m_place;
    std::vector<std::shared_ptr<Component>> m_components;
    SceneRecord* m_record = nullptr;  // of a root
    std::string m_tag;
    int m_layer = 0;
    bool m_isActiveSelf = true;
    bool m_isActiveInHierarchy = false;
    bool m_isEnding = false;  // it or an object above it is being destroyed
    bool m_isDoomed = false;  // its end has begun, and nothing can save it
};

/// Remembers for one class or interface how to reach it from each class of components, because `dynamic_cast` takes ten
/// times as long.
class CastMemory {
public:
    template <class T>
    static T* Cast(Component& component) {
        static CastMemory memory;
        std::ptrdiff_t& offset = memory.OffsetFor(component);
        if (offset == Unknown) {
            T* const target = dynamic_cast<T*>(&component);
            offset = target ? reinterpret_cast<char*>(target) - reinterpret_cast<char*>(&component) : None;
        }
        return offset == None ? nullptr : reinterpret_cast<T*>(reinterpret_cast<char*>(&component) + offset);
    }

private:
    static constexpr std::ptrdiff_t Unknown = PTRDIFF_MAX;
    static constexpr std::ptrdiff_t None = PTRDIFF_MIN;

    std::ptrdiff_t& OffsetFor(const Component& component) {
        const auto index = static_cast<std::size_t>(component.m_type->Index());
        if (index >= m_offsets.size()) {
            m_offsets.resize(index + 1, Unknown);
        }
        return m_offsets[index];
    }

    std::vector<std::ptrdiff_t> m_offsets;
};

template <class T, class Use>
bool SceneObject::ForEach(Use&& use) const {
    for (const auto& component : m_components) {
        if (T* const found = CastMemory::Cast<T>(*component); found && use(Ref<T>(*component, found))) {
            return true;
        }
    }
    return false;
}

template <class T, class Use>
bool SceneObject::ForEachBelow(Inactive inactive, Use&& use) const {
    if (inactive == Inactive::Skip && !m_isActiveInHierarchy) {
        return false;
    }
    if (ForEach<T>(use)) {
        return true;
    }
    for (const Transform* const child : m_place->Children()) {
        if (child->Self()->ForEachBelow<T>(inactive, use)) {
            return true;
        }
    }
    return false;
}

template <class T>
Ref<T> SceneObject::Get() const {
    Ref<T> result;
    ForEach<T>([&](const Ref<T>& found) { return result = found, true; });
    return result;
}

template <class T>
ScratchList<Ref<T>> SceneObject::GetAll() const {
    ScratchList<Ref<T>> result;
    ForEach<T>([&](const Ref<T>& found) { return result.push_back(found), false; });
    return result;
}

template <class T>
Ref<T> SceneObject::GetBelow(Inactive inactive) const {
    Ref<T> result;
    ForEachBelow<T>(inactive, [&](const Ref<T>& found) { return result = found, true; });
    return result;
}

template <class T>
ScratchList<Ref<T>> SceneObject::GetAllBelow(Inactive inactive) const {
    ScratchList<Ref<T>> result;
    ForEachBelow<T>(inactive, [&](const Ref<T>& found) { return result.push_back(found), false; });
    return result;
}

template <class T>
Ref<T> SceneObject::GetAbove(Inactive inactive) const {
    Ref<T> result;
    const auto take = [&](const Ref<T>& found) { return result = found, true; };
    for (const Transform* each = Place(); each && !result; each = each->m_parent) {
        if (inactive == Inactive::Include || each->Self()->IsActiveInHierarchy()) {
            each->Self()->ForEach<T>(take);
        }
    }
    return result;
}

template <class T>
Ref<T> SceneObject::FindFirst(Inactive inactive) {
    Ref<T> result;
    for (const Transform* const root : AllRoots()) {
        if (root->Self()->ForEachBelow<T>(inactive, [&](const Ref<T>& found) { return result = found, true; })) {
            break;
        }
    }
    return result;
}

template <class T>
ScratchList<Ref<T>> SceneObject::FindAll(Inactive inactive) {
    ScratchList<Ref<T>> result;
    for (const Transform* const root : AllRoots()) {
        root->Self()->ForEachBelow<T>(inactive, [&](const Ref<T>& found) { return result.push_back(found), false; });
    }
    return result;
}

}  // namespace Host
