// Sets the opacity of everything at and below its object, and whether the player can use the widgets there. Nested
// groups combine: two with an alpha of 0.5 give 0.25.
#pragma once

#include "host/objects/Component.h"

namespace Host {

class PanelGroup : public Component {
    HOST_TYPE(PanelGroup, Component, HOST_FIELD(m_alpha), HOST_FIELD(m_isInteractable))

public:
    float Alpha() const { return m_alpha; }
    void SetAlpha(float alpha) { m_alpha = alpha; }
    bool IsInteractable() const { return m_isInteractable; }
    void SetIsInteractable(bool isInteractable) { m_isInteractable = isInteractable; }

    /// The combined effect of all enabled groups on a component's object and above it.
    struct Combined {
        float alpha = 1;
        bool isInteractable = true;
    };
    static Combined Above(const Component& component);

private:
    float m_alpha = 1;
    bool m_isInteractable = true;
};

}  // namespace Host
