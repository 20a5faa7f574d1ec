// Lists what has to be loaded before a step of the story: characters, avatars, props, texts, images. Commands and
// components add what they need:
//
//     set->AddPreload(PreloadDefine::IntType::Character, {3, ReferenceFlag::LoadRequested});
//     set->AfterPreloadAsObservable().Subscribe([this] { ... }).AddTo(this);      // everything is there
#pragma once

#include "engine/characters/AnimationKey.h"
#include "engine/core/data/ScenarioTextKey.h"
#include "host/base/Text.h"
#include "host/streams/Stream.h"

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

namespace Fennic::Velin {

enum class EntityTargetType;
struct ParamEntityTarget;

/// The keys of one kind in a request. The pointer also keeps the merged set alive to which they belong.
template <class T>
using PreloadKeys = std::shared_ptr<const std::vector<T>>;

struct PreloadDefine {
    /// The kinds of things that are identified by a number.
    enum class IntType {
        Invalid = -1,
        ScenarioText,  // a text table
        Avatar,        // a character whose avatar is needed
        Character,
        GlobalProp,  // a place in the current sequence's list of global props
        COUNT_MAX,
    };

    /// The kinds of things that are identified by a name.
    enum class StringType { Invalid = -1, CharacterAnimation, Sprite, Effect, COUNT_MAX };

    /// Returns the kind to preload for a target; `Invalid` for all targets but characters and global props.
    static IntType TargetTypeToPreloadType(EntityTargetType type);
};

/// Flags that say why something is in a set.
enum class ReferenceFlag { NotUsed = 0, Referenced = 1, LoadRequested = 2 };

constexpr ReferenceFlag operator|(ReferenceFlag one, ReferenceFlag other) {
    return static_cast<ReferenceFlag>(static_cast<int>(one) | static_cast<int>(other));
}

/// "Referenced, LoadRequested"
std::string ToText(ReferenceFlag flags);

/// One thing that is needed. Entries with the same key are equal.
template <class T>
struct ParamPreload {
    void AddReference(ReferenceFlag flag) { ReferenceType = ReferenceType | flag; }

    /// "Preload 3: Referenced"
    std::string ToText() const { return Host::Format("Preload {0}: {1}", Key, ReferenceType); }

    friend bool operator==(const ParamPreload& one, const ParamPreload& other) { return one.Key == other.Key; }

    T Key{};
    ReferenceFlag ReferenceType = ReferenceFlag::NotUsed;
};

/// All entries of one kind. Each key occurs once, with all its flags combined.
template <class T>
class PreloadContainer {
public:
    /// The keys in the order in which they were added. The returned reference shows later changes, too.
    const std::vector<T>& Preloads() const { return m_keys; }

    /// Returns the flags of `key`; `NotUsed` if the container does not have it.
    ReferenceFlag ReferenceType(const T& key) const {
        const auto found = m_flags.find(key);
        return found == m_flags.end() ? ReferenceFlag::NotUsed : found->second;
    }

    void AddPreload(const ParamPreload<T>& param) {
        const auto [entry, isNew] = m_flags.try_emplace(param.Key, param.ReferenceType);
        if (isNew) {
            m_keys.push_back(param.Key);
        } else {
            entry->second = entry->second | param.ReferenceType;
        }
    }

    void AddPreloadFromContainer(const PreloadContainer& source) {
        for (const T& key : source.m_keys) {
            AddPreload({key, source.ReferenceType(key)});
        }
    }

    void Clear() {
        m_keys.clear();
        m_flags.clear();
    }

private:
    std::vector<T> m_keys;
    std::unordered_map<T, ReferenceFlag> m_flags;
};

class PreloadSet {
public:
    PreloadSet() = default;
    explicit PreloadSet(const std::shared_ptr<PreloadSet>& source) { AddPreloadFromSetAll(source); }
    PreloadSet(const PreloadSet&) = delete;
    PreloadSet& operator=(const PreloadSet&) = delete;

    /// Creates a set with the entries of all given sets. Null pointers are skipped.
    static std::shared_ptr<PreloadSet> CreateJoin(const std::vector<std::shared_ptr<PreloadSet>>& preloads);

    void AddPreload(PreloadDefine::IntType type, const ParamPreload<int>& param);
    void AddPreload(PreloadDefine::StringType type, const ParamPreload<std::string>& param);

    /// Adds the character or global prop that `target` addresses. Other targets, and `NotUsed`, add nothing.
    void AddPreloadFromEntityTarget(const ParamEntityTarget& target, ReferenceFlag refFlag);

    /// Adds all entries of `source`. Null adds nothing.
    void AddPreloadContainer(PreloadDefine::IntType type, const PreloadContainer<int>* source);
    void AddPreloadContainer(PreloadDefine::StringType type, const PreloadContainer<std::string>* source);

    /// Scenario lines, whose lip-sync clips are needed.
    void AddPreloadScenarioTextKey(const ParamPreload<ScenarioTextKey>& param) { m_scenarioTextKeys.AddPreload(param); }
    void AddPreloadScenarioTextKeyContainer(const PreloadContainer<ScenarioTextKey>* source);
    const std::vector<ScenarioTextKey>& GetPreloadScenarioTextKey() const { return m_scenarioTextKeys.Preloads(); }

    /// Motions whose clips are loaded on demand.
    void AddPreloadAnimationKey(const ParamPreload<AnimationKey>& param) { m_animationKeys.AddPreload(param); }
    void AddPreloadAnimationKeyContainer(const PreloadContainer<AnimationKey>* source);
    const std::vector<AnimationKey>& GetPreloadAnimationKey() const { return m_animationKeys.Preloads(); }

    /// Adds the current entries of `source`, which is notified together with this set when everything is loaded.
    void AddPreloadFromSetAll(const std::shared_ptr<PreloadSet>& source);

    /// The keys of one kind. The returned reference shows later changes, too, and is valid as long as the set.
    const std::vector<int>& GetPreloads(PreloadDefine::IntType type) const;
    const std::vector<std::string>& GetPreloads(PreloadDefine::StringType type) const;

    /// Returns the entries of one kind; null if there never were any.
    const PreloadContainer<int>* GetPreloadContainer(PreloadDefine::IntType type) const;
    const PreloadContainer<std::string>* GetPreloadContainer(PreloadDefine::StringType type) const;

    /// Emits once, when everything is loaded. Late subscribers are notified at once.
    Host::Observable<Host::Unit> AfterPreloadAsObservable() const { return m_subjectAfterPreload; }

    /// Notifies the subscribers of this set, and of the sets merged into it, that everything is loaded. Further calls
    /// do nothing.
    void RequestAfterPreload();

    /// Empties the set. Subscribers that still wait to be notified never will be.
    void ClearPreloads();

private:
    std::map<PreloadDefine::IntType, PreloadContainer<int>> m_containersInt;
    std::map<PreloadDefine::StringType, PreloadContainer<std::string>> m_containersString;
    PreloadContainer<ScenarioTextKey> m_scenarioTextKeys;
    PreloadContainer<AnimationKey> m_animationKeys;
    Host::OneShot<Host::Unit> m_subjectAfterPreload;
    bool m_isEmittedAfterPreload = false;
    Host::SubscriptionGroup m_tellingSources;
};

}  // namespace Fennic::Velin

template <class T>
struct std::hash<Fennic::Velin::ParamPreload<T>> {
    std::size_t operator()(const Fennic::Velin::ParamPreload<T>& param) const noexcept {
        return static_cast<std::uint32_t>(std::hash<T>()(param.Key) - 1970768220);
    }
};
