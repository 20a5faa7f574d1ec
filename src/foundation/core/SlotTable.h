// A table whose entries keep their places. A new entry takes the place that was vacated last, or goes to the end if
// there is none, so the order of the others never changes.
//
//     SlotTable<Host::Identity, int> seats;
//     seats.Add(alice, 1);
//     for (const auto& [guest, number] : seats.Entries()) { ... }
#pragma once

#include <functional>
#include <optional>
#include <ranges>
#include <unordered_map>
#include <utility>
#include <vector>

namespace Fennic {

template <class Key, class Value>
class SlotTable {
public:
    struct Entry {
        Key key;
        Value value;
    };

    int Count() const { return static_cast<int>(m_places.size()); }
    bool Contains(const Key& key) const { return m_places.contains(key); }

    /// Returns the value of `key`; null if there is none.
    Value* Find(const Key& key) {
        const auto found = m_places.find(key);
        return found == m_places.end() ? nullptr : &m_slots[found->second]->value;
    }

    /// Adds an entry. Returns false, and changes nothing, if the key already exists.
    bool Add(Key key, Value value) {
        const std::size_t place = m_vacated.empty() ? m_slots.size() : m_vacated.back();
        if (!m_places.emplace(key, place).second) {
            return false;
        }
        if (m_vacated.empty()) {
            m_slots.emplace_back();
        } else {
            m_vacated.pop_back();
        }
        m_slots[place].emplace(std::move(key), std::move(value));
        return true;
    }

    /// Removes an entry and returns its value; nothing if the key does not exist.
    std::optional<Value> Remove(const Key& key) {
        const auto found = m_places.find(key);
        if (found == m_places.end()) {
            return std::nullopt;
        }
        const std::size_t place = found->second;
        m_places.erase(found);
        m_vacated.push_back(place);
        auto removed = std::exchange(m_slots[place], std::nullopt);
        return std::move(removed->value);
    }

    /// Removes all entries, and forgets their places.
    void Clear() {
        m_places.clear();
        m_vacated.clear();
        const auto removed = std::exchange(m_slots, {});  // what ends with them finds the table empty
    }

    /// The entries in the order of their places. The table must not change during the loop over them.
    auto Entries() const {
        return m_slots | std::views::filter([](const auto& slot) { return slot.has_value(); }) |
               std::views::transform([](const auto& slot) -> const Entry& { return *slot; });
    }

    /// Returns a copy of the keys in the same order, for loops that change the table.
    std::vector<Key> Keys() const {
        std::vector<Key> keys;
        keys.reserve(m_places.size());
        for (const Entry& entry : Entries()) {
            keys.push_back(entry.key);
        }
        return keys;
    }

private:
    std::vector<std::optional<Entry>> m_slots;
    std::vector<std::size_t> m_vacated;
    std::unordered_map<Key, std::size_t> m_places;
};

}  // namespace Fennic
