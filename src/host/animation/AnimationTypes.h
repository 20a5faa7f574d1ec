/*
 * Declares the single call that adds the animation types to a registry.
 */
#pragma once

namespace Host {

class TypeRegistry;

void RegisterAnimationTypes(TypeRegistry& types);

}  // namespace Host
