/*
 * Forwards hover and pause events to a single receiver. Hovers come in through the two `Send`
 * methods, where `HandOf` derives the hand from the interactor's layers, and an event without a
 * hand goes no further. Pause changes come through a subscription made at start.
 */
#include "game/interaction/parts/SendIntaractorParams.h"

#include "game/menus/pause/PauseSystem.h"
#include "host/interaction/Interactor.h"

namespace Fennic::Solvane::Interaction {

using Platform::VRDefine::HandType;

void SendIntaractorParams::OnStarted() {
    const auto onChange = [this](const Pause::PauseData& change) {
        // Pauses of other categories leave the receiver as it is.
        if (change.category == Pause::PauseCategory::Interaction && m_receiveIntaractor) {
            m_receiveIntaractor->SetIsPaused(change.isPaused);
        }
    };
    // The pause system is looked up only here; if there is none at this point, hovers are still
    // forwarded but pauses are not.
    if (const auto& pause = Pause::PauseSystem::Instance()) {
        pause->Subscribe(onChange).AddTo(this);
    }
}

void SendIntaractorParams::SendHoverEntered(const Host::HoverEnterArgs& args) {
    if (const auto hand = HandOf(args); hand && m_receiveIntaractor) {
        m_receiveIntaractor->HoverEntered(*hand);
    }
}

void SendIntaractorParams::SendHoverExited(const Host::HoverExitArgs& args) {
    if (const auto hand = HandOf(args); hand && m_receiveIntaractor) {
        m_receiveIntaractor->HoverExited(*hand);
    }
}

std::optional<HandType> SendIntaractorParams::HandOf(const Host::InteractionArgs& args) const {
    const Host::InteractionLayers layers = args.interactor->GetInteractionLayers();
    if (layers.Meet(m_leftHandLayerMask)) {
        return HandType::Left;
    }
    return layers.Meet(m_rightHandLayerMask) ? std::optional(HandType::Right) : std::nullopt;
}

}  // namespace Fennic::Solvane::Interaction
