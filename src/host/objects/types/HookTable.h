// Calls the started and frame hooks of the components that have them. Components without such hooks never appear here.
#pragma once

#include "host/objects/types/Type.h"

#include <memory>
#include <vector>

namespace Host {

class Component;

class HookTable {
public:
    /// Adds a component that has become active and enabled. It leaves by itself when it no longer is.
    void Add(Component& component);

    /// Calls the started hooks that are due, including those that become due meanwhile.
    void RunStarted();

    /// Calls one frame hook on all components, by order number, then in the order in which they were enabled. A
    /// component that is enabled meanwhile is first called the next time.
    void Run(Hook hook);

private:
    struct Entry {
        std::shared_ptr<Component> component;
        int order;
        std::uint32_t turn;  // `m_turn` of the component when it was added; once that has changed, the entry is void

        bool IsDue() const;
        friend bool operator<(const Entry& one, const Entry& other) {
            return one.order != other.order ? one.order < other.order : one.turn < other.turn;
        }
    };

    struct List {
        std::vector<Entry> entries;  // sorted
        std::vector<Entry> added;
        std::size_t sweepAt = 64;

        void Add(Entry entry);
        void TakeIn();
    };

    static Entry EntryFor(Component& component);
    void AddToFrame(Component& component);
    List& ListOf(Hook hook);

    std::vector<Entry> m_unstarted;
    List m_fixed;
    List m_frame;
    List m_late;
};

}  // namespace Host
