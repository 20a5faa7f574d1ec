// The rules by which the story unlocks achievements, one kind to a table. `SolvaneAchievementController` lists the
// tables:
//
//     { "m_table": [ { "AchievementID": 1, "SequenceIndex": 100, "EventMode": "End" } ] }
//
// A rule fires when something changes, not because it already is that way when the game starts or a save is loaded.
// Switches and variables must be of a scope that can be followed outside a sequence, so neither `Processor` nor
// `ReturnValue`.
#pragma once

#include "engine/core/values/ParamVelinValueTarget.h"
#include "foundation/data/BaseDataTable.h"
#include "game/menus/achievements/IAchievementUnlocker.h"

namespace Fennic::Solvane::Achievement::Game {

using ExcelDataTable::AutoDataTable;
using ExcelDataTable::TableElement;
using SetterType = Velin::ValueSetterType;

struct BaseTableElementAchievement : TableElement, IAchievementElement {
    HOST_TYPE(BaseTableElementAchievement, TableElement, HOST_FIELD(AchievementID))

    int Id() const override { return AchievementID; }
    /// Describes the row for the log: "TableElementAchievementSwitch (ID: 2, Target: StateFile-110100)".
    virtual std::string ToString() const = 0;

    int AchievementID = 0;
};

template <class Row>
using BaseAchievementTable = AutoDataTable<Row>;

// ---- Rows that are rules ----

/// A node of the storyline starts or ends. `Start` never fires for a game's first node, and the others never for a
/// node that was cancelled.
struct TableElementAchievementSequenceIndex final : BaseTableElementAchievement {
    HOST_TYPE(TableElementAchievementSequenceIndex, BaseTableElementAchievement, HOST_FIELD(SequenceIndex),
              HOST_FIELD(EventMode), HOST_FIELD(TargetValue))
    HOST_INNER_ENUM(EventModeType, Start, End, EndWithValue)

    std::string ToString() const override;

    int SequenceIndex = 0;
    EventModeType EventMode = EventModeType::Start;
    int TargetValue = 0;  // the result that `EndWithValue` asks for
};

/// A switch is turned on.
struct TableElementAchievementSwitch final : BaseTableElementAchievement {
    HOST_TYPE(TableElementAchievementSwitch, BaseTableElementAchievement, HOST_FIELD(ValueType), HOST_FIELD(Index))

    std::string ToString() const override;

    SetterType ValueType = SetterType::StateGlobal;
    int Index = 0;
};

/// All the switches are on that the rows with the same `AchievementID` name. The first of those rows decides the scope,
/// and rows of another scope are ignored.
struct TableElementAchievementSwitchCount final : BaseTableElementAchievement {
    HOST_TYPE(TableElementAchievementSwitchCount, BaseTableElementAchievement, HOST_FIELD(ValueType), HOST_FIELD(Index))

    std::string ToString() const override;

    SetterType ValueType = SetterType::StateGlobal;
    int Index = 0;
};

/// A variable changes to `AchieveValue` or more.
struct TableElementAchievementVariable final : BaseTableElementAchievement {
    HOST_TYPE(TableElementAchievementVariable, BaseTableElementAchievement, HOST_FIELD(ValueType), HOST_FIELD(Index),
              HOST_FIELD(UseProgress), HOST_FIELD(AchieveValue))

    std::string ToString() const override;

    SetterType ValueType = SetterType::StateGlobal;
    int Index = 0;
    bool UseProgress = false;  // has no effect
    int AchieveValue = 0;
};

/// All the achievements are unlocked that the rows with the same `AchievementID` name. A target may itself be an
/// achievement of this kind.
struct TableElementAchievementBulkUnlockedCheck final : BaseTableElementAchievement {
    HOST_TYPE(TableElementAchievementBulkUnlockedCheck, BaseTableElementAchievement, HOST_FIELD(TargetAchievement))

    std::string ToString() const override;

    int TargetAchievement = 0;
};

class AchievementTableSequenceIndex final : public BaseAchievementTable<TableElementAchievementSequenceIndex> {
    HOST_TYPE(AchievementTableSequenceIndex, BaseDataTable)
};

class AchievementTableSwitch final : public BaseAchievementTable<TableElementAchievementSwitch> {
    HOST_TYPE(AchievementTableSwitch, BaseDataTable)
};

class AchievementTableSwitchCount final : public BaseAchievementTable<TableElementAchievementSwitchCount> {
    HOST_TYPE(AchievementTableSwitchCount, BaseDataTable)
};

class AchievementTableVariable final : public BaseAchievementTable<TableElementAchievementVariable> {
    HOST_TYPE(AchievementTableVariable, BaseDataTable)
};

class AchievementTableBulkUnlockedCheck final : public BaseAchievementTable<TableElementAchievementBulkUnlockedCheck> {
    HOST_TYPE(AchievementTableBulkUnlockedCheck, BaseDataTable)
};

// ---- Plain lists, which unlock nothing ----

struct TableElementAchievement final : BaseTableElementAchievement {
    HOST_TYPE(TableElementAchievement, BaseTableElementAchievement)

    std::string ToString() const override;
};

struct TableElementAchievementNameID final : TableElement, IAchievementElement {
    HOST_TYPE(TableElementAchievementNameID, TableElement, HOST_FIELD(Name), HOST_FIELD(AchievementId))

    int Id() const override { return AchievementId; }

    std::string Name;
    int AchievementId = 0;
};

struct TableElementAchievementOld final : TableElement {
    HOST_TYPE(TableElementAchievementOld, TableElement, HOST_FIELD(ID), HOST_FIELD(Type), HOST_FIELD(Variable01),
              HOST_FIELD(Variable02), HOST_FIELD(AchievementElement))

    int ID = 0;
    std::string Type;
    int Variable01 = 0;
    int Variable02 = 0;
    std::string AchievementElement;
};

class AchievementTable final : public BaseAchievementTable<TableElementAchievement> {
    HOST_TYPE(AchievementTable, BaseDataTable)
};

class AchievementNameIDTable final : public AutoDataTable<TableElementAchievementNameID> {
    HOST_TYPE(AchievementNameIDTable, BaseDataTable)
};

class AchievementTableOld final : public AutoDataTable<TableElementAchievementOld> {
    HOST_TYPE(AchievementTableOld, BaseDataTable)
};

}  // namespace Fennic::Solvane::Achievement::Game
