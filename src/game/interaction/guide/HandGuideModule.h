// Tells the `HandGuideProcessor` beside an `InteractableObject` what the hands do with the object:
//
//     "m_HasGuideInteraction": true, "m_HandGuide": {"m_onlyHover": true}
//
// | mode            | a touch                         | a grab                  |
// |-----------------|---------------------------------|-------------------------|
// | neither flag    | shows the ghost                 | draws the real hand in  |
// | `m_hoverSelect` | draws the real hand in          | changes nothing         |
// | `m_onlyHover`   | shows the ghost                 | hides the ghost         |
#pragma once

#include "host/interaction/InteractionArgs.h"

namespace Host {
class SceneObject;
}

namespace Fennic::Solvane::Interaction::Guide {
class HandGuideProcessor;
}

namespace Fennic::InteractableObject {

class InteractableObject;

class HandGuideModule {
    HOST_TYPE(HandGuideModule, void, HOST_FIELD(m_hoverSelect), HOST_FIELD(m_onlyHover))

public:
    void Initialize(const Host::Ref<InteractableObject>& owner);

    /// The processor on the owner's scene object. If there is none, this is empty and the module does nothing.
    const Host::Ref<Solvane::Interaction::Guide::HandGuideProcessor>& Processor() const { return m_Component; }

    /// A place on the guided left hand to which other code can attach things, such as the clock of a memory dive.
    const Host::Ref<Host::SceneObject>& AttachObject() const { return m_attachObject; }

    void OnTouchEnter(const Host::HoverEnterArgs& args) const;
    void OnTouchExit(const Host::HoverExitArgs& args) const;
    void OnSelectEntering(const Host::SelectEnterArgs& args) const;
    void OnSelectExiting(const Host::SelectExitArgs& args) const;

    /// Clears the processor's hover and select states of hands that have left the object.
    void Update() const;

private:
    bool IsTouchSelecting() const { return m_hoverSelect && !m_onlyHover; }
    void PrepareAttachObject();

    bool m_hoverSelect = false;
    bool m_onlyHover = false;  // wins over `m_hoverSelect`

    Host::Ref<InteractableObject> m_owner;
    Host::Ref<Solvane::Interaction::Guide::HandGuideProcessor> m_Component;
    Host::Ref<Host::SceneObject> m_attachObject;
};

}  // namespace Fennic::InteractableObject
