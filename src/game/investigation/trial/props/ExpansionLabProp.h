// A small model that the player pulls open until he stands in it. He holds a hand into its panel until a gauge is full;
// then two handles appear, which he grips and pulls apart. That takes two hands, and so a headset.
//
// A sequence spawns the prop and opens a looping general interaction. Its block plays once, with 0, when the handles
// have appeared; the interaction ends with 0 when the model is open. Every spawn starts afresh.
#pragma once

#include "game/investigation/trial/BaseSpawnFlowProp.h"
#include "host/objects/AuthoredEvent.h"
#include "platform/VRDefine.h"

#include <array>
#include <optional>

namespace Host {
class Collider;
class StateAnimator;
class Visual;
}  // namespace Host

namespace Fennic::Velin {
class InteractionTrigger;
}

namespace Fennic::Velin::Props::Inspection {

class ExpansionLabProp final : public BaseSpawnFlowProp {
    HOST_TYPE(ExpansionLabProp, BaseSpawnFlowProp, HOST_FIELD(m_anchor), HOST_FIELD(m_scaler),
              HOST_FIELD(m_scaleBeforeExpansion), HOST_FIELD(m_leftCollider), HOST_FIELD(m_rightCollider),
              HOST_FIELD(m_touchPanelTrigger), HOST_FIELD(m_touchPanelAnimator), HOST_FIELD(m_sphere),
              HOST_FIELD(m_handleRenderers), HOST_FIELD(m_handleAlphaPropertyName), HOST_FIELD(m_grabOffset),
              HOST_FIELD(m_touchHoldDuration), HOST_FIELD(m_gaugeRenderer), HOST_FIELD(m_despawnTouchDuration),
              HOST_FIELD(m_spawnHandleDuration), HOST_FIELD(m_spawnHandleDelay), HOST_FIELD(m_enableHandleDelay),
              HOST_FIELD(m_leftHand), HOST_FIELD(m_rightHand), HOST_FIELD(m_positionSmoothTime),
              HOST_FIELD(m_maxDegreesDelta), HOST_FIELD(m_scaleSmoothTime), HOST_FIELD(OnStartHoldRight),
              HOST_FIELD(OnStartHoldLeft), HOST_FIELD(OnEndHoldRight), HOST_FIELD(OnEndHoldLeft),
              HOST_FIELD(m_successHandDistance))

    using HandType = Platform::VRDefine::HandType;
    using Token = Host::CancellationToken;

public:
    /// The share of its size to which the model shrinks when the hands meet.
    static constexpr float MINIMUM_SCALE_RATE = 0.5f;

    /// The trigger of the panel's animator.
    static constexpr const char* DECIDE_KEY = "decide";

    /// The ghost hand of that side. Throws `InvalidOperationException` for any other value.
    const Host::Ref<Host::SceneObject>& GetHand(HandType hand) const;

    /// Whether hands that are so many metres apart have opened the model.
    bool ShouldSuccess(float distance) const { return distance >= m_successHandDistance; }

    /// Returns where the prop has to be, so that its anchor lies at `point`. Both are in world space.
    glm::vec3 GetTargetPosition(const glm::vec3& point) const;

    /// Move the prop one smoothed step towards a pose in the world and a local scale, or all the way.
    void UpdateTransform(const glm::vec3& position, const glm::quat& rotation, const glm::vec3& scale);
    void ForceUpdateTransform(const glm::vec3& position, const glm::quat& rotation, const glm::vec3& scale);

    /// Raised when a hand enters the panel. When either hand leaves it, both end events are raised.
    Host::AuthoredEvent<> OnStartHoldRight;
    Host::AuthoredEvent<> OnStartHoldLeft;
    Host::AuthoredEvent<> OnEndHoldRight;
    Host::AuthoredEvent<> OnEndHoldLeft;

private:
    /// A handle, and what the hand of its side does with it.
    struct Handle {
        HandType side;
        bool isTouched = false;
        bool isHeld = false;
    };

    /// The prop as it was spawned.
    struct Start {
        Host::Pose pose;
        glm::vec3 scale;
        glm::vec3 scalerScale;
    };

    Host::Task<> PlayOnSpawnAsync(Token despawned) override;
    void StartAfresh();
    void EndFlow();

    Host::Task<HandType> GetInteractHandAsync(Token token);
    void SetIsPanelOn(bool isOn) const;
    void ShowHandles();
    void HideHandles();

    const Host::Ref<Host::Collider>& ColliderOf(const Handle& handle) const;
    void SetupGrabCollier(Handle& handle);
    void OnTouchChanged(Handle& handle, bool isTouched);
    void OnGripChanged(Handle& handle, bool isClosed);
    bool AreBothHeld() const { return m_handles[0].isHeld && m_handles[1].isHeld; }

    void UpdateExpansion();
    void FollowHands();
    void Finish();
    glm::vec3 Landing() const;
    glm::vec3 TargetScale() const;

    // ---- The model ----

    Host::Ref<Host::Transform> m_anchor;  // ends 0.1 m above the ground, below the player's head
    Host::Ref<Host::Transform> m_scaler;  // takes the next scale when the panel is decided, and ends life-size
    glm::vec3 m_scaleBeforeExpansion{1};
    float m_despawnTouchDuration = 0;  // seconds of that change
    glm::vec3 m_grabOffset{0};         // from the middle between the hands to the model
    float m_positionSmoothTime = 0;    // seconds
    float m_maxDegreesDelta = 0;       // degrees per second
    float m_scaleSmoothTime = 0;
    float m_successHandDistance = 0.8f;  // metres

    // ---- The panel ----

    Host::Ref<InteractionTrigger> m_touchPanelTrigger;
    Host::Ref<Host::StateAnimator> m_touchPanelAnimator;
    Host::Ref<Host::Visual> m_gaugeRenderer;  // is filled by "_FillAmount"
    float m_touchHoldDuration = 0;            // seconds; without a hand the gauge drains twice as fast

    // ---- The handles. Times are in seconds from the panel's decision ----

    Host::Ref<Host::Collider> m_leftCollider;
    Host::Ref<Host::Collider> m_rightCollider;
    Host::Ref<Host::SceneObject> m_leftHand;  // the ghost hands, shown while a hand touches its handle
    Host::Ref<Host::SceneObject> m_rightHand;
    Host::Ref<Host::SceneObject> m_sphere;  // is shown with the handles
    std::vector<Host::Ref<Host::Visual>> m_handleRenderers;
    std::string m_handleAlphaPropertyName;  // the float of their materials that fades them
    float m_spawnHandleDuration = 0;
    float m_spawnHandleDelay = 0;
    float m_enableHandleDelay = 0;  // until the sequence hears of them

    // ---- This spawn ----

    std::optional<Start> m_start;
    std::optional<glm::vec3> m_leftAt;  // where the last flow has left the prop
    std::array<Handle, 2> m_handles{{{HandType::Left}, {HandType::Right}}};
    float m_initialDistance = 0;  // of the hands when both had gripped
    bool m_hasFinished = false;
    glm::vec3 m_positionVelocity{0};
    glm::vec3 m_scaleVelocity{0};
    Host::Tween m_appearing;
    Host::SubscriptionGroup m_listening;
    Host::Subscription m_ending;
};

}  // namespace Fennic::Velin::Props::Inspection
