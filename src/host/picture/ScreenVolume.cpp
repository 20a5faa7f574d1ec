/*
 * Lists a volume in the running scenery when it is enabled and removes it when disabled.
 */
#include "host/picture/ScreenVolume.h"

#include "host/picture/Scenery.h"

namespace Host {

void ScreenVolume::OnEnabled() {
    Scenery::Running().volumes.push_back(this);
}

void ScreenVolume::OnDisabled() {
    std::erase(Scenery::Running().volumes, this);
}

}  // namespace Host
