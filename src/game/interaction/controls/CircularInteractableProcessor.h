// The logic behind dials and other things that a hand turns. It follows the hand around an axis and counts its angle in
// whole degrees, past whole turns:
//
//     m_processor = TurnAbout(m_axis, {.division = 8}, [this](int degree) { Show(degree); },
//                             [this](int degree) { Show(degree); });
//
// The owner calls `OnSelectEntered`, `OnSelectExited`, `OnEnable` and, in each frame, `Update`.
#pragma once

#include "foundation/core/IHolder.h"
#include "foundation/math/Repeater.h"
#include "host/objects/Ref.h"

#include <functional>

namespace Host {
class Interactor;
class Transform;
}  // namespace Host

namespace Fennic::Solvane::Interaction {

struct CircularDegreeNormalizer {
    /// Returns the same direction within [-180, 180).
    static int Convert(int degree) { return Fennic::Module::Math::Degree::NormalizeSigned(degree); }
};

/// Accepts changes of up to `allowedDeltaHalf` degrees in either direction.
class CircularDegreeDeltaValidator {
public:
    explicit CircularDegreeDeltaValidator(int allowedDeltaHalf) : m_allowedDeltaHalf(std::abs(allowedDeltaHalf)) {}
    bool Validate(int delta) const { return std::abs(delta) <= m_allowedDeltaHalf; }

private:
    int m_allowedDeltaHalf;
};

/// Snaps an angle to the nearest of `division` steps in a turn; halfway between two it goes up.
class CircularDegreeRounder {
public:
    /// Throws `ArgumentException` unless `division` is a divisor of 360.
    explicit CircularDegreeRounder(int division);
    int Convert(float degree) const;

private:
    float m_delta;  // degrees per step
};

class ICircularDegreeCounter : public Fennic::Module::Generic::IHolder<int> {
public:
    /// Turns the short way to the direction `degree`, unless that change is larger than allowed. Returns the count in
    /// degrees.
    virtual int Rotate(int degree) = 0;
    virtual void Reset(int degree) = 0;
};

class CircularDegreeCounter final : public ICircularDegreeCounter {
public:
    CircularDegreeCounter(int degree, CircularDegreeDeltaValidator deltaValidator)
        : m_degree(degree), m_deltaValidator(deltaValidator) {}

    int Value() const override { return m_degree; }
    int Rotate(int degree) override;
    void Reset(int degree) override { m_degree = degree; }

private:
    int m_degree;
    CircularDegreeDeltaValidator m_deltaValidator;
};

class CircularInteractableProcessor {
public:
    using DegreeOf = std::function<int(const Host::Interactor&)>;
    using DegreeEvent = std::function<void(int degree)>;

    CircularInteractableProcessor(DegreeOf interactorDegreeConverter, CircularDegreeRounder degreeRounder,
                                  CircularDegreeCounter degreeCounter, DegreeEvent updateEvent, DegreeEvent resetEvent);

    /// The count, in degrees.
    int Value() const { return m_degreeCounter.Value(); }

    /// The interactor that is followed; empty while there is none.
    const Host::Ref<Host::Interactor>& Interactor() const { return m_interactor; }

    /// Taking hold does not change the count, wherever the hand is. A second hand is ignored, even after the first has
    /// let go.
    void OnSelectEntered(const Host::Ref<Host::Interactor>& interactor);
    void OnSelectExited(const Host::Ref<Host::Interactor>& interactor);

    /// Follows the hand, and runs the update event if the count has changed.
    void Update();

    /// Runs the reset event.
    void OnEnable() const { m_resetEvent(Value()); }

    /// Stops following the hand, sets the count to the step nearest to `degree`, and runs the update event.
    void ForceReset(int degree);

    /// Stops following the hand.
    void ResetInteractor();

private:
    DegreeOf m_interactorDegreeConverter;
    CircularDegreeRounder m_degreeRounder;
    CircularDegreeCounter m_degreeCounter;
    DegreeEvent m_updateEvent;
    DegreeEvent m_resetEvent;

    Host::Ref<Host::Interactor> m_interactor;
    int m_adjustDegree = 0;  // the count minus the hand's angle, when it took hold
};

struct CircularSteps {
    int division = 360;         // steps per turn; must divide 360
    int allowedDeltaHalf = 60;  // a change of more degrees than this in one frame is ignored
    int initDegree = 0;
};

/// Returns the processor of a thing that turns about the z axis of `axis`. The angle is measured from its up direction;
/// counter-clockwise is positive when looking along z. Throws an exception if there is no axis, or if the division is
/// no divisor of 360.
CircularInteractableProcessor TurnAbout(const Host::Ref<Host::Transform>& axis, const CircularSteps& steps,
                                        CircularInteractableProcessor::DegreeEvent updateEvent,
                                        CircularInteractableProcessor::DegreeEvent resetEvent);

}  // namespace Fennic::Solvane::Interaction
