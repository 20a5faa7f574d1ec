/*
 * Darkens the view while the player's head is in a wall or too far from his body, and brings the
 * view back if he stays away too long. Once the hub is ready, it creates two fade elements. From
 * then on, the head's position sets both fades in each frame outside loading, and a change of the
 * blackout state switches the camera's layers. Signs and an object for the blackout are shown to
 * match.
 */
#include "engine/player/PlayerViewAdjuster.h"

#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinEventHelper.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/PlayerMath.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/scenes/wiring/BaseFetcherWithOffset.h"
#include "foundation/data/ColorDefine.h"
#include "host/frame/Clock.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"
#include "host/physics/Queries.h"
#include "host/streams/TimeStreams.h"
#include "platform/CameraStateController.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Velin {

using Host::Physics::Triggers;

void PlayerViewAdjuster::Fade::Set(float darkness) {
    value = darkness;
    element->SetValue(Host::Lerp(ColorDefine::TransparentBlack, ColorDefine::Black, darkness));
}

void PlayerViewAdjuster::OnCreated() {
    VelinManager::InitializeCompletedAsObservable().Subscribe([this] { OnVelinReady(); }).AddTo(this);
}

void PlayerViewAdjuster::OnVelinReady() {
    constexpr int PriorityWallHide = 25;
    constexpr int PriorityOutOfPlay = 26;
    auto& fades = VelinManager::Screen()->BlendContainerFadeNormal();
    m_wallHide.element = fades.CreateElement(PriorityWallHide, ColorDefine::TransparentBlack);
    m_outOfPlay.element = fades.CreateElement(PriorityOutOfPlay, ColorDefine::TransparentBlack);
    m_isReady = true;
}

void PlayerViewAdjuster::OnDestroyed() {
    // If this is destroyed before the hub was ready, there are no elements to clear.
    if (!m_isReady) {
        return;
    }
    for (Fade* const fade : {&m_wallHide, &m_outOfPlay}) {
        fade->Set(0);
        fade->element->Dispose();
    }
}

void PlayerViewAdjuster::OnFrame() {
    if (!m_isReady || !m_player || !VelinManager::HasInstance()) {
        return;
    }
    const bool isLoading = VelinManager::Busy()->IsBusyPriorityGreaterOrEqual(BusyPriorityType::LoadingScreen);
    const bool isInMenu = VelinEventHelper::IsViewed(SystemSceneLayerType::InMenu);
    // While loading, the fades keep their last values and the time out of play stands still.
    if (!isLoading) {
        UpdateFades(TrackingSpace::Head().Position());
        // The time goes on in the menu, but the jump waits until the menu is closed. Afterwards
        // the head is above the body again, so the next check sets the time back to 0.
        if (m_timeOutOfPlay >= m_outPlayRecenterTime && !isInMenu) {
            m_player->BringHeadBack();
        }
    }
    if (m_objectOnBlackout) {
        m_objectOnBlackout->SetActive(m_isInBlackout && !isLoading && !isInMenu && CanStepBack());
    }
    // The sign for the wall goes first, and only once its fade is complete. Until then the other
    // one is active.
    const bool isInWall = m_wallHide.value >= 1;
    if (m_signInWall) {
        m_signInWall->SetActive(isInWall);
    }
    if (m_signOutOfPlay) {
        m_signOutOfPlay->SetActive(!isInWall);
    }
}

/// In a headset he always can, in his own room.
bool PlayerViewAdjuster::CanStepBack() {
    const auto& locomotion = VelinManager::Locomotion();
    return Platform::VRPlatformManager::Instance()->IsVRLoaded() || !locomotion || locomotion->IsAllowMove();
}

void PlayerViewAdjuster::UpdateFades(const glm::vec3& head) {
    m_wallHide.Set(PlayerMath::Ramp(m_wallHide.value, IsHeadHidden(head), m_wallHideFadeTime));
    CheckOutOfPlay(head);
    // Acts only on a change, so the layer mode is not reserved anew in every frame.
    if (IsNeedsBlackOut() != m_isInBlackout) {
        SetBlackout(!m_isInBlackout);
    }
}

bool PlayerViewAdjuster::IsHeadHidden(const glm::vec3& head) {
    // Solid colliders hide the view by their layer alone. Triggers, checked next, must also carry
    // a `BlackOutCollider`.
    if (Host::Physics::TouchesSphere(head, m_wallHideRadius, {m_wallHideLayerMask, Triggers::Ignore})) {
        return true;
    }
    const int count = Host::Physics::OverlapSphere(head, m_wallHideRadius, m_colliderHits,
                                                   {m_triggerHideLayerMask, Triggers::Include});
    // Only the first `count` entries belong to this query; those behind them may be left from an
    // earlier one.
    return std::ranges::any_of(std::span(m_colliderHits).first(static_cast<std::size_t>(count)),
                               [](const Host::Ref<Host::Collider>& volume) {
                                   return static_cast<bool>(volume->Self()->Get<BlackOutCollider>());
                               });
}

void PlayerViewAdjuster::CheckOutOfPlay(const glm::vec3& head) {
    // Measured along the floor, so crouching or standing up does not count as leaving. With fade
    // radii of 0.5 and 1, a distance of 0.75 gives half darkness.
    const float radius = glm::length(PlayerMath::Flat(head - m_player->Place()->Position()));
    m_outOfPlay.Set(PlayerMath::RateIn(m_outPlayFadeStartRadius, m_outPlayFadeEndRadius, radius));
    const bool isLost = IsNeedsBlackOut() && radius >= m_outPlayRecenterRadius;
    // One frame back within the limits starts the time again from 0. Unscaled time keeps it
    // independent of the game's speed.
    m_timeOutOfPlay = isLost ? m_timeOutOfPlay + Host::Clock::UnscaledFrameTime() : 0;
}

// Recentres when the fade out of play begins; the filter drops the change back to 0. The view is
// looked up once, at the call, and tested each time because it may be gone later.
Host::Subscription PlayerViewAdjuster::KeepPlaceAtPlayer() {
    const auto view = Host::SceneObject::FindFirst<PlayerViewAdjuster>();
    return Host::Watch([view] { return view && view->m_outOfPlay.value > 0; }).Where(std::identity()).Subscribe([] {
        Platform::VRPlatformManager::Instance()->Recenter();
    });
}

void PlayerViewAdjuster::SetBlackout(bool isInBlackout) {
    m_isInBlackout = isInBlackout;
    const auto camera = Platform::VRPlatformManager::CameraState();
    if (!isInBlackout) {
        camera->DisposeLayerMode(this);
        return;
    }
    if (m_fetcherOnBlackout) {
        m_fetcherOnBlackout->ForceFetch();
    }
    // `this` is the key under which the mode is reserved, and leaving the blackout must dispose it
    // with the same one.
    camera->ReserveLayerMode(Platform::VRDefine::LayerMode::Minimum, this);
}

}  // namespace Fennic::Velin
