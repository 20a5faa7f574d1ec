/*
 * Pairs sources and copies through two parallel lists: a source's position in one is its copy's
 * position in the other.
 */
#include "engine/entities/looks/MaterialCopies.h"

#include "host/picture/materials/Material.h"

#include <algorithm>

namespace Fennic::Velin {

Host::Ref<Host::Material> MaterialCopies::CopyOf(const Host::Ref<Host::Material>& source) {
    if (const auto copy = Find(source); copy || !source) {
        return copy;
    }
    // `Copy` runs before either list grows, so if it throws, the positions still match.
    m_copies.push_back(source->Copy());
    m_sources.push_back(source);
    return m_copies.back();
}

Host::Ref<Host::Material> MaterialCopies::Find(const Host::Ref<Host::Material>& source) const {
    const auto found = std::ranges::find(m_sources, source);
    return found == m_sources.end() ? nullptr : m_copies[found - m_sources.begin()];
}

}  // namespace Fennic::Velin
