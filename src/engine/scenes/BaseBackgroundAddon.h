// Gives commands something to drive in the scenery: a component on the scene object of an `ObjBackground`.
//
//     if (const auto colors = background->GetAddon<BackgroundAddonChangeColor>()) { colors->ChangeColor(dusk, 2); }
#pragma once

#include "engine/scenes/ObjBackground.h"

namespace Fennic::Velin {

class BaseBackgroundAddon : public Host::Component {
    HOST_TYPE(BaseBackgroundAddon, Host::Component)

public:
    /// The background beside the addon. Empty before the addon is created, and when there is none.
    const Host::Ref<ObjBackground>& Background() const { return m_background; }

protected:
    BaseBackgroundAddon() = default;

    /// Called once, at creation.
    virtual void OnAwake() = 0;

    void OnCreated() final {
        m_background = Self()->Get<ObjBackground>();
        OnAwake();
    }

private:
    Host::Ref<ObjBackground> m_background;
};

}  // namespace Fennic::Velin
