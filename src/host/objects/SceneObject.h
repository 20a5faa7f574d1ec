// A thing in a scene: a name, a place, and components that make it do something.
//
//     const auto lamp = Host::SceneObject::Create("Lamp");
//     lamp->Add<Light>()->SetRange(4);
//     for (const auto& light : room->GetAllBelow<Light>()) { ... }
//
// Look-ups match classes, their bases and interfaces. What may be missing is a `Ref`, which can be asked. Lists are the
// caller's own and allocate nothing, so they may be asked for in every frame.
#pragma once

#include "host/base/Scratch.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/objects/Scene.h"
#include "host/objects/Transform.h"

#include <functional>
#include <vector>

namespace Host {

/// Whether a look-up counts objects that are not active.
enum class Inactive : std::uint8_t { Skip, Include };

class SceneObject final : public Object {
    HOST_TYPE(SceneObject, Object, HOST_OPERATION(SetActive))

public:
    /// A root of the active scene, or a child of `parent` at its origin.
    static Ref<SceneObject> Create(std::string name, const Ref<Transform>& parent = nullptr);

    Transform* Place() const { return m_place.get(); }

    /// The one that it belongs to; not valid for survivors and templates.
    Scene InScene() const;

    const std::string& Tag() const { return m_tag; }
    void SetTag(std::string tag) { m_tag = std::move(tag); }

    /// From 0 to 31.
    int Layer() const { return m_layer; }
    void SetLayer(int layer);

    // ---- Active ----

    /// The object's own switch.
    bool IsActiveSelf() const { return m_isActiveSelf; }

    /// Runs created, enabled and disabled hooks inside the call.
    void SetActive(bool isActive);

    /// The switches of the object and all above it are on.
    bool IsActiveInHierarchy() const { return m_isActiveInHierarchy; }

    // ---- Scenes ----

    /// Takes a root out of all scene changes. On a child it does nothing but warn.
    void Survive();

    /// Takes a root into another loaded scene.
    void MoveTo(const Scene& scene);

    // ---- Components ----

    /// Made, injected, created and enabled before the call returns.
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

    /// The first active object with the tag.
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

    std::shared_ptr<SceneObject> m_own;  // it keeps itself until its end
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

/// Remembers for one class or interface how to get there from each class of components, because asking the language
/// anew takes ten times as long.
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
