// All interactors, interactables, controllers or managers that take part, in the order in which they came:
//
//     All<Interactor>().ForEach([](Interactor& interactor) { ... });
//
// For inner use.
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

    /// The first one, or null.
    T* First() const {
        for (const Entry& entry : m_entries) {
            if (entry.isIn) {
                return entry.member.get();
            }
        }
        return nullptr;
    }

    /// Anybody may come and go meanwhile. Who comes is not visited, who goes not any more, and the memory of all stays.
    /// A failure is logged, and the others follow.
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
    int m_walks = 0;  // under way
    bool m_hasGaps = false;
};

template <class T>
Roster<T>& All() {
    static Roster<T> roster;
    return roster;
}

}  // namespace Host::Interaction
