/*
 * Follows a movie player that wakes without a clip and gets one later, checking frame by frame
 * which picture is the main texture of the visual's own material.
 */
#include "host/picture/visuals/Movie.h"

#include "host/animation/AnimationTest.h"
#include "host/picture/visuals/MeshVisual.h"

namespace Host {
namespace {

TEST_F(AnimationTest, AMovieThatComesLatePlaysOnWake) {
    const std::shared_ptr<Texture> pictures[] = {std::make_shared<Texture>(1, 1), std::make_shared<Texture>(1, 1)};
    const auto movie = std::make_shared<Movie>();
    movie->rate = 4;
    movie->pictures = {pictures[0], pictures[1]};
    const auto screen = SceneObject::Create("Screen");
    const auto visual = screen->Add<MeshVisual>();
    const auto material = std::make_shared<Material>();
    visual->SetSharedMaterial(material);
    const auto player = screen->Add<MoviePlayer>();
    player->SetIsPlayOnWake(true);
    m_world.Run();
    // With no clip there is nothing to prepare, and the wish to play on wake stays open.
    EXPECT_FALSE(player->IsPrepared());

    player->SetClip(movie);
    player->Prepare();
    // Preparing takes until the next frame, which then also starts the movie, although waking is
    // long past.
    EXPECT_FALSE(player->IsPrepared());
    m_world.Run();
    EXPECT_TRUE(player->IsPrepared() && player->IsPlaying());
    EXPECT_EQ(visual->OwnMaterial()->MainTexture(), Ref<Texture>(pictures[0]));
    // Speed 0 holds the picture but does not count as having ended.
    player->SetSpeed(0);
    m_world.Run(3);
    EXPECT_TRUE(player->IsPlaying());
    EXPECT_EQ(visual->OwnMaterial()->MainTexture(), Ref<Texture>(pictures[0]));
    player->SetSpeed(1);
    m_world.Run();
    EXPECT_EQ(visual->OwnMaterial()->MainTexture(), Ref<Texture>(pictures[1]));
    // After the last picture's time the player stops by itself and leaves that picture on the
    // screen.
    m_world.Run();
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_EQ(visual->OwnMaterial()->MainTexture(), Ref<Texture>(pictures[1]));
}

}  // namespace
}  // namespace Host
