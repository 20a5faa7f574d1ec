#pragma once

namespace Host {

class TypeRegistry;

void RegisterSoundTypes(TypeRegistry& types);

}  // namespace Host
