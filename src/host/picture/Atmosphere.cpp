#include "host/picture/Atmosphere.h"

#include "host/picture/materials/Texture.h"

namespace Host {

Atmosphere& Atmosphere::Current() {
    static Atmosphere atmosphere;
    return atmosphere;
}

}  // namespace Host
