/*
 * Runs particle systems, a point cache kernel and a blit, and compares what they leave behind with
 * numbers worked out by hand. The particle tests advance the world in steps of known length and
 * look at the number alive and at their bounds. The point cache test goes through two stages: a
 * kernel writes positions moved by bones into a texture, and an effect then spawns its points from
 * that texture.
 */
#include "host/picture/particles/Particles.h"

#include "TestWorld.h"

#include "host/frame/PlayTime.h"
#include "host/picture/Picture.h"
#include "host/picture/PictureFixtures.h"
#include "host/picture/particles/Kernel.h"
#include "host/picture/particles/PointCacheKernel.h"
#include "host/picture/particles/PointEffect.h"

#include <gtest/gtest.h>
#include <glm/gtx/component_wise.hpp>

namespace Host {
namespace {

TEST(Particles, ComeAndGoWithTime) {
    TestWorld world;
    const auto sparks = SceneObject::Create("Sparks")->Add<Particles>();
    sparks->SetRate(20);
    sparks->SetLifetime(1);
    world.Run(20, 0.1);
    EXPECT_TRUE(sparks->IsPlaying());
    // After 2 s births and deaths are in balance: 20 per second times 1 s of life makes 20. One
    // more or less depends on where the steps fall.
    EXPECT_NEAR(sparks->AliveCount(), 20, 1);

    // At speed 0 nothing is born, moves or dies, although the world's time goes on.
    sparks->SetSimulationSpeed(0);
    const Bounds before = sparks->WorldBounds();
    world.Run(5, 0.1);
    EXPECT_EQ(sparks->WorldBounds().low, before.low);
    EXPECT_NEAR(sparks->AliveCount(), 20, 1);

    sparks->SetSimulationSpeed(1);
    // Holding the play time has the same effect from outside, with the system's own speed at 1,
    // until the subscription ends.
    Subscription pause = HoldPlayTime();
    world.Run(5, 0.1);
    EXPECT_EQ(sparks->WorldBounds().low, before.low);
    pause.End();

    sparks->Stop();
    EXPECT_FALSE(sparks->IsPlaying());
    world.Run(5, 0.1);
    // Stopping ends only the births. After 0.5 s half of the 20 are left, and after 1.1 s the last
    // one has outlived its 1 s.
    EXPECT_NEAR(sparks->AliveCount(), 10, 1);
    world.Run(6, 0.1);
    EXPECT_EQ(sparks->AliveCount(), 0);

    sparks->Play();
    world.Run(5, 0.1);
    EXPECT_GT(sparks->AliveCount(), 0);
    // Switching the object off drops the living particles at once, without another frame.
    sparks->Self()->SetActive(false);
    EXPECT_EQ(sparks->AliveCount(), 0);
}

// The loop and duration fields are set by name through the type's reflection. One play emits for
// 0.3 s at 100 per second, so a frame of 0.4 s yields 30 and not 40. The second play adds 30 while
// the first are only 0.4 s old, hence 60.
TEST(Particles, ABurstIsWholeInALongFrameAndCanFollowTheLastOneAtOnce) {
    TestWorld world;
    const auto sparks = SceneObject::Create("Sparks")->Add<Particles>();
    *static_cast<bool*>(TypeOf<Particles>().FindField(sparks.Get(), "m_loops").value) = false;
    *static_cast<float*>(TypeOf<Particles>().FindField(sparks.Get(), "m_duration").value) = 0.3f;
    sparks->SetRate(100);
    sparks->SetLifetime(1);
    for (const int expected : {30, 60}) {
        sparks->Play();
        world.Run(1, 0.4);
        EXPECT_EQ(sparks->AliveCount(), expected);
    }
    world.Run(4, 0.4);
    EXPECT_TRUE(sparks->IsStopped());
}

TEST(Particles, StartOnTheSurfaceOfOthers) {
    TestWorld world;
    const auto box = AddBox({5, 0, 0}, std::make_shared<Material>(), 2);
    const auto sparks = SceneObject::Create("Sparks")->Add<Particles>();
    // Without speed and size the bounds tell only where particles started. The high rate makes
    // these starts nearly fill the box, which the lower limit of 1.8 asks for.
    sparks->SetStartSpeed(0);
    sparks->SetStartSize({});
    sparks->SetRate(400);
    for (const bool isFromEdges : {false, true}) {
        sparks->Clear();
        sparks->EmitFrom(box, isFromEdges);
        world.Run();
        const Bounds space = sparks->WorldBounds();
        EXPECT_TRUE(Bounds::Around({5, 0, 0}, glm::vec3(2.001f)).Contains(space.low)) << isFromEdges;
        EXPECT_TRUE(Bounds::Around({5, 0, 0}, glm::vec3(2.001f)).Contains(space.high)) << isFromEdges;
        EXPECT_GT(glm::compMin(space.Size()), 1.8f) << isFromEdges;
    }
}

TEST(PointCache, FollowsTheBonesIntoATexture) {
    TestWorld world;
    Kernel kernel{std::string(PointCacheKernel::Name)};
    const auto points = std::make_shared<KernelBuffer>();
    points->SetData(std::span<const BonePoint>(std::array{BonePoint{{0.1f, 0, 0}, 1, {0, 0.5f}}}));
    const auto texture = std::make_shared<TargetTexture>(16, 16, TextureFormat::Floats);
    std::vector<glm::mat4> bones(256, glm::mat4(1));
    // Only bone 1, which the point names, is moved: (0.1, 0, 0) plus (1, 2, 3) makes (1.1, 2, 3).
    // The single point has to fill the texture from corner to corner.
    bones[1] = glm::translate(glm::mat4(1), glm::vec3(1, 2, 3));
    kernel.SetBuffer("Points", points);
    kernel.SetTexture("Result", Ref<TargetTexture>(texture));
    kernel.SetMatrices("_BoneMatrixList", bones);
    kernel.SetMatrix("_WorldToLocal", glm::mat4(1));
    kernel.SetVector("_SpawnRange", {0, 1, 0, 0});
    kernel.Dispatch(8, 8, 1);
    EXPECT_EQ(texture->Pixel(0, 0), glm::vec4(1.1f, 2, 3, 1));
    EXPECT_EQ(texture->Pixel(15, 15), glm::vec4(1.1f, 2, 3, 1));

    const auto effect = SceneObject::Create("Effect")->Add<PointEffect>();
    effect->SetTexture("PositionTex", Ref<TargetTexture>(texture));
    effect->SetFloat("LifeTIme", 0.3f);
    effect->SetFloat("MiddleLifeTime", 0.2f);
    effect->SetFloat("EndLifeTime", 60);
    effect->Play();
    world.Run(1, 0.1);
    EXPECT_GT(effect->AliveCount(), 0);
    EXPECT_TRUE(effect->WorldBounds().Contains({1.1f, 2, 3}));
    effect->Stop();
    // Points live for 0.3 + 0.2 = 0.5 s, so they outlast the stop by four steps and are gone after
    // the fifth. The 60 does not prolong this.
    world.Run(4, 0.1);
    EXPECT_GT(effect->AliveCount(), 0);
    world.Run(1, 0.1);
    EXPECT_EQ(effect->AliveCount(), 0);

    // Neither 0 nor 0.5 of the point lies in the range from 0.6 to 1, so it is left out and the
    // pixels become zero, including w.
    kernel.SetVector("_SpawnRange", {0.6f, 1, 0, 0});
    kernel.Dispatch(8, 8, 1);
    EXPECT_EQ(texture->Pixel(3, 7), glm::vec4(0));
}

TEST(Blit, MixesTwoTextures) {
    const TestWorld world;
    const auto black = Texture::Create("Black", Image(4, 4, {0, 0, 0}));
    const auto white = Texture::Create("White", Image(2, 2, {1, 1, 1}));
    const auto target = TargetTexture::Create("Mixed", 3, 3);
    const auto blend = std::make_shared<Material>(Shader::Find("Hidden/MaterialTrack/TextureBlend"));
    blend->SetTexture("_SideTex", white);
    blend->SetFloat("_Weight", 0.25f);
    Picture::Blit(black, target, blend);
    // A quarter of the way from black to white is 63.75 of 255, which the target stores rounded as
    // 64.
    EXPECT_EQ(target->Pixel(1, 1).r, 64.0f / 255);
    EXPECT_FALSE(Shader::Find("Hidden/Nothing"));
}

}  // namespace
}  // namespace Host
