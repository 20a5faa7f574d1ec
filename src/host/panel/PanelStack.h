// Arranges the active children of its object in a column or a row, and fits its own rectangle to them. To fill a list
// at run time, copy a template as a child of the stack: it is placed in the same frame.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/types/Enum.h"

namespace Host {

HOST_ENUM(StackDirection, Down, Across)

class PanelStack : public Component {
    HOST_TYPE(PanelStack, Component, HOST_FIELD(m_direction), HOST_FIELD(m_gap))

public:
    StackDirection Direction() const { return m_direction; }

    /// The distance between two children, in local units.
    float Gap() const { return m_gap; }

    /// Places the children. The panel calls this in every frame before drawing.
    void Arrange();

private:
    StackDirection m_direction = StackDirection::Down;
    float m_gap = 0;
};

}  // namespace Host
