// What the probe log does with the avatar's hand while the player touches it. Both need a spawned avatar, and work late
// in the frame, after the avatar has placed its hands.
#pragma once

#include "engine/player/avatar/AvatarDefine.h"
#include "host/interaction/InteractionLayers.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <glm/vec3.hpp>

namespace Host {
class Interactor;
}

namespace Fennic::Velin {
class EntityAvatarPart;
class HandPoseController;
}  // namespace Fennic::Velin

namespace Fennic::Solvane::UI::CorrelationDiagram {

/// Lets the hand slide along a surface, but keeps it at the depth at which it touched.
class PopupHandController final : public Host::Component {
    HOST_TYPE(PopupHandController, Host::Component, HOST_FIELD(m_canvasTransform), HOST_FIELD(m_leftHandLayer),
              HOST_FIELD(m_rightHandLayer), HOST_ORDER(50))

public:
    /// An interactor that is neither hand ends the control.
    void StartControl(const Host::Ref<Host::Interactor>& interactor);
    void StopControl();

protected:
    void OnLateFrame() override;

private:
    Host::Ref<Host::Transform> m_canvasTransform;  // the surface, which lies across its forward axis
    Host::InteractionLayers m_leftHandLayer{"LeftHand"};
    Host::InteractionLayers m_rightHandLayer{"RightHand"};

    Host::Ref<Host::Transform> m_interactorTransform;
    Host::Ref<Velin::EntityAvatarPart> m_hand;
    glm::vec3 m_offset{0};  // from the surface to the palm when the control began
};

/// Gives a hand one pose in place of its gestures, while it touches the interactable on the same object.
class HandPoseChanger final : public Host::Component {
    HOST_TYPE(HandPoseChanger, Host::Component, HOST_FIELD(m_leftHandLayer), HOST_FIELD(m_rightHandLayer),
              HOST_FIELD(m_handPose), HOST_FIELD(m_weight), HOST_ORDER(51))

protected:
    void OnStarted() override;
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    using Fingers = Host::Ref<Velin::HandPoseController>;

    void Take(const Host::Interactor& interactor);
    void GiveBack(const Host::Interactor& interactor);
    void GiveBack(Fingers& hand) const;

    Host::InteractionLayers m_leftHandLayer{"LeftHand"};
    Host::InteractionLayers m_rightHandLayer{"RightHand"};
    Velin::HandPose m_handPose = Velin::HandPose::Neutral;
    float m_weight = 1;  // from 0 to 1

    Fingers m_leftHand;  // this and the next are empty unless the hand is posed
    Fingers m_rightHand;
};

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
