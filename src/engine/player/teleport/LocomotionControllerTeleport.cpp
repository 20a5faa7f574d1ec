// The teleport itself: a quick glide over the ground, or a warp behind a fade.
#include "engine/player/EntityPlayer.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/interaction/DetectionEntityTrigger.h"
#include "engine/player/locomotion/CharacterMovement.h"
#include "engine/player/locomotion/DataLocomotionParameter.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/player/teleport/ITeleportTarget.h"
#include "foundation/animation/ColorBlendContainer.h"
#include "foundation/data/ColorDefine.h"
#include "host/base/Math.h"
#include "host/frame/Finally.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"
#include "host/tweens/Tween.h"
#include "sound/library/SoundManager.h"

namespace Fennic::Velin {
namespace {

namespace Physics = Host::Physics;

/// Returns the ground within 2 m below a point, or the point itself.
glm::vec3 GetGroundPosition(const glm::vec3& point) {
    // The ray starts 0.01 m above the point and is 2.01 m long, so it still ends 2 m below the
    // point.
    constexpr float Reach = 2;
    constexpr float Lift = 0.01f;  // a ray that starts on the ground's very surface would miss it
    const auto ground = Physics::Cast({point + Host::Axis::Up * Lift, -Host::Axis::Up}, Reach + Lift,
                                      {EnvironmentLayers(), Physics::Triggers::Ignore});
    return ground ? ground->point : point;
}

// A solid collider is not a stopper, even with the component on its object: it has to be a
// trigger, and the component has to say that it stops teleports.
bool CheckColliderNeedsStopper(const Host::Collider& collider) {
    const auto stopper = collider.Self()->Get<DetectionEntityTrigger>();
    return collider.IsTrigger() && stopper && stopper->IsTeleportStopper();
}

}  // namespace

void LocomotionController::TeleportToTarget(const Target& target, const glm::quat& rotation, const Host::RayHit& hit) {
    TeleportFastAsync(target, rotation, hit).Forget();
}

// The parameters are copies, because `TeleportToTarget` does not wait for this task and its
// references may be gone after the first suspension.
Host::Task<> LocomotionController::TeleportFastAsync(Target target, glm::quat rotation, Host::RayHit hit) {
    m_ctsTeleportProgress = Host::CancellationSource::Linked(Lifetime());
    const auto run = m_teleportRuns.Start(m_ctsTeleportProgress.Token());
    // This runs on each way out, exceptions included. A run that ends after a newer one has
    // started leaves the flag alone, or else it would report the newer teleport as finished.
    const Host::Finally end([&] {
        if (run.IsNewest()) {
            m_isTeleportInProgress = false;
        }
    });
    // A limit of 0 s means a warp, and a limit of 0.3 s means a glide of at most 0.3 s. Without
    // `LimitTeleportTime` the maximum is ignored and the player glides.
    const bool isWarp = CurrentParameter()->LimitTeleportTime && CurrentParameter()->TeleportTimeMax <= 0;
    // Only a warp asks the target for a rotation. A glide keeps the one that was passed in.
    Host::Pose goal{target->FindTeleportPosition(hit), isWarp ? target->FindTeleportRotation(hit, rotation) : rotation};

    m_isTeleportInProgress = true;
    m_subjectOnTeleportStart.Publish(target);
    if (isWarp) {
        // The landing point replaces the goal, because a stopper on the way can end the warp early
        // and the event below has to report the real place.
        goal.position = co_await FadeAndWarpAsync(goal, run.Token());
    } else {
        co_await GlideAsync(goal, run.Token());
    }
    // The target may have been destroyed during the wait, so it is tested again before use.
    if (target) {
        target->EmitTeleportEvent(goal.position);
    }
    m_subjectOnTeleportCompleted.Publish(target);
}

// ---- Fade and warp ----

/// Returns where the player has landed. A cancellation skips to the end of the running fade, and the next fade throws.
Host::Task<glm::vec3> LocomotionController::FadeAndWarpAsync(Host::Pose goal, Host::CancellationToken token) {
    const auto player = Player();
    // The code after each fade uses both the controller and the player, so the end of either one
    // has to stop the task there.
    const auto bothLive = Host::CancellationSource::Linked(Lifetime(), player->Lifetime());
    const auto fade = m_blendElementTeleport;
    // Half of the time goes to each fade: 0.4 s gives 0.2 s to black and 0.2 s back.
    const float seconds = CurrentParameter()->FadeDurationInTeleport / 2;
    const BlendTweenOptions options{.ignoreTimeScale = true, .skipOnDispose = true, .token = token};
    // Without this, an exception between the two fades would leave the view black.
    const Host::Finally clear([&] { fade->SetValue(ColorDefine::TransparentBlack); });

    co_await fade->TweenAsync(ColorDefine::Black, seconds, options);
    bothLive.Token().ThrowIfCancelled();
    // The way is measured only now, under the black view, from where the player stands after the
    // fade. He may have moved since the teleport began.
    goal.position = CheckTeleportObstacle(player->Place()->Position(), goal.position);
    player->MoveToPositionRotation(goal.position, goal.rotation);
    if (FNSound::SoundManager::HasInstance()) {
        FNSound::SoundManager::Instance()->PlaySASFootStep();
    }

    co_await fade->TweenAsync(ColorDefine::TransparentBlack, seconds, options);
    bothLive.Token().ThrowIfCancelled();
    player->RotateFixEntityPlayerToHead();
    co_return goal.position;
}

/// Returns where the way meets the first stopper that the player does not stand in already, or else its end.
glm::vec3 LocomotionController::CheckTeleportObstacle(const glm::vec3& start, const glm::vec3& target) {
    std::array<Host::Ref<Host::Collider>, 32> around;
    // These are the colliders around the player's present place. Ignoring them below lets him
    // teleport out of a stopper that he already stands in.
    Physics::OverlapSphere(StandingSpaceCentre(start), m_overlapCheckRadius, around,
                           {m_overlapCheckLayerMask, Physics::Triggers::Include});
    const int count = Physics::CastAll({start, Host::Normalised(target - start)}, glm::distance(start, target),
                                       m_raycastHitsCache, {m_layerMaskTeleportStopper, Physics::Triggers::Include});
    // The cache is a member that is used again for each check, so entries from `count` on do not
    // belong to this cast.
    for (const Host::RayHit& hit : std::span(m_raycastHitsCache).first(static_cast<std::size_t>(count))) {
        if (CheckColliderNeedsStopper(*hit.collider) && std::ranges::find(around, hit.collider) == around.end()) {
            return hit.point;
        }
    }
    return target;
}

// ---- Glide ----

/// A cancellation stops the player where he is, and the task ends normally.
Host::Task<> LocomotionController::GlideAsync(Host::Pose goal, Host::CancellationToken token) {
    // With a token that is already cancelled, the player is not moved or turned at all.
    if (token.IsCancelled()) {
        co_return;
    }
    const auto player = Player();
    const glm::vec3 start = player->Place()->Position();
    // Each step puts the player on the ground below the tween's point, so he follows slopes
    // instead of the straight line. He has the final rotation from the first step on.
    const auto step = [=](glm::vec3 point) { player->ForceMove(GetGroundPosition(point), goal.rotation); };
    const float seconds = CalculateTeleportLerpTime(glm::distance(start, goal.position));
    // The tween starts from the fixed `start`, not from the player's current position, which the
    // ground search changes. The last move sets the exact goal without a ground search.
    co_await Host::Tween::To([start] { return start; }, step, goal.position, seconds)
        .OnComplete([=] { player->ForceMove(goal.position, goal.rotation); })
        .LinkTo(player.Get())
        .Async(token, Host::OnCancel::StopAndGoOn);
    // A stopped tween does not throw, so this keeps the caller from going on with a controller
    // whose lifetime has ended.
    Lifetime().ThrowIfCancelled();
}

float LocomotionController::CalculateTeleportLerpTime(float distance) const {
    const DataLocomotionParameter& parameter = *CurrentParameter();
    const float scale = parameter.AffecSpeedByScale ? TrackingSpace::Root().WorldScale().z : 1;
    // With a speed of 10 and a scale of 2, a distance of 5 takes 0.25 s, provided that 20 is above
    // the minimum speed. A maximum of 0.2 then cuts this to 0.2 s.
    const float seconds = distance / std::max(MIN_TELEPORT_SPEED, parameter.MoveSpeedTeleport * scale);
    return parameter.LimitTeleportTime ? std::min(seconds, parameter.TeleportTimeMax) : seconds;
}

}  // namespace Fennic::Velin
