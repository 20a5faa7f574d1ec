/*
 * Places and colours a reticle for a point in the world, and moves panels along with the player.
 * `SetPosition` depends on where the head is now, so `TrialSpatialInfo` calls it again in each
 * frame, while `OnFrame` only turns the circles. Colours reach the parts through `Paint`, either
 * at once or from the one tween in `m_fade`. `TrialLateFollow` shares no state with the reticle.
 */
#include "game/investigation/trial/props/TrialInfoReticle.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/TrackingSpace.h"
#include "engine/text/interface/VelinInterface.h"
#include "engine/text/windows/UITextController.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"
#include "host/objects/Transform.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Velin::Props::Inspection {

// ---- The reticle ----

void TrialInfoReticle::SetPosition(const glm::vec3& point) {
    if (!Platform::VRPlatformManager::Instance()) {
        return;
    }
    const glm::vec3 head = TrackingSpace::Head().Position();
    // With an offset of 0.5 and the head 4 m from the point, the reticle stands 3.5 m from the
    // head.
    Place()->SetPosition(point + Host::Normalised(head - point) * m_offsetLength);
    Place()->LookAt(head);
    // Placed last and in world space, so that it ends on the point even if it hangs below the
    // reticle.
    if (m_searchTargetParticle) {
        m_searchTargetParticle->Place()->SetPosition(point);
    }
}

void TrialInfoReticle::OnFrame() {
    const auto turn = [](const Host::Ref<Host::SpriteVisual>& circle, float speed) {
        if (circle) {
            circle->Place()->Turn({0, 0, speed * Host::Clock::FrameTime()});
        }
    };
    turn(m_outerCircle, m_outerCircleRotateSpeed);
    turn(m_innerCircle, m_innerCircleRotateSpeed);
}

void TrialInfoReticle::SetReadFlag(bool isRead, bool isInstant) {
    ChangeReticleColor(isRead, isInstant ? 0 : m_changeColorTime, Lifetime()).Forget();
}

void TrialInfoReticle::ChangeColorInstant(bool isRead) {
    // A fade that still runs would otherwise paint over this colour.
    m_fade.Kill();
    Paint(ColorOf(isRead));
}

Host::Task<> TrialInfoReticle::ChangeReticleColor(bool isRead, float time, Host::CancellationToken cancellation) {
    if (time <= 0) {
        co_return ChangeColorInstant(isRead);
    }
    // This also ends a running fade. Flagging a read panel as read again makes it jump to the
    // unread colour and fade back.
    ChangeColorInstant(!isRead);
    m_fade = Host::Tween::To([from = ColorOf(!isRead)] { return from; },
                             [this](const Host::Color& color) { Paint(color); }, ColorOf(isRead), time)
                 .LinkTo(this);
    co_await Host::Delay(time, cancellation);
}

void TrialInfoReticle::Paint(const Host::Color& color) const {
    for (const auto& part : {m_outerCircle, m_innerCircle, m_cross}) {
        if (part) {
            part->SetColor(color);
        }
    }
}

// ---- Following the player ----

void TrialLateFollow::OnLateFrame() {
    constexpr float UsualEyeHeight = 1.65f;
    if (!VelinManager::IsExistAndInitialized() || !VelinManager::Objects()->Player() || !VelinManager::Interface()) {
        return;
    }
    const glm::vec3 head = TrackingSpace::Head().Position();
    const float yaw = VelinManager::Interface()->TextWindows()->Place()->EulerAngles().y;
    // An offset with y = 1.25 aims 0.4 m below the head (1.25 - 1.65); the yaw leaves that height
    // alone.
    const glm::vec3 aim =
        head + Host::AxisRotation(yaw, Host::Axis::Up) * (m_positionOffset - Host::Axis::Up * UsualEyeHeight);
    // Only the height lags: at speed 5, a frame of 0.02 s moves it by 0.1 m at most, while x and z
    // take the aim at once.
    m_currentWorldYPosition =
        Host::MoveTowards(m_currentWorldYPosition, aim.y, m_moveSpeedY * Host::Clock::FrameTime());
    Place()->SetPosition({aim.x, m_currentWorldYPosition, aim.z});
    Place()->LookAt(head);
}

}  // namespace Fennic::Velin::Props::Inspection
