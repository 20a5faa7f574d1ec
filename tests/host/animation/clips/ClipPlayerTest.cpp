/*
 * Plays, stops and replays a clip on one object, collecting its height after each frame.
 */
#include "host/animation/clips/ClipPlayer.h"

#include "host/animation/AnimationTest.h"

namespace Host {
namespace {

TEST_F(AnimationTest, AClipPlayerRewindsAndLeavesWhatItShowed) {
    const auto icon = SceneObject::Create("Icon");
    const auto player = icon->Add<ClipPlayer>();
    player->AddClip("rise",
                    Clip("Rise", R"({ "tracks": [ { "of": "", "move": [[0, [0, 1, 0]], [1, [0, 5, 0]]] } ] })"));
    player->SetClip("rise");
    std::string heights;
    const auto run = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            m_world.Run();
            heights += fmt::format("{:g} ", icon->Place()->LocalPosition().y);
        }
    };
    run(1);
    player->Play();
    run(3);
    player->Stop();
    run(1);
    player->Play();
    run(2);
    // A frame takes 0.25 s and the height is 1 + 4t, so three frames show 1, 2 and 3. Stop leaves
    // the 3 standing, and the second Play starts again from 1.
    EXPECT_EQ(heights, "0 1 2 3 3 1 2 ");
    run(2);
    EXPECT_FALSE(player->HasReachedEnd());
    run(1);
    EXPECT_TRUE(player->HasReachedEnd());
}

}  // namespace
}  // namespace Host
