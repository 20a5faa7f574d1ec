// Gives the room one of its two looks when it starts: a sky, a colour that is added to its materials, and a height fog.
//
// The title and the room after a theme song take the second look once the story has reached its first ending. The other
// two rooms choose the look by the saved game's `MemoryRoomBackgroundType`. From `SecondStep` on, they keep the sky and
// fog of their scene.
#pragma once

#include "engine/rendering/FogSettings.h"
#include "game/memory_room/progress/IMemoryRoomSceneJudger.h"

#include <vector>

namespace Host {
class Visual;
}
namespace Fennic::Velin {
class SceneDescriptorBackground;
}

namespace Fennic::Solvane::MemoryRoom {

class IMemoryRoomSaveDataLoader;

class MemoryRoomBackgroundChanger final : public Host::Component {
    HOST_TYPE(MemoryRoomBackgroundChanger, Host::Component, HOST_FIELD(m_initialSkyObject),
              HOST_FIELD(m_firstChapterClearedSkyObject), HOST_FIELD(m_addColorChangeableRenderers),
              HOST_FIELD(m_initialAddColor), HOST_FIELD(m_firstChapterClearedAddColor),
              HOST_FIELD(m_descriptorBackground), HOST_FIELD(m_initialHeightFogSetting),
              HOST_FIELD(m_firstChapterClearedHeightFogSetting), HOST_INJECT(m_memoryRoomSaveDataLoader))

public:
    void Initialize(MemoryRoomSceneType memoryRoomSceneType);

private:
    void InitializeOutGame();
    void InitializeInGame();
    void ChooseLook(bool isCleared);

    Host::Ref<Host::SceneObject> m_initialSkyObject;
    Host::Ref<Host::SceneObject> m_firstChapterClearedSkyObject;
    std::vector<Host::Ref<Host::Visual>> m_addColorChangeableRenderers;  // their materials get "_BaseAddColor"
    Host::Color m_initialAddColor{0, 0, 0, 0};
    Host::Color m_firstChapterClearedAddColor{0, 0, 0, 0};
    Host::Ref<Velin::SceneDescriptorBackground> m_descriptorBackground;
    Graphics::HightFogSetting m_initialHeightFogSetting;
    Graphics::HightFogSetting m_firstChapterClearedHeightFogSetting;
    Host::Ref<IMemoryRoomSaveDataLoader> m_memoryRoomSaveDataLoader;

    Host::Color m_targetColor{0, 0, 0, 0};
};

}  // namespace Fennic::Solvane::MemoryRoom
