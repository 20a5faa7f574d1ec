// Registers the components and assets of this folder, so that content can use them.
#pragma once

namespace Host {

class TypeRegistry;

void RegisterSoundTypes(TypeRegistry& types);

/// Lets `Assets` load sound files as `SoundClip`.
void RegisterSoundLoaders();

}  // namespace Host
