#include "host/picture/Atmosphere.h"

#include "host/picture/Texture.h"

namespace Host {

Atmosphere& Atmosphere::Current() {
    static Atmosphere atmosphere;
    return atmosphere;
}

}  // namespace Host
