// The base class of components that find what lies under a pointer. `InterfaceEvents::Cast` calls all active and
// enabled ones.
#pragma once

#include "host/objects/Component.h"
#include "host/pointer/PointerRecord.h"

#include <vector>

namespace Host {

class PointerCaster : public Component {
    HOST_TYPE(PointerCaster, Component)

public:
    /// Appends everything that it finds under the pointer to `hits`.
    virtual void Cast(const PointerRecord& record, std::vector<PointerHit>& hits) = 0;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};

}  // namespace Host
