// Private copies of shared materials, one for each source. Whoever changes the look of one object writes into these, so
// that the assets and all other objects stay as they are:
//
//     visual->SetSharedMaterial(m_copies.CopyOf(visual->SharedMaterial()));
//     for (const auto& copy : m_copies.Copies()) { copy->SetMainColor(red); }
//
// Copies need no release: the host frees them once nothing refers to them.
#pragma once

#include "host/objects/Ref.h"

#include <vector>

namespace Host {
class Material;
}

namespace Fennic::Velin {

using Materials = std::vector<Host::Ref<Host::Material>>;

class MaterialCopies {
public:
    /// Returns the copy of `source`, and creates it on the first call. Returns an empty reference for an empty source.
    Host::Ref<Host::Material> CopyOf(const Host::Ref<Host::Material>& source);

    /// Returns the copy of `source`, or an empty reference when none was made.
    Host::Ref<Host::Material> Find(const Host::Ref<Host::Material>& source) const;

    /// Both lists are in the order in which the copies were made.
    const Materials& Sources() const { return m_sources; }
    const Materials& Copies() const { return m_copies; }

private:
    Materials m_sources;
    Materials m_copies;
};

}  // namespace Fennic::Velin
