#pragma once

namespace Host {

class TypeRegistry;

void RegisterPictureTypes(TypeRegistry& types);

}  // namespace Host
