// A list whose things know their own index in it, so that one of thousands leaves without a search. The others keep
// their order:
//
//     class Lamp {
//         std::size_t m_index = 0;
//     public:
//         using List = Host::IndexedList<Lamp*, &Lamp::m_index>;
//     };
//
// `Pointer` can also be a `std::unique_ptr`; then the list owns the things. A thing is in one list at a time.
#pragma once

#include <algorithm>
#include <cstddef>
#include <memory>
#include <utility>
#include <vector>

namespace Host {

template <class Pointer, auto Index>
class IndexedList {
public:
    using Thing = std::pointer_traits<Pointer>::element_type;

    IndexedList() = default;
    IndexedList(IndexedList&&) = default;
    IndexedList& operator=(IndexedList&&) = default;

    void Add(Pointer thing) {
        (*thing).*Index = m_things.size();
        m_things.push_back(std::move(thing));
    }

    /// Does nothing if the thing is not in this list.
    void Remove(const Thing& thing) {
        const std::size_t index = thing.*Index;
        if (index >= m_things.size() || std::to_address(m_things[index]) != &thing) {
            return;
        }
        m_things[index] = nullptr;
        m_hasGaps = true;
        while (!m_things.empty() && !m_things.back()) {
            m_things.pop_back();
        }
    }

    /// The index of a thing of this list.
    std::size_t IndexOf(const Thing& thing) const {
        CloseGaps();
        return thing.*Index;
    }

    /// Moves a thing of this list to this index. Those between its old and its new place close up.
    void Move(const Thing& thing, std::size_t index) {
        const std::size_t before = IndexOf(thing);
        const auto begin = m_things.begin();
        if (before < index) {
            std::rotate(begin + before, begin + before + 1, begin + index + 1);
        } else {
            std::rotate(begin + index, begin + before, begin + before + 1);
        }
        Number(std::min(before, index), std::max(before, index) + 1);
    }

    void Clear() { m_things.clear(); }

    /// The things in their order. Valid until the next change of the list.
    const std::vector<Pointer>& All() const {
        CloseGaps();
        return m_things;
    }
    auto begin() const { return All().begin(); }
    auto end() const { return All().end(); }

private:
    // Only when somebody looks, so that many can leave at the cost of one.
    void CloseGaps() const {
        if (m_hasGaps) {
            m_hasGaps = false;
            std::erase(m_things, nullptr);
            Number(0, m_things.size());
        }
    }

    void Number(std::size_t begin, std::size_t end) const {
        for (std::size_t i = begin; i < end; ++i) {
            (*m_things[i]).*Index = i;
        }
    }

    mutable std::vector<Pointer> m_things;  // null where one has left; the last is never null
    mutable bool m_hasGaps = false;
};

}  // namespace Host
