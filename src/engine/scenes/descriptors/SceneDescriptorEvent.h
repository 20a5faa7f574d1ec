// The descriptor of an event scene, which a scene-based node of the story enters:
//
//     {"$type": "SceneDescriptorEvent", "m_playerSpawns": ["#pier"], "m_scenesToAdd": ["AdvPortArea"]}
//
// It loads its sub-scenes one after another. Only the first background scene becomes active and applies its overrides:
// the one that the node chooses, or else the first of `m_scenesToAdd`. Then the descriptor puts the player on the
// ground and runs the preload for the scene's own sequences.
//
// Sub-scenes are loaded some frames after the event scene. Bodies do not fall before their floors exist.
#pragma once

#include "engine/scenes/descriptors/BaseEventSceneDescriptor.h"
#include "engine/scenes/descriptors/ParamSceneCameraView.h"

namespace Fennic::Velin {

class SceneDescriptorEvent final : public BaseEventSceneDescriptor {
    HOST_TYPE(SceneDescriptorEvent, BaseEventSceneDescriptor, HOST_FIELD(m_camereViewParameter))

public:
    void ApplySceneOverrides() override { ParamSceneCameraViewHelper::Apply(m_camereViewParameter, this); }

protected:
    BusyPriorityType WaitBusyPriorityBeforeComplete() const override { return BusyPriorityType::LoadingScreen; }
    Host::Task<> InternalInitializeSceneEarlyAsync(SceneLoadOption loadOption, Token token) override;
    Host::Task<> InternalInitializeSceneAsync(SceneLoadOption loadOption, Token token) override;

private:
    Host::Task<> LoadDefinedScenesAsync(Token token);
    Host::Task<> LoadBackgroundScenesAsync(Token token);

    ParamSceneCameraView m_camereViewParameter;
};

}  // namespace Fennic::Velin
