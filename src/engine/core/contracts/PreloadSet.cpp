/*
 * Collects the keys that have to be loaded, sorted by kind, and passes on the news that loading is
 * done. Merging copies the entries of another set and subscribes it to this one, so a single
 * `RequestAfterPreload` on a joined set reaches each set it was built from, and through them the
 * sets merged into those.
 */
#include "engine/core/contracts/PreloadSet.h"

#include <utility>

namespace Fennic::Velin {
namespace {

template <class Type, class T>
const PreloadContainer<T>* Find(const std::map<Type, PreloadContainer<T>>& containers, Type type) {
    const auto found = containers.find(type);
    return found == containers.end() ? nullptr : &found->second;
}

template <class Type, class T>
const std::vector<T>& Keys(const std::map<Type, PreloadContainer<T>>& containers, Type type) {
    // Static, because the caller gets a reference that must outlive this call. A lookup therefore
    // never creates a container.
    static const std::vector<T> empty;
    const PreloadContainer<T>* const container = Find(containers, type);
    return container ? container->Preloads() : empty;
}

}  // namespace

std::string ToText(ReferenceFlag flags) {
    // The flag bits serve as the index: `Referenced | LoadRequested` is 1 | 2 = 3, the last name.
    // Values outside the table, negative ones included, are written as numbers.
    constexpr const char* Names[] = {"NotUsed", "Referenced", "LoadRequested", "Referenced, LoadRequested"};
    const auto bits = static_cast<std::size_t>(flags);
    return bits < std::size(Names) ? Names[bits] : std::to_string(static_cast<int>(flags));
}

std::shared_ptr<PreloadSet> PreloadSet::CreateJoin(const std::vector<std::shared_ptr<PreloadSet>>& preloads) {
    auto joined = std::make_shared<PreloadSet>();
    for (const auto& set : preloads) {
        if (set) {
            joined->AddPreloadFromSetAll(set);
        }
    }
    return joined;
}

void PreloadSet::AddPreload(PreloadDefine::IntType type, const ParamPreload<int>& param) {
    // The first entry of a kind creates its container; from then on `GetPreloadContainer` returns
    // non-null for it, even after `ClearPreloads`.
    m_containersInt[type].AddPreload(param);
}

void PreloadSet::AddPreload(PreloadDefine::StringType type, const ParamPreload<std::string>& param) {
    m_containersString[type].AddPreload(param);
}

void PreloadSet::AddPreloadContainer(PreloadDefine::IntType type, const PreloadContainer<int>* source) {
    if (source) {
        m_containersInt[type].AddPreloadFromContainer(*source);
    }
}

void PreloadSet::AddPreloadContainer(PreloadDefine::StringType type, const PreloadContainer<std::string>* source) {
    if (source) {
        m_containersString[type].AddPreloadFromContainer(*source);
    }
}

void PreloadSet::AddPreloadScenarioTextKeyContainer(const PreloadContainer<ScenarioTextKey>* source) {
    if (source) {
        m_scenarioTextKeys.AddPreloadFromContainer(*source);
    }
}

void PreloadSet::AddPreloadAnimationKeyContainer(const PreloadContainer<AnimationKey>* source) {
    if (source) {
        m_animationKeys.AddPreloadFromContainer(*source);
    }
}

// `source` must not be null; `CreateJoin` filters nulls out beforehand. Entries added to `source`
// later do not appear here.
void PreloadSet::AddPreloadFromSetAll(const std::shared_ptr<PreloadSet>& source) {
    for (const auto& [type, container] : source->m_containersInt) {
        AddPreloadContainer(type, &container);
    }
    for (const auto& [type, container] : source->m_containersString) {
        AddPreloadContainer(type, &container);
    }
    AddPreloadAnimationKeyContainer(&source->m_animationKeys);
    AddPreloadScenarioTextKeyContainer(&source->m_scenarioTextKeys);
    // The captured pointer keeps `source` alive while the subscription exists. If this set has
    // already emitted, `source` is notified right here.
    m_tellingSources.Add(AfterPreloadAsObservable().Subscribe([source] { source->RequestAfterPreload(); }));
}

const std::vector<int>& PreloadSet::GetPreloads(PreloadDefine::IntType type) const {
    return Keys(m_containersInt, type);
}

const std::vector<std::string>& PreloadSet::GetPreloads(PreloadDefine::StringType type) const {
    return Keys(m_containersString, type);
}

const PreloadContainer<int>* PreloadSet::GetPreloadContainer(PreloadDefine::IntType type) const {
    return Find(m_containersInt, type);
}

const PreloadContainer<std::string>* PreloadSet::GetPreloadContainer(PreloadDefine::StringType type) const {
    return Find(m_containersString, type);
}

void PreloadSet::RequestAfterPreload() {
    // The flag is set before firing, so a subscriber that calls back into this method, or a source
    // reached by two paths, does not cause a second emission.
    if (!std::exchange(m_isEmittedAfterPreload, true)) {
        m_subjectAfterPreload.Fire();
    }
}

void PreloadSet::ClearPreloads() {
    // Only the contents go. The map entries stay, so references and pointers handed out earlier
    // remain valid.
    for (auto& [type, container] : m_containersInt) {
        container.Clear();
    }
    for (auto& [type, container] : m_containersString) {
        container.Clear();
    }
    m_scenarioTextKeys.Clear();
    m_animationKeys.Clear();
    // Before the emission, merged sources and waiting subscribers are dropped. Afterwards the
    // subject is kept, so that late subscribers are still notified at once.
    if (!m_isEmittedAfterPreload) {
        m_tellingSources.Clear();
        m_subjectAfterPreload = {};
    }
}

}  // namespace Fennic::Velin
