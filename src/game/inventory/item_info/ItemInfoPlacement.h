// Attaches the item panel to the player's hand, or to his left hand while he reads the memory of a fixed object.
#pragma once

#include "host/base/Pose.h"
#include "host/frame/Task.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"

namespace Fennic::Solvane::ItemInfo::Impl {

class ItemInfoVisualizationProcessor;

/// Belongs on the panel's root. Attaches the panel to the hand's interface pivot once the engine is ready, and keeps
/// its authored local pose.
class ItemInfoAttacher final : public Host::Component {
    HOST_TYPE(ItemInfoAttacher, Host::Component, HOST_FIELD(m_onAttachedEvent), HOST_FIELD(m_isLeft))

protected:
    void OnCreated() override { AttachAsync().Forget(); }

private:
    Host::Task<> AttachAsync();

    Host::AuthoredEvent<> m_onAttachedEvent;  // raised one frame after the panel was attached
    bool m_isLeft = false;
};

/// Belongs on the panel's anchor. Moves it to the avatar's left hand while a static psychometry object is held. With
/// the mouse, it lowers the panel when the player looks down, so that it stays in the window's picture.
class ItemInfoFetcher final : public Host::Component {
    HOST_TYPE(ItemInfoFetcher, Host::Component, HOST_FIELD(m_itemInfoProcessor))

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    void FollowLowGaze() const;

    Host::Ref<ItemInfoVisualizationProcessor> m_itemInfoProcessor;

    Host::ScaledPose m_home;  // the anchor's authored local pose
    bool m_isAway = false;
};

}  // namespace Fennic::Solvane::ItemInfo::Impl
