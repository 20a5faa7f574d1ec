/*
 * Makes the sound types known to the type registry and teaches `Assets` to turn a sound file into
 * a clip.
 */
#include "host/sound/SoundTypes.h"

#include "host/content/Assets.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/sound/SoundBoot.h"
#include "host/sound/SoundClip.h"
#include "host/sound/SoundEmitter.h"
#include "host/sound/banks/SoundFile.h"

#include <memory>
#include <string>
#include <utility>

namespace Host {

void RegisterSoundTypes(TypeRegistry& types) {
    types.Add<SoundListener, SoundEmitter, SoundClip, ClipSource, SoundErrorLog, SoundOutput, SoundRuntime>();
}

void RegisterSoundLoaders() {
    Assets::RegisterLoader<SoundClip>([](const std::string& file) {
        auto samples = SoundFile(OpenSoundBytes(file)).ReadAll();
        // The file is read before this function is returned; calling it only makes a clip from the
        // samples it holds.
        return [samples = std::move(samples)] { return std::make_shared<SoundClip>(samples); };
    });
}

}  // namespace Host
