#include "host/sound/SoundTypes.h"

#include "host/objects/TypeRegistry.h"
#include "host/sound/SoundBoot.h"
#include "host/sound/SoundClip.h"
#include "host/sound/SoundEmitter.h"

namespace Host {

void RegisterSoundTypes(TypeRegistry& types) {
    types.Add<SoundListener, SoundEmitter, SoundClip, ClipSource, SoundErrorLog, SoundOutput, SoundRuntime>();
}

}  // namespace Host
