// Registers the components and assets of this folder, so that content can name them.
#pragma once

namespace Host {

class TypeRegistry;

void RegisterPictureTypes(TypeRegistry& types);

}  // namespace Host
