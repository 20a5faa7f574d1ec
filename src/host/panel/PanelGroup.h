// Fades all that is below its object, and says whether the player may use it. Groups inside groups combine: two of half
// the opacity leave a quarter.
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

    /// What the enabled groups on an object and above it make together.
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
