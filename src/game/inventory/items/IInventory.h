// A bounded list of what the player owns (`IInventory`), and the store behind it (`IInventoryStorage`):
//
//     if (!inventory->Contains(item) && inventory->Add(item)) { inventory->Sort(); }
//     for (int i = 0; i < inventory->Count(); ++i) { Show((*inventory)[i]); }
#pragma once

#include <functional>

namespace Fennic::Solvane::Inventory {

template <class T>
using EqualityComparer = std::function<bool(const T&, const T&)>;

/// Returns a negative number when its first argument comes first.
template <class T>
using Comparer = std::function<int(const T&, const T&)>;

template <class T>
class IReadOnlyInventory {
public:
    virtual ~IReadOnlyInventory() = default;
    virtual int Count() const = 0;

    /// `position` runs from 0 to `Count()` - 1.
    virtual const T& operator[](int position) const = 0;

    virtual bool Contains(const T& item) const = 0;
};

template <class T>
class IInventory : public IReadOnlyInventory<T> {
public:
    virtual void Clear() = 0;

    /// Appends the item, even if it is already listed. Returns false if the item is empty or the inventory is full.
    virtual bool Add(const T& item) = 0;

    /// Removes the first equal entry. False when there is none.
    virtual bool Remove(const T& item) = 0;

    virtual void Sort() = 0;
};

template <class T>
class IInventoryStorage {
public:
    virtual ~IInventoryStorage() = default;
    virtual void Clear() = 0;
    virtual int Count() const = 0;
    virtual const T& operator[](int position) const = 0;
    virtual void Add(const T& item) = 0;

    /// Removes the first equal entry. False when there is none.
    virtual bool Remove(const T& item, const EqualityComparer<T>& isEqual) = 0;

    /// Removes all equal entries, and returns how many there were.
    virtual int RemoveAll(const T& item, const EqualityComparer<T>& isEqual) = 0;

    virtual bool Contains(const T& item, const EqualityComparer<T>& isEqual) const = 0;
    virtual void Sort(const Comparer<T>& compare) = 0;
};

}  // namespace Fennic::Solvane::Inventory
