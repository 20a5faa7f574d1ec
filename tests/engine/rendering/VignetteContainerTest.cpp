/*
 * Checks the container that fades vignettes and picks which screen volumes are on. The fixture
 * writes a small project with one room, loads it and finds the container there; the tests then
 * reserve modes for owners, start and end fades, and step the world frame by frame to read the
 * strength. A mode has to be set before a fade does anything, which is why most tests reserve one
 * first, and a mode stays in force after its last reservation is released. By default a frame here
 * lasts a quarter of a second.
 */
#include "engine/rendering/VignetteContainer.h"

#include "TestWorld.h"
#include "engine/rendering/RenderingTypes.h"
#include "host/content/Scenes.h"
#include "host/frame/PlayTime.h"
#include "host/objects/Destruction.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

using enum VignetteMode;
constexpr VignetteElement Comfort = VignetteElement::Locomotion;

class Vignettes : public testing::Test {
protected:
    Vignettes() {
        // Loading is not waited for here: the one frame run next completes it, and the container
        // can be found after that.
        Host::Scenes::LoadAsync("Room").Forget();
        m_world.Run();
        m_container = Host::SceneObject::FindFirst<VignetteContainer>();
    }

    /// The volumes that are on, with their weights.
    static std::string Shown() {
        std::string text;
        for (const auto& volume : Host::SceneObject::FindAll<Host::ScreenVolume>()) {
            text += fmt::format("{} {}; ", volume->ObjectName(), volume->Weight());
        }
        return text;
    }

    float Strength() const { return m_container->LocomotionVignette()->intensity.value; }

    // Must stand before the world, whose initialiser asks it for the folder. Being destroyed in
    // reverse order, the world also goes before its content does.
    const TestContent m_content{
        {"project.json", R"({"scenes": ["Room"]})"},
        {"catalogue.json", R"([{"address": "Modes", "file": "modes.json", "type": "VignetteParameterData"},
                               {"address": "Volume", "file": "volume.json", "type": "SceneObject"}])"},
        {"modes.json", R"({
            "m_locomotionVignetteParam": {"m_useLocomotionVignette": true, "m_locomotionVignetteWeight": 1},
            "m_inGameVignetteParam": {"m_useInGameVignette": true, "m_inGameVignetteWeight": 0.75},
            "m_stealthVignetteParam": {"m_useLocomotionVignette": true, "m_locomotionVignetteWeight": 0.5,
                                       "m_useInGameVignette": true, "m_inGameVignetteWeight": 0.25},
            "m_previewVignetteParam": {"m_usePreviewVignette": true, "m_previewVignetteWeight": 1}})"},
        {"volume.json", R"({"$components": [{"$type": "ScreenVolume", "m_effects": [{"$type": "Vignette"}]}]})"},
        {"scenes/Room.json", R"({"$objects": [
            {"$components": [{"$type": "VignetteContainer", "m_vignetteParameterData": "Modes",
                              "m_locomotionVignetteVolume": "#move", "m_inGameVignetteVolume": "#game",
                              "m_previewVignetteVolume": "#preview"}]},
            {"$template": "Volume", "$name": "move", "$id": "move"},
            {"$template": "Volume", "$name": "game", "$id": "game"},
            {"$template": "Volume", "$name": "preview", "$id": "preview"}]})"}};
    TestWorld m_world{{.application = {.contentFolder = m_content.Folder()}, .types = {RegisterRenderingTypes}}};
    Host::Ref<VignetteContainer> m_container;
};

TEST_F(Vignettes, DoNothingBeforeTheFirstMode) {
    // Without a mode the task is already done when it is returned, and the volumes keep the weight
    // they were loaded with.
    EXPECT_TRUE(m_container->StartVignetteAsync(1, 0, 0.5f, Comfort).IsDone());
    EXPECT_EQ(Strength(), 0);
    EXPECT_EQ(Shown(), "move 1; game 1; preview 1; ");
}

TEST_F(Vignettes, ShowWhatTheHighestModeSays) {
    const std::shared_ptr<int> owners[] = {std::make_shared<int>(), std::make_shared<int>()};
    // Owner 0 holds InGame, which outranks the Locomotion of owner 1 but not the Preview or
    // Stealth that follow. A new mode replaces the same owner's old one: after owner 0 asks for
    // Locomotion, its InGame no longer counts. The last release leaves nobody, and the volumes
    // stay as they were.
    const struct {
        int owner;
        std::optional<VignetteMode> mode;  // none releases
        std::string shown;
    } steps[] = {
        {0, InGame, "game 0.75; "},  {1, Locomotion, "game 0.75; "},
        {1, Preview, "preview 1; "}, {1, Stealth, "move 0.5; game 0.25; "},
        {1, {}, "game 0.75; "},      {0, Locomotion, "move 1; "},
        {0, {}, "move 1; "},
    };
    for (const auto& [owner, mode, shown] : steps) {
        mode ? m_container->ReserveVignetteMode(*mode, owners[owner]) : m_container->DisposeVignetteMode(owners[owner]);
        EXPECT_EQ(Shown(), shown);
    }
}

