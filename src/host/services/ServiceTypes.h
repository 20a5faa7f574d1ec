/*
 * Declares the call that registers the localisation types.
 */
#pragma once

namespace Host {

class TypeRegistry;
void RegisterServiceTypes(TypeRegistry& types);

}  // namespace Host
