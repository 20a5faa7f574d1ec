/*
 * Builds long lists in slices, so that no frame has to carry the whole work, and sorts their
 * entries into numbered groups. A caller waits for the engine, then lets `BuildListAsync` call
 * back for each row. The callback may ask `GroupTabs` for the row's list, which is made on first
 * use.
 */
#include "debug/menu/VDLists.h"

#include "engine/core/hub/VelinManager.h"
#include "host/frame/FrameBudget.h"
#include "host/frame/Waits.h"
#include "host/objects/Clone.h"
#include "host/objects/SceneObject.h"
#include "host/panel/PanelRect.h"
#include "host/panel/Toggle.h"

namespace Fennic::Velin::VelinDebug {

Host::Task<> BuildListAsync(std::size_t count, double budgetMilliseconds, std::function<void(std::size_t)> addEntry,
                            Host::CancellationToken token) {
    Host::FrameBudget budget(budgetMilliseconds);
    for (std::size_t position = 0; position < count; ++position) {
        addEntry(position);
        // The budget is checked after an entry, so even one that takes longer than the whole
        // budget is finished and the list still advances.
        co_await budget.YieldIfSpentAsync(token);
    }
}

Host::Task<> WaitBeforeListingAsync(Host::CancellationToken token) {
    constexpr double SettleSeconds = 0.5;
    co_await Host::NextFrame(token);
    co_await Host::Delay(SettleSeconds, token);
    co_await VelinManager::InitializeCompletedAsObservable().FirstAsync(token);
}

Host::Ref<Host::Component> CloneEntry(const Host::Ref<Host::Component>& prefab, const Host::Ref<Host::PanelRect>& list,
                                      int index) {
    const auto entry = Host::Clone(prefab, list->Place());
    entry->SetObjectName(std::to_string(index));
    return entry;
}

Host::Color GetColorByIndex(int index, int groupDivision) {
    constexpr float Saturation = 0.25f;
    constexpr float DarkeningPerIndex = 0.06f;
    const int division = std::max(groupDivision, 1);
    // With a division of 100, index 57 gives 57 in the group and 7 in the decade. The hue is 50 /
    // 100 = 0.5 and the brightness 1 - 0.06 * 7 = 0.58.
    const int inGroup = index % division;
    const int inDecade = inGroup % 10;
    const float hue = static_cast<float>(inGroup - inDecade) / static_cast<float>(division);
    return Host::FromHsv(hue, Saturation, 1 - DarkeningPerIndex * static_cast<float>(inDecade));
}

Host::Ref<Host::PanelRect> GroupTabs::ListFor(int index) {
    const int group = index / std::max(m_layout.division, 1);
    const auto found = m_lists.find(group);
    return found == m_lists.end() ? CreateGroup(group) : found->second;
}

Host::Ref<Host::PanelRect> GroupTabs::CreateGroup(int group) {
    const auto list = Host::Clone(m_layout.listPrefab, m_layout.listParent->Place());
    const auto stored = m_lists.emplace(group, list).first;

    const auto tab = AddEntry(m_layout.tabPrefab, m_layout.tabParent, group);
    // The map is sorted by group, so the distance is the number of lower groups. If 0 and 5 exist
    // and 2 is new, its tab goes to position 1, between them. The new group must be in the map by
    // now.
    tab->Place()->SetSiblingIndex(static_cast<int>(std::distance(m_lists.begin(), stored)));
    tab->SetLabelText(std::to_string(group));
    tab->ToggleComponent()->SetGroup(m_layout.toggleGroup);
    // The current state arrives on subscribing, which hides the new list at once if its tab is
    // off.
    tab->OnValueChangedAsObservable().Subscribe([list](bool isOn) { list->Self()->SetActive(isOn); }).AddTo(list.Get());
    return list;
}

}  // namespace Fennic::Velin::VelinDebug
