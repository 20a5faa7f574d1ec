// Helpers for the long lists of the debug screen, which are built over several frames, and partly split into groups:
//
//     GroupTabs tabs({_prefabNumberTab, _prefabList, _rectTabs, _rectListPanel, _toggleGroupTab, _groupDivision});
//     const auto add = [&](std::size_t row) { AddEntry(m_rows[row], tabs.ListFor(m_rows[row].Index)); };
//     co_await BuildListAsync(m_rows.size(), 2, add, Lifetime());
#pragma once

#include "debug/menu/VDControls.h"
#include "host/frame/Task.h"

#include <functional>
#include <map>

namespace Host {
class PanelRect;
class ToggleGroup;
}  // namespace Host

namespace Fennic::Velin::VelinDebug {

/// Calls `addEntry` for each position from 0 to `count` - 1. Each time this has taken `budgetMilliseconds` of real
/// time, it continues in the next frame.
Host::Task<> BuildListAsync(std::size_t count, double budgetMilliseconds, std::function<void(std::size_t)> addEntry,
                            Host::CancellationToken token);

/// Waits for a frame and half a second, and then until the engine is ready.
Host::Task<> WaitBeforeListingAsync(Host::CancellationToken token);

/// Copies an entry's template to the end of a list, and names the new object after the index that it stands for.
Host::Ref<Host::Component> CloneEntry(const Host::Ref<Host::Component>& prefab, const Host::Ref<Host::PanelRect>& list,
                                      int index);

template <std::derived_from<Host::Component> Entry>
Host::Ref<Entry> AddEntry(const Host::Ref<Entry>& prefab, const Host::Ref<Host::PanelRect>& list, int index) {
    return CloneEntry(prefab, list, index).template As<Entry>();
}

/// Returns the colour of an entry's label. Ten indexes in a row share a pale hue and get darker, and the hue goes once
/// round the colour wheel in `groupDivision` indexes. A division below 1 counts as 1.
Host::Color GetColorByIndex(int index, int groupDivision);

/// The tab of one group. Its label is the group's number.
class VDSequenceNumberTab final : public BaseVDToggleButton {
    HOST_TYPE(VDSequenceNumberTab, BaseVDToggleButton)
};

/// Makes a tab and a list for each group of indexes. The tabs stand in ascending order, and a list is active while its
/// tab is on, so none is seen until a tab is chosen.
class GroupTabs {
public:
    struct Layout {
        Host::Ref<VDSequenceNumberTab> tabPrefab;
        Host::Ref<Host::PanelRect> listPrefab;
        Host::Ref<Host::PanelRect> tabParent;
        Host::Ref<Host::PanelRect> listParent;
        Host::Ref<Host::ToggleGroup> toggleGroup;
        int division = 1;  // indexes in one group; below 1 counts as 1
    };

    explicit GroupTabs(Layout layout) : m_layout(std::move(layout)) {}

    /// Returns the list for an index. The first index of a group makes that list and its tab.
    Host::Ref<Host::PanelRect> ListFor(int index);

private:
    Host::Ref<Host::PanelRect> CreateGroup(int group);

    Layout m_layout;
    std::map<int, Host::Ref<Host::PanelRect>> m_lists;  // by group
};

}  // namespace Fennic::Velin::VelinDebug
