// The inventory of one item group, and its storage in a plain list. `T` is a handle that can be empty, such as a `Ref`.
#pragma once

#include "foundation/core/IHolder.h"
#include "game/inventory/items/IInventory.h"

#include <algorithm>
#include <memory>
#include <vector>

namespace Fennic::Solvane::Inventory {

template <class T>
class ListInventoryStorage final : public IInventoryStorage<T> {
public:
    /// `capacity` only reserves memory: the list grows beyond it.
    explicit ListInventoryStorage(std::size_t capacity) { m_list.reserve(capacity); }

    void Clear() override { m_list.clear(); }
    int Count() const override { return static_cast<int>(m_list.size()); }
    const T& operator[](int position) const override { return m_list.at(static_cast<std::size_t>(position)); }
    void Add(const T& item) override { m_list.push_back(item); }

    bool Remove(const T& item, const EqualityComparer<T>& isEqual) override {
        const auto found = std::ranges::find_if(m_list, Matching(item, isEqual));
        if (found == m_list.end()) {
            return false;
        }
        m_list.erase(found);
        return true;
    }

    int RemoveAll(const T& item, const EqualityComparer<T>& isEqual) override {
        return static_cast<int>(std::erase_if(m_list, Matching(item, isEqual)));
    }

    bool Contains(const T& item, const EqualityComparer<T>& isEqual) const override {
        return std::ranges::any_of(m_list, Matching(item, isEqual));
    }

    void Sort(const Comparer<T>& compare) override {
        std::ranges::sort(m_list, [&](const T& x, const T& y) { return compare(x, y) < 0; });
    }

private:
    /// The test keeps a copy of `item`, which may be an entry of the very list that is being changed.
    static auto Matching(const T& item, const EqualityComparer<T>& isEqual) {
        return [item, &isEqual](const T& stored) { return isEqual(item, stored); };
    }

    std::vector<T> m_list;
};

template <class T>
class SimpleInventory final : public IInventory<T> {
public:
    using Capacity = Fennic::Module::Generic::IHolder<int>;

    /// `maxHolder` has the capacity, and is read at each `Add`.
    SimpleInventory(std::shared_ptr<Capacity> maxHolder, std::shared_ptr<IInventoryStorage<T>> storage,
                    EqualityComparer<T> equalityComparer, Comparer<T> comparer)
        : m_maxHolder(std::move(maxHolder)),
          m_storage(std::move(storage)),
          m_equalityComparer(std::move(equalityComparer)),
          m_comparer(std::move(comparer)) {}

    int Count() const override { return m_storage->Count(); }
    const T& operator[](int position) const override { return (*m_storage)[position]; }
    bool Contains(const T& item) const override { return m_storage->Contains(item, m_equalityComparer); }
    void Clear() override { m_storage->Clear(); }
    bool Remove(const T& item) override { return m_storage->Remove(item, m_equalityComparer); }
    void Sort() override { m_storage->Sort(m_comparer); }

    bool Add(const T& item) override {
        if (!item || Count() >= m_maxHolder->Value()) {
            return false;
        }
        m_storage->Add(item);
        return true;
    }

private:
    std::shared_ptr<Capacity> m_maxHolder;
    std::shared_ptr<IInventoryStorage<T>> m_storage;
    EqualityComparer<T> m_equalityComparer;
    Comparer<T> m_comparer;
};

}  // namespace Fennic::Solvane::Inventory
