/*
 * Enters a light into the running scenery when enabled, removes it when disabled.
 */
#include "host/picture/Light.h"

#include "host/picture/Scenery.h"

namespace Host {

void Light::OnEnabled() {
    Scenery::Running().lights.push_back(this);
}

void Light::OnDisabled() {
    std::erase(Scenery::Running().lights, this);
}

}  // namespace Host
