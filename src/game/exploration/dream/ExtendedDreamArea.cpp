/*
 * Holds the player's teleports to this object's collider for as long as the extended dream lasts.
 * The system's flag drives Restrict, which trades in a single token, and the object's destruction
 * releases that token by the same path.
 */
#include "game/exploration/dream/ExtendedDreamArea.h"

#include "engine/player/locomotion/LocomotionController.h"
#include "engine/player/teleport/TeleportRestriction.h"
#include "game/exploration/dream/ExtendedDreamSystem.h"
#include "host/physics/Collider.h"

namespace Fennic::Solvane::Visor {

void ExtendedDreamArea::OnCreated() {
    const auto collider = Self()->Get<Host::Collider>();
    if (!collider || !ExtendedDreamSystem::HasInstance()) {
        return;
    }
    m_parameter = std::make_shared<Velin::ParamTeleportRestrictionCollider>(collider);
    const auto dream = ExtendedDreamSystem::Instance();
    dream->ReactiveIsExtendedDream().Subscribe([this](bool isDreaming) { Restrict(isDreaming); }).AddTo(this);
    dream->ThrownBackAsObservable().Subscribe([this] { m_eventOnThrownBack.Invoke(); }).AddTo(this);
}

void ExtendedDreamArea::Restrict(bool isRestricted) {
    // The old token goes first in either case, so a repeated true replaces the restriction instead
    // of adding a second.
    if (const auto token = std::exchange(m_tokenRestriction, nullptr)) {
        token->Dispose();
    }
    if (const auto locomotion = Velin::LocomotionController::Find(); locomotion && isRestricted) {
        m_tokenRestriction = locomotion->RegisterTeleportRestriction(m_parameter);
    }
}

}  // namespace Fennic::Solvane::Visor
