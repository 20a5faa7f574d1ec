#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic {

/// Registers the types of all rooms of `effects/`.
void RegisterEffectTypes(Host::TypeRegistry& types);

}  // namespace Fennic
