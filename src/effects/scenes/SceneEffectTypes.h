/*
 * Declares the registration of the scene effect types; the registry is only forward declared.
 */
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic {

void RegisterSceneEffectTypes(Host::TypeRegistry& types);

}  // namespace Fennic
