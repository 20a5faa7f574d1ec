#pragma once

namespace Host {

class TypeRegistry;

void RegisterSoundTypes(TypeRegistry& types);

/// Lets sound files be assets, as `SoundClip`.
void RegisterSoundLoaders();

}  // namespace Host
