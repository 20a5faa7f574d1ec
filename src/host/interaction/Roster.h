// The list of all interactors, interactables, controllers or managers in use, in the order in which they were added:
//
//     All<Interactor>().ForEach([](Interactor& interactor) { ... });
//
// Used only inside this folder.
#pragma once

#include "host/base/Guarded.h"
#include "host/objects/Component.h"

#include <memory>
#include <vector>

namespace Host::Interaction {

template <class T>
class Roster {
public:
    void Add(T& member) { m_entries.push_back({std::static_pointer_cast<T>(member.shared_from_this())}); }

    void Remove(const T& member) {
        for (Entry& entry : m_entries) {
            m_hasGaps |= entry.member.get() == &member;
            entry.isIn &= entry.member.get() != &member;
        }
        CloseGaps();
    }

    /// Returns the first member, or null.
    T* First() const {
        for (const Entry& entry : m_entries) {
            if (entry.isIn) {
                return entry.member.get();
            }
        }
        return nullptr;
    }

    /// Calls `use` for each member. Members can be added and removed during the loop: added ones are not visited,
    /// removed ones are skipped, and all stay in memory until the end. An exception is logged, and the loop continues.
    template <class Use>
    void ForEach(Use use) {
        ++m_walks;
        for (std::size_t i = 0, count = m_entries.size(); i < count; ++i) {
            if (m_entries[i].isIn) {
                T& member = *m_entries[i].member;
                Guarded([&] { use(member); }, &member);
            }
        }
        --m_walks;
        CloseGaps();
    }

private:
    struct Entry {
        std::shared_ptr<T> member;
        bool isIn = true;
    };

    void CloseGaps() {
        if (m_hasGaps && m_walks == 0) {
            m_hasGaps = false;
            std::erase_if(m_entries, [](const Entry& entry) { return !entry.isIn; });
        }
    }

    std::vector<Entry> m_entries;
    int m_walks = 0;  // the number of loops that are running
    bool m_hasGaps = false;
};

template <class T>
Roster<T>& All() {
    static Roster<T> roster;
    return roster;
}

}  // namespace Host::Interaction
