// Where the item panel hangs: on the player's right hand, or on his left one while that lies on a fixed thing whose
// memory he reads.
#pragma once

#include "host/base/Pose.h"
#include "host/frame/Task.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"

namespace Fennic::Solvane::ItemInfo::Impl {

class ItemInfoVisualizationProcessor;

/// Goes on the panel's root. Hangs it on the right hand's interface pivot once the engine is ready, with its authored
/// local pose.
class ItemInfoAttacher final : public Host::Component {
    HOST_TYPE(ItemInfoAttacher, Host::Component, HOST_FIELD(m_onAttachedEvent))

protected:
    void OnCreated() override { AttachAsync().Forget(); }

private:
    Host::Task<> AttachAsync();

    Host::AuthoredEvent<> m_onAttachedEvent;  // one frame after the attaching
};

/// Goes on the panel's anchor. Moves it to the avatar's left hand while a static psychometry object is held.
class ItemInfoFetcher final : public Host::Component {
    HOST_TYPE(ItemInfoFetcher, Host::Component, HOST_FIELD(m_itemInfoProcessor))

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    Host::Ref<ItemInfoVisualizationProcessor> m_itemInfoProcessor;

    Host::ScaledPose m_home;  // the anchor's authored local pose
    bool m_isAway = false;
};

}  // namespace Fennic::Solvane::ItemInfo::Impl
