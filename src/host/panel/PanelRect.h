// The size of an object on its panel, and the pivot by which it is placed:
//
//     const auto rect = label->Self()->Get<Host::PanelRect>();
//     rect->SetSize({0.4f, 0.1f});
//     rect->SetAnchoredPosition({0, -0.2f});          // moves the pivot, in the parent's space
#pragma once

#include "host/objects/Component.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

namespace Host {

class PanelRect : public Component {
    HOST_TYPE(PanelRect, Component, HOST_FIELD(m_size), HOST_FIELD(m_pivot))

public:
    const glm::vec2& Size() const { return m_size; }
    void SetSize(const glm::vec2& size) { m_size = size; }

    /// The point of the rectangle that lies at the object's position: (0, 0) is the lower left corner, (1, 1) the upper
    /// right one.
    const glm::vec2& Pivot() const { return m_pivot; }
    void SetPivot(const glm::vec2& pivot) { m_pivot = pivot; }

    /// The x and y of the object's local position.
    glm::vec2 AnchoredPosition() const;
    void SetAnchoredPosition(const glm::vec2& position);

    /// The rectangle in the object's local space: (left, bottom, right, top).
    glm::vec4 Frame() const;

private:
    glm::vec2 m_size{0.1f, 0.1f};
    glm::vec2 m_pivot{0.5f, 0.5f};
};

}  // namespace Host
