/*
 * Gathers instances in arrays of fixed size and draws them with one call when the batch is full or
 * flushed. `Begin` drops an open batch without drawing it, so `Flush` has to come first.
 */
#include "effects/instancing/InstanceBatcher.h"

#include "host/base/Errors.h"
#include "host/picture/materials/Material.h"
#include "host/picture/meshes/Mesh.h"

namespace Fennic {

InstanceBatcher::InstanceBatcher(std::initializer_list<Host::Property> numbers)
    : m_places(Capacity), m_colors(Capacity) {
    for (const Host::Property& property : numbers) {
        m_numbers.push_back({property.id, std::vector<float>(Capacity)});
    }
}

void InstanceBatcher::Begin(Host::Ref<Host::Mesh> mesh, Host::Ref<Host::Material> material) {
    m_mesh = std::move(mesh);
    m_material = std::move(material);
    m_count = 0;
}

void InstanceBatcher::Flush() {
    static const int BaseColorId = Host::PropertyId("_BaseColor");
    // The count is reset even when nothing can be drawn. Otherwise a full batch without a mesh
    // would leave `Add` no room, and its loop would never end.
    const std::size_t count = std::exchange(m_count, 0);
    if (count == 0 || !m_mesh || !m_material) {
        return;
    }
    // The arrays are handed over whole, so that their copies never have to grow.
    m_overrides.SetVectors(BaseColorId, m_colors);
    for (const auto& [id, values] : m_numbers) {
        m_overrides.SetFloats(id, values);
    }
    // Only the first `count` transforms are passed, so what an earlier, fuller batch left behind
    // them is not drawn.
    Host::Picture::DrawMany(m_mesh, 0, m_material, Places().first(count), m_overrides);
}

std::span<float> InstanceBatcher::Numbers(Host::Property property) {
    const auto found = std::ranges::find(m_numbers, property.id, &NumberArray::id);
    if (found == m_numbers.end()) {
        throw Host::ArgumentException("The instances have no such property.", "property");
    }
    return found->values;
}

}  // namespace Fennic
