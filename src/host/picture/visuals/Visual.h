// The base class of everything that can be seen: meshes, characters, sprites, lines, particles and texts. It provides
// materials, value overrides, sorting, bounds and notifications of visibility:
//
//     wall->OwnMaterial()->SetColor("_Color", red);   // changes only this wall, which gets its own copy
//     wall->SetSortOrder(10);                         // drawn over visuals with a lower order
//     wall->VisibleChangedAsObservable().Subscribe([](bool isSeen) { ... }).AddTo(this);
//
// Derived classes build their geometry in `UpdateShape`, which is called each time the visual is drawn. They compare
// their fields there, because animations change fields directly.
#pragma once

#include "host/base/Bounds.h"
#include "host/base/IndexedList.h"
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

/// Where a visual finds its ambient light in the light maps: textures of light that was painted or computed beforehand.
struct LightMapPlace {
    HOST_TYPE(LightMapPlace, void, HOST_FIELD(index), HOST_FIELD(scaleAndOffset))

    int index = -1;                        // in `Atmosphere::lightMaps`; -1 for the scene's usual ambient light
    glm::vec4 scaleAndOffset{1, 1, 0, 0};  // from the mesh's texture coordinates to those in the light map

    // The same for light maps that change while the game runs. They are only stored.
    int realtimeIndex = -1;
    glm::vec4 realtimeScaleAndOffset{1, 1, 0, 0};
};

/// The interface for components on the visual's object that are notified of its visibility.
class SightReceiver {
public:
    /// The visual has come into the view of a camera.
    virtual void OnSeen() {}

    /// No camera sees the visual any more, or it was switched off.
    virtual void OnUnseen() {}

protected:
    ~SightReceiver() = default;
};

class Visual : public Component {
    HOST_TYPE(Visual, Component, HOST_FIELD(m_materials), HOST_FIELD(m_sortLayer), HOST_FIELD(m_sortOrder),
              HOST_FIELD(lightMap))

    std::size_t m_index = 0;

public:
    using List = IndexedList<Visual*, &Visual::m_index>;

    // ---- Materials: one slot for each part of the shape. An empty slot uses the default material of the kind of
    // visual, or draws nothing if there is none ----

    const std::vector<Ref<Material>>& SharedMaterials() const { return m_materials; }
    void SetSharedMaterials(std::vector<Ref<Material>> materials) { m_materials = std::move(materials); }
    Ref<Material> SharedMaterial(int slot = 0) const;
    void SetSharedMaterial(Ref<Material> material, int slot = 0);

    /// Returns copies of the materials that belong to this visual alone. They are created at first use, and replace the
    /// shared ones.
    const std::vector<Ref<Material>>& OwnMaterials();
    Ref<Material> OwnMaterial(int slot = 0);

    // ---- Overrides: shader values for one slot, used instead of those of its material ----

    const Overrides& SlotOverrides(int slot = 0) const;
    void SetSlotOverrides(Overrides overrides, int slot = 0) { m_overrides[slot] = std::move(overrides); }
    void ClearSlotOverrides() { m_overrides.clear(); }

    // ---- Drawing order: by sort layer, then by sort order; higher ones cover lower ones ----

    /// The name of a sort layer in the picture settings. Unknown names count as "Default".
    const std::string& SortLayer() const;
    void SetSortLayer(std::string name) { m_sortLayer = std::move(name); }
    int SortOrder() const { return m_sortOrder; }
    void SetSortOrder(int order) { m_sortOrder = order; }

    // ---- In the world ----

    /// The bounds in the world, also while the visual is off.
    Bounds WorldBounds() const;

    /// Returns a random point in the world on the visual's surface, or on the edges of its triangles. Empty if it shows
    /// nothing.
    std::optional<glm::vec3> RandomPoint(RandomSource& random, bool isOnEdges = false);

    /// Whether any camera has seen the visual in the last frame.
    bool IsVisible() const { return m_isVisible; }
    Observable<bool> VisibleChangedAsObservable() const { return m_onVisibleChanged; }

    LightMapPlace lightMap;

protected:
    /// Overrides of these three functions must call the base version.
    void OnEnabled() override;
    void OnDisabled() override;
    void OnParentChanged() override { m_groupVersion = 0; }

    // ---- For derived classes ----

    /// Called before `UpdateShape`, for all visuals in view before the first of them is drawn. Work that can run in
    /// parallel starts here. Frames without a device leave this out: there, nobody looks at the vertices.
    virtual void BeginShape() {}

    /// Returns the up-to-date geometry. Null to draw nothing. `eye` is the camera's position in the world.
    virtual const Geometry* UpdateShape(const glm::vec3& eye) = 0;

    /// The bounds of the geometry, in its own space.
    virtual Bounds ShapeBounds() const = 0;

    /// The matrix from the geometry's space to the world. By default that of the object.
    virtual glm::mat4 Standing() const;

    /// Returns the material slot that draws a part of the geometry.
    virtual int SlotOf(int part) const { return part; }

    /// Returns shader values that the visual itself sets for a part, such as a sprite's texture. Null for none. By
    /// default, they are those of its light map.
    virtual const ShaderValues* OwnValues(int part) const;

    /// Whether the visual is skipped while its bounds are outside the view.
    virtual bool IsCulled() const { return true; }

    virtual MaskUse Masks() const { return MaskUse::None; }

    /// Returns the default material, for slots without one. Empty if this kind of visual has none.
    virtual Ref<Material> StockMaterial() const { return {}; }

private:
    friend class CameraPainter;
    friend class Picture;
    friend class PictureModule;

    /// Returns the material that draws a slot. Null if nothing is drawn.
    Material* DrawnMaterial(int slot) const;
    const SortGroup* Group() const;
    void SetVisible(bool isVisible);

    std::vector<Ref<Material>> m_materials;
    std::vector<Ref<Material>> m_ownMaterials;  // the copies that `OwnMaterials` has created
    std::map<int, Overrides> m_overrides;
    mutable ShaderValues m_lightMapValues;
    std::string m_sortLayer = "Default";
    int m_sortOrder = 0;
    bool m_isVisible = false;
    int m_seenInFrame = 0;
    Subject<bool> m_onVisibleChanged;
    mutable Ref<const SortGroup> m_group;
    mutable std::uint32_t m_groupVersion = 0;  // `SortGroup::Version` when `m_group` was found
};

}  // namespace Host
