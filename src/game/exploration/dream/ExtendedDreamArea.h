// Restricts the player's teleports to an area trigger while he is in the extended dream. It must be on the object of
// the trigger's collider, which must reach a little below the ground:
//
//     { "$layer": "ExtendedDreamArea", "$components": [ { "$type": "BoxCollider", ... }, { "$type": "ExtendedDreamArea" } ] }
#pragma once

#include "host/objects/Component.h"

#include <memory>

namespace Fennic::Velin {
class ParamTeleportRestrictionCollider;
class TeleportRestrictionToken;
}  // namespace Fennic::Velin

namespace Fennic::Solvane::Visor {

class ExtendedDreamArea final : public Host::Component {
    HOST_TYPE(ExtendedDreamArea, Host::Component)

protected:
    void OnCreated() override;
    void OnDestroyed() override { Restrict(false); }

private:
    void Restrict(bool isRestricted);

    std::shared_ptr<Velin::ParamTeleportRestrictionCollider> m_parameter;
    std::shared_ptr<Velin::TeleportRestrictionToken> m_tokenRestriction;
};

}  // namespace Fennic::Solvane::Visor
