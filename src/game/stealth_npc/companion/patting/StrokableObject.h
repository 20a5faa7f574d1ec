// Holds the avatar's hands on a head while the player touches it, and reports in every frame to which side they stroke:
//
//     {"$type": "StrokableObject", "m_parameter": {"center": "#crown"}, "m_handPivotL": "#left", "m_handPivotR": "#right"}
//
// The component belongs on the head's trigger, together with a kinematic `Body`. The two pivots are children of
// `center`, and their poses are those of the resting hands. When a hand touches the head, both hands drop what they
// hold.
#pragma once

#include "game/stealth_npc/companion/patting/HandHold.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"
#include "host/physics/ContactReceiver.h"

#include <array>

namespace Fennic::Solvane::Lily {

struct StrokableParameter {
    HOST_TYPE(StrokableParameter, void, HOST_FIELD(center), HOST_FIELD(radius), HOST_FIELD(snapSpeed),
              HOST_FIELD(strokeWidth))

    Host::Ref<Host::Transform> center;  // the space in which hands are measured; its x axis points to the right ear
    float radius = 0.08f;               // the radius of the head, in metres; read only by editors
    float snapSpeed = 4;                // the weight that the hold gains or loses in a second
    float strokeWidth = 0.1f;           // metres from the centre that count as a full stroke to one side
};

/// The hold of one hand.
class StrokerHand {
public:
    StrokerHand() = default;
    StrokerHand(const StrokableParameter& parameter, HandType handType, const Host::Ref<Host::Transform>& handPivot);

    /// Whether the hand is inside the head's trigger.
    bool IsEntered() const { return m_isEntered; }
    void SetIsEntered(bool isEntered) { m_isEntered = isEntered; }

    /// Ends the hold at once, without a fade.
    void LetGo() {
        m_isEntered = false;
        m_weight = 0;
    }

    /// How far the free hand is to the right of the centre, in stroke widths. 0 without an avatar.
    float StrokingLR() const { return m_strokingLR; }

    /// Fades the hold in or out, and moves the avatar's hand. To be called in every frame, after animation.
    void Update();

private:
    StrokableParameter m_parameter;
    HandType m_handType = HandType::None;
    Host::Ref<Host::Transform> m_handPivot;
    glm::vec3 m_baseHandPosition{0};  // the pivot's authored local position
    bool m_isEntered = false;
    float m_weight = 0;  // from 0, free, to 1, held
    float m_strokingLR = 0;
};

class StrokableObject final : public Host::Component, public Host::ContactReceiver {
    HOST_TYPE(StrokableObject, Host::Component, HOST_FIELD(m_parameter), HOST_FIELD(m_handPivotL),
              HOST_FIELD(m_handPivotR), HOST_FIELD(m_handNames), HOST_FIELD(OnStrokingEvent),
              HOST_OPERATION(SetIsNadenade))

public:
    /// A flag for code and content that use this object. The object itself neither reads nor writes it.
    bool IsNadenade() const { return m_isNadenade; }
    void SetIsNadenade(bool isNadenade) { m_isNadenade = isNadenade; }

    void OnEntered(const Host::Ref<Host::Collider>& other) override;
    void OnLeft(const Host::Ref<Host::Collider>& other) override;

    /// Raised in every frame for each hand on the head, with its `StrokingLR()`.
    Host::AuthoredEvent<float> OnStrokingEvent;

protected:
    void OnCreated() override;
    void OnDisabled() override;
    void OnLateFrame() override;

private:
    int SideOf(const Host::Ref<Host::Collider>& collider) const;

    StrokableParameter m_parameter;
    Host::Ref<Host::Transform> m_handPivotL;
    Host::Ref<Host::Transform> m_handPivotR;
    std::vector<std::string> m_handNames = DefaultHandNames;  // any collider of such a name counts as that hand

    std::array<StrokerHand, HandSide::Length> m_hands;
    bool m_isNadenade = false;
};

}  // namespace Fennic::Solvane::Lily
