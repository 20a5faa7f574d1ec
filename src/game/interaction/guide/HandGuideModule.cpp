/*
 * Passes touches and grabs of an interactable object on to the guide processor on the same scene
 * object, where they become hover, select or ghost-hiding states. `Initialize` comes first:
 * without a processor from it, the event methods and `Update` return early. The events change a
 * state at once, while `Update` clears what is left over once the object is no longer touched or
 * held.
 */
#include "game/interaction/guide/HandGuideModule.h"

#include "game/interaction/guide/HandGuideProcessor.h"
#include "game/interaction/object/InteractableObject.h"
#include "host/base/Math.h"
#include "host/objects/SceneObject.h"

namespace Fennic::InteractableObject {

void HandGuideModule::Initialize(const Host::Ref<InteractableObject>& owner) {
    m_owner = owner;
    m_Component = owner->Self()->Get<Solvane::Interaction::Guide::HandGuideProcessor>();
    if (m_Component) {
        PrepareAttachObject();
    }
}

void HandGuideModule::PrepareAttachObject() {
    // This refers to the processor's own attach target, so an object created here is also the one
    // that `UpdateAttach` moves onto the real left hand's joint in a guide.
    Host::Ref<Host::SceneObject>& hand = m_Component->Attach().RealHandLeft;
    if (!hand) {
        hand = Host::SceneObject::Create("RealHandLeft_Attach", m_Component->Place());
    }
    if (const auto authored = hand->Place()->Child("GhostHandLeft_Psychometry")) {
        m_attachObject = authored->Self();
        return;
    }
    m_attachObject = Host::SceneObject::Create("Clock_Attach", hand->Place());
    m_attachObject->Place()->SetLocalPose({{-0.038f, 0.075f, -0.04f}, Host::EulerRotation({-90, 90, 0})});
}

void HandGuideModule::OnTouchEnter(const Host::HoverEnterArgs& args) const {
    if (!m_Component) {
        return;
    }
    IsTouchSelecting() ? m_Component->OnGuide_XRTKSelectEnter(args) : m_Component->OnGuide_XRTKHoverEnter(args);
}

// A hand that leaves the object is no longer drawn in, even if it still grips.
void HandGuideModule::OnTouchExit(const Host::HoverExitArgs& args) const {
    if (!m_Component) {
        return;
    }
    // With `m_onlyHover` no event of this module sets a select, so there is none to clear.
    if (!m_onlyHover) {
        m_Component->OnGuide_XRTKSelectExit(args);
    }
    if (!IsTouchSelecting()) {
        m_Component->OnGuide_XRTKHoverExit(args);
    }
}

void HandGuideModule::OnSelectEntering(const Host::SelectEnterArgs& args) const {
    if (!m_Component || IsTouchSelecting()) {
        return;
    }
    m_onlyHover ? m_Component->OnGuide_XRTKEnableForceDisableGhost(args) : m_Component->OnGuide_XRTKSelectEnter(args);
}

void HandGuideModule::OnSelectExiting(const Host::SelectExitArgs& args) const {
    if (!m_Component || IsTouchSelecting()) {
        return;
    }
    m_onlyHover ? m_Component->OnGuide_XRTKDisableForceDisableGhost(args) : m_Component->OnGuide_XRTKSelectExit(args);
}

void HandGuideModule::Update() const {
    using enum Platform::VRDefine::HandType;
    if (!m_Component) {
        return;
    }
    for (const auto side : {Left, Right}) {
        // The owner is asked about the object as a whole, so both sides are cleared together.
        // Repeating this in later frames does no harm: `SetIsSelected` counts up only when it is
        // passed true.
        if (!m_owner->IsHovered()) {
            IsTouchSelecting() ? m_Component->SetIsSelected(side, false) : m_Component->SetIsHovered(side, false);
        }
        if (!m_owner->IsGrabbed() && !IsTouchSelecting()) {
            m_onlyHover ? m_Component->SetIsGhostDisabled(side, false) : m_Component->SetIsSelected(side, false);
        }
    }
}

}  // namespace Fennic::InteractableObject
