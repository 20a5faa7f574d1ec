/*
 * Lets a dial be turned by hand or by mouse wheel, and turns visible parts to match a number of
 * degrees. The dial leaves the tracking to a processor: it passes frames, grabs and releases in,
 * and the processor's results go out through two events as whole degrees. The wheel goes the same
 * way, through TurnBy.
 */
#include "game/interaction/controls/CircularInteractable.h"

#include "game/interaction/controls/StartControl.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"

namespace Fennic::Solvane::Interaction {
namespace {

// Replaces the whole local rotation, so the degree is an absolute angle and not a step. With a
// factor of 0.25, 45 degrees give 11.25, which is rounded to 11.
void TurnByWholeDegrees(Host::Transform& place, const glm::vec3& axis, float factor, int degree) {
    const int turned = Host::Round(factor * static_cast<float>(degree));
    place.SetLocalRotation(Host::AxisRotation(static_cast<float>(turned), axis));
}

}  // namespace

void CircularInteractable::OnCreated() {
    Interactable::OnCreated();
    // The processor is missing until this function has run, which is why the other methods test it
    // first.
    StartControl(*this, [this] {
        m_processor = TurnAbout(
            m_axis, {m_division, m_allowedDeltaHalf, m_initDegree},
            [this](int degree) { m_updateEvent.Invoke(degree); }, [this](int degree) { m_resetEvent.Invoke(degree); });
    });
}

void CircularInteractable::OnEnabled() {
    Interactable::OnEnabled();
    if (m_processor) {
        m_processor->OnEnable();
    }
}

void CircularInteractable::OnFrame() {
    if (m_processor) {
        m_processor->Update();
    }
}

void CircularInteractable::OnSelectEntered(const Host::SelectEnterArgs& args) {
    if (m_processor) {
        m_processor->OnSelectEntered(args.interactor);
    }
    Interactable::OnSelectEntered(args);
}

void CircularInteractable::OnSelectExited(const Host::SelectExitArgs& args) {
    if (m_processor) {
        m_processor->OnSelectExited(args.interactor);
    }
    Interactable::OnSelectExited(args);
}

Reach CircularInteractable::ReachOf(const Host::Interactable& /*interactable*/) const {
    return m_processor ? Reach{ReachKind::Turn, m_axis->Position(), m_axis->Forward()} : Reach();
}

void CircularInteractable::TurnBy(int degree) {
    if (m_processor) {
        m_processor->ForceReset(Value() + degree);
    }
}

void MouseWheelTurner::OnCreated() {
    m_wheel = std::make_shared<Host::InputAction>("Wheel", "<Mouse>/scroll", Host::ActionType::PassThrough);
    m_wheel->PerformedAsObservable()
        .Subscribe([this](const Host::ActionEvent& event) {
            const auto dial = Self()->Get<CircularInteractable>();
            const int before = dial->Value();
            // Keeps fractions of a degree between events. At 4 degrees per notch, a scroll of 0.1
            // adds 0.4, which rounds to no turn. The next one makes 0.8, which turns the dial by 1
            // and leaves -0.2.
            m_rolled += event.Read<glm::vec2>().y * static_cast<float>(m_degreesPerNotch);
            dial->TurnBy(Host::Round(m_rolled));
            // Takes off what the dial really moved, not what was asked, so a turn it did not make
            // is carried over.
            m_rolled -= static_cast<float>(dial->Value() - before);
        })
        .AddTo(this);
}

// ---- Presenters ----

void AxisCircularInteractablePresenter::RotateX(int degree) {
    TurnByWholeDegrees(*Place(), Host::Axis::Right, m_factor, degree);
}

void AxisCircularInteractablePresenter::RotateY(int degree) {
    TurnByWholeDegrees(*Place(), Host::Axis::Up, m_factor, degree);
}

void AxisCircularInteractablePresenter::RotateZ(int degree) {
    TurnByWholeDegrees(*Place(), Host::Axis::Forward, m_factor, degree);
}

void TransformCircularInteractablePresenter::Rotate(int degree) {
    TurnByWholeDegrees(*Place(), Host::Axis::Forward, m_factor, degree);
}

void SmoothDampCircularInteractablePresenter::OnCreated() {
    // Both angles start equal, so there is nothing to smooth until the target changes.
    m_currentDegree = m_targetDegree = static_cast<float>(Host::Round(Place()->LocalEulerAngles().z));
}

void SmoothDampCircularInteractablePresenter::OnFrame() {
    m_currentDegree = Host::SmoothDampAngle(m_currentDegree, m_targetDegree, m_currentVelocity, m_smoothTime,
                                            Host::Clock::FrameTime());
    // The factor is applied after smoothing and without rounding, so the part can stand between
    // whole degrees.
    Place()->SetLocalRotation(Host::AxisRotation(m_currentDegree * m_factor, Host::Axis::Forward));
}

}  // namespace Fennic::Solvane::Interaction
