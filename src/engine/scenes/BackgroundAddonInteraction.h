// The characters of a background whose arms can copy the player's hands, by index:
//
//     {"$type": "BackgroundAddonInteraction", "_zivaduArmControllers": ["#mirrorImage"]}
#pragma once

#include "engine/scenes/BaseBackgroundAddon.h"

#include <vector>

namespace Fennic::Velin {

class ZivaduArmController;

class BackgroundAddonInteraction final : public BaseBackgroundAddon {
    HOST_TYPE(BackgroundAddonInteraction, BaseBackgroundAddon, HOST_FIELD(_zivaduArmControllers),
              HOST_OPERATION(StartInteraction), HOST_OPERATION(StopInteraction))

public:
    const std::vector<Host::Ref<ZivaduArmController>>& ZivaduArmInteractions() const { return _zivaduArmControllers; }

    /// An index outside the list throws `ArgumentOutOfRangeException`.
    void StartInteraction(int index);
    void StopInteraction(int index);

protected:
    void OnAwake() override {}

private:
    ZivaduArmController& ArmsAt(int index) const;

    std::vector<Host::Ref<ZivaduArmController>> _zivaduArmControllers;
};

}  // namespace Fennic::Velin
