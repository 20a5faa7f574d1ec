/*
 * Declares the registration of the pointer types, with `TypeRegistry` only forward declared
 * because it is passed by reference.
 */
#pragma once

namespace Host {

class TypeRegistry;

void RegisterPointerTypes(TypeRegistry& types);

}  // namespace Host
