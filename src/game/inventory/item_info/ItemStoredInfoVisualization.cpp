/*
 * Turns each item that the checker publishes into a notice. The generated info supplies the title,
 * and the group's label selects the message.
 */
#include "game/inventory/item_info/ItemStoredInfoVisualization.h"

#include "game/inventory/Notice.h"

namespace Fennic::Solvane::ItemInfo::Impl {

void ItemStoredInfoVisualization::OnCreated() {
    // AddTo(this) ties the subscription to this component, because the callback captures `this`.
    m_inventoryItemChecker->OnItemAddedAsObservable()
        .Subscribe([this](const Host::Ref<Item::IItem>& item) { Announce(item); })
        .AddTo(this);
}

void ItemStoredInfoVisualization::Announce(const Host::Ref<Item::IItem>& item) const {
    const std::shared_ptr<IItemInfo> info = m_generator->Generate(item);
    const std::string& label = item->Group()->Label();
    // Without info, or with a label that equals neither field, nothing is shown.
    if (info && (label == m_groupLabelEvent || label == m_groupLabelKey)) {
        const auto& message =
            label == m_groupLabelEvent ? m_localizedMessageItemGetEvent : m_localizedMessageItemGetKey;
        ShowNoticeAsync(Velin::NotificationType::ItemGet, message, info->Title()).Forget();
    }
}

}  // namespace Fennic::Solvane::ItemInfo::Impl
