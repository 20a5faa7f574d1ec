/*
 * Runs the sphere: it swaps models, turns hand movement into spin, and keeps the buttons of the
 * points up to date. A new model is set up asynchronously, after which its points hang from the
 * pivot and each has an entry in `m_touchables`. Every frame the spin comes first, then visibility
 * and layout, then the locks that compare the new button positions. The part after the spin is
 * skipped while there is no head position.
 */
#include "game/devices/props/holo_viewer/SphereGrabController.h"

#include "engine/scenes/placed/BaseLoadComponent.h"
#include "game/devices/props/holo_viewer/TouchablePoint.h"
#include "game/devices/props/holo_viewer/Viewer.h"
#include "game/interaction/hands/PlayerHands.h"
#include "game/interaction/object/GameState.h"
#include "host/base/Math.h"
#include "host/interaction/Interactor.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"
#include "host/picture/particles/Particles.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane::SphereHoloViewer {
namespace {

constexpr float SurfaceThickness = 0.1f;  // metres to either side within which a hand is at the surface

void Pulse(const Host::Ref<Host::Interactor>& hand) {
    Interaction::PlayerHands::Vibrate(hand, {.intensity = 0.5f, .duration = 0.1f});
}

}  // namespace

void SphereGrabController::OnStarted() {
    SetModel(m_modelTarget, m_searchObjects);
    for (const auto& particles : {m_leftHandParticle, m_rightHandParticle}) {
        if (particles) {
            particles->SetIsEmitting(false);
        }
    }
}

// ---- The model ----

void SphereGrabController::SetModel(const Placeholder& model, const ObjectRef& additionalObject) {
    if (model) {
        SetModelAsync(model, additionalObject, m_modelSetUp.Start(Lifetime()).Token()).Forget();
    }
}

// The parameters are taken by value because the coroutine outlives the call: after the wait,
// references to the caller's arguments could dangle.
Host::Task<> SphereGrabController::SetModelAsync(Placeholder model, ObjectRef additionalObject,
                                                 Host::CancellationToken token) {
    co_await Host::WaitWhile([model] { return model && !model->IsLoaded(); }, token);
    // The wait also ends when the placeholder goes away, hence the first check. Showing the same
    // model again is pointless unless new points come with it; then `SetData` keeps the hologram
    // and only the buttons are rebuilt.
    if (!model || (m_modelData.Model == model->Self() && !additionalObject)) {
        co_return;
    }
    m_modelData.SetData(*m_rotateCenter, m_defaultScale, *model);
    for (const TouchableObject& touchable : std::exchange(m_touchables, {})) {
        Host::Destroy(touchable.ButtonObject);
    }
    if (additionalObject) {
        AttachPoints(*additionalObject);
    }
}

void SphereGrabController::AttachPoints(Host::SceneObject& points) {
    const ObjectRef& hologram = m_modelData.ClonedModel;
    points.Place()->SetParent(m_rotateCenter->Place(), false);
    points.Place()->SetLocalScale(glm::vec3(1));
    // The hologram is shifted so that its bounds are centred. The points take the same shift, so
    // that their origin coincides with the model's.
    points.Place()->SetLocalPosition(hologram ? hologram->Place()->LocalPosition() : glm::vec3(0));
    if (!m_touchableButtonPrefab) {
        return;
    }
    for (const auto& point : points.GetAllBelow<TouchablePoint>()) {
        m_touchables.emplace_back().Setup(point, Host::Clone(m_touchableButtonPrefab, Place()));
    }
}

// ---- The hands ----

void SphereGrabController::OnGrabStart(const Host::SelectEnterArgs& args) {
    if (m_grabedInteractor) {
        return;
    }
    m_grabedInteractor = args.interactor;
    // Spin is measured from this moment, not from frame to frame, so a hand that returns to where
    // it took hold also brings the target back to the initial rotation.
    m_firstInteractorPosition = args.interactor->Place()->Position();
    m_firstRotatorQuaternion = m_rotateCenter->Place()->Rotation();
    Pulse(args.interactor);
}

void SphereGrabController::OnGrabEnd(const Host::SelectExitArgs& args) {
    if (m_grabedInteractor == args.interactor) {
        Pulse(std::exchange(m_grabedInteractor, nullptr));
    }
}

void SphereGrabController::OnHoverChanged(const Host::InteractionArgs& args) const {
    if (!m_grabedInteractor) {
        Pulse(args.interactor);
    }
}

// ---- Each frame ----

