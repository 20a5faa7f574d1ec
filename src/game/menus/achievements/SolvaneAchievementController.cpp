/*
 * Turns table rows into subscriptions that end in an unlock. Once the engine has been initialized,
 * each table is tried as all five kinds of rule table, and its rows go to the Add overload for
 * their type. Sequence, switch and variable rows subscribe at once; switch-count and bulk rows are
 * first collected in resolvers by achievement id, which subscribe after the last table. The plain
 * subscriptions are tied to this component, while the resolvers are disposed by hand.
 */
#include "game/menus/achievements/SolvaneAchievementController.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/values/VelinValueWriters.h"
#include "engine/state/StorylineController.h"
#include "game/menus/achievements/AchievementManager.h"
#include "host/base/Guarded.h"

#include <fmt/format.h>

namespace Fennic::Solvane::Achievement::Game {
namespace {

using Velin::VelinManager;

/// Throws unless the row's scope can be followed outside a sequence.
template <class Row>
void RequireLastingScope(const Row& row) {
    // Thrown before Add subscribes or makes a resolver, so a refused row leaves nothing behind.
    if (row.ValueType == SetterType::Processor || row.ValueType == SetterType::ReturnValue) {
        throw Host::ArgumentException(fmt::format("Unsupported setter type. The rule {} is skipped.", row.ToString()));
    }
}

}  // namespace

void SolvaneAchievementController::Unlock(const Element& element) {
    AchievementManager::Instance()->UnlockAsync(element).Forget();
}

void SolvaneAchievementController::OnStarted() {
    VelinManager::InitializeCompletedAsObservable().Subscribe([this] { AddRules(); }).AddTo(this);
}

void SolvaneAchievementController::AddRules() {
    for (const auto& table : m_tablesAchievement) {
        AddRows<AchievementTableBulkUnlockedCheck>(table);
        AddRows<AchievementTableSequenceIndex>(table);
        AddRows<AchievementTableSwitch>(table);
        AddRows<AchievementTableSwitchCount>(table);
        AddRows<AchievementTableVariable>(table);
    }
    // Rows for one id may be spread over several tables, so a resolver must not start with only
    // part of its conditions.
    for (const auto& [id, resolver] : m_switchCountResolvers) {
        resolver->CreateSubscribe();
    }
    for (const auto& [id, resolver] : m_bulkUnlockedCheckResolvers) {
        resolver->CreateSubscribe();
    }
}

void SolvaneAchievementController::OnDestroyed() {
    for (const auto& [id, resolver] : m_switchCountResolvers) {
        resolver->Dispose();
    }
    for (const auto& [id, resolver] : m_bulkUnlockedCheckResolvers) {
        resolver->Dispose();
    }
}

template <class Table>
void SolvaneAchievementController::AddRows(const Host::Ref<ExcelDataTable::AnyDataTable>& table) {
    if (const Host::Ref<Table> rules = table.As<Table>()) {
        for (const auto& row : rules->TypedTable()) {
            // Guarded row by row, so that a row that throws does not keep the rest of the table
            // from being added.
            Host::Guarded([&] { Add(row); }, this);
        }
    }
}

template <class Event, class Row>
void SolvaneAchievementController::UnlockAt(const Host::Observable<Event>& events, const Row& row) {
    // The row is itself the element to unlock. It is copied to the heap because the subscription
    // outlives the loop's reference into the table.
    events.Subscribe([element = Element(std::make_shared<Row>(row))] { Unlock(element); }).AddTo(this);
}

// ---- The kinds of rule ----

void SolvaneAchievementController::Add(const TableElementAchievementSequenceIndex& row) {
    using enum TableElementAchievementSequenceIndex::EventModeType;
    const auto& story = VelinManager::Storyline();
    if (row.EventMode == Start) {
        const auto isIt = [row](int next) { return next == row.SequenceIndex; };
        UnlockAt(story->OnNextIndexDecidedAsObservable().Where(isIt), row);
    } else if (row.EventMode == End || row.EventMode == EndWithValue) {
        const auto isIt = [row](const Velin::SequenceResult& ended) {
            // With index 5 and target value 2, End fires for every result of sequence 5, but
            // EndWithValue only when that result is 2.
            return ended.SequenceIndex == row.SequenceIndex &&
                   (row.EventMode == End || ended.Result == row.TargetValue);
        };
        UnlockAt(story->OnStorylineSceneCompletedAsObservable().Where(isIt), row);
    }
}

void SolvaneAchievementController::Add(const TableElementAchievementSwitch& row) {
    RequireLastingScope(row);
    const auto changes = Velin::VelinSwitchWriter::ValueChangedObservable(nullptr, row.ValueType, row.Index);
    UnlockAt(changes.Where([](bool isOn) { return isOn; }), row);
}

void SolvaneAchievementController::Add(const TableElementAchievementVariable& row) {
    RequireLastingScope(row);
    const auto changes = Velin::VelinVariableWriter::ValueChangedObservable(nullptr, row.ValueType, row.Index);
    // At least, not exactly: with a goal of 4, a change from 2 to 5 still unlocks.
    UnlockAt(changes.Where([goal = row.AchieveValue](int value) { return value >= goal; }), row);
}

void SolvaneAchievementController::Add(const TableElementAchievementSwitchCount& row) {
    RequireLastingScope(row);
    auto& resolver = m_switchCountResolvers[row.Id()];
    if (!resolver) {
        resolver = std::make_shared<AchievementSwitchCountResolver>(row.Id(), row.ValueType);
    }
    // The first row of an id fixes the value type of its resolver; a later row with another type
    // adds no index.
    if (resolver->ValueType() == row.ValueType) {
        resolver->AddSwitchIndex(row.Index);
    }
}

void SolvaneAchievementController::Add(const TableElementAchievementBulkUnlockedCheck& row) {
    // Rows with the same id add their targets to one resolver, which the first of them creates.
    auto& resolver = m_bulkUnlockedCheckResolvers[row.Id()];
    if (!resolver) {
        resolver = std::make_shared<AchievementBulkUnlockedCheckResolver>(row.Id());
    }
    resolver->AddTargetAchievement(row.TargetAchievement);
}

}  // namespace Fennic::Solvane::Achievement::Game
