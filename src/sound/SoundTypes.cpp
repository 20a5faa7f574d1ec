/*
 * Hands the sound types to the registry in one explicit list. The entries are the classes
 * themselves, not their names as text, so a class that is renamed or removed stops the build here
 * instead of failing when content is loaded. A new type that content should name has to be added
 * to the list.
 */
#include "sound/SoundTypes.h"

#include "host/objects/SceneObject.h"
#include "host/objects/types/TypeRegistry.h"
#include "sound/game/SceneBasedChangers.h"
#include "sound/game/SoundManagerSolvane.h"
#include "sound/library/FNSoundListener.h"
#include "sound/library/SoundDisplays.h"
#include "sound/library/SoundMasterVisualizer.h"
#include "sound/library/SoundTracking.h"
#include "sound/library/VelocityEstimator.h"
#include "sound/library/channels/MusicManager.h"
#include "sound/library/channels/SEManager.h"
#include "sound/library/channels/VoiceManager.h"
#include "sound/placed/FNSRegion.h"
#include "sound/placed/FNSSource.h"
#include "sound/timeline/SoundClips.h"
#include "sound/timeline/SoundTracks.h"

namespace FNSound {

void RegisterSoundTypes(Host::TypeRegistry& types) {
    types.Add<ADXAcbData, ADXAcfData, ADXFileData, Fennic::ADXEventCallbackData>();
    types.Add<FNSoundSource, FNSound3D, SEManager, MusicManager, VoiceManager, SoundManagerSolvane>();
    types.Add<FNSoundListener, FNSoundListenerLogic, SoundTracking, VelocityEstimator>();
    types.Add<SoundDisplays, SoundMasterVisualizer>();
    types.Add<FNSMusicSource, FNSRegion, FNSSource>();
    // Music has five kinds of playable asset beside its track, while sound effects and voice have
    // one each, further down.
    types.Add<FNSMusicTrack, FNSMusicPlayableAsset, FNSMusicStopPlayableAsset, FNSMusicAisacPlayableAsset,
              FNSMusicBlockPlayableAsset, FNSMusicFadePlayableAsset>();
    // These live outside FNSound and need their full names here, though content writes just
    // "SceneBasedBgmChanger". Their base BaseSceneBasedCondition is left out: it is abstract, so
    // no object of it can be created.
    types.Add<Fennic::Solvane::Sound::SceneBasedBgmChanger, Fennic::Solvane::Sound::SceneBasedBgmCondition,
              Fennic::Solvane::Sound::SceneBasedFnsPlayableChanger,
              Fennic::Solvane::Sound::SceneBasedFnsPlayableCondition, Fennic::Solvane::Sound::SeInvoker>();
    types.Add<FNSSeTrack, FNSSePlayableAsset, FNSVoiceTrack, FNSVoicePlayableAsset>();
    types.Add<FNSMusicPlayableBehaviour, FNSSePlayableBehaviour, FNSVoicePlayableBehaviour>();  // also by themselves
}

}  // namespace FNSound