void SphereGrabController::OnFrame() {
    if (m_grabedInteractor) {
        UpdateSpin();
        // Locks last only until the panel's next update, so the grab lock is set again in each
        // frame of the grab.
        std::ranges::for_each(m_touchables, &TouchableObject::SetButtonGrabLock);
    }
    // The target outlives the grab, so the sphere goes on turning towards it after the hand lets
    // go.
    if (m_targetRotation) {
        MoveHelper::LookToClampSlowDownableDeltaTime(*m_rotateCenter, m_rotateCenter->Place()->Forward(),
                                                     *m_targetRotation * Host::Axis::Forward, m_rotateParam);
    }
    if (const auto viewer = Viewer::HeadPosition()) {
        UpdateTouchablePoints(*viewer);
        UpdateBackLocks();
        UpdateSurfaceEffects();
    }
}

// Compares the hand's present direction from the pivot with the one at the start, both flattened
// to the horizontal plane, so only movement around the vertical axis counts. At the default rate,
// 10 degrees of hand movement turn the target by 70. A hand within a millimetre of the axis has no
// usable direction and leaves the target as it was.
void SphereGrabController::UpdateSpin() {
    const glm::vec3 pivot = m_rotateCenter->Place()->Position();
    const glm::vec3 from = Host::ProjectOnPlane(m_firstInteractorPosition - pivot, Host::Axis::Up);
    const glm::vec3 to = Host::ProjectOnPlane(m_grabedInteractor->Place()->Position() - pivot, Host::Axis::Up);
    if (glm::length(from) >= 0.001f && glm::length(to) >= 0.001f) {
        const float yaw = Host::SignedAngle(from, to, Host::Axis::Up) * m_grabRotateXYRate;
        m_targetRotation = Host::AxisRotation(yaw, Host::Axis::Up) * m_firstRotatorQuaternion;
    }
}

void SphereGrabController::UpdateTouchablePoints(const glm::vec3& viewer) {
    const glm::vec3 pivot = m_rotateCenter->Place()->Position();
    const float distance = glm::distance(viewer, pivot);
    // Appearing needs a distance strictly inside its limits, while staying includes the limits.
    // With the defaults, a visible button stays at exactly 2 m but a hidden one does not appear
    // there. A playing sequence stops new buttons from appearing but does not hide visible ones.
    const bool mayAppear = distance > m_showDistanceMin && distance < m_showDisntanceMax &&
                           !InteractableObject::GameState::IsNormalSequencePlaying();
    const bool mayStay = distance >= m_hideDistanceMin && distance <= m_hideDisntanceMax;
    // Initialised by position, so the order must match the fields of `Layout`; all are floats, and
    // a swap would compile.
    const TouchableObject::Layout layout{m_iconDistance,    m_iconOffsetRadius, m_iconSideOffset,
                                         m_iconSideOffset2, m_iconOffsetFront,  m_iconOffsetFront2};

    for (TouchableObject& touchable : m_touchables) {
        const auto& point = touchable.TouchablePoint;
        touchable.UpdateSetActive(point && point->Touchable() && (touchable.IsActive() ? mayStay : mayAppear));
        if (point) {
            touchable.UpdateLineAndButton(pivot, viewer, layout, false);
            touchable.UpdateReticle();
        }
    }
}

// Takes each pair in both orders, because a call can lock only `one`. Of two close buttons the
// farther is locked; at equal depth neither is.
void SphereGrabController::UpdateBackLocks() const {
    for (const TouchableObject& one : m_touchables) {
        for (const TouchableObject& other : m_touchables) {
            if (&one != &other) {
                one.UpdateButtonBackLock(other);
            }
        }
    }
}

// The palms count, not the trackers: without a headset the right tracker sits in the eye.
void SphereGrabController::UpdateSurfaceEffects() const {
    const auto& hub = Platform::VRPlatformManager::Instance();
    for (const auto& [particles, palm] : {std::pair(m_leftHandParticle, hub->LeftHandGrabInteractor()),
                                          {m_rightHandParticle, hub->RightHandGrabInteractor()}}) {
        if (!particles || !palm) {
            continue;
        }
        const glm::vec3 hand = palm->Place()->Position();
        const float depth = glm::distance(hand, m_rotateCenter->Place()->Position()) - m_handEffectDistance;
        // With a radius of 2.5 m, a hand emits between 2.4 and 2.6 m from the pivot, whether it is
        // coming from inside or outside.
        particles->SetIsEmitting(std::abs(depth) < SurfaceThickness);
        if (particles->IsEmitting()) {
            particles->Place()->SetPosition(hand);
        }
    }
}

}  // namespace Fennic::Solvane::SphereHoloViewer
