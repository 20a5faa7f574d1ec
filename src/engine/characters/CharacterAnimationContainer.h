// Finds the animation clip of a motion or a spoken line, and holds the clips that sequences have preloaded:
//
//     const auto& animations = VelinManager::Objects()->CharacterAnimations();
//     const auto wave = animations->GetAnimationClip(1, MotionConst::MotionType::Motion, "Wave");
//
// A missing motion or clip is not an error: queries then return null, an empty reference, an empty name or false.
#pragma once

#include "engine/characters/AnimationKey.h"
#include "engine/characters/data/ClipHandles.h"
#include "engine/characters/data/DataAnimations.h"
#include "engine/core/VelinDefine.h"
#include "engine/core/data/ScenarioTextKey.h"
#include "host/frame/Task.h"

#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

namespace Fennic::Velin {

class CharacterAnimationContainer final : public Host::Object {
public:
    using Clip = Host::Ref<Host::MotionClip>;
    using Motion = DataCharacterMotions::Motion;
    using MotionType = MotionConst::MotionType;
    using Summary = std::unordered_map<AnimationTypeKey, Host::Ref<DataCharacterMotions>>;

    /// Reads the motion sets from the engine's database, and begins to follow the preload requests.
    void Initialize();

    /// Releases all clips that were loaded on demand, and cancels running loads.
    void Dispose();

    // ---- Motions. An empty name means the set's default motion ----

    /// All motion sets by their key. If several sets have the same key, the last one is used.
    const Summary& SummaryDictionary() const { return _summaryDictionary; }

    Host::Ref<DataCharacterMotions> GetCharacterData(const AnimationTypeKey& key) const;
    Host::Ref<DataCharacterMotions> GetCharacterData(const AnimationKey& key) const;

    Motion GetMotionParameter(const AnimationKey& key) const;
    Motion GetMotionParameter(int index, MotionType type, std::string name = {}) const;

    /// Returns the clip that the motion itself holds, or else the clip that was preloaded for this key.
    Clip GetAnimationClip(const AnimationKey& key) const;
    Clip GetAnimationClip(int index, MotionType type, std::string name = {}) const;

    /// Like `GetAnimationClip`, but logs a warning with the reason when the clip is missing. `player` is the object
    /// that will play it.
    Clip GetClipToPlay(const AnimationKey& key, const Host::Object* player) const;

    /// Returns the clip that all characters share for `BlinkEye` or `BlinkEyeBrows`. Empty for other types.
    Clip GetCommonAnimationClip(MotionType type) const;

    // ---- The clips of the layers, by animation id. They are not preloaded, so their motions must hold the clips ----

    Clip GetSwayMotionClip(int id) const;
    Clip GetIdleMotionClip(int id) const;
    Clip GetAdditionalMotionClip(int id) const;

    // ---- Turns and reactions, by animation id ----

    /// Whether there are turn motions for both directions.
    bool ExistTurn45MotionClip(int id) const;
    bool ExistTurn90MotionClip(int id) const;

    std::string GetLeftTurn45MotionName(int id) const;
    std::string GetRightTurn45MotionName(int id) const;
    std::string GetLeftTurn90MotionName(int id) const;
    std::string GetRightTurn90MotionName(int id) const;
    std::string GetDetectReactionMotionName(int id) const;

    /// If the motion does not exist, these return the clip of the default motion. Check that it exists first.
    Clip GetLeftTurn45MotionClip(int id) const { return BodyClip(id, GetLeftTurn45MotionName(id)); }
    Clip GetRightTurn45MotionClip(int id) const { return BodyClip(id, GetRightTurn45MotionName(id)); }
    Clip GetLeftTurn90MotionClip(int id) const { return BodyClip(id, GetLeftTurn90MotionName(id)); }
    Clip GetRightTurn90MotionClip(int id) const { return BodyClip(id, GetRightTurn90MotionName(id)); }
    Clip GetDetectReactionMotionClip(int id) const { return BodyClip(id, GetDetectReactionMotionName(id)); }

    // ---- Motion clips that are loaded on demand. Each stays until a preload request no longer lists it ----

    Clip GetTemporaryClip(const AnimationKey& key) const { return _loadedTemporaryClips.ClipOf(key); }
    bool TryGetTemporaryClip(const AnimationKey& key, Clip& clip) const;

    /// Loads the clip of a motion that does not hold one itself. Without a clip to load, the key still counts as
    /// loaded.
    Host::Task<> LoadAddressableAnimationClipAsync(AnimationKey key);

    /// Takes ownership of the handle, and releases the earlier one of this key.
    void AddTemporaryClipHandle(const AnimationKey& key, ClipHandle handle);
    bool ReleaseTemporaryClipHandle(const AnimationKey& key) { return _loadedTemporaryClips.Release(key); }
    void ReleaseAllTemporaryClipHandle() { _loadedTemporaryClips.ReleaseAllBut({}); }

    // ---- The same for the lip movements of scenario lines ----

    Clip GetLipSyncClip(const ScenarioTextKey& key) const { return _loadedLipSyncClips.ClipOf(key); }

    /// Loads "Velin/LipSync/LANGUAGE/ROW", if there is such a clip. The speaker's own `LipsyncLanguage` replaces
    /// `language`, but only when the line's table is loaded already.
    Host::Task<> LoadLipSyncAsync(ScenarioTextKey key, Language language);

    void AddLipSyncHandle(const ScenarioTextKey& key, ClipHandle handle);
    bool ReleaseLipSyncHandle(const ScenarioTextKey& key) { return _loadedLipSyncClips.Release(key); }
    void ReleaseAllLipSyncHandle() { _loadedLipSyncClips.ReleaseAllBut({}); }

private:
    using Role = Motion (DataCharacterMotions::*)() const;

    Motion MotionInRole(int id, Role role) const;
    Clip ClipInRole(int id, Role role) const;
    std::string NameInRole(int id, Role role) const;
    Clip BodyClip(int id, std::string name) const { return GetAnimationClip(id, MotionType::Motion, std::move(name)); }

    void MakeDictionary();
    void OnPreloadAnimations(const std::vector<AnimationKey>& keys);
    void OnPreloadText(const std::vector<ScenarioTextKey>& keys);

    Host::Ref<DataAnimations> _data;
    Summary _summaryDictionary;
    ClipHandles<AnimationKey> _loadedTemporaryClips;
    ClipHandles<ScenarioTextKey> _loadedLipSyncClips;
    Host::SubscriptionGroup m_preloadRequests;
    Host::CancellationSource m_disposal;
};

}  // namespace Fennic::Velin
