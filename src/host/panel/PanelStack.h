// Lays the active children of its object one after another, from the top or from the left. Its own rectangle grows and
// shrinks with them. Lists are filled at run time: copy a template below it, and it has its place in the same frame.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/types/Enum.h"

namespace Host {

HOST_ENUM(StackDirection, Down, Across)

class PanelStack : public Component {
    HOST_TYPE(PanelStack, Component, HOST_FIELD(m_direction), HOST_FIELD(m_gap))

public:
    StackDirection Direction() const { return m_direction; }
    void SetDirection(StackDirection direction) { m_direction = direction; }

    /// Between two children.
    float Gap() const { return m_gap; }
    void SetGap(float gap) { m_gap = gap; }

    /// Its panel does that in every frame, before anything is drawn.
    void Arrange();

private:
    StackDirection m_direction = StackDirection::Down;
    float m_gap = 0;
};

}  // namespace Host
