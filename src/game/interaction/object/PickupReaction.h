// Lets many things share one sequence that speaks when they are picked up. A table lists the lines of each reaction,
// and the thing hands them to the sequence in local variables:
//
//     {"m_params": [{"m_id": 1, "m_scenarioID": 1102, "m_textIDList": [110211, 110212]}]}
//
// With the default indices this reaction writes 10002 = 1102, 10001 = 2, 20000 = 110211 and 20001 = 110212. The tables
// are listed in the `PermanentData` of the permanent scene.
#pragma once

#include "foundation/core/Singleton.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <span>
#include <string>
#include <unordered_map>
#include <vector>

namespace Fennic::Solvane {

class DataPickupReactionText final : public Host::Object {
    HOST_TYPE(DataPickupReactionText, Host::Object, HOST_FIELD(m_params))

public:
    class Param {
        HOST_TYPE(Param, void, HOST_FIELD(m_id), HOST_FIELD(m_scenarioID), HOST_FIELD(m_comment),
                  HOST_FIELD(m_textIDList))

    public:
        int ID() const { return m_id; }
        int ScenarioID() const { return m_scenarioID; }
        const std::string& Comment() const { return m_comment; }
        const std::vector<int>& TextIDList() const { return m_textIDList; }

    private:
        friend class DataPickupReactionText;

        int m_id = 0;           // 1 or higher
        int m_scenarioID = 0;   // the text table of the lines
        std::string m_comment;  // a note for authors
        std::vector<int> m_textIDList;
    };

    const std::vector<Param>& Params() const { return m_params; }

    /// Returns the first reaction with this id, or null.
    const Param* Find(int id) const;

    void AddParam(int id, int scenarioID, std::string comment, std::vector<int> textIDList);
    void Clear() { m_params.clear(); }

private:
    std::vector<Param> m_params;
};

namespace PickupReaction {

/// The reactions of all tables, by id.
class PickupReactionData final : public Singleton<PickupReactionData> {
public:
    /// Adds the reactions of all tables, and skips empty entries. If two reactions share an id, the first is kept and
    /// the second is logged.
    void Setup(std::span<const Host::Ref<DataPickupReactionText>> tables);

    /// Returns the reaction with this id, or null.
    const DataPickupReactionText::Param* Find(int id) const;

private:
    std::unordered_map<int, DataPickupReactionText::Param> m_data;
};

/// Selects a reaction by its id, and names the local variables that receive its values.
struct ReactionSetting {
    static constexpr int ID_REACTION_COUNT = 10001;
    static constexpr int ID_REACTION_SCENARIO_ID = 10002;
    static constexpr int ID_REACTION_TEXT_START = 20000;

    /// Writes the reaction into the variables. Returns false, and writes nothing, when there is no such reaction.
    bool SetupTempTextID() const;

    int m_reactionID = 0;
    int m_reactionCountID = ID_REACTION_COUNT;           // receives the number of lines
    int m_reactionScenarioID = ID_REACTION_SCENARIO_ID;  // receives their text table
    int m_reactionTextIDStart = ID_REACTION_TEXT_START;  // the first of the variables that receive the lines
    int m_extraDataIndex = 0;                            // a mark for authors, which the game does not read
};

/// The pickup reaction of a thing that is not an `InteractableObject`. Content wires the thing's event to `Play`.
class BaseItemPickupReaction : public Host::Component {
    HOST_TYPE(BaseItemPickupReaction, Host::Component, HOST_FIELD(m_onPlay), HOST_OPERATION(Play))

public:
    virtual void Play() = 0;
    Host::AuthoredEvent<>& OnPlay() { return m_onPlay; }

private:
    Host::AuthoredEvent<> m_onPlay;
};

/// `Play` writes the reaction into the local variables and raises `OnPlay`. It does nothing if the reaction does not
/// exist.
class ItemPickupReactionSequence final : public BaseItemPickupReaction, public ReactionSetting {
    HOST_TYPE(ItemPickupReactionSequence, BaseItemPickupReaction, HOST_FIELD(m_reactionID),
              HOST_FIELD(m_reactionCountID), HOST_FIELD(m_reactionScenarioID), HOST_FIELD(m_reactionTextIDStart),
              HOST_FIELD(m_extraDataIndex))

public:
    void Play() override;
};

}  // namespace PickupReaction
}  // namespace Fennic::Solvane
