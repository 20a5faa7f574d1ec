// The panel that names and describes the item in the player's hand. `ItemInfoVisualizationProcessor` decides when it
// shows.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <glm/vec3.hpp>

#include <string>

namespace Host {
class StateAnimator;
class TextBinder;
}  // namespace Host

namespace Fennic::Solvane::MemoryRoom {
class IMemoryRoomSceneJudger;
}

namespace Fennic::Solvane::ItemInfo {

class IItemInfo;

class IItemInfoVisualizer {
public:
    virtual ~IItemInfoVisualizer() = default;
    virtual void Visualize(const IItemInfo& info) = 0;

    /// May be called while nothing shows.
    virtual void Hide() = 0;
};

class ItemInfoVisualizerBase : public Host::Component, public IItemInfoVisualizer {
    HOST_TYPE(ItemInfoVisualizerBase, Host::Component, HOST_OPERATION(Hide))

public:
    void Hide() override = 0;
};

namespace UI {

/// Scales a panel by its distance from the player, so that it can be read at arm's length too.
class DistanceScaler final : public Host::Component {
    HOST_TYPE(DistanceScaler, Host::Component, HOST_FIELD(m_scaleTarget), HOST_FIELD(m_distanceTarget),
              HOST_FIELD(m_defaultDistanceSq), HOST_FIELD(m_scaleRate), HOST_FIELD(m_minScale), HOST_FIELD(m_maxScale),
              HOST_OPERATION(Setup), HOST_OPERATION(SetScaleByDistance))

public:
    /// Stores the target's current scale as that for the default distance. Content has to call this before the panel is
    /// first shown.
    void Setup();
    void SetScaleByDistance();

private:
    Host::Ref<Host::Transform> m_scaleTarget;
    Host::Ref<Host::Transform> m_distanceTarget;  // the player's head unless content names another
    float m_defaultDistanceSq = 0;                // square metres
    float m_scaleRate = 1;                        // what each further square metre adds to the scale
    glm::vec3 m_minScale{0};
    glm::vec3 m_maxScale{1};

    glm::vec3 m_originalScale{1};
};

/// Shows the panel by a bool of its animator. While it shows, the button that advances the story's text is locked.
class AnimatorItemInfoVisualizer final : public ItemInfoVisualizerBase {
    HOST_TYPE(AnimatorItemInfoVisualizer, ItemInfoVisualizerBase, HOST_FIELD(m_animator), HOST_FIELD(m_parameter),
              HOST_FIELD(m_localizedTextTitleEvent), HOST_FIELD(m_localizedTextDescriptionEvent), HOST_FIELD(m_scaler),
              HOST_FIELD(m_seOpen), HOST_FIELD(m_seClose))

public:
    /// How many late frames the lock lasts after the panel was hidden, so that the press that hides it does not also
    /// advance the text.
    static constexpr int UNLOCK_INPUT_FRAME_COUNT = 2;

    void Visualize(const IItemInfo& info) override;
    void Hide() override;
    bool IsOpened() const { return m_isOpened; }

protected:
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    Host::Ref<Host::StateAnimator> m_animator;
    std::string m_parameter;
    Host::Ref<Host::TextBinder> m_localizedTextTitleEvent;
    Host::Ref<Host::TextBinder> m_localizedTextDescriptionEvent;
    Host::Ref<DistanceScaler> m_scaler;
    std::string m_seOpen;
    std::string m_seClose;

    bool m_isOpened = false;
    int m_unlockCount = 0;  // late frames until the lock ends once the panel is hidden; 0 without a lock
};

/// Shows one of two panels: one in the memory room, and the other everywhere else.
class CycleItemInfoVisualizer final : public ItemInfoVisualizerBase {
    HOST_TYPE(CycleItemInfoVisualizer, ItemInfoVisualizerBase, HOST_FIELD(m_normalAreaVisualizer),
              HOST_FIELD(m_memoryRoomVisualizer), HOST_INJECT(m_memoryRoomSceneJudger))

public:
    void Visualize(const IItemInfo& info) override;
    void Hide() override;

private:
    Host::Ref<ItemInfoVisualizerBase> m_normalAreaVisualizer;
    Host::Ref<ItemInfoVisualizerBase> m_memoryRoomVisualizer;
    Host::Ref<MemoryRoom::IMemoryRoomSceneJudger> m_memoryRoomSceneJudger;  // empty in a game without that room

    Host::Ref<ItemInfoVisualizerBase> m_currentVisualizer;
};

}  // namespace UI
}  // namespace Fennic::Solvane::ItemInfo
