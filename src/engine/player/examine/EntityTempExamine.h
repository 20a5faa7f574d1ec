// Owns the two popups of a thing that the player can examine, a reticle and a box, and opens them while the player
// points at the thing. The examine controller adds this component to the object of each trigger that is registered with
// it. It is not for content.
//
// The popups are taken from their pools at each registration. They are returned in the first frame in which the
// controller is disabled, when the trigger is reset, and when the component is destroyed.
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
    /// The progress of the text step per second; 1 is the whole step.
    static constexpr float SpeedLoadBar = 0.5f;

    EntityTempExamine();

    /// The trigger of the thing. If none is set, the component takes the one on its object in its first frame, or adds
    /// one. It is destroyed with its trigger.
    const Host::Ref<InteractionTrigger>& Trigger() const { return _trigger; }
    void SetTrigger(const Host::Ref<InteractionTrigger>& trigger);

    /// The parameter of the trigger. Null unless the trigger is registered with the examine controller.
    std::shared_ptr<ParamEntityInteractionExamine> Parameter() const;

    /// Returns the option for the next examination. Call it only when `Parameter()` is not null.
    ParamExamineOption GetNextOption() const;

    /// Makes the trigger interactable unless the thing is `Completed`. Does nothing without a parameter.
    void CheckTriggerState();

    /// Takes missing popups from their pools, and fills the reticle with the data of the parameter.
    void MakeExamineInterfaces();

    /// The reticle and its collider. Empty while the thing has no popups.
    const Host::Ref<ObjExamineReticle>& Reticle() const { return _reticle; }
    Host::Ref<Host::Collider> SecondaryCollider() const;

    /// The examine controller's style index. If it is above 0, the player can click the reticle too.
    int ControllerStyleIndex() const { return m_controllerStyleIndex; }
    void SetControllerStyleIndex(int index) { m_controllerStyleIndex = index; }

    /// The text step: holds the reticle open for three and a half seconds, and then until the player lets go of the
    /// trigger button. Returns at once for a thing without a text.
    Host::Task<> ProcessTextAsync(Host::CancellationToken token);

private:
    void OnEnabled() override { UpdateObjects(); }
    void OnStarted() override;

    bool IsLastExamined() const;
    void UpdateObjects();
    ExamineDefine::ObjectStatus StatusOf(const ParamEntityInteractionExamine& parameter) const;
    void UpdateReticle(ExamineDefine::ObjectStatus status, SubjectDisplaySize displaySize);
    void UpdateBox(ExamineDefine::ObjectStatus status);
    glm::vec3 PointTowardsHead(float distance) const;
    void ReturnPopups();

    Host::Ref<InteractionTrigger> _trigger;
    Host::Ref<ObjExamineReticle> _reticle;
    Host::Ref<ObjExamineBox> _box;
    std::optional<glm::vec3> m_colliderCentre;  // in the world; read once per registration, from an active collider
    int m_controllerStyleIndex = 0;
    bool _isInExamineDetail = false;  // whether the text step is running
    float _examineSyncProgress = 0;   // progress of the text step, from 0 to 1

    Host::SubscriptionGroup m_followingTrigger;
    Host::Subscription m_waitingForEnd;
};

}  // namespace Fennic::Velin
