// Runs the whole game in one scene, with the shipped visor. The player stands at the origin and looks along z:
//
//     VisorRig rig("ShowroomVisor");                  // its area trigger reaches 5 m to each side
//     rig.Finish(ExtendedDreamSystem::Instance()->TryExtendedDreamAsync({}));
//     EXPECT_TRUE(IsShown("DreamQuay"));
#pragma once

#include "FindByName.h"
#include "engine/core/hub/VelinInput.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"
#include "game/boot/ChangedStory.h"
#include "host/base/Math.h"
#include "host/objects/SceneObject.h"
#include "sound/library/SoundManager.h"
#include "sound/library/channels/SEManager.h"

namespace Fennic::Solvane {

using Velin::VelinManager;

template <class T>
Host::Ref<T> The() {
    return Host::SceneObject::FindFirst<T>(Host::Inactive::Include);
}

inline bool IsHeard(const std::string& cueName) {
    return static_cast<bool>(FNSound::SoundManager::SE()->GetPlayingFnSound3D(cueName, -1, true));
}

struct VisorRig : ChangedStory {
    using ButtonType = Velin::VelinInput::ButtonType;
    using HandType = Velin::VelinInput::TargetHandType;

    explicit VisorRig(const std::string& scene, const std::vector<Edit>& edits = {}) : ChangedStory(edits) {
        Open({.scene = scene});
        WaitUntilReady(scene);
    }

    void WaitUntilReady(const std::string& scene) {
        RunUntil([&] {
            const auto record =
                VelinManager::IsExistAndInitialized() ? VelinManager::Scenes()->GetManagedScene(scene) : nullptr;
            return record && record->Descriptor() &&
                   record->Descriptor()->InitializeState() == Velin::ProcessStateType::Ready;
        });
        RunUntil([] { return CanMove() && Darkness() == 0; });
        Wait(0.1);
    }

    void Wait(double seconds) {
        for (int frame = 0; frame < Host::Round(seconds / ExactFrame); ++frame) {
            RunFrame();
        }
    }

    /// Runs frames until the task is done. Throws if the task has failed.
    void Finish(const Host::Task<>& task) {
        RunUntil([&] { return task.IsDone(); });
        task.Result();
    }

    void MoveTo(const glm::vec3& feet) {
        VelinManager::Objects()->Player()->MoveToPositionRotation(feet, Host::NoRotation,
                                                                  Velin::IEntityPlayer::WarpMode::ForceWarp);
        Wait(0.1);
    }

    static void SetButton(HandType hand, ButtonType button, bool isDown) {
        VelinManager::Inputs()->SetButtonActive(hand, button, isDown);
    }

    static glm::vec3 Feet() { return VelinManager::Objects()->Player()->Place()->Position(); }
    static bool CanMove() { return VelinManager::Locomotion()->IsAllowMove(); }

    /// Returns how dark the screen's normal fade is, from 0 to 1.
    static float Darkness() {
        ColorBlendContainer& fades = VelinManager::Screen()->BlendContainerFadeNormal();
        fades.CheckUpdate();
        return fades.Value().a;
    }
};

}  // namespace Fennic::Solvane
