// A flat surface in the world with images, texts and widgets on it. They are drawn as one thing, parents before their
// children, and pointers find them. In content:
//
//     { "$name": "Menu", "$components": [ { "$type": "Panel" } ], "$children": [
//         { "$name": "Start", "$position": [0, -0.2, 0], "$components": [
//             { "$type": "PanelRect", "m_size": [0.5, 0.1] }, { "$type": "PanelImage", "m_color": "#B5652A" },
//             { "$type": "TextVisual", "m_text": "Start", "m_fontSize": 0.06 },
//             { "$type": "Button", "m_onClick": [ { "to": "#game", "call": "Begin" } ] } ] } ] }
//
// Pointers reach it once it has an event camera; for the player's lasers see `LaserTargetCanvas`.
//
// Its place among other things that are drawn is that of the `SortGroup` on its object, which it adds if there is none.
// It is read by looking along its forward axis, and cannot be hit from behind.
#pragma once

#include "host/base/Bounds.h"
#include "host/base/Scratch.h"
#include "host/picture/Scenery.h"
#include "host/pointer/PointerCaster.h"

namespace Host {

class Camera;

class Panel final : public PointerCaster, private Arranged {
    HOST_TYPE(Panel, PointerCaster, HOST_FIELD(m_eventCamera))

public:
    /// Pointers are cast from its place, through the pixel at which they stand. It need not be on. Without one, nothing
    /// on the panel is hit.
    const Ref<Camera>& EventCamera() const { return m_eventCamera; }
    void SetEventCamera(Ref<Camera> camera) { m_eventCamera = std::move(camera); }

    /// Every element under the pointer.
    void Cast(const PointerRecord& record, std::vector<PointerHit>& hits) override;

    /// Where the pointer meets the plane of an object on this panel, in that object's own space. None when it does not,
    /// or comes from behind.
    std::optional<glm::vec2> PlaceOn(const Transform& object, const PointerRecord& record) const;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Arrange() override;
    std::optional<Ray> RayOf(const PointerRecord& record) const;

    /// All of a kind that lie on it, in the order in which they are drawn.
    template <class T>
    ScratchList<Ref<T>> All() const;

    Ref<Camera> m_eventCamera;
};

}  // namespace Host
