// Keeps the player's teleports inside an area trigger while he dreams. It sits beside the trigger's collider, which has
// to reach a little below the ground:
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
