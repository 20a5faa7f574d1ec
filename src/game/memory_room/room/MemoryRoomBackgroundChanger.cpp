/*
 * Sets the sky, the added colour and the height fog of a room. `Initialize` selects a rule by the
 * kind of room, and both rules use `ChooseLook`, which switches the sky and fog at once but only
 * notes the colour. `Initialize` then writes that colour to the materials.
 */
#include "game/memory_room/room/MemoryRoomBackgroundChanger.h"

#include "engine/scenes/descriptors/SceneDescriptorBackground.h"
#include "game/memory_room/progress/MemoryRoomSaveDataLoader.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic::Solvane::MemoryRoom {

void MemoryRoomBackgroundChanger::Initialize(MemoryRoomSceneType memoryRoomSceneType) {
    using enum MemoryRoomSceneType;
    if (memoryRoomSceneType == Title || memoryRoomSceneType == AfterThemeSong) {
        InitializeOutGame();
    } else {
        InitializeInGame();
    }
    for (const Host::Ref<Host::Visual>& renderer : m_addColorChangeableRenderers) {
        for (const Host::Ref<Host::Material>& material : renderer->OwnMaterials()) {
            // Runs even when no look was chosen. From `SecondStep` on, `m_targetColor` still has
            // its initial value of four zeros, unless an earlier call has set it.
            material->SetColor("_BaseAddColor", m_targetColor);
        }
    }
    // Comes last, so that the fog chosen above has already been handed to the descriptor.
    m_descriptorBackground->ApplySceneRenderSettings();
}

void MemoryRoomBackgroundChanger::InitializeOutGame() {
    ChooseLook(m_memoryRoomSaveDataLoader->CheckFirstChapterCleared());
}

void MemoryRoomBackgroundChanger::InitializeInGame() {
    using enum MemoryRoomBackgroundType;
    const MemoryRoomBackgroundType step = m_memoryRoomSaveDataLoader->GetMemoryRoomBackgroundType();
    if (step == ZeroStep || step == FirstStep) {
        // `FirstStep` gives the look of the first ending, `ZeroStep` the initial one.
        ChooseLook(step == FirstStep);
    }
}

void MemoryRoomBackgroundChanger::ChooseLook(bool isCleared) {
    m_initialSkyObject->SetActive(!isCleared);
    m_firstChapterClearedSkyObject->SetActive(isCleared);
    m_targetColor = isCleared ? m_firstChapterClearedAddColor : m_initialAddColor;
    m_descriptorBackground->UpdateHeightFog(isCleared ? m_firstChapterClearedHeightFogSetting
                                                      : m_initialHeightFogSetting);
}

}  // namespace Fennic::Solvane::MemoryRoom
