// A flat surface in the world that holds images, texts and widgets: the root of every user interface. Its elements are
// drawn in the order of the hierarchy, parents first, and pointers can hit them. In content:
//
//     { "$name": "Menu", "$components": [ { "$type": "Panel" } ], "$children": [
//         { "$name": "Start", "$position": [0, -0.2, 0], "$components": [
//             { "$type": "PanelRect", "m_size": [0.5, 0.1] }, { "$type": "PanelImage", "m_color": "#B5652A" },
//             { "$type": "TextVisual", "m_text": "Start", "m_fontSize": 0.06 },
//             { "$type": "Button", "m_onClick": [ { "to": "#game", "call": "Begin" } ] } ] } ] }
//
// Pointers can hit the panel once it has an event camera; for the player's lasers see `LaserTargetCanvas`.
//
// The `SortGroup` on its object, which the panel adds if there is none, sorts it among other visuals. The front side is
// seen when looking along the panel's forward axis; from behind it cannot be hit.
//
// This folder holds the user interface and its texts. PanelElement.h is the base of what is drawn, Widget.h of what the
// player can use, and PanelRect.h gives both their size.
#pragma once

#include "host/base/Bounds.h"
#include "host/objects/StructureWatch.h"
#include "host/picture/Scenery.h"
#include "host/pointer/PointerCaster.h"

#include <memory>
#include <vector>

namespace Host {

class Camera;
class PanelElement;
class PanelStack;
class Widget;

class Panel final : public PointerCaster, private Arranged {
    HOST_TYPE(Panel, PointerCaster, HOST_FIELD(m_eventCamera), HOST_FIELD(m_isModal))

public:
    /// The camera from which pointer rays are cast, through the pointer's pixel. It may be switched off. Without an
    /// event camera, pointers hit nothing on the panel.
    void SetEventCamera(Ref<Camera> camera) { m_eventCamera = std::move(camera); }

    /// Appends a hit for each element under the pointer. A modal panel adds one without an object at its end, wherever
    /// the pointer points.
    void Cast(const PointerRecord& record, std::vector<PointerHit>& hits) override;

    /// Returns the point at which the pointer meets the plane of an object on this panel, in the object's local space.
    /// Empty if it misses the plane or comes from behind.
    std::optional<glm::vec2> PlaceOn(const Transform& object, const PointerRecord& record) const;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Arrange() override;
    std::optional<Ray> RayOf(const PointerRecord& record) const;

    /// What lies on this panel, in drawing order, without what lies on the panels upon it.
    struct Parts {
        std::vector<Ref<PanelStack>> stacks;
        std::vector<Ref<Widget>> widgets;
        std::vector<Ref<Visual>> visuals;
        std::vector<Ref<PanelElement>> elements;
        std::vector<Ref<Panel>> panels;  // that lie directly upon this one
    };
    std::shared_ptr<const Parts> FindParts();
    template <class T>
    std::vector<Ref<T>> All() const;

    Ref<Camera> m_eventCamera;
    bool m_isModal = false;  // while it is on, pointers hit nothing that is sorted below it, in any direction
    std::shared_ptr<const Parts> m_parts;     // as they were found last
    std::unique_ptr<StructureWatch> m_watch;  // while the panel is on
};

}  // namespace Host
