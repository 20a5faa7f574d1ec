/*
 * Flies a collected object into a small box before the player's face, lets it rest there, and
 * shrinks it away as the box closes. Calls queue up, each waiting for the one before, since all
 * share one box and one set of rates. The coroutines only advance the rates and play the box's
 * states. The late frame turns those rates into a pose, so the object keeps following the box as
 * the head moves. Afterwards the object is hidden and put back under its old parent.
 */
#include "game/inventory/inventory_menu/InventoryItemGetEffectController.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/text/interface/VelinInterface.h"
#include "engine/text/windows/UITextController.h"
#include "game/inventory/inventory_menu/ChartStates.h"
#include "game/inventory/items/InventoryItemStateComponent.h"
#include "host/animation/states/StateAnimator.h"
#include "host/base/Math.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/interaction/Interactable.h"
#include "host/physics/Queries.h"
#include "host/tweens/Tween.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"

namespace Fennic::Solvane::Inventory {
namespace {

constexpr float FlightSeconds = 0.35f;
constexpr float LeastRestSeconds = 0.3f;  // for which the thing lies in the open box
constexpr float ShrinkSeconds = 0.3f;
constexpr float BelowHead = 0.15f;  // metres
constexpr float Farthest = 0.4f;    // metres before the face
constexpr float Nearest = 0.1f;     // the same when a wall is in the way

/// The level direction in which the text windows lie, which follow the player's head.
glm::vec3 FacingDirection(const Host::Transform& head) {
    const auto& rig = Velin::VelinManager::Interface();
    const glm::vec3 forward = rig ? rig->TextWindows()->Place()->Forward() : head.Forward();
    // Flattening keeps the box level when the player looks up or down.
    return Host::Normalised(Host::ProjectOnPlane(forward, Host::Axis::Up));
}

/// Takes the object off all interaction layers, so that no hand can grab it, until the guard goes.
auto OutOfReach(const Host::SceneObject& object) {
    const auto interactable = object.Get<Host::Interactable>();
    const auto layers = interactable ? interactable->GetInteractionLayers() : Host::InteractionLayers();
    if (interactable) {
        interactable->SetInteractionLayers(Host::InteractionLayers());
    }
    // The object may be destroyed during the effect, so the guard checks again before it restores
    // the layers.
    return Host::Finally([interactable, layers] {
        if (interactable) {
            interactable->SetInteractionLayers(layers);
        }
    });
}

}  // namespace

Host::Task<> InventoryItemGetEffectController::AddToInventryEffectAsync(Host::Ref<Host::SceneObject> obj) {
    // Copied before the first wait, because `m_nextStart` may hold another object's start by the
    // time this effect has its turn.
    const Host::Pose start = m_nextStart;
    const auto either = Host::CancellationSource::Linked(Lifetime(), obj->Lifetime());
    const Host::TaskSource<> over;
    // Runs however this coroutine ends, so a cancelled effect can't block the queue. As locals go
    // in reverse order, the layers are restored before the next effect is released.
    const Host::Finally letNextBegin([over] { over.SetResult(); });
    const auto outOfReach = OutOfReach(*obj);
    // Puts this effect at the end of the queue and waits for the former last one. The object is
    // already out of reach, so it can't be grabbed while it waits.
    co_await std::exchange(m_lastEffect, over.Async());
    try {
        co_await Host::NextFrame(Host::FramePoint::PreLate, either.Token());
        co_await PlayOnAsync(obj, start, either.Token());
    } catch (const Host::CancelledException&) {
        Lifetime().ThrowIfCancelled();  // the end of the flying object only ends its own effect
    }
}

Host::Task<> InventoryItemGetEffectController::PlayOnAsync(Host::Ref<Host::SceneObject> obj, Host::Pose start,
                                                           Host::CancellationToken token) {
    const Host::Ref<Host::Transform> place = obj->Place();
    const Host::Ref<Host::Transform> homeParent = place->Parent();
    const Host::Pose homePose = place->LocalPose();

    m_targetObject = obj;
    m_start = {start.position, start.rotation, place->LocalScale()};
    // The previous effect leaves this rate at 1, which would keep the new object at size zero
    // during its flight.
    m_scaleRate = 0;
    obj->SetActive(true);
    m_miniInventryParent->SetActive(true);
    // Clearing the target stops the late frame from moving the object, also after a cancel.
    const Host::Finally endEffect([this] {
        m_targetObject = nullptr;
        if (m_miniInventryParent) {
            m_miniInventryParent->SetActive(false);
        }
    });

    co_await AnimateAsync(token);

    // Hidden first, so the player doesn't see it jump back to its old place.
    obj->SetActive(false);
    place->SetParent(homeParent);
    place->SetLocalPose(homePose);
    // The shrinking has brought the scale to zero, and the local pose doesn't include it.
    place->SetLocalScale(m_start.scale);
}

Host::Task<> InventoryItemGetEffectController::AnimateAsync(Host::CancellationToken token) {
    m_positionMoveMode = true;
    // Not awaited yet, so the box opens during the flight. The wait further down covers an opening
    // that takes longer than the flight.
    const Host::Task<> opening = PlayStateAsync("Open", token);
    co_await RaiseAsync(m_positionRate, FlightSeconds, Host::Ease::InOutCubic, token);
    m_positionMoveMode = false;
    co_await opening;

    // Goes on when both are over, so a short "Set" state still leaves the object at rest for 0.3
    // seconds.
    co_await Host::WhenAll(PlayStateAsync("Set", token), Host::Delay(LeastRestSeconds, token));
    co_await Host::WhenAll(PlayStateAsync("Close", token),
                           RaiseAsync(m_scaleRate, ShrinkSeconds, Host::Ease::InQuad, token));
}

Host::Task<> InventoryItemGetEffectController::RaiseAsync(float& rate, float seconds, Host::Ease ease,
                                                          Host::CancellationToken token) {
    // `rate` refers to a member that the tween writes until it ends, so the tween is linked to
    // this component.
    rate = 0;
    return Host::Tween::To([&rate] { return rate; }, [&rate](float value) { rate = value; }, 1, seconds)
        .Ease(ease)
        .LinkTo(this)
        .Async(std::move(token), Host::OnCancel::StopAndThrow);
}

Host::Task<> InventoryItemGetEffectController::PlayStateAsync(std::string state, Host::CancellationToken token) {
    const Host::Ref<Host::StateAnimator> animator = m_miniInventryAnimator;
    // "Open" is played and "Open_End" is waited for. If the chart lacks the end state, the method
    // returns right after the start.
    const std::string endState = state + "_End";
    if (!CheckHasState(*animator, state)) {
        co_return;
    }
    animator->Play(state);
    if (CheckHasState(*animator, endState)) {
        // An inactive animator would not reach its end state, so that ends the wait too.
        co_await Host::WaitUntil([&] { return !animator->IsActiveAndEnabled() || animator->Current().Is(endState); },
                                 token, Host::FramePoint::PreLate);
    }
}

// ---- Each frame of a flight ----

void InventoryItemGetEffectController::OnLateFrame() {
    if (!m_targetObject) {
        return;
    }
    PlaceSmallBox();
    const Host::ScaledPose goal = PoseInSmallBox();
    Host::Transform& place = *m_targetObject->Place();
    // The goal is worked out anew each frame. At rate 1 the object therefore sticks to the box,
    // even when the head moves.
    place.SetPosition(Host::Lerp(m_start.position, goal.position, m_positionRate));
    // The second factor shrinks the object after the flight: a goal scale of 0.4 at a shrink rate
    // of 0.5 gives 0.2.
    place.SetLocalScale(Host::Lerp(m_start.scale, goal.scale, m_positionRate) * (1 - m_scaleRate));
    if (m_positionMoveMode) {
        place.SetRotation(Host::Slerp(m_start.rotation, goal.rotation, m_positionRate));
    }
}

void InventoryItemGetEffectController::PlaceSmallBox() const {
    const Host::Transform& head = *Platform::VRPlatformManager::Instance()->HeadObject()->Place();
    const Host::Ray ray{head.Position() - Host::Axis::Up * BelowHead, FacingDirection(head)};
    const auto wall = Host::Physics::Cast(ray, Farthest, {.layers = Host::Layers::Mask({"Environment"})});

    Host::Transform& box = *m_miniInventryParent->Place();
    // A wall at 0.25 metres puts the box at 0.25, one at 0.05 puts it at 0.1, and without a wall
    // it is at 0.4.
    box.SetPosition(ray.At(wall ? std::max(wall->distance, Nearest) : Farthest));
    box.LookAt(ray.origin);
}

Host::ScaledPose InventoryItemGetEffectController::PoseInSmallBox() const {
    const Host::Transform& box = *m_miniInventryParent->Place();
    const auto state = m_targetObject->Get<Velin::InventoryItemStateComponent>();
    // An object without a stored slot pose goes to the box's own origin and takes its rotation and
    // scale.
    if (!state) {
        return {box.Position(), box.Rotation(), box.LocalScale()};
    }
    // The small box faces the player, while a slot of the large one faces away from him.
    const glm::quat asInSlot = box.Rotation() * Host::AxisRotation(180, Host::Axis::Up);
    // The stored position goes through the box's transform, so it scales with the box, while the
    // stored scale is used as it is.
    return {box.PointToWorld(state->Position()), asInSlot * Host::EulerRotation(state->Rotation()), state->Scale()};
}

}  // namespace Fennic::Solvane::Inventory
