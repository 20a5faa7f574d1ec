// Describes an event scene, the kind that a scene-based node takes:
//
//     {"$type": "SceneDescriptorEvent", "m_playerSpawns": ["#pier"], "m_scenesToAdd": ["AdvPortArea"]}
//
// It loads its sub-scenes one after another. Of the background scenes only the first becomes active, with its
// overrides: the one that the node chooses, or else the first of `m_scenesToAdd`. Then it puts the player on the
// ground, and runs the preload for the scene's own sequences.
//
// The floors of sub-scenes arrive some frames after the event scene, so its loose bodies fall meanwhile.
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
