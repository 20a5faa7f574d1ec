// Runs the whole game for the tests of its menus, with a copy of the content that a test may change:
//
//     MenuGame game;                                 // on the showroom's floor
//     game.OpenOptions();
//     game.Play("click: Angle/45");
#pragma once

#include "app/playthrough/Playthrough.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/state/StateConfig.h"
#include "engine/state/VelinStateController.h"
#include "game/boot/ChangedStory.h"
#include "platform/VRPlatformManager.h"
#include "platform/laser/LaserController.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Solvane {

/// The start of a game on the showroom's floor with a headset, whose options are more than those of mouse and keyboard.
constexpr std::string_view InHeadset = "start: headset\nstart: scene ShowroomFloor\nscene: ShowroomFloor\nwait: 1";

class MenuGame : public ChangedStory {
public:
    /// `start` has the "start" lines of a playthrough, and may have further lines to play.
    explicit MenuGame(const std::vector<Edit>& edits = {},
                      std::string_view start = "start: scene ShowroomFloor\nscene: ShowroomFloor\nwait: 1")
        : ChangedStory(edits) {
        Play(start);
    }

    ~MenuGame() override {
        Close();
        EXPECT_NO_THROW(m_playthrough.CheckLog());
    }

    void Play(std::string_view script) { m_playthrough.Play(script); }

    /// Runs frames until the task has ended.
    void Finish(const Host::Task<>& task) {
        RunUntil([&] { return task.IsDone(); });
        task.Result();
    }

    void OpenMenu() {
        const bool hasHeadset = Platform::VRPlatformManager::Instance()->IsVRLoaded();
        Play(fmt::format("not view is: faded\n{}\nfinds: Continue\nwait: 0.1\nnot view is: faded",
                         hasHeadset ? "menu button:" : "key: M"));
    }
    void OpenOptions() {
        OpenMenu();
        Play("click: ToOptions\nfinds: Vignette\nwait: 0.3");
    }

private:
    Playthrough m_playthrough{*this};
};

inline Velin::StateConfig& Config() {
    return *Velin::VelinManager::States()->Config();
}

inline bool IsHeldStill() {
    using Mode = Velin::LocomotionController::ModeReserveType;
    return Velin::VelinManager::Locomotion()->ReservesLocomotion().Value() == std::to_underlying(Mode::DisableBySystem);
}

inline bool AreLasersOn() {
    return Platform::VRPlatformManager::Instance()->RightHandObject()->Laser()->IsVisibleLaser();
}

inline std::filesystem::path SaveFile(const std::string& name) {
    return Host::Application::UserFolder() + "/Savedata/" + name;
}

}  // namespace Fennic::Solvane
