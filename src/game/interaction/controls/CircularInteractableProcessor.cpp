/*
 * Follows a hand around an axis and keeps a stepped angle that counts on past whole turns. In each
 * update the hand's direction gets the offset taken at the grab, is snapped to the nearest step,
 * and goes to the counter, which adds the short way there unless that is more than the allowed
 * change.
 */
#include "game/interaction/controls/CircularInteractableProcessor.h"

#include "foundation/core/Required.h"
#include "host/base/Errors.h"
#include "host/base/Math.h"
#include "host/interaction/Interactor.h"

namespace Fennic::Solvane::Interaction {

CircularDegreeRounder::CircularDegreeRounder(int division) {
    constexpr int MAX_DEGREE = 360;
    if (division < 1 || division > MAX_DEGREE) {
        throw Host::ArgumentException("\"division\" requires [1, 360]");
    }
    if (MAX_DEGREE % division != 0) {
        throw Host::ArgumentException("\"division\" is not a divisor of 360");
    }
    m_delta = static_cast<float>(MAX_DEGREE) / static_cast<float>(division);
}

int CircularDegreeRounder::Convert(float degree) const {
    // Floor treats negative angles like positive ones, where a cast would cut towards zero. With 8
    // divisions a step is 45: 67 gives floor(89.5 / 45) = 1, so 45, and -23 gives floor(-0.5 / 45)
    // = -1, so -45.
    return Host::Round(std::floor((degree + m_delta / 2) / m_delta) * m_delta);
}

int CircularDegreeCounter::Rotate(int degree) {
    // At a count of 350, the direction 10 differs by -340, which normalises to 20, and the count
    // becomes 370.
    if (const int delta = CircularDegreeNormalizer::Convert(degree - m_degree); m_deltaValidator.Validate(delta)) {
        m_degree += delta;
    }
    return m_degree;
}

CircularInteractableProcessor::CircularInteractableProcessor(DegreeOf interactorDegreeConverter,
                                                             CircularDegreeRounder degreeRounder,
                                                             CircularDegreeCounter degreeCounter,
                                                             DegreeEvent updateEvent, DegreeEvent resetEvent)
    : m_interactorDegreeConverter(std::move(interactorDegreeConverter)),
      m_degreeRounder(degreeRounder),
      m_degreeCounter(degreeCounter),
      m_updateEvent(std::move(updateEvent)),
      m_resetEvent(std::move(resetEvent)) {}

void CircularInteractableProcessor::OnSelectEntered(const Host::Ref<Host::Interactor>& interactor) {
    if (!m_interactor && interactor) {
        m_interactor = interactor;
        // Whole turns are dropped here: at a count of 720 with the hand at 30 the offset is -30,
        // and the counter still stays at 720.
        m_adjustDegree = CircularDegreeNormalizer::Convert(Value() - m_interactorDegreeConverter(*interactor));
    }
}

void CircularInteractableProcessor::OnSelectExited(const Host::Ref<Host::Interactor>& interactor) {
    if (interactor == m_interactor) {
        ResetInteractor();
    }
}

void CircularInteractableProcessor::Update() {
    if (!m_interactor) {
        return;
    }
    const int last = Value();
    const int pointed = m_interactorDegreeConverter(*m_interactor) + m_adjustDegree;
    // A refused change returns the old count, so no event runs until the hand is back within the
    // allowed range of it.
    if (m_degreeCounter.Rotate(m_degreeRounder.Convert(static_cast<float>(pointed))) != last) {
        m_updateEvent(Value());
    }
}

void CircularInteractableProcessor::ForceReset(int degree) {
    // The offset belongs to the old count, so a hand has to take hold anew before it can turn the
    // thing again.
    ResetInteractor();
    m_degreeCounter.Reset(m_degreeRounder.Convert(static_cast<float>(degree)));
    m_updateEvent(Value());
}

void CircularInteractableProcessor::ResetInteractor() {
    m_interactor = nullptr;
    m_adjustDegree = 0;
}

CircularInteractableProcessor TurnAbout(const Host::Ref<Host::Transform>& axis, const CircularSteps& steps,
                                        CircularInteractableProcessor::DegreeEvent updateEvent,
                                        CircularInteractableProcessor::DegreeEvent resetEvent) {
    if (!axis) {
        throw Host::EmptyReferenceException(NotSetText("m_axis"));
    }
    const auto degreeOf = [axis](const Host::Interactor& hand) {
        // Dropping the local z leaves the direction around the axis, however far along it the hand
        // is.
        return Host::Round(Host::SignedAngle({0, 1}, glm::vec2(axis->PointToLocal(hand.Place()->Position()))));
    };
    return {degreeOf, CircularDegreeRounder(steps.division),
            CircularDegreeCounter(steps.initDegree, CircularDegreeDeltaValidator(steps.allowedDeltaHalf)),
            std::move(updateEvent), std::move(resetEvent)};
}

}  // namespace Fennic::Solvane::Interaction
