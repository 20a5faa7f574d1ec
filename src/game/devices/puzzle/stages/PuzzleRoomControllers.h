// A room controller restores the stage that the player has reached in a puzzle room. When it starts, it reads the
// room's file switches and raises at most one event. The scene wires everything that belongs to that stage to the
// event:
//
//     {"$type": "CelestialGlobePuzzleController", "m_solvedFileSwitchId": 110313,
//      "m_solved": [{"to": "#checker", "call": "SetIsCleared", "with": true}]}
//
// The classes differ only in their stages. Unless one says otherwise, the latest stage whose switch is on wins.
#pragma once

#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"

namespace Fennic::Solvane::Puzzle {

class BasePuzzleRoomController : public Host::Component {
    HOST_TYPE(BasePuzzleRoomController, Host::Component)

protected:
    using Event = Host::AuthoredEvent<>;

    struct Stage {
        const Event& event;
        bool isReached;
    };

    /// Called at the start, unless the engine has no file switches.
    virtual void Restore() const = 0;

    static bool IsOn(int fileSwitch);
    /// Raises the event of the first stage that is reached, if there is one.
    static void RaiseFirst(std::initializer_list<Stage> stages);

    void OnStarted() override;
};

class ActivatePuzzleController final : public BasePuzzleRoomController {
    HOST_TYPE(ActivatePuzzleController, BasePuzzleRoomController, HOST_FIELD(m_notSolved),
              HOST_FIELD(m_approachWallPiece), HOST_FIELD(m_afterMemoryDive), HOST_FIELD(m_solved),
              HOST_FIELD(m_approachWallPieceFileSwitchId), HOST_FIELD(m_afterMemoryDiveFileSwitchId),
              HOST_FIELD(m_solvedFileSwitchId))

    void Restore() const override;

    Event m_notSolved;
    Event m_approachWallPiece;
    Event m_afterMemoryDive;
    Event m_solved;
    int m_approachWallPieceFileSwitchId = 0;
    int m_afterMemoryDiveFileSwitchId = 0;
    int m_solvedFileSwitchId = 0;
};

class CelestialGlobePuzzleController final : public BasePuzzleRoomController {
    HOST_TYPE(CelestialGlobePuzzleController, BasePuzzleRoomController, HOST_FIELD(m_notSolved), HOST_FIELD(m_solved),
              HOST_FIELD(m_solvedFileSwitchId))

    void Restore() const override;

    Event m_notSolved;
    Event m_solved;
    int m_solvedFileSwitchId = 0;
};

/// Raises nothing when only the second switch is on.
class ChessPuzzleController final : public BasePuzzleRoomController {
    HOST_TYPE(ChessPuzzleController, BasePuzzleRoomController, HOST_FIELD(m_notSolved), HOST_FIELD(m_chess1Solved),
              HOST_FIELD(m_chess2Solved), HOST_FIELD(m_chess1SolvedFileSwitchId),
              HOST_FIELD(m_chess2SolvedFileSwitchId))

    void Restore() const override;

    Event m_notSolved;
    Event m_chess1Solved;
    Event m_chess2Solved;
    int m_chess1SolvedFileSwitchId = 0;
    int m_chess2SolvedFileSwitchId = 0;
};

class CrystalHolderPuzzleController final : public BasePuzzleRoomController {
    HOST_TYPE(CrystalHolderPuzzleController, BasePuzzleRoomController, HOST_FIELD(m_notSolved), HOST_FIELD(m_activated),
              HOST_FIELD(m_crystalHolderSolved), HOST_FIELD(m_crystalLaserSolved), HOST_FIELD(m_activatedFileSwitchId),
              HOST_FIELD(m_crystalHolderSolvedFileSwitchId), HOST_FIELD(m_crystalLaserSolvedFileSwitchId))

    void Restore() const override;

    Event m_notSolved;
    Event m_activated;
    Event m_crystalHolderSolved;
    Event m_crystalLaserSolved;
    int m_activatedFileSwitchId = 0;
    int m_crystalHolderSolvedFileSwitchId = 0;
    int m_crystalLaserSolvedFileSwitchId = 0;
};

/// Raises nothing when only the laser's switch is on.
class LaserPuzzleController final : public BasePuzzleRoomController {
    HOST_TYPE(LaserPuzzleController, BasePuzzleRoomController, HOST_FIELD(m_notSolved), HOST_FIELD(m_cardKeySolved),
              HOST_FIELD(m_laserSolved), HOST_FIELD(m_cardKeySolvedFileSwitchId), HOST_FIELD(m_laserSolvedFileSwitchId))

    void Restore() const override;

    Event m_notSolved;
    Event m_cardKeySolved;
    Event m_laserSolved;
    int m_cardKeySolvedFileSwitchId = 0;
    int m_laserSolvedFileSwitchId = 0;
};

class LastChessLaserPuzzleController final : public BasePuzzleRoomController {
    HOST_TYPE(LastChessLaserPuzzleController, BasePuzzleRoomController, HOST_FIELD(m_notSolved), HOST_FIELD(m_solved),
              HOST_FIELD(m_puzzle7Solved), HOST_FIELD(m_solvedFileSwitchId), HOST_FIELD(m_puzzle7SolvedFileSwitchId))

    void Restore() const override;

    Event m_notSolved;
    Event m_solved;
    Event m_puzzle7Solved;
    int m_solvedFileSwitchId = 0;
    int m_puzzle7SolvedFileSwitchId = 0;
};

class LastChessPuzzleController final : public BasePuzzleRoomController {
    HOST_TYPE(LastChessPuzzleController, BasePuzzleRoomController, HOST_FIELD(m_notSolved), HOST_FIELD(m_solved),
              HOST_FIELD(m_laserSolved), HOST_FIELD(m_solvedFileSwitchId), HOST_FIELD(m_laserSolvedFileSwitchId))

    void Restore() const override;

    Event m_notSolved;
    Event m_solved;
    Event m_laserSolved;
    int m_solvedFileSwitchId = 0;
    int m_laserSolvedFileSwitchId = 0;
};

class LastDistributionBoardController final : public BasePuzzleRoomController {
    HOST_TYPE(LastDistributionBoardController, BasePuzzleRoomController, HOST_FIELD(m_notSolved), HOST_FIELD(m_solved),
              HOST_FIELD(m_solvedFileSwitchId))

    void Restore() const override;

    Event m_notSolved;
    Event m_solved;
    int m_solvedFileSwitchId = 0;
};

class LilyHintControllerPrivateRoom final : public BasePuzzleRoomController {
    HOST_TYPE(LilyHintControllerPrivateRoom, BasePuzzleRoomController, HOST_FIELD(m_notActivated),
              HOST_FIELD(m_puzzleActivated), HOST_FIELD(m_puzzle7Activated), HOST_FIELD(m_puzzleActivatedFileSwitchId),
              HOST_FIELD(m_puzzle7ActivatedFileSwitchId))

    void Restore() const override;

    Event m_notActivated;
    Event m_puzzleActivated;
    Event m_puzzle7Activated;
    int m_puzzleActivatedFileSwitchId = 0;
    int m_puzzle7ActivatedFileSwitchId = 0;
};

}  // namespace Fennic::Solvane::Puzzle
