// Registers the types of this folder, so that content can name them.
#pragma once

namespace Host {

class TypeRegistry;

void RegisterObjectTypes(TypeRegistry& types);

}  // namespace Host
