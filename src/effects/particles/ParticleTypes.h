/*
 * Declares the call that registers the particle components.
 */
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic {

void RegisterParticleTypes(Host::TypeRegistry& types);

}  // namespace Fennic
