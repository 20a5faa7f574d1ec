// The base of both descriptors of event scenes. An event scene is the scene that a scene-based node or a scene
// transition enters. Its descriptor places the player, loads the sub-scenes, and registers what the scene's sequences
// need to be preloaded.
//
// Its load is complete only when the engine's busy level is below `LoadingScreen`. So an event scene can be neither the
// active scene of a sequence nor the first sub-scene of another event scene: those wait for it while they keep the
// engine busy.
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
    /// Returns the background scene for the current node's background index. None if the entry is empty or the index is
    /// outside the list.
    std::optional<std::string> GetSceneNameByStoryline() const;

    /// Ends the current scene-based node with this result.
    void RequestQuitSceneToStoryline(int returnValue) const;

protected:
    void OnDescriptorDestroy() override;

    /// Drops the sequences that the previous step of the story has requested, and places the player at the reserved
    /// location, if the option allows that.
    void EnterScene(SceneLoadOption loadOption);

    /// Registers the preloads of the scene's sequence components, of its load components, and of nested sequences.
    void RegisterPreloads();

    const std::vector<std::string>& ScenesToAdd() const { return m_scenesToAdd; }
    const std::vector<std::string>& ScenesToAddEvt() const { return m_scenesToAddEvt; }

private:
    void PlacePlayer();

    std::vector<std::string> m_scenesToggledByStoryline;  // one background scene for each background index
    std::vector<std::string> m_scenesToAdd;               // further background scenes
    std::vector<std::string> m_scenesToAddEvt;            // scenes with more of the event's own content

    std::shared_ptr<PreloadRegisterToken> m_preloadToken;
};

}  // namespace Fennic::Velin
