/*
 * Keeps the status of each area and changes it by looking up a row in a fixed table, so the rules
 * for swaps, zones and memory dives are data instead of branches. A status is the index of its
 * row, and an event picks the column with the next status. Lookups by scene name hand out the
 * table's own entry, so a change of status is seen by whoever looks the area up next.
 */
#include "game/exploration/dream/ExtendedDreamTable.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/scenes/VelinSceneController.h"
#include "host/base/Log.h"

#include <algorithm>
#include <array>

namespace Fennic::Solvane::Visor {
namespace {

// Short names for the table: the open dream and the closed office, each before its twin, outside its zone, and in it.
constexpr auto Open = AreaStatus::PossibleToExtendedDream;
constexpr auto OpenOut = AreaStatus::PossibleToExtendedDreamOutsideZone;
constexpr auto Dream = AreaStatus::ExtendedDream;
constexpr auto Closed = AreaStatus::PossibleToAROffice;
constexpr auto ClosedOut = AreaStatus::PossibleToAROfficeOutsideZone;
constexpr auto Office = AreaStatus::AROffice;
constexpr auto Private = AreaStatus::Private;
// A dive has no status for the twin: Open and Dream both go to DiveOpen, and Closed and Office
// both to DiveClosed. The end of a dive therefore leads to the normal area, not back into the
// twin.
constexpr auto DiveOpen = AreaStatus::MemoryDiveWithinPossibleToExtendedDream;
constexpr auto DiveOpenOut = AreaStatus::MemoryDiveWithinPossibleToExtendedDreamOutsideZone;
constexpr auto DiveClosed = AreaStatus::MemoryDiveWithinPossibleToAROffice;
constexpr auto DiveClosedOut = AreaStatus::MemoryDiveWithinPossibleToAROfficeOutsideZone;
constexpr auto DivePrivate = AreaStatus::MemoryDiveWithinPrivate;

// One row for each status, in the order of their numbers.
// clang-format off
constexpr std::array<AreaStatusRow, 12> Rows{{
    // swap         leaving        entering     dive on        dive off   pin    panel                     text
    {Dream,         OpenOut,       Open,        DiveOpen,      Open,      true,  AreaPanel::Real,          "パブリック"},
    {OpenOut,       OpenOut,       Open,        DiveOpenOut,   OpenOut,   false, AreaPanel::Real,          "区域外です"},
    {Open,          OpenOut,       Dream,       DiveOpen,      Dream,     true,  AreaPanel::ExtendedDream, "パブリック空間内"},
    {Office,        ClosedOut,     Closed,      DiveClosed,    Closed,    true,  AreaPanel::Real,          "クローズド"},
    {ClosedOut,     ClosedOut,     Closed,      DiveClosedOut, ClosedOut, false, AreaPanel::Real,          "区域外です"},
    {Closed,        ClosedOut,     Office,      DiveClosed,    Office,    true,  AreaPanel::AROffice,      "クローズド空間内"},
    {Private,       Private,       Private,     DivePrivate,   Private,   false, AreaPanel::Real,          "プライベート"},
    {DiveOpen,      DiveOpenOut,   DiveOpen,    DiveOpen,      Open,      true,  AreaPanel::MemoryDive,    "パブリック"},
    {DiveOpenOut,   DiveOpenOut,   DiveOpen,    DiveOpenOut,   OpenOut,   false, AreaPanel::MemoryDive,    "区域外です"},
    {DiveClosed,    DiveClosedOut, DiveClosed,  DiveClosed,    Closed,    true,  AreaPanel::MemoryDive,    "クローズド"},
    {DiveClosedOut, DiveClosedOut, DiveClosed,  DiveClosedOut, ClosedOut, false, AreaPanel::MemoryDive,    "区域外です"},
    {DivePrivate,   DivePrivate,   DivePrivate, DivePrivate,   Private,   false, AreaPanel::MemoryDive,    "プライベート"},
}};
// clang-format on

const AreaStatusRow* FindRow(AreaStatus status) {
    // A negative number wraps to a huge index here, so the single comparison below rejects it too.
    const auto index = static_cast<std::size_t>(status);
    return index < Rows.size() ? &Rows[index] : nullptr;
}

}  // namespace

const AreaStatusRow& AreaStatusRow::Of(AreaStatus areaStatus) {
    const AreaStatusRow* const row = FindRow(areaStatus);
    if (!row) {
        throw Host::ArgumentOutOfRangeException("areaStatus");
    }
    return *row;
}

// ---- One area ----

void ExtendedDreamModel::Follow(AreaStatus AreaStatusRow::* change) {
    if (const AreaStatusRow* const row = FindRow(_areaStatus)) {
        _areaStatus = row->*change;
    }
}

void ExtendedDreamModel::ChangeAreaStatus() {
    Follow(&AreaStatusRow::afterSwap);
}

void ExtendedDreamModel::MatchAreaStatus(bool isInTwin) {
    // The swap column leads both ways, so without this test a second call with the same argument
    // would undo the first. Statuses outside the zone, in a dive or private lead to themselves:
    // asking for the twin in OpenOut leaves OpenOut.
    if (isInTwin != (_areaStatus == Dream || _areaStatus == Office)) {
        ChangeAreaStatus();
    }
}

// Leaving also ends a stay in the twin: Dream becomes OpenOut, and entering then gives Open. The
// zone is still tracked during a dive, so DiveOpen becomes DiveOpenOut, and that dive ends in
// OpenOut.
void ExtendedDreamModel::ChangeAreaStatusByOutsideZone(bool isOutsideZone) {
    Follow(isOutsideZone ? &AreaStatusRow::afterLeaving : &AreaStatusRow::afterEntering);
}

void ExtendedDreamModel::ChangeAreaStatusByMemoryDive(bool isMemoryDive) {
    Follow(isMemoryDive ? &AreaStatusRow::afterDiveOn : &AreaStatusRow::afterDiveOff);
}

// ---- The table ----

std::shared_ptr<ExtendedDreamModel> ExtendedDreamTable::GetFromBaseEvtSceneName(
    const std::string& baseEvtSceneName) const {
    // Null entries are skipped before their name is read.
    const auto found = std::ranges::find_if(
        _table, [&](const auto& area) { return area && area->BaseEvtSceneName() == baseEvtSceneName; });
    if (found != _table.end()) {
        return *found;
    }
    Host::Log::Warning(baseEvtSceneName +
                       "に対応する拡張夢遷移に関する情報Modelが存在しません\n"
                       "ExtendedDreamTableの設定が漏れていないか確認してください "
                       "(ExtendedDreamTable has no row for this scene)");
    return nullptr;
}

std::shared_ptr<ExtendedDreamModel> ExtendedDreamTable::GetCurrent() const {
    const auto scene = Velin::VelinManager::Scenes()->GetCurrentManagedScene();
    // A permanent scene is ruled out before the search, so it gives null without the warning about
    // a missing row.
    return scene && !scene->IsPermanent() ? GetFromBaseEvtSceneName(scene->Name()) : nullptr;
}

}  // namespace Fennic::Solvane::Visor
