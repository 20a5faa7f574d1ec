/*
 * Creates the one shared atmosphere at the first call.
 */
#include "host/picture/Atmosphere.h"

namespace Host {

Atmosphere& Atmosphere::Current() {
    static Atmosphere atmosphere;
    return atmosphere;
}

}  // namespace Host
