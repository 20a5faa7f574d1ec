/*
 * Lets callers register the headset types with only a forward-declared TypeRegistry.
 */
#pragma once

namespace Host {

class TypeRegistry;

void RegisterHeadsetTypes(TypeRegistry& types);

}  // namespace Host
