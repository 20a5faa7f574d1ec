/*
 * Looks up pickup reactions by number and copies them into local state variables. `Setup` has to
 * fill the lookup from the tables first. `SetupTempTextID` then writes one reaction, and `Play`
 * raises its event only if that succeeded.
 */
#include "game/interaction/object/PickupReaction.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"

#include <algorithm>

namespace Fennic::Solvane {

const DataPickupReactionText::Param* DataPickupReactionText::Find(int id) const {
    const auto found = std::ranges::find(m_params, id, &Param::ID);
    return found != m_params.end() ? &*found : nullptr;
}

void DataPickupReactionText::AddParam(int id, int scenarioID, std::string comment, std::vector<int> textIDList) {
    Param& param = m_params.emplace_back();
    param.m_id = id;
    param.m_scenarioID = scenarioID;
    param.m_comment = std::move(comment);
    param.m_textIDList = std::move(textIDList);
}

namespace PickupReaction {

void PickupReactionData::Setup(std::span<const Host::Ref<DataPickupReactionText>> tables) {
    for (const auto& table : tables) {
        if (!table) {
            continue;
        }
        for (const DataPickupReactionText::Param& param : table->Params()) {
            // The first entry with a number wins, and later ones are logged and dropped. Nothing
            // is cleared beforehand, so setting up the same tables twice reports every entry.
            if (!m_data.try_emplace(param.ID(), param).second) {
                Host::Log::Error(fmt::format("The pickup reaction {} is listed twice.", param.ID()), table.Get());
            }
        }
    }
}

const DataPickupReactionText::Param* PickupReactionData::Find(int id) const {
    const auto found = m_data.find(id);
    return found != m_data.end() ? &found->second : nullptr;
}

bool ReactionSetting::SetupTempTextID() const {
    // Numbers below 1 mean no reaction and are not looked up.
    const auto* const reaction = m_reactionID >= 1 ? PickupReactionData::Instance().Find(m_reactionID) : nullptr;
    if (!reaction) {
        return false;
    }
    Velin::LocalStates& locals = Velin::VelinManager::States()->LocalState();
    locals.SetVariable(m_reactionScenarioID, reaction->ScenarioID());
    locals.SetVariable(m_reactionCountID, static_cast<int>(reaction->TextIDList().size()));
    // The texts go into consecutive variables: with a start of 10, the texts 501, 502 and 503 land
    // in 10, 11 and 12, and the count is 3. A shorter list leaves older values behind it, so only
    // the count tells where the list ends.
    for (int variable = m_reactionTextIDStart; const int textID : reaction->TextIDList()) {
        locals.SetVariable(variable++, textID);
    }
    return true;
}

void ItemPickupReactionSequence::Play() {
    if (SetupTempTextID()) {
        OnPlay().Invoke();
    }
}

}  // namespace PickupReaction
}  // namespace Fennic::Solvane
