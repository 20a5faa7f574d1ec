// Finds what lies under a pointer. While it is active and enabled, `InterfaceEvents::Cast` asks it.
#pragma once

#include "host/objects/Component.h"
#include "host/pointer/PointerRecord.h"

#include <vector>

namespace Host {

class PointerCaster : public Component {
    HOST_TYPE(PointerCaster, Component)

public:
    /// Adds its hits to the list.
    virtual void Cast(const PointerRecord& record, std::vector<PointerHit>& hits) = 0;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};

}  // namespace Host
