/*
 * Works out which scene objects became active or inactive and runs the component hooks that follow
 * from it. Update first sets the flags of the whole subtree and gathers components, then sorts
 * them, and only then lets hooks run, so the first hook already sees the new state everywhere. The
 * component's m_isArriving, m_isCreated and m_turn carry its progress across nested passes, since
 * a hook may call back into Update.
 */
#include "host/objects/Lifecycle.h"

#include "host/objects/Assembly.h"
#include "host/objects/SceneObject.h"
#include "host/objects/Stage.h"
#include "host/objects/StructureWatch.h"

#include <algorithm>

namespace Host {

void Lifecycle::Update(SceneObject& object) {
    SceneObject* const objects[] = {&object};
    Update(objects);
}

void Lifecycle::Update(std::span<SceneObject* const> objects) {
    Affected affected;
    for (SceneObject* const object : objects) {
        const bool wasActive = object->m_isActiveInHierarchy;
        Collect(*object, affected);
        // If this flag did not flip, Collect returned at once and nothing below changed either.
        if (object->m_isActiveInHierarchy != wasActive) {
            StructureWatch::Note(*object->m_place);
        }
    }
    Sort(affected);
    BringToLife(affected);
}

void Lifecycle::Update(Component& component) {
    BringToLife({std::static_pointer_cast<Component>(component.shared_from_this())});
}

// Finds the objects that become active or inactive, and their components.
void Lifecycle::Collect(SceneObject& object, Affected& affected) {
    const Transform* const parent = object.m_place->m_parent;
    const bool isActive = object.m_isActiveSelf && !object.m_isEnding &&
                          (parent ? parent->Self()->m_isActiveInHierarchy : object.m_record && object.m_record->isLive);
    // What is above reaches a child only through this flag, so an unchanged flag means an
    // unchanged subtree.
    if (isActive == object.m_isActiveInHierarchy) {
        return;
    }
    object.m_isActiveInHierarchy = isActive;
    for (const auto& component : object.m_components) {
        if (component->m_type->OverridesAny()) {
            affected.push_back(component);
        }
    }
    for (Transform* const child : object.m_place->m_children) {
        Collect(*child->Self(), affected);
    }
}

void Lifecycle::Sort(Affected& affected) {
    // Stable, so equal orders keep the hierarchy order of Collect: A, B, C with orders 1, 0, 1
    // become B, A, C.
    std::ranges::stable_sort(affected, {}, [](const auto& component) { return component->m_type->Order(); });
}

// Hooks may switch anything on or off, so each component is asked anew when its turn comes. One that is `m_isArriving`
// belongs to a pass under way, which will come back to it.
void Lifecycle::BringToLife(const Affected& affected) {
    Affected arriving;
    for (const auto& component : affected) {
        if (component->Self()->IsActiveInHierarchy() && !component->m_isArriving) {
            component->m_isArriving = true;
            arriving.push_back(component);
        } else {
            Switch(*component);
        }
    }
    for (const auto& component : arriving) {
        // An earlier created hook may have switched this object off; it then stays uncreated until
        // a later pass.
        if (component->Self()->IsActiveInHierarchy() && !component->m_isCreated && !component->m_isEnding) {
            component->m_isCreated = true;
            component->Run(Hook::Created);
        }
    }
    for (const auto& component : arriving) {
        // Cleared one by one, because Switch ignores arriving components: if an enabled hook
        // switches off a later one, that one is not enabled here at all.
        component->m_isArriving = false;
        Switch(*component);
    }
}

// Runs the enabled or disabled hook if one is due.
void Lifecycle::Switch(Component& component) {
    static std::uint32_t lastTurn = 0;
    const bool isOn = component.m_turn != 0;
    if (component.m_isArriving || isOn == (component.m_isCreated && component.IsActiveAndEnabled())) {
        return;
    }
    // Zero means off; otherwise it is the number of this enabling. It changes before the hook
    // runs, so a nested Switch sees the new state.
    component.m_turn = isOn ? 0 : ++lastTurn;
    if (!isOn) {
        Stage::Running().hooks.Add(component);
    }
    component.Run(isOn ? Hook::Disabled : Hook::Enabled);
}

void Lifecycle::Move(SceneObject& object, Transform* parent, SceneRecord* record) {
    if (object.m_isDoomed) {
        return;  // nothing can be saved from its end any more
    }
    const auto own = object.m_own;  // hooks may end the object
    const bool hasOtherParent = parent != object.m_place->m_parent;
    StructureWatch::Note(*object.m_place);
    object.m_place->Siblings().Remove(*object.m_place);
    Assembly::Place(object, parent, record);
    Update(object);
    // Skipped for a root that only changes scenes, where both parents are null.
    if (hasOtherParent && !object.m_isDoomed) {
        TellParentChanged(object);
    }
}

void Lifecycle::TellParentChanged(const SceneObject& object) {
    Affected affected;
    // Gathers first and runs afterwards, as a hook could change the hierarchy during the walk.
    object.ForEachBelow<Component>(Inactive::Include, [&](const Ref<Component>& component) {
        if (component->m_isCreated && component->m_type->Overrides(Hook::ParentChanged)) {
            affected.push_back(std::static_pointer_cast<Component>(component->shared_from_this()));
        }
        return false;
    });
    for (const auto& component : affected) {
        component->Run(Hook::ParentChanged);
    }
}

}  // namespace Host
