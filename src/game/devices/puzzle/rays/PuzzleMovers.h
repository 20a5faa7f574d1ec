// Parts of a puzzle that turn or slide in their local space while a button is pressed:
//
//     "m_triggerEvent": [{"to": "#mirror", "call": "ActivateRotateUp"}],
//     "m_untriggerEvent": [{"to": "#mirror", "call": "DeactivateRotate"}]
//
// Each raises `m_stoppedEvent` once it has stopped. Check the puzzle at that moment.
#pragma once

#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"
#include "host/objects/types/Enum.h"

namespace Fennic::Solvane::Puzzle {

class BasePuzzleMover : public Host::Component {
    HOST_TYPE(BasePuzzleMover, Host::Component, HOST_FIELD(m_axis), HOST_FIELD(m_stoppedEvent),
              HOST_OPERATION(InvokeStoppedEvent))

public:
    HOST_INNER_ENUM(Axis, X, Y, Z)

    void InvokeStoppedEvent() { m_stoppedEvent.Invoke(); }

protected:
    explicit BasePuzzleMover(Axis axis) : m_axis(axis) {}

    /// Returns a vector with `amount` on the mover's axis, and 0 on the other two.
    glm::vec3 OnAxis(float amount) const;

private:
    Axis m_axis;
    Host::AuthoredEvent<> m_stoppedEvent;
};

/// The base of movers that go up and down between two limits. If both directions are active, down wins. A part at its
/// limit counts as moving until it is deactivated.
class BasePuzzleLimitedMover : public BasePuzzleMover {
    HOST_TYPE(BasePuzzleLimitedMover, BasePuzzleMover)

protected:
    /// The speed and the limits, in degrees or metres. The limits are relative to the authored pose.
    struct Track {
        float speed;  // per second
        float downLimit;
        float upLimit;
    };

    using BasePuzzleMover::BasePuzzleMover;

    void ActivateUp() { m_isUpActive = true; }
    void ActivateDown() { m_isDownActive = true; }
    void Deactivate();

    virtual Track GetTrack() const = 0;
    virtual void MoveBy(const glm::vec3& step) = 0;

    void OnFrame() override;

private:
    float m_travel = 0;
    bool m_isUpActive = false;
    bool m_isDownActive = false;
    bool m_isRequestStop = false;
};

class PuzzleFreeRotater final : public BasePuzzleLimitedMover {
    HOST_TYPE(PuzzleFreeRotater, BasePuzzleLimitedMover, HOST_FIELD(m_rotateSpeed), HOST_FIELD(m_rotateUpLimit),
              HOST_FIELD(m_rotateDownLimit), HOST_OPERATION(ActivateRotateUp), HOST_OPERATION(ActivateRotateDown),
              HOST_OPERATION(DeactivateRotate))

public:
    PuzzleFreeRotater() : BasePuzzleLimitedMover(Axis::Z) {}

    void ActivateRotateUp() { ActivateUp(); }
    void ActivateRotateDown() { ActivateDown(); }
    void DeactivateRotate() { Deactivate(); }

private:
    Track GetTrack() const override { return {m_rotateSpeed, m_rotateDownLimit, m_rotateUpLimit}; }
    void MoveBy(const glm::vec3& step) override;

    float m_rotateSpeed = 30;  // degrees per second
    float m_rotateUpLimit = 60;
    float m_rotateDownLimit = -60;
};

class PuzzlePositionMover final : public BasePuzzleLimitedMover {
    HOST_TYPE(PuzzlePositionMover, BasePuzzleLimitedMover, HOST_FIELD(m_moveSpeed), HOST_FIELD(m_moveUpLimit),
              HOST_FIELD(m_moveDownLimit), HOST_OPERATION(ActivateMoveUp), HOST_OPERATION(ActivateMoveDown),
              HOST_OPERATION(DeactivateMove))

public:
    PuzzlePositionMover() : BasePuzzleLimitedMover(Axis::Y) {}

    void ActivateMoveUp() { ActivateUp(); }
    void ActivateMoveDown() { ActivateDown(); }
    void DeactivateMove() { Deactivate(); }

private:
    Track GetTrack() const override { return {m_moveSpeed, m_moveDownLimit, m_moveUpLimit}; }
    void MoveBy(const glm::vec3& step) override;

    float m_moveSpeed = 0.1f;  // metres per second
    float m_moveUpLimit = 1;
    float m_moveDownLimit = -1;
};

/// Keeps turning in one direction while it is active, in steps of `m_rotateUnit`. When it is deactivated, it finishes
/// the current step.
class PuzzleRotater final : public BasePuzzleMover {
    HOST_TYPE(PuzzleRotater, BasePuzzleMover, HOST_FIELD(m_rotateUnit), HOST_FIELD(m_rotateTime),
              HOST_OPERATION(SetRotateActive))

public:
    PuzzleRotater() : BasePuzzleMover(Axis::Z) {}

    void SetRotateActive(bool isActive);

protected:
    void OnFrame() override;
    void OnLateFrame() override;

private:
    float m_rotateUnit = 90;    // degrees; more than 0
    float m_rotateTime = 0.5f;  // seconds per step; a frame turns at most one step, and with 0 exactly one

    float m_currentDegree = 0;
    float m_targetDegree = 0;
    bool m_isRequestActive = false;
    bool m_isActive = false;
    bool m_isStopped = false;
};

}  // namespace Fennic::Solvane::Puzzle
