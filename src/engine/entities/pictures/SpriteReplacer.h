// When it is created, replaces the sprites on its object and below it by those with the same names in a loaded atlas. A
// sprite that the atlas lacks is removed.
//
//     {"$type": "SpriteReplacer", "m_atlasID": 10, "m_isApplySpriteRenderer": true}
//
// The `SpriteContainer` has to hold the atlas by then; otherwise the creation fails, and nothing is replaced.
#pragma once

#include "host/objects/Component.h"

namespace Fennic::Velin {

class SpriteReplacer final : public Host::Component {
    HOST_TYPE(SpriteReplacer, Host::Component, HOST_FIELD(m_isApplyuGUI), HOST_FIELD(m_isApplySpriteRenderer),
              HOST_FIELD(m_atlasID))

protected:
    void OnCreated() override;

private:
    bool m_isApplyuGUI = true;             // the sprites of `PanelImage`s
    bool m_isApplySpriteRenderer = false;  // the sprites of `SpriteVisual`s
    int m_atlasID = 10;
};

}  // namespace Fennic::Velin
