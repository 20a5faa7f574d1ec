// Stores the handles of clips that were loaded on demand, by key. It owns the handles: each is released when its entry
// is replaced or removed, or with the whole store.
#pragma once

#include "host/animation/clips/MotionClip.h"
#include "host/content/Assets.h"

#include <algorithm>
#include <optional>
#include <unordered_map>
#include <vector>

namespace Fennic::Velin {

/// The handle of a loaded clip. Empty for a key that was requested but has no clip.
using ClipHandle = std::optional<Host::AssetHandle<Host::Ref<Host::MotionClip>>>;

template <class Key>
class ClipHandles {
public:
    ClipHandles() = default;
    ClipHandles(const ClipHandles&) = delete;
    ClipHandles& operator=(const ClipHandles&) = delete;
    ~ClipHandles() { ReleaseAllBut({}); }

    bool Contains(const Key& key) const { return m_handles.contains(key); }

    /// Returns the clip of a key. Empty when there is no entry, or its handle is empty.
    Host::Ref<Host::MotionClip> ClipOf(const Key& key) const {
        const auto found = m_handles.find(key);
        return found != m_handles.end() && found->second ? found->second->Value() : nullptr;
    }

    void Add(const Key& key, ClipHandle handle) {
        Release(key);
        m_handles.emplace(key, std::move(handle));
    }

    /// Removes an entry and releases its handle. Returns false when there was none.
    bool Release(const Key& key) {
        const auto entry = m_handles.extract(key);
        if (entry && entry.mapped()) {
            entry.mapped()->Release();
        }
        return !entry.empty();
    }

    /// Removes every entry whose key is not among `kept`.
    void ReleaseAllBut(const std::vector<Key>& kept) {
        for (auto entry = m_handles.begin(); entry != m_handles.end();) {
            const Key key = (entry++)->first;
            if (std::ranges::find(kept, key) == kept.end()) {
                Release(key);
            }
        }
    }

private:
    std::unordered_map<Key, ClipHandle> m_handles;
};

}  // namespace Fennic::Velin
