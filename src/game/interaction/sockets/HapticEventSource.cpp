/*
 * Subscribes to four events of one interactable and answers each with a pulse on the controller
 * that caused it. All four go through `VibrateAt`, which ties an event to its own switch,
 * intensity and duration. `IsMeant` then decides by the hand's interaction layers.
 */
#include "game/interaction/sockets/HapticEventSource.h"

#include "foundation/core/Required.h"
#include "host/base/Errors.h"
#include "host/interaction/ControllerInteractor.h"

namespace Fennic::Solvane::Interaction::Spatial {

// The three settings are fields, read at each event: an animation may write them.
template <class Args>
void HapticEventSource::VibrateAt(Host::AuthoredEvent<Args>& event, const bool& isOn, const float& intensity,
                                  const float& duration) {
    // The captured references lead to the component's fields, not to copies, so a caller must
    // never pass a temporary. One listener fits all four events because it takes the common base
    // of their arguments.
    const auto listener = [&, this](const Host::InteractionArgs& args) {
        // An interactor that is not a controller, such as a socket, gives an empty `hand` and is
        // passed over.
        if (const auto hand = args.interactor.As<Host::ControllerInteractor>(); isOn && hand && IsMeant(*hand)) {
            hand->SendHapticImpulse(intensity, duration);
        }
    };
    event.Add(listener).AddTo(this);
}

void HapticEventSource::OnCreated() {
    Host::Interactable& thing = Required(*this, m_interactable);
    VibrateAt(thing.HoverEntered(), m_playHapticsOnHoverEntered, m_hoverEnterIntensity, m_hoverEnterDuration);
    VibrateAt(thing.HoverExited(), m_playHapticsOnHoverExited, m_hoverExitIntensity, m_hoverExitDuration);
    VibrateAt(thing.SelectEntered(), m_playHapticsOnSelectEntered, m_selectEnterIntensity, m_selectEnterDuration);
    VibrateAt(thing.SelectExited(), m_playHapticsOnSelectExited, m_selectExitIntensity, m_selectExitDuration);
}

bool HapticEventSource::IsMeant(const Host::Interactor& hand) const {
    switch (m_handType) {
        case InteractionHandType::None:
            return false;
        case InteractionHandType::LeftHandOnly:
            return hand.GetInteractionLayers().Meet({"LeftHand"});
        case InteractionHandType::RightHandOnly:
            return hand.GetInteractionLayers().Meet({"RightHand"});
        case InteractionHandType::AnyHand:
            return true;
    }
    // Reached only with a number outside the enum, and only when an enabled event comes from a
    // controller.
    const std::string value = std::to_string(static_cast<int>(m_handType));
    throw Host::ArgumentOutOfRangeException("m_handType", value,
                                            fmt::format("{0}は対応していません ({0} is not supported)", value));
}

}  // namespace Fennic::Solvane::Interaction::Spatial
