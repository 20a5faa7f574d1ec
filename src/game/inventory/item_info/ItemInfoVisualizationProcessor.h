// Watches one hand, and opens the item panel when the player asks about what it holds. He may press the button before
// he takes it, and keep it down. The panel closes at the hide input and when he lets go.
//
// He can ask only about items that he does not own yet, and only while he wears avatar 100 with its own right hand. In
// the memory room any avatar will do.
#pragma once

#include "game/inventory/item_info/IItemInfo.h"
#include "host/interaction/Interactor.h"

#include <string>

namespace Fennic::Platform {
class BaseButtonInput;
class BooleanInputBase;
}  // namespace Fennic::Platform

namespace Fennic::Solvane::MemoryRoom {
class IMemoryRoomSceneJudger;
}

namespace Fennic::Solvane::Psychometry {
class IPsychometryObject;
}

namespace Fennic::Solvane::ItemInfo {

class ItemInfoVisualizerBase;

namespace Impl {

class ItemInfoVisualizationProcessor final : public Host::Component {
    HOST_TYPE(ItemInfoVisualizationProcessor, Host::Component, HOST_FIELD(m_interactor), HOST_FIELD(m_visualizer),
              HOST_FIELD(m_visualizeInput), HOST_FIELD(m_hideInput), HOST_FIELD(m_seNotAvaliable),
              HOST_FIELD(m_waitOpenDuration), HOST_INJECT(m_finder), HOST_INJECT(m_memoryRoomSceneJudger))

public:
    /// The psychometry component of what the hand holds. Empty when there is none.
    Host::Ref<Psychometry::IPsychometryObject> GetSelectedObject() const;
    bool IsStaticPsychometryObjectSelected() const;

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void FollowHand();
    void OnLeft(const Host::Ref<Host::Interactable>& interactable);
    bool IsPopupAllowed() const;
    void Visualize();

    Host::Ref<Host::Interactor> m_interactor;
    Host::Ref<ItemInfoVisualizerBase> m_visualizer;
    Host::Ref<Platform::BaseButtonInput> m_visualizeInput;
    Host::Ref<Platform::BooleanInputBase> m_hideInput;
    std::string m_seNotAvaliable = "SE_cmn_inventory_ng";  // for a thing that is no item
    float m_waitOpenDuration = 0;  // seconds from the last frame of the visualise input to the opening

    Host::Ref<IItemInfoFinder<Host::Transform>> m_finder;
    Host::Ref<MemoryRoom::IMemoryRoomSceneJudger> m_memoryRoomSceneJudger;  // empty in a game without that room

    Host::Ref<Host::Interactable> m_selected;
    bool m_isAsking = false;          // until the hide input; with an empty hand, only while the button is held
    std::optional<float> m_waitTime;  // seconds for which a request has waited; empty without a request
};

}  // namespace Impl
}  // namespace Fennic::Solvane::ItemInfo
