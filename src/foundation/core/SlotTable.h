// A table whose entries keep their places: a new one takes the place that was vacated last, and only when there is none
// does it go to the end. So the order stays the same however often holders come and go.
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

    /// Null when there is none.
    Value* Find(const Key& key) {
        const auto found = m_places.find(key);
        return found == m_places.end() ? nullptr : &m_slots[found->second]->value;
    }

    /// False, and nothing changes, when the key is there already.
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

    /// Gives what stood there; nothing when the key is not there.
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

    /// The places begin anew, too.
    void Clear() {
        m_places.clear();
        m_vacated.clear();
        const auto removed = std::exchange(m_slots, {});  // what ends with them finds the table empty
    }

    /// In the order of their places. Not to be changed meanwhile.
    auto Entries() const {
        return m_slots | std::views::filter([](const auto& slot) { return slot.has_value(); }) |
               std::views::transform([](const auto& slot) -> const Entry& { return *slot; });
    }

    /// A copy of the keys in that order, for walks that change the table.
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
