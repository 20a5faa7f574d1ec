// Tells a thing that can be stroked, such as the companion's head, which hand has come to it or left it, and when
// interaction is paused. Content wires the hover events of an interactable to it:
//
//     "m_hoverEntered": [{"to": "#head", "call": "SendHoverEntered", "pass": true}]
#pragma once

#include "host/interaction/InteractionArgs.h"
#include "host/interaction/InteractionLayers.h"
#include "host/objects/Component.h"
#include "platform/VRDefine.h"

#include <optional>

namespace Fennic::Solvane::Interaction {

/// A thing that is told of the hands that come to it and leave it. `hand` is `Left` or `Right`.
class IReceiveIntaractorParams {
public:
    virtual ~IReceiveIntaractorParams() = default;

    virtual void HoverEntered(Platform::VRDefine::HandType hand) = 0;
    virtual void HoverExited(Platform::VRDefine::HandType hand) = 0;
};

/// A thing that answers to being stroked, and stops that during a pause.
class IStrokingProp : public virtual IReceiveIntaractorParams {
public:
    virtual void SetIsPaused(bool isPaused) = 0;
};

class SendIntaractorParams final : public Host::Component {
    HOST_TYPE(SendIntaractorParams, Host::Component, HOST_FIELD(m_receiveIntaractor), HOST_FIELD(m_leftHandLayerMask),
              HOST_FIELD(m_rightHandLayerMask), HOST_OPERATION(SendHoverEntered), HOST_OPERATION(SendHoverExited))

public:
    void SendHoverEntered(const Host::HoverEnterArgs& args);
    void SendHoverExited(const Host::HoverExitArgs& args);

protected:
    void OnStarted() override;

private:
    std::optional<Platform::VRDefine::HandType> HandOf(const Host::InteractionArgs& args) const;

    Host::Ref<IStrokingProp> m_receiveIntaractor;

    // An interactor counts as the first hand whose mask meets its layers, and is ignored when neither does.
    Host::InteractionLayers m_leftHandLayerMask{"LeftHand"};
    Host::InteractionLayers m_rightHandLayerMask{"RightHand"};
};

}  // namespace Fennic::Solvane::Interaction
