// The colours and materials that the teleport arc and the markers of all teleport points share.
#pragma once

#include "host/base/Color.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

namespace Host {
class Material;
}

namespace Fennic::Velin {

class DataVisualTeleport final : public Host::Object {
    HOST_TYPE(DataVisualTeleport, Host::Object, HOST_FIELD(MaterialPointVisible), HOST_FIELD(MaterialPointHighlighted),
              HOST_FIELD(MaterialPointLocked), HOST_FIELD(ColorArcValid), HOST_FIELD(ColorArcInvalid),
              HOST_FIELD(ColorArcLocked), HOST_FIELD(ColorTextVisible), HOST_FIELD(ColorTextHighlighted),
              HOST_FIELD(ColorTextLocked))

public:
    // A marker while the player aims elsewhere, while he aims at it, and while its point is locked.
    Host::Ref<Host::Material> MaterialPointVisible;
    Host::Ref<Host::Material> MaterialPointHighlighted;
    Host::Ref<Host::Material> MaterialPointLocked;

    // The arc while the player can land, while he cannot, and on a locked target or during the warm-up.
    Host::Color ColorArcValid;
    Host::Color ColorArcInvalid;
    Host::Color ColorArcLocked;

    // A marker's title, in the same three states as its material.
    Host::Color ColorTextVisible;
    Host::Color ColorTextHighlighted;
    Host::Color ColorTextLocked;
};

}  // namespace Fennic::Velin
