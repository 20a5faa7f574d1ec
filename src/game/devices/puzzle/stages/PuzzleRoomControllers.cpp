/*
 * Turns saved switches into one event per room. `OnStarted` checks that the switches exist and
 * calls the `Restore` of the concrete class, which pairs its events with conditions and passes
 * them to `RaiseFirst`. The order of that list is the priority, so the latest stage stands first,
 * and an entry that is `true` serves as the fallback when it stands last.
 */
#include "game/devices/puzzle/stages/PuzzleRoomControllers.h"

#include "engine/core/data/DataVelin.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"

namespace Fennic::Solvane::Puzzle {

using Velin::VelinManager;

void BasePuzzleRoomController::OnStarted() {
    if (VelinManager::HasInstance() && VelinManager::Database() && VelinManager::Database()->FileSwitches) {
        Restore();
    }
}

bool BasePuzzleRoomController::IsOn(int fileSwitch) {
    return VelinManager::States()->GetFileSwitch(fileSwitch);
}

// A stage refers to its event without copying it; the events are members of the controller, which
// outlive the call.
void BasePuzzleRoomController::RaiseFirst(std::initializer_list<Stage> stages) {
    if (const auto stage = std::ranges::find_if(stages, &Stage::isReached); stage != stages.end()) {
        stage->event.Invoke();
    }
}

// ---- The rules ----

void ActivatePuzzleController::Restore() const {
    // With the solved switch off and the other two on, `m_afterMemoryDive` is raised and
    // `m_approachWallPiece` is not.
    RaiseFirst({{m_solved, IsOn(m_solvedFileSwitchId)},
                {m_afterMemoryDive, IsOn(m_afterMemoryDiveFileSwitchId)},
                {m_approachWallPiece, IsOn(m_approachWallPieceFileSwitchId)},
                {m_notSolved, true}});
}

void CelestialGlobePuzzleController::Restore() const {
    RaiseFirst({{m_solved, IsOn(m_solvedFileSwitchId)}, {m_notSolved, true}});
}

void ChessPuzzleController::Restore() const {
    const bool first = IsOn(m_chess1SolvedFileSwitchId);
    const bool second = IsOn(m_chess2SolvedFileSwitchId);
    // The second puzzle counts only together with the first. Both on gives `m_chess2Solved`, the
    // first alone `m_chess1Solved`, and neither `m_notSolved`.
    RaiseFirst({{m_chess2Solved, first && second}, {m_chess1Solved, first}, {m_notSolved, !second}});
}

void CrystalHolderPuzzleController::Restore() const {
    // Here a later switch is enough by itself: the laser's switch wins even if the two earlier
    // ones are off.
    RaiseFirst({{m_crystalLaserSolved, IsOn(m_crystalLaserSolvedFileSwitchId)},
                {m_crystalHolderSolved, IsOn(m_crystalHolderSolvedFileSwitchId)},
                {m_activated, IsOn(m_activatedFileSwitchId)},
                {m_notSolved, true}});
}

void LaserPuzzleController::Restore() const {
    const bool cardKey = IsOn(m_cardKeySolvedFileSwitchId);
    const bool laser = IsOn(m_laserSolvedFileSwitchId);
    // As with the chess puzzles, the laser needs the card key's switch as well, and `m_notSolved`
    // depends on the laser's switch instead of being a plain fallback.
    RaiseFirst({{m_laserSolved, cardKey && laser}, {m_cardKeySolved, cardKey}, {m_notSolved, !laser}});
}

void LastChessLaserPuzzleController::Restore() const {
    RaiseFirst({{m_puzzle7Solved, IsOn(m_puzzle7SolvedFileSwitchId)},
                {m_solved, IsOn(m_solvedFileSwitchId)},
                {m_notSolved, true}});
}

void LastChessPuzzleController::Restore() const {
    RaiseFirst({{m_laserSolved, IsOn(m_laserSolvedFileSwitchId)},
                {m_solved, IsOn(m_solvedFileSwitchId)},
                {m_notSolved, true}});
}

void LastDistributionBoardController::Restore() const {
    RaiseFirst({{m_solved, IsOn(m_solvedFileSwitchId)}, {m_notSolved, true}});
}

void LilyHintControllerPrivateRoom::Restore() const {
    // The switch for puzzle 7 is tested first, so it hides the other one when both are on.
    RaiseFirst({{m_puzzle7Activated, IsOn(m_puzzle7ActivatedFileSwitchId)},
                {m_puzzleActivated, IsOn(m_puzzleActivatedFileSwitchId)},
                {m_notActivated, true}});
}

}  // namespace Fennic::Solvane::Puzzle
