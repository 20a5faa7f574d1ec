/*
 * Enters a visual in the running scenery while it is enabled, and works out what it is drawn with:
 * the material and overrides of a slot, the sort layer, the sort group and the light map. Own
 * material copies replace the shared ones in `m_materials`, so later lookups by slot find them
 * without a special case. Sort layer and light map are checked against the current settings at
 * each call, while the sort group is cached until its version changes. A change of visibility is
 * told to the receivers on the object first, then to the stream.
 */
#include "host/picture/visuals/Visual.h"

#include "host/base/Random.h"
#include "host/objects/SceneObject.h"
#include "host/picture/Atmosphere.h"
#include "host/picture/PictureSettings.h"
#include "host/picture/Scenery.h"
#include "host/picture/visuals/SortGroup.h"

namespace Host {
namespace {

constexpr std::string_view OwnCopyEnding = " (Instance)";

Ref<Material> OwnCopy(const Material& original) {
    const Ref<Material> copy = original.Copy();
    // A copy of a copy keeps its name: "Wall" becomes "Wall (Instance)" once, and the ending does
    // not pile up.
    if (!copy->ObjectName().ends_with(OwnCopyEnding)) {
        copy->SetObjectName(copy->ObjectName() + std::string(OwnCopyEnding));
    }
    return copy;
}

}  // namespace

void Visual::OnEnabled() {
    Scenery::Running().visuals.Add(this);
}

void Visual::OnDisabled() {
    Scenery::Running().visuals.Remove(*this);
}

Ref<Material> Visual::SharedMaterial(int slot) const {
    // A negative slot turns into a huge index here, so the range check below covers it as well.
    const auto index = static_cast<std::size_t>(slot);
    return index < m_materials.size() ? m_materials[index] : nullptr;
}

void Visual::SetSharedMaterial(Ref<Material> material, int slot) {
    const auto index = static_cast<std::size_t>(slot);
    // The list only grows here. Setting slot 2 of an empty list leaves slots 0 and 1 empty.
    m_materials.resize(std::max(m_materials.size(), index + 1));
    m_materials[index] = std::move(material);
}

const std::vector<Ref<Material>>& Visual::OwnMaterials() {
    // The stock material is put into slot 0 so that it is copied like any other. Otherwise a
    // caller would change the material that other visuals may use too.
    if (m_materials.empty()) {
        if (const auto stock = StockMaterial()) {
            m_materials.push_back(stock);
        }
    }
    const auto isIn = [](const auto& list, const auto& material) {
        return std::ranges::find(list, material) != list.end();
    };
    // Forgets copies that no longer fill a slot. If one is set again later, it counts as shared
    // and is copied anew.
    std::erase_if(m_ownMaterials, [&](const auto& material) { return !isIn(m_materials, material); });
    for (Ref<Material>& material : m_materials) {
        // Known copies are left alone, so repeated calls return the same materials. If two slots
        // share one original, each gets a copy of its own, because the list holds the copies and
        // not the original.
        if (material && !isIn(m_ownMaterials, material)) {
            material = OwnCopy(*material);
            m_ownMaterials.push_back(material);
        }
    }
    return m_materials;
}

Ref<Material> Visual::OwnMaterial(int slot) {
    OwnMaterials();
    return SharedMaterial(slot);
}

Material* Visual::DrawnMaterial(int slot) const {
    const auto index = static_cast<std::size_t>(slot);
    Material* const shared = index < m_materials.size() ? m_materials[index].Get() : nullptr;
    return shared ? shared : StockMaterial().Get();
}

const Overrides& Visual::SlotOverrides(int slot) const {
    // One lasting empty value, so that a reference can be returned without adding an entry to the
    // map.
    static const Overrides none;
    const auto found = m_overrides.find(slot);
    return found == m_overrides.end() ? none : found->second;
}

const std::string& Visual::SortLayer() const {
    static const std::string usual = "Default";
    const auto& known = PictureSettings::Current().SortLayers();
    // `m_sortLayer` itself stays unchanged, so an unknown name takes effect as soon as the
    // settings list it.
    return std::ranges::find(known, m_sortLayer) == known.end() ? usual : m_sortLayer;
}

const ShaderValues* Visual::OwnValues(int /*part*/) const {
    static const int IsLightMapped = PropertyId("_LIGHT_MAPPED");
    static const int Map = PropertyId("_LightMap");
    static const int MapPlace = PropertyId("_LightMapPlace");
    const auto& maps = Atmosphere::Current().lightMaps;
    // An index beyond the current light maps counts like -1: the visual gets no values of its own.
    if (lightMap.index < 0 || lightMap.index >= std::ssize(maps)) {
        return nullptr;
    }
    m_lightMapValues.SetKeyword(IsLightMapped, true);
    m_lightMapValues.SetTexture(Map, maps[static_cast<std::size_t>(lightMap.index)]);
    m_lightMapValues.SetVector(MapPlace, lightMap.scaleAndOffset);
    return &m_lightMapValues;
}

glm::mat4 Visual::Standing() const {
    return Place()->LocalToWorld();
}

Bounds Visual::WorldBounds() const {
    return ShapeBounds().Transformed(Standing());
}

std::optional<glm::vec3> Visual::RandomPoint(RandomSource& random, bool isOnEdges) {
    // `UpdateShape` may rely on work that `BeginShape` starts, so the order matters outside of
    // drawing too.
    BeginShape();
    const Geometry* const shape = UpdateShape({});
    if (!shape || shape->triangles.Size() == 0) {
        return {};
    }
    // Of a few triangles, a large one is taken more often than a small one.
    std::array<glm::vec3, 3> corners{};
    float allAreas = 0;
    for (int attempt = 0; attempt < 8; ++attempt) {
        const int triangle = random.Int(0, static_cast<int>(shape->triangles.Size() / 3));
        std::array<glm::vec3, 3> each{};
        for (std::size_t i = 0; i < 3; ++i) {
            each[i] = shape->positions[shape->triangles[static_cast<std::size_t>(triangle) * 3 + i]];
        }
        // This is twice the area of the triangle. Only ratios are used below, so the factor
        // cancels out.
        const float area = glm::length(glm::cross(each[1] - each[0], each[2] - each[0]));
        allAreas += area;
        // Each attempt replaces the choice with the chance of its share in the sum so far: after
        // an area of 1, an area of 3 wins with 3 / (1 + 3) = 0.75. The first attempt is always
        // taken, so `corners` is set even if the areas are zero.
        if (attempt == 0 || random.Next() * allAreas < area) {
            corners = each;
        }
    }
    // Turns the corners at random, so that the edge from the first to the second can be any of the
    // three.
    std::ranges::rotate(corners, corners.begin() + random.Int(0, 3));
    const glm::vec3 onEdge = glm::mix(corners[0], corners[1], random.Next());
    // The root spreads the points evenly. Without it they would crowd at `corners[2]`: the part up
    // to half the way holds only a quarter of the area, and the root maps 0.25 to 0.5.
    const glm::vec3 place = isOnEdges ? onEdge : glm::mix(corners[2], onEdge, std::sqrt(random.Next()));
    return glm::vec3(Standing() * glm::vec4(place, 1));
}

const SortGroup* Visual::Group() const {
    // Searching the parents for each drawing would be wasteful. `OnParentChanged` sets the stored
    // version to 0 to have the group looked up again.
    if (m_groupVersion != SortGroup::Version()) {
        m_groupVersion = SortGroup::Version();
        m_group = SortGroup::Above(Place());
    }
    return m_group.Get();
}

void Visual::SetVisible(bool isVisible) {
    if (m_isVisible == isVisible) {
        return;
    }
    const Pin pin = PinOf(*this);  // whoever hears of it may end it
    // Set before anyone is told, so that receivers already read the new state from `IsVisible`.
    m_isVisible = isVisible;
    for (const auto& receiver : Self()->GetAll<SightReceiver>()) {
        // A receiver told earlier may have ended this one.
        if (receiver) {
            const Pin told = PinOf(*receiver.HostObject());
            isVisible ? receiver->OnSeen() : receiver->OnUnseen();
        }
    }
    m_onVisibleChanged.Publish(isVisible);
}

}  // namespace Host
