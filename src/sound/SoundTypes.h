#pragma once

namespace Host {
class TypeRegistry;
}

namespace FNSound {

void RegisterSoundTypes(Host::TypeRegistry& types);

}  // namespace FNSound
