// What both kinds of event descriptor share. An event scene is the one that a scene-based node or a scene transition
// enters: it places the player, adds its sub-scenes, and gathers what its sequences need preloaded.
//
// Its load is complete only when the engine's busy level is below `LoadingScreen`. So it can be neither the active
// scene of a sequence nor the first sub-scene of another event scene: those wait for it while they are busy.
#pragma once

#include "engine/scenes/descriptors/BaseSceneDescriptor.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Fennic::Velin {

class PreloadRegisterToken;

class BaseEventSceneDescriptor : public BaseSceneDescriptor {
    HOST_TYPE(BaseEventSceneDescriptor, BaseSceneDescriptor, HOST_FIELD(m_scenesToggledByStoryline),
              HOST_FIELD(m_scenesToAdd), HOST_FIELD(m_scenesToAddEvt), HOST_OPERATION(RequestQuitSceneToStoryline))

public:
    /// The background scene that the current node's background index chooses. None for an empty entry, and for an index
    /// outside the list.
    std::optional<std::string> GetSceneNameByStoryline() const;

    /// Ends the running scene-based node with this result.
    void RequestQuitSceneToStoryline(int returnValue) const;

protected:
    void OnDescriptorDestroy() override;

    /// Forgets the sequences that the last step asked for, and places the player at the reserved location.
    void EnterScene();

    /// Registers what the scene's sequence components, its load components and the sequences nested in them need.
    void RegisterPreloads();

    const std::vector<std::string>& ScenesToAdd() const { return m_scenesToAdd; }
    const std::vector<std::string>& ScenesToAddEvt() const { return m_scenesToAddEvt; }

private:
    std::vector<std::string> m_scenesToggledByStoryline;  // one background scene for each background index
    std::vector<std::string> m_scenesToAdd;               // further background scenes
    std::vector<std::string> m_scenesToAddEvt;            // scenes with more of the event's own content

    std::shared_ptr<PreloadRegisterToken> m_preloadToken;
};

}  // namespace Fennic::Velin
