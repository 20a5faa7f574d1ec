/*
 * Keeps the components whose hooks are due and calls them in sorted order. A component waits in
 * the unstarted list until `RunStarted`, which passes it on to the lists of the frame hooks it
 * overrides, and `Run` works through one of those. Leaving removes nothing at once: an entry whose
 * turn no longer matches its component is skipped, and swept out later.
 */
#include "host/objects/types/HookTable.h"

#include "host/objects/Component.h"

#include <algorithm>

namespace Host {

bool HookTable::Entry::IsDue() const {
    return component->m_turn == turn;
}

HookTable::Entry HookTable::EntryFor(Component& component) {
    return {std::static_pointer_cast<Component>(component.shared_from_this()), component.m_type->Order(),
            component.m_turn};
}

void HookTable::List::Add(Entry entry) {
    // Without frames, as in a long pause, those that left must not pile up.
    if (added.size() >= sweepAt) {
        std::erase_if(added, [](const Entry& each) { return !each.IsDue(); });
        // If 50 entries survive, the next sweep waits for 100, so sweeping stays cheap per added
        // entry.
        sweepAt = std::max<std::size_t>(64, 2 * added.size());
    }
    added.push_back(std::move(entry));
}

void HookTable::List::TakeIn() {
    std::erase_if(entries, [](const Entry& each) { return !each.IsDue(); });
    std::erase_if(added, [](const Entry& each) { return !each.IsDue(); });
    if (added.empty()) {
        return;
    }
    // Erasing has kept `entries` in order, so only the new ones need sorting before the merge.
    std::ranges::sort(added, std::less());
    const auto middle = static_cast<std::ptrdiff_t>(entries.size());
    std::ranges::move(added, std::back_inserter(entries));
    added.clear();
    std::inplace_merge(entries.begin(), entries.begin() + middle, entries.end());
}

HookTable::List& HookTable::ListOf(Hook hook) {
    return hook == Hook::FixedStep ? m_fixed : hook == Hook::Frame ? m_frame : m_late;
}

void HookTable::Add(Component& component) {
    if (component.m_isStarted) {
        AddToFrame(component);
    } else if (std::ranges::any_of(std::array{Hook::Started, Hook::FixedStep, Hook::Frame, Hook::LateFrame},
                                   [&](Hook hook) { return component.m_type->Overrides(hook); })) {
        m_unstarted.push_back(EntryFor(component));
    }
}

void HookTable::AddToFrame(Component& component) {
    for (const Hook hook : {Hook::FixedStep, Hook::Frame, Hook::LateFrame}) {
        if (component.m_type->Overrides(hook)) {
            ListOf(hook).Add(EntryFor(component));
        }
    }
}

void HookTable::RunStarted() {
    while (!m_unstarted.empty()) {
        // The hooks may add components, so the list is emptied first; the outer loop then takes up
        // the new ones.
        std::vector<Entry> due = std::exchange(m_unstarted, {});
        std::ranges::sort(due, std::less());
        for (const Entry& entry : due) {
            if (!entry.IsDue()) {
                continue;
            }
            // Set before the call, so that a component re-enabled by its own hook goes to the
            // frame lists and is not started twice.
            entry.component->m_isStarted = true;
            entry.component->Run(Hook::Started);
            if (entry.IsDue()) {
                AddToFrame(*entry.component);
            }
        }
    }
}

void HookTable::Run(Hook hook) {
    List& list = ListOf(hook);
    list.TakeIn();
    // Components added by a hook go to `added`, which leaves this loop's iterators valid.
    for (const Entry& entry : list.entries) {
        if (entry.IsDue()) {
            entry.component->Run(hook);
        }
    }
}

}  // namespace Host
