/*
 * Searches a preset's lists without changing them, and checks whether a board of a given size can
 * show it. Searches by fact id take the first match, and the check relies on that to find
 * duplicates.
 */
#include "game/investigation/trial/board/TrialSelectPreset.h"

#include <algorithm>

namespace Fennic::Velin::Props::Inspection {

int TrialSelectPreset::IndexOf(std::string_view factId) const {
    const auto found = std::ranges::find(m_itemDataList, factId, &ItemData::FactId);
    return found == m_itemDataList.end() ? -1 : static_cast<int>(found - m_itemDataList.begin());
}

// Returns a reference to the override's entry or to `card` itself, so `card` must outlive the
// result.
const ItemData& TrialSelectPreset::LookOf(const ItemData& card) const {
    const auto other = std::ranges::find(m_itemDataOverrides, card.FactId, &ItemDataOverride::TargetFactId);
    return other != m_itemDataOverrides.end() && other->m_evaluateCondition.CalculateConditions(nullptr)
               ? other->ItemData
               : card;
}

std::string TrialSelectPreset::FindFault(int cardCount, int targetCount) const {
    for (int i = 0; i < std::ssize(m_itemDataList); ++i) {
        const std::string& id = m_itemDataList[i].FactId;
        // For an id in entries 1 and 4, `IndexOf` gives 1, so entry 4 is reported. With 4 cards,
        // entry 4 has no card either.
        if (i >= cardCount || IndexOf(id) != i) {
            return fmt::format("m_itemDataList[{}]: The board has no card of its own for \"{}\".", i, id);
        }
    }
    // An empty result means no fault. Offers are checked against the number of cards, whose slots
    // they use, and anchors against the number of targets.
    const auto faultOf = [this](const std::string& id, int position, int positionCount) -> std::string {
        if (IndexOf(id) < 0) {
            return fmt::format("There is no card \"{}\".", id);
        }
        return position < 0 || position >= positionCount ? fmt::format("There is no position {}.", position) : "";
    };
    for (int phase = 0; phase < std::ssize(m_targetDataList); ++phase) {
        if (!m_targetDataList[phase]) {
            return fmt::format("m_targetDataList[{}]: The phase is missing.", phase);
        }
        // The names bind by position, so they must follow the order of the members of
        // `TargetData`.
        const auto& [memo, offers, anchors] = *m_targetDataList[phase];
        for (int i = 0; i < std::ssize(offers); ++i) {
            if (const std::string fault = faultOf(offers[i].FactId, offers[i].PositionIndex, cardCount);
                !fault.empty()) {
                return fmt::format("m_targetDataList[{}].EnableFactSets[{}]: {}", phase, i, fault);
            }
        }
        for (int i = 0; i < std::ssize(anchors); ++i) {
            if (const std::string fault = faultOf(anchors[i].CorrectFactId, anchors[i].PositionIndex, targetCount);
                !fault.empty()) {
                return fmt::format("m_targetDataList[{}].Anchors[{}]: {}", phase, i, fault);
            }
        }
    }
    return {};
}

}  // namespace Fennic::Velin::Props::Inspection
