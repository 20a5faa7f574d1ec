/*
 * Plays the shipped evening chapter up to one spoken line and watches the weight of the
 * "MouthOpen" shape on character 1, which must rise while the line stands and stay at zero once it
 * has been clicked away.
 */
#include "TestGame.h"
#include "engine/characters/CharaAnimController.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/VelinObjectController.h"
#include "host/picture/visuals/SkinVisual.h"

namespace Fennic::Velin {
namespace {

TEST(SpokenLine, MovesTheGuidesMouthUntilItIsClickedAway) {
    const TestContent saves{};
    TestGame game(saves.Folder());
    game.Play(TestGame::Shipped("chapters/evening/playthrough.txt", "sees line: Its light reaches"));
    game.Play(
        "sees line: Its light reaches far over the water. Every night the fish see it, and follow it home to the "
        "harbour.");
    const auto face = VelinManager::Objects()->GetCharacter(1)->CharaAnimController()->FaceMesh;
    // Each frame runs before its weight is read. The peak is what counts, since a talking mouth
    // can be shut in a single frame. It starts at 0, so a result of 0 means that no frame went
    // above it.
    const auto widestMouthIn = [&](int frames) {
        float widest = 0;
        for (int frame = 0; frame < frames; ++frame) {
            game.RunFrame();
            widest = std::max(widest, face->ShapeWeight(face->ShapeIndex("MouthOpen")));
        }
        return widest;
    };
    EXPECT_GT(widestMouthIn(30), 30);
    game.Play(R"(
        hears: 110104
        line: Its light reaches far over the water. Every night the fish see it, and follow it home to the harbour.
    )");
    EXPECT_EQ(widestMouthIn(90), 0);
}

}  // namespace
}  // namespace Fennic::Velin
