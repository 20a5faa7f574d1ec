/*
 * Places the item panel on two levels. One component hangs the root on a hand pivot once, after
 * the wait for the hubs; the other moves the anchor frame by frame. The anchor's local pose at
 * creation is the base for both its return and its tilt. `OnLateFrame` takes the anchor to the
 * left hand or tilts it, and `OnFrame` brings it home.
 */
#include "game/inventory/item_info/ItemInfoPlacement.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "game/exploration/psychometry/IPsychometryObject.h"
#include "game/interaction/hands/PlayerHands.h"
#include "game/inventory/item_info/ItemInfoVisualizationProcessor.h"
#include "host/base/Math.h"
#include "host/frame/Waits.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"

#include <algorithm>

namespace Fennic::Solvane::ItemInfo::Impl {

namespace PlayerHands = Interaction::PlayerHands;

Host::Task<> ItemInfoAttacher::AttachAsync() {
    co_await PlayerHands::WaitForHubsAsync(Lifetime());
    const Velin::EntityPlayer& player = *Velin::VelinManager::Objects()->Player();
    Place()->SetParent(m_isLeft ? player.PivotUIHandLeft() : player.PivotUIHandRight(), false);
    co_await Host::NextFrame(Lifetime());
    m_onAttachedEvent.Invoke();
}

void ItemInfoFetcher::OnCreated() {
    m_home = {Place()->LocalPosition(), Place()->LocalRotation(), Place()->LocalScale()};
}

void ItemInfoFetcher::OnFrame() {
    if (m_isAway && !m_itemInfoProcessor->IsStaticPsychometryObjectSelected()) {
        m_isAway = false;
        Place()->SetLocalPose({m_home.position, m_home.rotation});
        Place()->SetLocalScale(m_home.scale);
    }
}

void ItemInfoFetcher::OnLateFrame() {
    const auto object = m_itemInfoProcessor->GetSelectedObject();
    if (!object || !object->IsStatic() || !object->AttachTransform()) {
        return FollowLowGaze();
    }
    // Without an avatar the anchor stays where it is, and `m_isAway` keeps its value.
    if (const auto avatar = PlayerHands::CurrentAvatar()) {
        const Host::Transform& hand = *avatar->HandLeft()->Place();
        m_isAway = true;
        Place()->SetPose(hand.GetPose());
        Place()->SetLocalScale(hand.WorldScale());
    }
}

void ItemInfoFetcher::FollowLowGaze() const {
    constexpr float LevelUpTo = 25;  // degrees below the horizon
    const auto& hub = Platform::VRPlatformManager::Instance();
    // While the anchor is away, its rotation follows the hand and must not be overwritten. That
    // can come up when a static object is held but has no attach transform, since `OnFrame` does
    // not bring the anchor home then.
    if (m_isAway || !hub || !hub->IsInitialized() || !Platform::VRPlatformManager::Platform()->IsHandInEye()) {
        return;
    }
    // The angle from straight up is 90 at the horizon. A gaze 40 degrees down gives 130 - 90 = 40,
    // and so a tilt of 40 - 25 = 15. A gaze above the limit gives 0, which restores the authored
    // rotation.
    const float gaze = Host::Angle(Host::Axis::Up, Velin::TrackingSpace::Head().Forward()) - 90;
    Place()->SetLocalRotation(m_home.rotation *
                              Host::AxisRotation(std::max(gaze - LevelUpTo, 0.0f), Host::Axis::Right));
}

}  // namespace Fennic::Solvane::ItemInfo::Impl
