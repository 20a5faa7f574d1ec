/*
 * Assembles an object in steps: it is made with its transform, gets further components, is linked
 * to a parent or a scene's roots, and is at last brought to life.
 */
#include "host/objects/Assembly.h"

#include "host/base/Errors.h"
#include "host/injection/Container.h"
#include "host/objects/Lifecycle.h"
#include "host/objects/SceneObject.h"
#include "host/objects/StructureWatch.h"

#include <fmt/format.h>

namespace Host {

SceneObject& Assembly::MakeObject(std::string name) {
    const std::shared_ptr<SceneObject> object(new SceneObject);
    // The object holds itself, because the caller gets a mere reference and the local pointer ends
    // here.
    object->m_own = object;
    object->SetObjectName(std::move(name));
    AddComponent(*object, TypeOf<Transform>());
    return *object;
}

Component& Assembly::AddComponent(SceneObject& object, const Type& type) {
    const auto component = std::dynamic_pointer_cast<Component>(type.CreateObject());
    if (!component) {
        throw ArgumentException(fmt::format("{} is no component.", type.FullName()), "type");
    }
    if (!object.m_place) {
        // The cast is unchecked, so the first component has to be a `Transform`; `MakeObject` sees
        // to that.
        object.m_place = std::static_pointer_cast<Transform>(component);  // always the first
    }
    component->m_type = &type;
    component->m_self = &object;
    component->m_place = object.m_place.get();
    object.m_components.push_back(component);
    StructureWatch::Note(*object.m_place);
    return *component;
}

void Assembly::Place(SceneObject& object, Transform* parent, SceneRecord* record) {
    Transform& place = *object.m_place;
    place.m_parent = parent;
    object.m_record = parent ? nullptr : record;
    // The parent and record are set before this, as they decide which list of siblings it joins.
    place.Siblings().Add(&place);
    place.Change();
    StructureWatch::Note(place);
}

void Assembly::BringToLife(std::span<SceneObject* const> objects) {
    // All objects are injected before the first hook runs, so hooks can rely on the others'
    // injected fields.
    for (SceneObject* const object : objects) {
        Container::Arrive(*object);
    }
    Lifecycle::Update(objects);
}

void Assembly::BringToLife(SceneObject& object) {
    SceneObject* const objects[] = {&object};
    BringToLife(objects);
}

}  // namespace Host
