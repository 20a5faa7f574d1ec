// Optional behaviour of a background, which commands can control: a component on the scene object of an
// `ObjBackground`.
//
//     if (const auto colors = background->GetAddon<BackgroundAddonChangeColor>()) { colors->ChangeColor(dusk, 2); }
#pragma once

#include "engine/scenes/ObjBackground.h"

namespace Fennic::Velin {

class BaseBackgroundAddon : public Host::Component {
    HOST_TYPE(BaseBackgroundAddon, Host::Component)

public:
    /// The background on the addon's scene object. Empty before the addon is created, and if there is no background.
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