TEST_F(Vignettes, ASecondFadeTakesOverWhereTheFirstStood) {
    // Reserves and releases at once, since the mode outlasts its reservation and the fades need no
    // more than that.
    m_container->CreateReserveTokenVignetteMode(Locomotion)->Dispose();
    const auto first = m_container->StartVignetteAsync(1, 1, 0.5f, Comfort);
    m_world.Run(2);
    // Two frames of 0.25 s are half of the fade's one second.
    EXPECT_EQ(Strength(), 0.5f);

    const auto second = m_container->StartVignetteAsync(0.75f, 0.5f, 0.5f, Comfort);
    // Starting the second fade must not make the strength jump.
    EXPECT_EQ(Strength(), 0.5f);
    m_world.Run();
    // From 0.5 to 0.75 within 0.5 s, one frame covers half of the way: 0.5 + 0.125. The first task
    // is cancelled instead of running on beside it.
    EXPECT_EQ(Strength(), 0.625f);
    EXPECT_THROW(first.Result(), Host::CancelledException);
    m_world.Run(2);
    EXPECT_TRUE(second.IsDone());
    EXPECT_EQ(Strength(), 0.75f);

    m_container->UpdateVignetteMaxStrength(0.5f, Comfort);
    const auto end = m_container->EndVignetteAsync(1, 0.5f, Comfort);
    m_world.Run();
    // From the maximum 0.5, a quarter of the second takes off 0.125. Starting at the shown 0.75
    // would leave 0.5625.
    EXPECT_EQ(Strength(), 0.375f) << "An end starts from the maximum, where that is lower.";

    // Destroying the container in the middle of a fade must cancel the task, or whoever awaits it
    // would wait for good.
    Host::DestroyNow(m_container);
    m_world.Run();
    EXPECT_THROW(end.Result(), Host::CancelledException);
}

TEST_F(Vignettes, ReachTheirEndInOneLongFrame) {
    m_container->CreateReserveTokenVignetteMode(Locomotion)->Dispose();
    m_container->UpdateVignetteMaxStrength(1, Comfort);
    m_container->StartVignette(1, 0.2f, 0.5f, Comfort);
    // A single frame of 0.3 s oversteps the fade of 0.2 s, so the strength must stop at 1, and
    // further down at 0, instead of shooting past.
    m_world.Run(1, 0.3);
    EXPECT_EQ(Strength(), 1);
    m_container->EndVignette(0.2f, 0.5f, Comfort);
    m_world.Run(1, 0.3);
    EXPECT_EQ(Strength(), 0);
}

TEST_F(Vignettes, OnlyTheStorysOneStandsStillInAPause) {
    const std::shared_ptr<int> owner = std::make_shared<int>();
    // Stealth is the mode in the test data that uses both the locomotion and the in-game vignette,
    // so both fades can run.
    m_container->ReserveVignetteMode(Stealth, owner);
    m_container->StartVignette(1, 1, 0.5f, Comfort);
    m_container->StartVignette(1, 1, 0.5f, VignetteElement::InGame);
    m_world.Run();
    // Play time stands still for as long as this object lives, so it has to be kept in a variable.
    const auto pause = Host::HoldPlayTime();
    const auto inGame = m_container->InGameVignette()->intensity.value;
    m_world.Run(4);
    // One frame before the pause and four within it make 1.25 s, enough for the fade of one second
    // if it ignores the pause.
    EXPECT_EQ(Strength(), 1);
    EXPECT_EQ(m_container->InGameVignette()->intensity.value, inGame);
}

TEST_F(Vignettes, RefuseAnUnknownElement) {
    EXPECT_THROW(m_container->EndVignette(1, 1, VignetteElement{3}), Host::ArgumentOutOfRangeException);
    const auto fade = m_container->StartVignetteAsync(1, 1, 1, VignetteElement{-1});
    // The plain call throws at once, while the asynchronous one hands its exception over through
    // the task.
    EXPECT_THROW(fade.Result(), Host::ArgumentOutOfRangeException);
}

}  // namespace
}  // namespace Fennic::Velin
