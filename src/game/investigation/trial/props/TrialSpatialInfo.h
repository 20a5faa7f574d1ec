// A panel that floats beside a thing and describes it, with a line to a reticle on that thing. While the player holds
// the thing a gauge fills; when it is full, the panel gets its check mark and may play a sequence. That happens once.
// content/showroom/hearing/ has one.
#pragma once

#include "foundation/animation/Easing.h"
#include "host/objects/Component.h"
#include "host/services/TextRef.h"

#include <optional>
#include <string_view>

namespace Host {
class LineVisual;
class PanelImage;
class TextBinder;
class TextVisual;
class Toggle;
}  // namespace Host

namespace Fennic::InteractableObject {
class InteractableObject;
}

namespace Fennic::Velin {
class BaseSequenceComponent;
}

namespace Fennic::Velin::Props::Inspection {

class TrialInfoReticle;

class TrialSpatialInfo final : public Host::Component {
    HOST_TYPE(TrialSpatialInfo, Host::Component, HOST_FIELD(m_localizedString), HOST_FIELD(m_targetAnchor),
              HOST_FIELD(m_targetLocalOffset), HOST_FIELD(m_shouldLookAt), HOST_FIELD(m_isExternalOverrideHold),
              HOST_FIELD(m_hasCompleteAction), HOST_FIELD(m_interactableObject), HOST_FIELD(m_completeSequence),
              HOST_FIELD(m_reticle), HOST_FIELD(m_holdTime), HOST_FIELD(m_holdEase), HOST_FIELD(m_ownAnchor),
              HOST_FIELD(m_localizeStringEvent), HOST_FIELD(m_canvasGroupParent), HOST_FIELD(m_lineRenderer),
              HOST_FIELD(m_checked), HOST_FIELD(m_gauge), HOST_FIELD(m_text), HOST_OPERATION(ExternalOverrideHold),
              HOST_OPERATION(SetCheckmarkOn))

public:
    /// The names of the fields that differ from panel to panel, for editors.
    static constexpr std::string_view LocalizedStringPropertyPath = "m_localizedString";
    static constexpr std::string_view TargetAnchorPropertyPath = "m_targetAnchor";
    static constexpr std::string_view TargetLocalOffsetPropertyPath = "m_targetLocalOffset";
    static constexpr std::string_view ShouldLookAtPropertyPath = "m_shouldLookAt";
    static constexpr std::string_view IsExternalOverrideHoldPropertyPath = "m_isExternalOverrideHold";
    static constexpr std::string_view HasCompleteActionPropertyPath = "m_hasCompleteAction";
    static constexpr std::string_view InteractableObjectPropertyPath = "m_interactableObject";
    static constexpr std::string_view CompleteSequencePropertyPath = "m_completeSequence";

    /// Fills the gauge to a share from 0 to 1, and completes at 1. Does nothing without `m_isExternalOverrideHold`.
    void ExternalOverrideHold(float rate);

    void SetCheckmarkOn();

    /// The described point, in the world.
    glm::vec3 TargetAnchorPosition() const;

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    void UpdateHold();
    void UpdateHoldView(float ratio, float fill);
    void Complete();
    void UpdateReticle();
    void FacePlayer() const;

    Host::TextRef m_localizedString;
    Host::Ref<Host::Transform> m_targetAnchor;  // the reticle stays where this was in the panel's first frame
    glm::vec3 m_targetLocalOffset{0};           // the described point, in the anchor's space
    bool m_shouldLookAt = false;                // turns the panel to the player

    bool m_isExternalOverrideHold = false;  // an event fills the gauge, and holding does not
    bool m_hasCompleteAction = false;       // holding the object fills the gauge
    Host::Ref<InteractableObject::InteractableObject> m_interactableObject;
    Host::Ref<BaseSequenceComponent> m_completeSequence;  // may be left out
    float m_holdTime = 0;                                 // seconds; letting go drains the gauge three times as fast
    EasingFunction m_holdEase = EasingFunction::Linear;   // from the share of that time to the gauge

    Host::Ref<TrialInfoReticle> m_reticle;
    Host::Ref<Host::Transform> m_ownAnchor;      // the panel's end of the line
    Host::Ref<Host::LineVisual> m_lineRenderer;  // with `m_isInWorld`; may be left out
    Host::Ref<Host::TextBinder> m_localizeStringEvent;
    Host::Ref<Host::Transform> m_canvasGroupParent;  // the part that turns
    Host::Ref<Host::Toggle> m_checked;
    Host::Ref<Host::PanelImage> m_gauge;
    Host::Ref<Host::TextVisual> m_text;  // is hidden while a transition effect covers the scene

    bool m_isHolding = false;
    float m_currentHoldTime = 0;
    std::optional<glm::vec3> m_initialTargetPosition;
    bool m_isCompleted = false;
};

}  // namespace Fennic::Velin::Props::Inspection
