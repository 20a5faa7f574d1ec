#include "game/inventory/item_info/ItemInfoPlacement.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "game/exploration/psychometry/IPsychometryObject.h"
#include "game/interaction/hands/PlayerHands.h"
#include "game/inventory/item_info/ItemInfoVisualizationProcessor.h"
#include "host/frame/Waits.h"

namespace Fennic::Solvane::ItemInfo::Impl {

namespace PlayerHands = Interaction::PlayerHands;

Host::Task<> ItemInfoAttacher::AttachAsync() {
    co_await PlayerHands::WaitForHubsAsync(Lifetime());
    Place()->SetParent(Velin::VelinManager::Objects()->Player()->PivotUIHandRight(), false);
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
        return;
    }
    if (const auto avatar = PlayerHands::CurrentAvatar()) {
        const Host::Transform& hand = *avatar->HandLeft()->Place();
        m_isAway = true;
        Place()->SetPose(hand.GetPose());
        Place()->SetLocalScale(hand.WorldScale());
    }
}

}  // namespace Fennic::Solvane::ItemInfo::Impl
