/*
 * Declares the function that registers the interaction types with a registry.
 */
#pragma once

namespace Host {

class TypeRegistry;

void RegisterInteractionTypes(TypeRegistry& types);

}  // namespace Host
