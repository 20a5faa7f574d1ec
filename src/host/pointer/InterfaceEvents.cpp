/*
 * Keeps the enabled casters and modules and the selected object, which all pointers share, and
 * sends pointer events. The first enabled module runs once a frame; `Cast` gathers and sorts the
 * hits of the casters, and `MovePointer` and `Select` turn a change of object into pairs of
 * events. Both store the new state before they send anything, so receivers that ask for it or
 * change it again meet a consistent one.
 */
#include "host/pointer/InterfaceEvents.h"

#include "host/base/SortByInsertion.h"
#include "host/pointer/PointerCaster.h"
#include "host/pointer/PointerModule.h"
#include "host/pointer/PointerSource.h"

#include <tuple>

namespace Host {
namespace {

// In the order in which they were switched on.
std::vector<PointerCaster*> s_casters;
std::vector<PointerModule*> s_modules;

Ref<SceneObject> s_selected;

/// What is drawn by one panel belongs together, so it counts as near as its nearest part.
float NearestOfPanel(const std::vector<PointerHit>& hits, const PointerHit& hit) {
    float nearest = hit.distance;
    for (const PointerHit& other : hits) {
        // A hit without a panel keeps its own distance.
        if (hit.panel && other.panel == hit.panel) {
            nearest = std::min(nearest, other.distance);
        }
    }
    return nearest;
}

}  // namespace

void PointerCaster::OnEnabled() {
    s_casters.push_back(this);
}

void PointerCaster::OnDisabled() {
    std::erase(s_casters, this);
}

void PointerModule::OnEnabled() {
    s_modules.push_back(this);
}

void PointerModule::OnDisabled() {
    std::erase(s_modules, this);
}

void PointerModule::OnFrame() {
    // The list is not empty here, since a module that gets frames has entered itself in
    // `OnEnabled`. When the first one is disabled, the next moves up.
    if (s_modules.front() == this) {
        Process();
    }
}

void InterfaceEvents::Cast(const PointerRecord& record, std::vector<PointerHit>& hits) {
    // Casters only append, so hits of an earlier call must go first.
    hits.clear();
    for (PointerCaster* const caster : s_casters) {
        caster->Cast(record, hits);
    }
    for (PointerHit& hit : hits) {
        hit.panelDistance = NearestOfPanel(hits, hit);
    }
    SortByInsertion(hits, [](const PointerHit& hit) {
        // Negated values put the higher ones first. If a panel is hit at 2.0 with depth 1 and at
        // 2.1 with depth 5, both count as 2.0, so depth 5 leads. An object at 2.05 in the same
        // layer and order comes after both.
        return std::tuple(-hit.sortLayer, -hit.sortOrder, hit.panelDistance, -hit.depth, hit.distance);
    });
}

void InterfaceEvents::MovePointer(PointerRecord& record, const Ref<SceneObject>& object) {
    if (object == record.entered) {
        return;
    }
    record.entered = object;
    std::vector<Ref<SceneObject>> now;
    for (Ref<Transform> each = object ? object->Place() : nullptr; each; each = each->Parent()) {
        now.emplace_back(each->Self());
    }
    // The loops below use local lists, because a receiver may move the pointer again and so change
    // `record.hovered`. With an empty object, `now` is empty and everything entered before is
    // left.
    const std::vector<Ref<SceneObject>> before = std::exchange(record.hovered, now);
    const auto isIn = [](const auto& list, const auto& item) { return std::ranges::find(list, item) != list.end(); };
    for (const auto& left : before) {
        if (!isIn(now, left)) {
            Send<PointerExitReceiver>(left, record);
        }
    }
    for (const auto& entered : now) {
        if (!isIn(before, entered)) {
            Send<PointerEnterReceiver>(entered, record);
        }
    }
}

Ref<SceneObject> InterfaceEvents::Selected() {
    return s_selected;
}

void InterfaceEvents::Select(const Ref<SceneObject>& object, PointerRecord& record) {
    if (object == s_selected) {
        return;
    }
    const Ref<SceneObject> before = std::exchange(s_selected, object);
    // Either object may be empty; `Send` then does nothing.
    Send<DeselectedReceiver>(before, record);
    Send<SelectedReceiver>(object, record);
}

bool InterfaceEvents::Receives(const Object& component, PointerKind kind) {
    // The cast is unchecked, so receiver interfaces must be implemented by components only.
    if (!static_cast<const Component&>(component).IsActiveAndEnabled()) {
        return false;
    }
    const auto* const source = dynamic_cast<const PointerSource*>(&component);
    // Without listeners for this kind, the source is passed over and `Nearest` goes on to the
    // parents.
    return !source || source->IsHeard(kind);
}

}  // namespace Host
