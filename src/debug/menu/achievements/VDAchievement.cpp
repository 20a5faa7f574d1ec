/*
 * Lists the achievements with their lock state and unlocks the chosen one. After the engine is
 * ready, the elements are indexed by id, unlock events are subscribed to, and the service is asked
 * for the current states, from which the entries are built over several frames. Choosing an entry
 * stores its id for the unlock button. A successful unlock comes back as an event, and that
 * changes the icon.
 */
#include "debug/menu/achievements/VDAchievement.h"

#include "game/menus/achievements/AchievementEvent.h"
#include "game/menus/achievements/AchievementManager.h"
#include "host/panel/Button.h"
#include "host/panel/PanelImage.h"
#include "host/panel/TextVisual.h"
#include "host/panel/Toggle.h"

#include <fmt/format.h>

namespace Fennic::Velin::VelinDebug {

using Solvane::Achievement::AchievementManager;
using Solvane::Achievement::UnlockAttempt;

void VDAchievementElementButton::SetUnlockedFlag(bool flag) {
    m_imageLocked->SetEnabled(!flag);
    m_imageUnlocked->SetEnabled(flag);
}

void VDAchievement::OnCreated() {
    m_buttonUnlock->ClickedAsObservable().Subscribe([this] { UnlockChosen(); }).AddTo(this);
    MakeInstancesAsync().Forget();
}

Host::Task<> VDAchievement::MakeInstancesAsync() {
    constexpr double BudgetMilliseconds = 5;
    co_await WaitBeforeListingAsync(Lifetime());

    const auto& table = m_dataAchievementElementList->Elements();
    // This copy fixes the order across the waits below, because the answer is matched to the
    // elements by position.
    const std::vector<Element> elements(table.begin(), table.end());
    for (const Element& element : elements) {
        if (!m_dictElements.emplace(element->Id(), element).second) {
            throw Host::DuplicateKeyException(fmt::format("The achievement {} is listed twice.", element->Id()));
        }
    }

    // Unlocks count from before the question on, so that none is lost while the answer and the entries are on their
    // way.
    AchievementManager::Instance()
        ->OnAchievementUnlockedAsObservable()
        .Where([](const UnlockAttempt& attempt) { return attempt.isSuccess; })
        .Subscribe([this](const UnlockAttempt& attempt) { MarkUnlocked(attempt.element->Id()); })
        .AddTo(this);
    const auto flags = co_await AchievementManager::Instance()->TryCheckAllUnlockedAsync(elements);
    // The question takes no token, so a panel destroyed before the answer stops here.
    Lifetime().ThrowIfCancelled();
    if (flags) {
        // The lambda refers to locals of this coroutine, which stay alive because it waits for the
        // build to end.
        const auto add = [&](std::size_t row) { CreateElementInstance(elements[row], flags->at(row)); };
        co_await BuildListAsync(elements.size(), BudgetMilliseconds, add, Lifetime());
    }
}

void VDAchievement::CreateElementInstance(const Element& element, bool isUnlocked) {
    const int id = element->Id();
    const auto entry = m_entries[id] = AddEntry(m_prefabAchievementElement, m_rectListPanel, id);
    entry->AchievementElement = element;
    entry->SetLabelText(std::to_string(id));
    entry->SetLabelColor(GetColorByIndex(id, m_groupDivision));
    // The answer may be older than an unlock. If 7 was reported locked but is unlocked before its
    // entry exists, `MarkUnlocked` has noted the id, and the entry starts unlocked.
    entry->SetUnlockedFlag(isUnlocked || m_unlockedSinceAsking.contains(id));
    entry->ToggleComponent()->SetGroup(m_toggleGroupElement);
    TurnedOnAsObservable(entry->ToggleComponent()).Subscribe([this, id] { OnSelectIndex(id); }).AddTo(this);
}

void VDAchievement::MarkUnlocked(int id) {
    // Noted even when the entry exists, since the set does not depend on how far the list has been
    // built.
    m_unlockedSinceAsking.insert(id);
    if (const auto found = m_entries.find(id); found != m_entries.end()) {
        found->second->SetUnlockedFlag(true);
    }
}

void VDAchievement::OnSelectIndex(int index) {
    m_currentSelectIndex = index;
    m_buttonUnlock->SetIsInteractable(true);
    m_textDespHeader->SetText(std::to_string(index));
    m_textDespBody->SetText(std::to_string(index));
}

void VDAchievement::UnlockChosen() const {
    // An id without an element does nothing. The icon is not touched here and waits for the
    // reported success.
    if (const auto found = m_dictElements.find(m_currentSelectIndex); found != m_dictElements.end()) {
        AchievementManager::Instance()->UnlockAsync(found->second).Forget();
    }
}

}  // namespace Fennic::Velin::VelinDebug
