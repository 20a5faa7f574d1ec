// Everything that can be seen: meshes, characters, sprites, lines, particles, texts. They share materials, values for
// one slot, bounds, sorting and the news of being seen:
//
//     wall->OwnMaterial()->SetColor("_Color", red);   // this wall alone: it has its own copy from here on
//     wall->SetSortOrder(10);                         // behind nothing with a lower number
//     wall->VisibleChangedAsObservable().Subscribe([](bool isSeen) { ... }).AddTo(this);
//
// A visual hands the renderer a shape with a material, a texture and colours for its vertices, and brings it up to date
// when it is drawn or asked: animations write fields without telling anybody.
#pragma once

#include "host/base/Bounds.h"
#include "host/objects/Component.h"
#include "host/picture/DrawDevice.h"
#include "host/picture/materials/Material.h"
#include "host/streams/Stream.h"

#include <glm/mat4x4.hpp>

#include <map>
#include <string>
#include <vector>

namespace Host {

class RandomSource;
class SortGroup;

/// Where a surface lies in the light maps, kept for those who read it.
struct LightMapPlace {
    int index = -1;
    glm::vec4 scaleAndOffset{1, 1, 0, 0};
    int realtimeIndex = -1;
    glm::vec4 realtimeScaleAndOffset{1, 1, 0, 0};
};

/// Components on the visual's object that implement it are told, too.
class SightReceiver {
public:
    /// The first camera sees it.
    virtual void OnSeen() {}

    /// No camera sees it any more, or it is off.
    virtual void OnUnseen() {}

protected:
    ~SightReceiver() = default;
};

class Visual : public Component {
    HOST_TYPE(Visual, Component, HOST_FIELD(m_materials), HOST_FIELD(m_sortLayer), HOST_FIELD(m_sortOrder))

public:
    // ---- Materials: one for each part of the shape. An empty slot draws nothing. ----

    const std::vector<Ref<Material>>& SharedMaterials() const { return m_materials; }
    void SetSharedMaterials(std::vector<Ref<Material>> materials) { m_materials = std::move(materials); }
    Ref<Material> SharedMaterial(int slot = 0) const;
    void SetSharedMaterial(Ref<Material> material, int slot = 0);

    /// The visual's own copies, made at first use. From then on they are what `SharedMaterials` gives, too.
    const std::vector<Ref<Material>>& OwnMaterials();
    Ref<Material> OwnMaterial(int slot = 0);

    // ---- Values in place of a material's, for one slot ----

    const Overrides& SlotOverrides(int slot = 0) const;
    void SetSlotOverrides(Overrides overrides, int slot = 0) { m_overrides[slot] = std::move(overrides); }
    void ClearSlotOverrides() { m_overrides.clear(); }

    // ---- Order ----

    /// By the name that the picture settings list; an unknown one means "Default".
    const std::string& SortLayer() const;
    void SetSortLayer(std::string name) { m_sortLayer = std::move(name); }
    int SortOrder() const { return m_sortOrder; }
    void SetSortOrder(int order) { m_sortOrder = order; }

    // ---- In the world ----

    /// The space that it takes up, also while it is off.
    Bounds WorldBounds() const;

    /// A place on its surface, or on the edges of its triangles. None when it shows nothing.
    std::optional<glm::vec3> RandomPoint(RandomSource& random, bool isOnEdges = false);

    /// Does any camera see it? Known from the last frame.
    bool IsVisible() const { return m_isVisible; }
    Observable<bool> VisibleChangedAsObservable() const { return m_onVisibleChanged; }

    LightMapPlace lightMap;

protected:
    /// Whoever overrides one of these three calls it, too.
    void OnEnabled() override;
    void OnDisabled() override;
    void OnParentChanged() override { m_groupVersion = 0; }

    // ---- What the kinds of visuals say ----

    /// Comes before `UpdateShape` for all that a camera sees, so that work on several shapes can run side by side.
    virtual void BeginShape() {}

    /// The shape as the visual's fields have it now; null for none. `eye` is where it is seen from.
    virtual const Geometry* UpdateShape(const glm::vec3& eye) = 0;

    /// In the space of `Standing`.
    virtual Bounds ShapeBounds() const = 0;

    /// From the shape's space to the world.
    virtual glm::mat4 Standing() const;

    /// Which material draws a part of the shape.
    virtual int SlotOf(int part) const { return part; }

    /// What the visual itself tells the shader of a part: its texture, for one. Null for nothing.
    virtual const ShaderValues* OwnValues([[maybe_unused]] int part) const { return nullptr; }

    /// False for what is drawn also when it seems to lie outside the view.
    virtual bool IsCulled() const { return true; }

    virtual MaskUse Masks() const { return MaskUse::None; }

    /// Stands in for a missing material, when the visual has a usual look.
    virtual Ref<Material> StockMaterial() const { return {}; }

private:
    friend class CameraPainter;
    friend class Picture;
    friend class PictureModule;

    /// Null for a slot that draws nothing.
    Ref<Material> DrawnMaterial(int slot) const;
    const SortGroup* Group() const;
    void SetVisible(bool isVisible);

    std::vector<Ref<Material>> m_materials;
    std::vector<Ref<Material>> m_ownMaterials;  // those copies that `OwnMaterials` made
    std::map<int, Overrides> m_overrides;
    std::string m_sortLayer = "Default";
    int m_sortOrder = 0;
    bool m_isVisible = false;
    int m_seenInFrame = 0;
    Subject<bool> m_onVisibleChanged;
    mutable Ref<const SortGroup> m_group;
    mutable std::uint32_t m_groupVersion = 0;  // of all groups, when `m_group` was looked up
};

}  // namespace Host
