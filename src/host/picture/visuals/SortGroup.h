// Draws all visuals below its object as if they were one: nothing else comes between them. Among themselves they keep
// their order. A group below another one is one among what that one holds.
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

    /// The nearest one that is on, at a place or above it. Empty when there is none.
    static Ref<SortGroup> Above(Ref<Transform> place);

    /// Another number each time a group comes or goes.
    static std::uint32_t Version();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    std::string m_sortLayer = "Default";
    int m_sortOrder = 0;
};

}  // namespace Host
