#include "host/objects/Cloner.h"

#include "host/base/Errors.h"
#include "host/objects/Assembly.h"
#include "host/objects/Clone.h"
#include "host/objects/SceneObject.h"
#include "host/objects/Stage.h"

namespace Host {

SceneObject& Cloner::Copy(const SceneObject& original, Transform* parent, SceneRecord* record) {
    SceneObject& copy = CopyStructure(original);
    CopyFields();
    Assembly::Place(copy, parent, record);
    return copy;
}

SceneObject& Cloner::CopyStructure(const SceneObject& original) {
    SceneObject& copy = Assembly::MakeObject(original.ObjectName());
    copy.SetTag(original.Tag());
    copy.SetLayer(original.Layer());
    copy.SetActive(original.IsActiveSelf());
    m_copies.emplace(&original, &copy);

    const Transform& place = *original.Place();
    copy.Place()->SetLocalPose(place.LocalPose());
    copy.Place()->SetLocalScale(place.LocalScale());
    m_copies.emplace(&place, copy.Place());

    for (const auto& component : original.m_components) {
        if (component.get() != &place) {
            Component& added = Assembly::AddComponent(copy, *component->m_type);
            added.SetEnabled(component->IsEnabled());
            m_copies.emplace(component.get(), &added);
            m_components.emplace_back(component.get(), &added);
        }
    }
    for (const Transform* const child : place.Children()) {
        Assembly::Place(CopyStructure(*child->Self()), copy.Place());
    }
    return copy;
}

void Cloner::CopyFields() const {
    for (const auto& [original, copy] : m_components) {
        original->m_type->CopyFields(dynamic_cast<const void*>(original), dynamic_cast<void*>(copy), this);
    }
}

Object* Cloner::Follow(Object* original) const {
    const auto found = m_copies.find(original);
    return found == m_copies.end() ? original : found->second;
}

Ref<Object> CloneObject(const RefBase& original, const Ref<Transform>& parent, const std::optional<Pose>& pose) {
    Object* const named = original.HostObject();
    const auto* const component = dynamic_cast<const Component*>(named);
    const auto* const object = component ? component->Self() : dynamic_cast<const SceneObject*>(named);
    if (!object) {
        throw ArgumentException("Only scene objects and their components can be cloned.", "original");
    }
    Cloner cloner;
    SceneObject& copy = cloner.Copy(*object, parent.Get(), &Stage::Running().HomeOfNewRoots());
    if (pose) {
        copy.Place()->SetPose(*pose);
    }
    const Ref<Object> result = cloner.Follow(named);
    Assembly::BringToLife(copy);
    return result;
}

}  // namespace Host
