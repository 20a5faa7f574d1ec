/*
 * Writes the alpha cap of a hand on the avatar that is current at that moment. The controller
 * takes its moments from an interactor: a select may set the cap to 0, and the end of a select or
 * hover sets it back to 1. The dissolver passes on a value given from outside.
 */
#include "game/interaction/hands/AvatarHandVisibleController.h"

#include "engine/player/avatar/EntityAvatarParent.h"
#include "foundation/core/Required.h"
#include "game/interaction/hands/PlayerHands.h"
#include "host/interaction/HandViewState.h"
#include "host/interaction/Interactable.h"

namespace Fennic::Solvane::Interaction {

void AvatarHandVisibleController::OnCreated() {
    Host::Interactor& hand = Required(*this, m_Interactor);
    hand.SelectEntered().Add([this](const Host::SelectEnterArgs& args) { OnSelectEntered(args); }).AddTo(this);
    hand.SelectExited().Add([this] { SetCap(1); }).AddTo(this);
    if (!m_IgnoreHoverExit) {
        hand.HoverExited().Add([this] { SetCap(1); }).AddTo(this);
    }
}

void AvatarHandVisibleController::OnSelectEntered(const Host::SelectEnterArgs& args) const {
    // A thing without the provider hides the hand, as does any state but Enable. With Enable
    // nothing is written, so the earlier cap stays.
    const auto provider = args.interactable.As<Host::IHandStateProvider>();
    if (!provider || provider->State() != Host::HandViewState::Enable) {
        SetCap(0);
    }
}

void AvatarHandVisibleController::SetCap(float maxAlpha) const {
    if (const auto avatar = PlayerHands::CurrentAvatar()) {
        avatar->SetHandMaxAlpha(m_AlphaType, m_HandType, maxAlpha, m_ShouldForce);
    }
}

void AvatarHandDissolver::SetHandAlpha(float value) {
    if (const auto avatar = PlayerHands::CurrentAvatar()) {
        avatar->SetHandMaxAlpha(m_alphaType, m_handType, value, m_shouldForce);
    }
}

}  // namespace Fennic::Solvane::Interaction
