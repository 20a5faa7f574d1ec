/*
 * These are shared movements for panels and icons. `GrowAsync` scales a target frame by frame
 * between zero and its full size. `MeasureDipAsync` finds how far a finger pushes an icon, as a
 * world-space offset, while `Dip` takes world positions, so the offset must first be added to one.
 */
#include "game/investigation/probe_log/diagram/Motions.h"

#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/objects/Transform.h"
#include "host/tweens/TransformTweens.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {
namespace {

constexpr float WatchSeconds = 0.05f;
constexpr float SinkSeconds = 0.1f;
constexpr float RiseSeconds = 0.2f;

}  // namespace

Host::Task<> GrowAsync(Host::Ref<Host::Transform> target, bool isGrowing, Growth growth,
                       Host::CancellationToken token) {
    const float end = isGrowing ? 1 : 0;
    // Only the x scale tells how far the target has grown. With no duration the share is already
    // at its end, which skips the loop and its division by `seconds`.
    float share = growth.seconds > 0 ? Host::InverseLerp(0, growth.fullScale.x, target->LocalScale().x) : end;
    while (share != end) {
        target->SetLocalScale(growth.fullScale * EaseFunction::Evaluate(growth.ease, share));
        co_await Host::NextFrame(token);
        share = Host::MoveTowards(share, end, Host::Clock::FrameTime() / growth.seconds);
    }
    // The loop leaves without applying the final share, so the exact end scale is set here.
    target->SetLocalScale(growth.fullScale * end);
}

Host::Task<glm::vec3> MeasureDipAsync(Host::Ref<Host::Transform> finger, Host::Ref<Host::Transform> icon, float maxSink,
                                      Host::CancellationToken token) {
    const glm::vec3 start = finger ? finger->Position() : glm::vec3(0);
    co_await Host::Delay(WatchSeconds, token);
    // Only movement along the icon's forward axis counts, and sideways movement is dropped. With a
    // `maxSink` of 0.02, a push of 0.03 returns 0.02. The finger is tested again because it may
    // have gone during the wait.
    const glm::vec3 push = finger ? Host::Project(finger->Position() - start, icon->Forward()) : glm::vec3(0);
    co_return Host::MoveTowards(glm::vec3(0), push, maxSink);
}

Host::Sequence Dip(const Host::Ref<Host::Transform>& icon, const glm::vec3& sunk, const glm::vec3& risen) {
    // Both points are converted now, in the space of the parent, which the icon must have. The dip
    // then moves along with the parent.
    const Host::Transform& space = *icon->Parent();
    return Host::Sequence()
        .Append(Host::TweenLocalPosition(icon, space.PointToLocal(sunk), SinkSeconds).Ease(Host::Ease::OutQuad))
        .Append(Host::TweenLocalPosition(icon, space.PointToLocal(risen), RiseSeconds).Ease(Host::Ease::InQuad));
}

}  // namespace Fennic::Solvane::UI::CorrelationDiagram
