// The cards and the phases of one board; see TrialSelectionProp.h. "Velin/Data/TrialSelectPreset_Hearing" is an
// example.
//
// Every anchor needs a position of its own, and a card that has been placed must not be offered again.
#pragma once

#include "engine/core/values/ParamConditions.h"
#include "host/picture/visuals/Sprite.h"
#include "host/services/TextRef.h"

#include <memory>
#include <string>
#include <vector>

namespace Fennic::Velin::Props::Inspection {

/// One card.
struct ItemData {
    HOST_TYPE(ItemData, void, HOST_FIELD(memo), HOST_FIELD(FactId), HOST_FIELD(Sprite))

    std::string memo;    // for authors only, here and below
    std::string FactId;  // its identity, and the key of its name and its description
    Host::Ref<Host::Sprite> Sprite;
};

/// Gives a card other texts and another picture. The card keeps its identity.
struct ItemDataOverride {
    HOST_TYPE(ItemDataOverride, void, HOST_FIELD(memo), HOST_FIELD(TargetFactId), HOST_FIELD(m_evaluateCondition),
              HOST_FIELD(ItemData))

    std::string memo;
    std::string TargetFactId;                     // only the first override of a card counts
    ParamConditionsNestable m_evaluateCondition;  // is evaluated when the preset is loaded
    Inspection::ItemData ItemData;
};

/// A card that a phase offers.
struct FactSet {
    HOST_TYPE(FactSet, void, HOST_FIELD(FactId), HOST_FIELD(PositionIndex))

    std::string FactId;
    int PositionIndex = 0;  // its slot
};

/// A target of a phase.
struct TargetAnchor {
    HOST_TYPE(TargetAnchor, void, HOST_FIELD(memo), HOST_FIELD(CorrectFactId), HOST_FIELD(PositionIndex),
              HOST_FIELD(LocalizePrevKey), HOST_FIELD(LocalizeAfterKey), HOST_FIELD(HoloModelIds))

    std::string memo;
    std::string CorrectFactId;
    int PositionIndex = 0;                  // which of the prop's targets shows it
    Host::TextRef LocalizePrevKey;          // on its board until it is solved; empty hides the board
    Host::TextRef LocalizeAfterKey;         // from then on; empty for the name of the card
    std::vector<std::string> HoloModelIds;  // the models that light up when it is solved
};

/// One phase. It ends when all its targets are solved, in any order.
struct TargetData {
    HOST_TYPE(TargetData, void, HOST_FIELD(memo), HOST_FIELD(EnableFactSets), HOST_FIELD(Anchors))

    std::string memo;
    std::vector<FactSet> EnableFactSets;
    std::vector<TargetAnchor> Anchors;
};

class TrialSelectPreset final : public Host::Object {
    HOST_TYPE(TrialSelectPreset, Host::Object, HOST_FIELD(m_itemDataList), HOST_FIELD(m_itemDataOverrides),
              HOST_FIELD(m_targetDataList), HOST_FIELD(m_shouldDisableModel))

public:
    /// Entry i is for the prop's card i.
    const std::vector<ItemData>& ItemDataList() const { return m_itemDataList; }
    const std::vector<ItemDataOverride>& ItemDataOverrideList() const { return m_itemDataOverrides; }

    /// The phases, in their order.
    const std::vector<std::shared_ptr<TargetData>>& TargetDataList() const { return m_targetDataList; }

    /// Whether the holo models are hidden while this preset is on the board.
    bool ShouldDisableModel() const { return m_shouldDisableModel; }

    /// The position of a card in `ItemDataList()`; -1 when there is none.
    int IndexOf(std::string_view factId) const;

    /// The entry whose texts and picture a card shows in the present state of the game.
    const ItemData& LookOf(const ItemData& card) const;

    /// Describes the first entry that a board with this number of cards and targets cannot show. Empty if there is
    /// none.
    std::string FindFault(int cardCount, int targetCount) const;

private:
    std::vector<ItemData> m_itemDataList;
    std::vector<ItemDataOverride> m_itemDataOverrides;
    std::vector<std::shared_ptr<TargetData>> m_targetDataList;
    bool m_shouldDisableModel = false;
};

}  // namespace Fennic::Velin::Props::Inspection
