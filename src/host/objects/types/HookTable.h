// Who is due for the hooks of a frame. Components without such hooks never appear here.
#pragma once

#include "host/objects/types/Type.h"

#include <memory>
#include <vector>

namespace Host {

class Component;

class HookTable {
public:
    /// The component has become active and enabled. It leaves by itself when it stops being so.
    void Add(Component& component);

    /// Runs the started hooks that are due, those caused by them included.
    void RunStarted();

    /// Runs one frame hook of all components: by order number, then by the order in which they were enabled. Whoever is
    /// enabled meanwhile joins the next pass.
    void Run(Hook hook);

private:
    struct Entry {
        std::shared_ptr<Component> component;
        int order;
        std::uint32_t turn;  // the enabling that it stands for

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
