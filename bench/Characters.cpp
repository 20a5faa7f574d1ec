// Frames in which thirty of the story's figures talk and look at the player.
#include "Bench.h"
#include "CountAllocations.h"
#include "TestGame.h"
#include "engine/characters/CharaAnimController.h"
#include "engine/characters/CharacterAnimationContainer.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/VelinObjectController.h"
#include "host/objects/Clone.h"

namespace {

using namespace Fennic::Velin;

class Chorus {
public:
    // The loading of the lips is only started, not awaited. The first wait gives it a second of
    // game time, and the second one lets the new figures settle before anything is measured.
    Chorus() {
        const auto& objects = VelinManager::Objects();
        objects->CharacterAnimations()->LoadLipSyncAsync(m_line, Language::English).Forget();
        const auto guide = Host::Assets::BuiltIn<EntityCharacter>("Velin/Characters/Guide");
        m_game.Wait(1);
        for (int i = 0; i < 30; ++i) {
            // The figures stand in a row from x = -15 to x = 14.
            const auto figure = Host::Clone(guide, Host::Pose{{static_cast<float>(i) - 15, 0, -4}});
            figure->SetInitialSpawnFlag(true, true);
            m_figures.push_back(figure->CharaAnimController());
            m_figures.back()->SetNextLookAtTarget(objects->GetEntity(EntityType::Player, 0)->Place(), 0, 0.5f);
        }
        m_game.Wait(1);
    }

    /// Without their controllers the graphs play on, but nobody blinks or moves his gaze.
    void Begin(bool hasControllers) {
        for (const auto& figure : m_figures) {
            figure->SetEnabled(hasControllers);
            // The line starts again on both sides, with or without controllers, so that the lips
            // have the same work in each.
            figure->SetLipSyncAnim(m_line);
        }
    }

    void Run(double seconds) { m_game.Wait(seconds); }

private:
    const ScenarioTextKey m_line{1101, 110104};
    // The game takes its folder from here, so this member has to be declared before it. It is also
    // destroyed after it.
    const TestContent m_saves{};
    TestGame m_game{m_saves.Folder(), {.scene = "ShowroomFloor"}};
    std::vector<Host::Ref<CharaAnimController>> m_figures;
};

}  // namespace

MEASURE(ThirtyTalkingFiguresByTheirBareGraphs, "at most 1.3") {
    Chorus chorus;
    // The two sides share one chorus and run alternately, so each must set the controllers anew
    // before its second begins.
    const auto talk = [&](bool hasControllers) {
        chorus.Begin(hasControllers);
        chorus.Run(1);
    };
    return Bench::Ratio([&] { talk(true); }, [&] { talk(false); });
}

MEASURE(AllocationsOfAFrameWithThirtyTalkingFigures, "aim 0") {
    constexpr double Seconds = 10;
    Chorus chorus;
    chorus.Begin(true);
    chorus.Run(Seconds);  // until everybody has blinked once
    // The divisor is the number of frames: a frame of 0.02 seconds would make it 500.
    return AllocationsOf([&] { chorus.Run(Seconds); }) / (Seconds / TestGame::ExactFrame);
}
