// A list whose changes others can follow:
//
//     m_lasers.AddedAsObservable().Where([](const auto& change) { return change.count == 1; })    // the first one
#pragma once

#include "host/streams/Stream.h"

#include <algorithm>
#include <vector>

namespace Host {

template <class T>
struct ListChange {
    T item;
    int count;  // of the list after this change
};

template <class T>
class ReactiveList {
public:
    int Count() const { return static_cast<int>(m_items.size()); }
    const std::vector<T>& Items() const { return m_items; }
    bool Contains(const T& item) const { return std::ranges::find(m_items, item) != m_items.end(); }

    void Add(T item) {
        m_items.push_back(item);
        m_onAdded.Publish({std::move(item), Count()});
    }

    /// Removes the first item that equals `item`. Returns false if there is none.
    bool Remove(const T& item) {
        const auto found = std::ranges::find(m_items, item);
        if (found == m_items.end()) {
            return false;
        }
        T removed = std::move(*found);
        m_items.erase(found);
        m_onRemoved.Publish({std::move(removed), Count()});
        return true;
    }

    Observable<ListChange<T>> AddedAsObservable() const { return m_onAdded; }
    Observable<ListChange<T>> RemovedAsObservable() const { return m_onRemoved; }

    /// Completes both streams. The items stay.
    void Dispose() {
        m_onAdded.Complete();
        m_onRemoved.Complete();
    }

private:
    std::vector<T> m_items;
    Subject<ListChange<T>> m_onAdded;
    Subject<ListChange<T>> m_onRemoved;
};

}  // namespace Host
