// Restricts the player's teleports to an area trigger while he is in the extended dream, and tells its scene when he
// has left the dream by walking out. It must be on the object of the trigger's collider, which must reach a little
// below the ground:
//
//     { "$layer": "ExtendedDreamArea", "$components": [ { "$type": "BoxCollider", ... }, { "$type": "ExtendedDreamArea" } ] }
#pragma once

#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"

#include <memory>

namespace Fennic::Velin {
class ParamTeleportRestrictionCollider;
class TeleportRestrictionToken;
}  // namespace Fennic::Velin

namespace Fennic::Solvane::Visor {

class ExtendedDreamArea final : public Host::Component {
    HOST_TYPE(ExtendedDreamArea, Host::Component, HOST_FIELD(m_eventOnThrownBack))

protected:
    void OnCreated() override;
    void OnDestroyed() override { Restrict(false); }

private:
    void Restrict(bool isRestricted);

    Host::AuthoredEvent<> m_eventOnThrownBack;  // the player has woken because he left the dream's area
    std::shared_ptr<Velin::ParamTeleportRestrictionCollider> m_parameter;
    std::shared_ptr<Velin::TeleportRestrictionToken> m_tokenRestriction;
};

}  // namespace Fennic::Solvane::Visor
