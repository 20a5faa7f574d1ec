// Sorts all visuals at and below its object as one unit, so that no other visual is drawn between them. Within the
// group they keep their order. A nested group is a unit within the outer one.
#pragma once

#include "host/objects/Component.h"

#include <string>

namespace Host {

class SortGroup : public Component {
    HOST_TYPE(SortGroup, Component, HOST_FIELD(m_sortLayer), HOST_FIELD(m_sortOrder))

public:
    const std::string& SortLayer() const { return m_sortLayer; }
    void SetSortLayer(std::string name) { m_sortLayer = std::move(name); }
    int SortOrder() const { return m_sortOrder; }
    void SetSortOrder(int order) { m_sortOrder = order; }

    /// Returns the nearest enabled group at or above an object. Empty if there is none.
    static Ref<SortGroup> Above(Ref<Transform> place);

    /// Changes whenever a group is enabled or disabled.
    static std::uint32_t Version();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    std::string m_sortLayer = "Default";
    int m_sortOrder = 0;
};

}  // namespace Host
