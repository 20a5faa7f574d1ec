// Checks whether a puzzle is solved when the scene calls `Check`, and raises a success or a failure event:
//
//     "m_stoppedEvent": [{"to": "#checker", "call": "Check"}]
//     {"$type": "PuzzleChecker", "m_puzzleValidator": "#aim", "m_successEvent": [{"to": "#solved", "call": "Play"}]}
//
// Success is raised only once. It is not saved: store it in a file switch, and let a room controller call
// `SetIsCleared`.
#pragma once

#include "game/devices/puzzle/checks/PuzzleValidatorBase.h"
#include "host/objects/AuthoredEvent.h"

namespace Fennic::Solvane::Puzzle {

class PuzzleSocketValidator;

class BasePuzzleChecker : public Host::Component {
    HOST_TYPE(BasePuzzleChecker, Host::Component, HOST_FIELD(m_isCleared), HOST_FIELD(m_successEvent),
              HOST_FIELD(m_failureEvent), HOST_OPERATION(Check), HOST_OPERATION(SetIsCleared),
              HOST_OPERATION(InvokeSuccessEvent), HOST_OPERATION(InvokeFailureEvent))

public:
    /// Checks the puzzle. Does nothing before the current scene is ready, after the puzzle is cleared, and inside the
    /// checker's own events.
    void Check();

    /// Whether the puzzle is solved. Becomes true after the success event of a check.
    bool IsCleared() const { return m_isCleared; }
    void SetIsCleared(bool isCleared) { m_isCleared = isCleared; }

    /// These raise the event without checking the puzzle.
    void InvokeSuccessEvent() { m_successEvent.Invoke(); }
    void InvokeFailureEvent() { m_failureEvent.Invoke(); }

protected:
    virtual bool IsSolved() = 0;
    virtual void ReportFailure() { InvokeFailureEvent(); }

private:
    bool m_isCleared = false;
    Host::AuthoredEvent<> m_successEvent;
    Host::AuthoredEvent<> m_failureEvent;

    bool m_isChecking = false;
};

class PuzzleChecker final : public BasePuzzleChecker {
    HOST_TYPE(PuzzleChecker, BasePuzzleChecker, HOST_FIELD(m_puzzleValidator))

protected:
    bool IsSolved() override { return m_puzzleValidator->Validate(); }

private:
    Host::Ref<PuzzleValidatorBase> m_puzzleValidator;
};

/// Checks a set of sockets. It distinguishes a wrong arrangement from an incomplete one.
class PuzzleSocketAllChecker final : public BasePuzzleChecker {
    HOST_TYPE(PuzzleSocketAllChecker, BasePuzzleChecker, HOST_FIELD(m_puzzleValidators),
              HOST_FIELD(m_failureFilledEvent))

public:
    /// Returns whether every socket holds a correct piece, and sets `isFilled` to whether every socket holds any piece.
    /// Both are false without sockets.
    bool Validate(bool& isFilled) const;

protected:
    bool IsSolved() override { return Validate(m_wasFilled); }
    void ReportFailure() override { m_wasFilled ? m_failureFilledEvent.Invoke() : InvokeFailureEvent(); }

private:
    std::vector<Host::Ref<PuzzleSocketValidator>> m_puzzleValidators;
    Host::AuthoredEvent<> m_failureFilledEvent;  // raised instead of the failure event when no socket is empty

    bool m_wasFilled = false;  // whether all sockets were filled at the last check
};

}  // namespace Fennic::Solvane::Puzzle
