/*
 * Finds the motion data and clips of characters, and keeps the clips that are loaded on demand.
 * Initialize indexes the motion sets by character and type, and lookups by name or by role go
 * through that index. A clip comes straight from the data or, failing that, from the store that
 * preload requests fill. Such a request states the whole list of wanted clips: held ones that it
 * lacks are released, and new ones are loaded while the engine counts as busy. Motions and lip
 * clips have separate stores, and Dispose empties both.
 */
#include "engine/characters/CharacterAnimationContainer.h"

#include "engine/commands/sound/SoundController.h"
#include "engine/core/data/DataVelin.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/loading/PreloadController.h"
#include "engine/text/tables/VelinTextController.h"

#include <fmt/format.h>

namespace Fennic::Velin {
namespace {

using Container = CharacterAnimationContainer;

/// Throws when there is no such address. Returns no handle when the clip is gone by the time it has loaded.
Host::Task<ClipHandle> LoadClipAsync(std::string address, Host::CancellationToken token) {
    const auto handle = Host::Assets::LoadAsync<Host::MotionClip>(address);
    if (co_await handle.Async(token)) {
        co_return handle;
    }
    // The caller gets no handle in this case and could not release it, so it is done here.
    handle.Release();
    co_return std::nullopt;
}

/// Like `LoadClipAsync`, but returns no handle when there is no such address.
Host::Task<ClipHandle> TryLoadClipAsync(std::string address, Host::CancellationToken token) {
    if (co_await Host::Assets::KnowsAsync<Host::MotionClip>(address)) {
        co_return co_await LoadClipAsync(address, token);
    }
    co_return std::nullopt;
}

/// Returns the speaker's own `LipsyncLanguage` if he has one, and otherwise `language`.
Language LipLanguageOf(const ScenarioTextKey& key, Language language) {
    const auto line = VelinManager::Texts()->Scenario().GetText(key.IndexData, key.IndexParam);
    const auto speaker =
        line ? VelinManager::Database()->Characters->DictParams->Find(line->TargetCharacter()) : nullptr;
    // Language::MAX marks a speaker without a language of his own. A missing line or an unknown
    // character also falls back to the given language.
    return speaker && speaker->LipsyncLanguage != Language::MAX ? speaker->LipsyncLanguage : language;
}

/// Releases the clips that a request no longer lists, and loads the new ones. The engine is busy for each load
/// separately, so it still waits for the others when one fails.
template <class Key, class Load>
void Preload(ClipHandles<Key>& handles, const std::vector<Key>& keys, const Container* owner, Load load) {
    // Releasing first leaves just the clips that both lists share. If A and B are held and B and C
    // are asked for, A goes, B stays and C is loaded.
    handles.ReleaseAllBut(keys);
    for (const Key& key : keys) {
        if (!handles.Contains(key)) {
            VelinManager::Busy()->ProcessBusyForget(load(key), BusyPriorityType::MinorRoutine, owner);
        }
    }
}

}  // namespace

// ---- Its life ----

void Container::Initialize() {
    _data = VelinManager::Database()->RefAnimations;
    // Has to come before the subscriptions, because a request for animations looks up its motions
    // in this dictionary. It also needs _data, which is set above.
    MakeDictionary();
    const PreloadController& preloads = *VelinManager::Preloads();
    preloads.PreloadScenarioTextKeyRequestedAsObservable()
        .Subscribe([this](const PreloadKeys<ScenarioTextKey>& keys) { OnPreloadText(*keys); })
        .AddTo(m_preloadRequests);
    preloads.PreloadAnimationKeyRequestedAsObservable()
        .Subscribe([this](const PreloadKeys<AnimationKey>& keys) { OnPreloadAnimations(*keys); })
        .AddTo(m_preloadRequests);
}

void Container::Dispose() {
    // Requests end first, so that none starts another load. Then running loads are told to stop,
    // and the stores are emptied last, so that they are not filled again.
    m_preloadRequests.Clear();
    m_disposal.Cancel();
    ReleaseAllTemporaryClipHandle();
    ReleaseAllLipSyncHandle();
}

void Container::MakeDictionary() {
    // Without data the dictionary stays empty, and the lookups return null instead of failing.
    if (!_data) {
        return;
    }
    for (const auto& set : _data->SummeryList()) {
        if (set) {
            // If two sets share a character and a type, the later one in the list replaces the
            // earlier.
            _summaryDictionary[{set->CharacterIndex(), set->MotionType()}] = set;
        }
    }
}

// ---- Motions ----

Host::Ref<DataCharacterMotions> Container::GetCharacterData(const AnimationTypeKey& key) const {
    const auto found = _summaryDictionary.find(key);
    return found == _summaryDictionary.end() ? nullptr : found->second;
}

Host::Ref<DataCharacterMotions> Container::GetCharacterData(const AnimationKey& key) const {
    return GetCharacterData(key.TypeKey());
}

Container::Motion Container::GetMotionParameter(const AnimationKey& key) const {
    const auto set = GetCharacterData(key);
    // An empty name stands for the default motion of the set. The result is null if the character
    // has no set of this type.
    return set ? set->GetMotionParameter(key.Name.empty() ? set->DefaultMotionName() : key.Name) : nullptr;
}

Container::Motion Container::GetMotionParameter(int index, MotionType type, std::string name) const {
    return GetMotionParameter({index, type, std::move(name)});
}

Container::Clip Container::GetAnimationClip(const AnimationKey& key) const {
    const Motion motion = GetMotionParameter(key);
    if (!motion) {
        return nullptr;
    }
    // A clip in the data wins over a loaded one. For a motion without one, the result depends on
    // an earlier preload under the same key.
    return motion->AnimClip ? motion->AnimClip : GetTemporaryClip(key);
}

Container::Clip Container::GetAnimationClip(int index, MotionType type, std::string name) const {
    return GetAnimationClip({index, type, std::move(name)});
}

Container::Clip Container::GetClipToPlay(const AnimationKey& key, const Host::Object* player) const {
    const Clip clip = GetAnimationClip(key);
    if (!clip) {
        // GetAnimationClip returns null for both causes, so the motion is looked up again to tell
        // them apart.
        const char* const cause = GetMotionParameter(key) ? "was not preloaded" : "is unknown";
        Host::Log::Warning(fmt::format("The motion {} {}.", key.ToString(), cause), player);
    }
    return clip;
}

Container::Clip Container::GetCommonAnimationClip(MotionType type) const {
    if (_data && type == MotionType::BlinkEye) {
        return _data->BaseBlinkClip();
    }
    // Types other than the two blinks have no common clip and give null.
    return _data && type == MotionType::BlinkEyeBrows ? _data->BaseBlinkEyeBrowsClip() : nullptr;
}

// ---- Motions by role ----

Container::Motion Container::MotionInRole(int id, Role role) const {
    // The role is a pointer to a getter of DataCharacterMotions, which std::invoke calls on the
    // set. Roles are looked up in the set for MotionType::Motion, whatever the role.
    const auto set = GetCharacterData(AnimationTypeKey{id, MotionType::Motion});
    return set ? std::invoke(role, *set) : nullptr;
}

Container::Clip Container::ClipInRole(int id, Role role) const {
    const Motion motion = MotionInRole(id, role);
    // Takes the clip from the data alone. Unlike GetAnimationClip, it does not search the clips
    // loaded on demand.
    return motion ? motion->AnimClip : nullptr;
}

std::string Container::NameInRole(int id, Role role) const {
    const Motion motion = MotionInRole(id, role);
    // The empty name means that the character has no such motion, which the checks for turns below
    // rely on.
    return motion ? motion->AnimName : std::string();
}

Container::Clip Container::GetSwayMotionClip(int id) const {
    return ClipInRole(id, &DataCharacterMotions::GetSwayMotionParameter);
}

Container::Clip Container::GetIdleMotionClip(int id) const {
    return ClipInRole(id, &DataCharacterMotions::GetIdleMotionParameter);
}

Container::Clip Container::GetAdditionalMotionClip(int id) const {
    return ClipInRole(id, &DataCharacterMotions::GetAdditionalParameter);
}

bool Container::ExistTurn45MotionClip(int id) const {
    // Both sides are needed: a character with a left turn but no right one counts as having none.
    return !GetLeftTurn45MotionName(id).empty() && !GetRightTurn45MotionName(id).empty();
}

bool Container::ExistTurn90MotionClip(int id) const {
    return !GetLeftTurn90MotionName(id).empty() && !GetRightTurn90MotionName(id).empty();
}

std::string Container::GetLeftTurn45MotionName(int id) const {
    return NameInRole(id, &DataCharacterMotions::GetLeftTurn45MotionParameter);
}

std::string Container::GetRightTurn45MotionName(int id) const {
    return NameInRole(id, &DataCharacterMotions::GetRightTurn45MotionParameter);
}

std::string Container::GetLeftTurn90MotionName(int id) const {
    return NameInRole(id, &DataCharacterMotions::GetLeftTurn90MotionParameter);
}

std::string Container::GetRightTurn90MotionName(int id) const {
    return NameInRole(id, &DataCharacterMotions::GetRightTurn90MotionParameter);
}

std::string Container::GetDetectReactionMotionName(int id) const {
    return NameInRole(id, &DataCharacterMotions::GetDetectReactionMotionParameter);
}

// ---- Motion clips on demand ----

void Container::OnPreloadAnimations(const std::vector<AnimationKey>& keys) {
    Preload(_loadedTemporaryClips, keys, this,
            [this](const AnimationKey& key) { return LoadAddressableAnimationClipAsync(key); });
}

// The key is a copy because the coroutine needs it again after the load, when the list of the
// request may be gone.
Host::Task<> Container::LoadAddressableAnimationClipAsync(AnimationKey key) {
    ClipHandle handle;
    // A motion with its clip in the data needs no load, and an unknown one has nothing to load.
    // Both leave the handle empty.
    if (const Motion motion = GetMotionParameter(key); motion && !motion->AnimClip) {
        if (!motion->RefClip.IsEmpty()) {
            // The reference goes before the path, and they differ on failure: a reference to an
            // unknown address leaves the handle empty, while an unknown path throws, so that
            // nothing is added.
            handle = co_await TryLoadClipAsync(motion->RefClip.key, m_disposal.Token());
        } else if (!motion->AnimClipPath.empty()) {
            handle = co_await LoadClipAsync(motion->AnimClipPath, m_disposal.Token());
        }
    }
    // Reached with an empty handle too, whereas LoadLipSyncAsync adds a handle only if it has one.
    AddTemporaryClipHandle(key, std::move(handle));
}

void Container::AddTemporaryClipHandle(const AnimationKey& key, ClipHandle handle) {
    _loadedTemporaryClips.Add(key, std::move(handle));
}

bool Container::TryGetTemporaryClip(const AnimationKey& key, Clip& clip) const {
    // The caller's clip is overwritten even on failure, with null.
    clip = GetTemporaryClip(key);
    return static_cast<bool>(clip);
}

// ---- Lip clips on demand ----

void Container::OnPreloadText(const std::vector<ScenarioTextKey>& keys) {
    // Read once, so that the whole request uses one language even if the setting changes during
    // the loads.
    const Language language = VelinManager::Sound()->CurrentLanguage();
    // The lambda may refer to the local language, because Preload calls it before returning and
    // LoadLipSyncAsync takes its own copies.
    Preload(_loadedLipSyncClips, keys, this,
            [&](const ScenarioTextKey& key) { return LoadLipSyncAsync(key, language); });
}

Host::Task<> Container::LoadLipSyncAsync(ScenarioTextKey key, Language language) {
    // The address is made from IndexParam and the language of the lips. IndexData serves only to
    // find the line, and through it the speaker.
    const std::string address =
        VelinAddress::GetAddressLipSyncAnim(std::to_string(key.IndexParam), LipLanguageOf(key, language));
    // A line without a lip clip is no error: the handle is empty and nothing is stored.
    if (ClipHandle handle = co_await TryLoadClipAsync(address, m_disposal.Token())) {
        AddLipSyncHandle(key, std::move(handle));
    }
}

void Container::AddLipSyncHandle(const ScenarioTextKey& key, ClipHandle handle) {
    _loadedLipSyncClips.Add(key, std::move(handle));
}

}  // namespace Fennic::Velin
