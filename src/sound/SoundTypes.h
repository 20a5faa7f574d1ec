// Registers the components of the game's sound, so that content can use them.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace FNSound {

void RegisterSoundTypes(Host::TypeRegistry& types);

}  // namespace FNSound
