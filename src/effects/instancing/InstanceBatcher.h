// Packs the instances of many sources back to back into as few instanced draws as possible:
//
//     m_batcher.Begin(m_Mesh, m_Material);
//     m_batcher.Add(source.Count(), [&](std::size_t from, std::size_t to, std::size_t length) {
//         source.CopyPlaces(from, m_batcher.Places(), to, length);
//     });
//     m_batcher.Flush();
//
// Its arrays are allocated once, so drawing allocates nothing.
#pragma once

#include "host/picture/Picture.h"

#include <algorithm>
#include <initializer_list>
#include <span>
#include <vector>

namespace Fennic {

class InstanceBatcher {
public:
    static constexpr std::size_t Capacity = Host::Picture::MostAtOnce;

    /// Every instance has a transform and a "_BaseColor", and one float for each property in `numbers`.
    explicit InstanceBatcher(std::initializer_list<Host::Property> numbers = {});

    /// Starts an empty batch. Without a mesh or a material, nothing is drawn.
    void Begin(Host::Ref<Host::Mesh> mesh, Host::Ref<Host::Material> material);

    /// Adds `count` instances, and draws each batch that becomes full. `fill(from, to, length)` has to copy `length`
    /// instances from the source's index `from` to index `to` of the arrays below.
    void Add(std::size_t count, const auto& fill) {
        for (std::size_t from = 0; from < count;) {
            const std::size_t length = std::min(count - from, Capacity - m_count);
            fill(from, m_count, length);
            from += length;
            m_count += length;
            if (m_count == Capacity) {
                Flush();
            }
        }
    }

    /// Draws the instances that have not been drawn yet.
    void Flush();

    std::span<glm::mat4> Places() { return m_places; }
    std::span<glm::vec4> Colors() { return m_colors; }

    /// The array of a property that the constructor was given.
    std::span<float> Numbers(Host::Property property);

private:
    struct NumberArray {
        int id;
        std::vector<float> values;
    };

    Host::Ref<Host::Mesh> m_mesh;
    Host::Ref<Host::Material> m_material;
    std::size_t m_count = 0;  // the number of instances in the open batch
    std::vector<glm::mat4> m_places;
    std::vector<glm::vec4> m_colors;
    std::vector<NumberArray> m_numbers;
    Host::Overrides m_overrides;
};

}  // namespace Fennic
