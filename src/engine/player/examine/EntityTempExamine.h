// Keeps the two popups of a thing to examine, a reticle and a box, and lets them follow the player's laser. The examine
// controller adds this component beside each trigger that is registered with it; it is never authored.
//
// The popups are taken at each registration. They go back to their pools in the first frame in which the controller is
// disabled, when the trigger is reset, and when the component is destroyed.
#pragma once

#include "engine/player/examine/DataExamineSkinSet.h"
#include "engine/player/examine/ParamEntityInteractionExamine.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"

#include <memory>
#include <optional>

namespace Host {
class Collider;
}

namespace Fennic::Velin {

class InteractionTrigger;
class ObjExamineBox;
class ObjExamineReticle;

class EntityTempExamine final : public Host::Component {
    HOST_TYPE(EntityTempExamine, Host::Component)

public:
    /// How much of the text step's progress is made in a second.
    static constexpr float SpeedLoadBar = 0.5f;

    EntityTempExamine();

    /// The component ends with its trigger. Without one it takes that of its object in its first frame.
    const Host::Ref<InteractionTrigger>& Trigger() const { return _trigger; }
    void SetTrigger(const Host::Ref<InteractionTrigger>& trigger);

    /// Empty unless the trigger is registered for examination.
    std::shared_ptr<ParamEntityInteractionExamine> Parameter() const;

    /// The option of the next examination. Needs a parameter.
    ParamExamineOption GetNextOption() const;

    /// Makes the trigger interactable unless the thing is `Completed`. Does nothing without a parameter.
    void CheckTriggerState();

    /// Takes the popups that are missing from the pools, and fills the reticle from the parameter.
    void MakeExamineInterfaces();

    /// Empty while the thing has no popups.
    const Host::Ref<ObjExamineReticle>& Reticle() const { return _reticle; }
    Host::Ref<Host::Collider> SecondaryCollider() const;

    /// The examine controller's style. In the styles above 0 the reticle takes clicks too.
    int ControllerStyleIndex() const { return m_controllerStyleIndex; }
    void SetControllerStyleIndex(int index) { m_controllerStyleIndex = index; }

    /// The text step: holds the reticle open for three and a half seconds, and then until the player lets go of the
    /// trigger button. Ends at once for a thing without a text.
    Host::Task<> ProcessTextAsync(Host::CancellationToken token);

private:
    void OnEnabled() override { UpdateObjects(); }
    void OnStarted() override;

    void UpdateObjects();
    ExamineDefine::ObjectStatus StatusOf(const ParamEntityInteractionExamine& parameter) const;
    void UpdateReticle(ExamineDefine::ObjectStatus status, SubjectDisplaySize displaySize);
    void UpdateBox(ExamineDefine::ObjectStatus status);
    glm::vec3 PointTowardsHead(float distance) const;
    void ReturnPopups();

    Host::Ref<InteractionTrigger> _trigger;
    Host::Ref<ObjExamineReticle> _reticle;
    Host::Ref<ObjExamineBox> _box;
    std::optional<glm::vec3> m_colliderCentre;  // in the world; read once in each registration, from an active collider
    int m_controllerStyleIndex = 0;
    bool _isInExamineDetail = false;  // the text step runs
    float _examineSyncProgress = 0;   // of the text step, from 0 to 1

    Host::SubscriptionGroup m_followingTrigger;
    Host::Subscription m_waitingForEnd;
};

}  // namespace Fennic::Velin
