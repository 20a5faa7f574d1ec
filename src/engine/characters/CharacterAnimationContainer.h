// Knows which clip belongs to a motion or to a spoken line, and holds those that sequences have preloaded:
//
//     const auto& animations = VelinManager::Objects()->CharacterAnimations();
//     const auto wave = animations->GetAnimationClip(1, MotionConst::MotionType::Motion, "Wave");
//
// What is missing is no error: every query then gives null, an empty reference, an empty name or false.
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

    /// Takes the motion sets from the engine's database, and follows the preload requests from now on.
    void Initialize();

    /// Releases all clips that were loaded on demand, and cancels the loads under way.
    void Dispose();

    // ---- Motions. An empty name means the set's default motion ----

    /// All sets. Of several with one id and type, the last counts.
    const Summary& SummaryDictionary() const { return _summaryDictionary; }

    Host::Ref<DataCharacterMotions> GetCharacterData(const AnimationTypeKey& key) const;
    Host::Ref<DataCharacterMotions> GetCharacterData(const AnimationKey& key) const;

    Motion GetMotionParameter(const AnimationKey& key) const;
    Motion GetMotionParameter(int index, MotionType type, std::string name = {}) const;

    /// The clip that the motion holds itself, or else the one that was preloaded for exactly this key.
    Clip GetAnimationClip(const AnimationKey& key) const;
    Clip GetAnimationClip(int index, MotionType type, std::string name = {}) const;

    /// The same for somebody who is about to play it: a missing clip is logged as a warning that tells why.
    Clip GetClipToPlay(const AnimationKey& key, const Host::Object* player) const;

    /// The shared clip for `BlinkEye` or `BlinkEyeBrows`; no other type has one.
    Clip GetCommonAnimationClip(MotionType type) const;

    // ---- The clips of the layers, by animation id. They are never preloaded: their motions have to hold them ----

    Clip GetSwayMotionClip(int id) const;
    Clip GetIdleMotionClip(int id) const;
    Clip GetAdditionalMotionClip(int id) const;

    // ---- Turns and reactions, by animation id ----

    /// Whether there are motions for both directions.
    bool ExistTurn45MotionClip(int id) const;
    bool ExistTurn90MotionClip(int id) const;

    std::string GetLeftTurn45MotionName(int id) const;
    std::string GetRightTurn45MotionName(int id) const;
    std::string GetLeftTurn90MotionName(int id) const;
    std::string GetRightTurn90MotionName(int id) const;
    std::string GetDetectReactionMotionName(int id) const;

    /// Without such a motion these give the default motion's clip, so ask whether it exists first.
    Clip GetLeftTurn45MotionClip(int id) const { return BodyClip(id, GetLeftTurn45MotionName(id)); }
    Clip GetRightTurn45MotionClip(int id) const { return BodyClip(id, GetRightTurn45MotionName(id)); }
    Clip GetLeftTurn90MotionClip(int id) const { return BodyClip(id, GetLeftTurn90MotionName(id)); }
    Clip GetRightTurn90MotionClip(int id) const { return BodyClip(id, GetRightTurn90MotionName(id)); }
    Clip GetDetectReactionMotionClip(int id) const { return BodyClip(id, GetDetectReactionMotionName(id)); }

    // ---- Motion clips that are loaded on demand. Each stays until a preload request no longer lists it ----

    Clip GetTemporaryClip(const AnimationKey& key) const { return _loadedTemporaryClips.ClipOf(key); }
    bool TryGetTemporaryClip(const AnimationKey& key, Clip& clip) const;

    /// Loads the clip of a motion that does not hold its own. The key counts as loaded also when there is none to load.
    Host::Task<> LoadAddressableAnimationClipAsync(AnimationKey key);

    /// Takes over the handle, and releases the one that the key had before.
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
