/*
 * Checks two components that tie particles to the dissolving or fading of a figure. A Figure
 * writes a scene with the component under test, loads it and runs the world; the tests then step
 * frames and read the values of the shared "Skin" material and the number of living particles.
 */
#include "TestWorld.h"
#include "effects/EffectTypes.h"
#include "effects/particles/PointCacheTest.h"
#include "engine/rendering/RenderingTypes.h"
#include "host/content/Scenes.h"
#include "host/picture/particles/PointEffect.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

/// A figure with one point halfway up, and the component under test.
struct Figure {
    // `fields` gives the component its "$type" and its own settings. The references all lead back
    // to the root, which is effect, bone and owner at once.
    explicit Figure(const std::string& fields) {
        content.Write("scenes/Room.json", R"({"$objects": [{"$name": "Root", "$id": "root", "$components": [
            {"$type": "PointEffect"},
            {"m_Effect": "#root", "m_RootBone": "#root", "m_Asset": "Points", "m_Shader": "Kernel", "m_Material": "Skin",
             )" + fields + "}]}]}");
        Host::Scenes::LoadAsync("Room").Forget();
        world.Run();
    }

    static int Particles() { return Host::SceneObject::FindFirst<Host::PointEffect>()->AliveCount(); }
    static float Skin(const char* property) {
        return Host::Assets::BuiltIn<Host::Material>("Skin")->GetFloat(property);
    }

    // Declared before the world, which reads from its folder, and therefore also destroyed after
    // it.
    const TestContent content{
        {"project.json", R"({"scenes": ["Room"]})"},
        {"catalogue.json", R"([{"address": "Points", "file": "points.json", "type": "PointCacheAsset"},
                               {"address": "Kernel", "file": "kernel.json", "type": "Kernel"},
                               {"address": "Skin", "file": "skin.json", "type": "Material"}])"},
        {"points.json", R"({"Points": [{"BonePath": "Root", "UV": [0, 0.5]}]})"},
        {"kernel.json", R"({"m_function": "PointCache"})"},
        {"skin.json", "{}"}};
    TestWorld world{{.application = {.contentFolder = content.Folder()},
                     .types = {Velin::RegisterRenderingTypes, RegisterEffectTypes}}};
};

TEST(PointCacheTest, SpawnsParticlesAtTheEdgeOfTheDissolve) {
    // The point has a V of 0.5, so a rate of 0.51 puts the edge of the dissolve just past it.
    Figure figure(R"("$type": "PointCacheTest", "m_Rate": 0.51)");
    figure.world.Run();
    EXPECT_EQ(Figure::Skin("_DisolveParam"), 0.51f);
    EXPECT_GT(Figure::Particles(), 0);
}

TEST(ParticleFadeInTest, HidesTheFigureAndLetsItAppear) {
    Figure figure(R"("$type": "ParticleFadeInTest")");
    const auto test = Host::SceneObject::FindFirst<ParticleFadeInTest>();
    test->SetIsExec(true);
    figure.world.Run(4);
    EXPECT_EQ(Figure::Skin("_DitherAlpha"), 0);
    figure.world.Run();
    // The fifth frame is the first in which the skin shows: 0.175 / 1.175 is about 0.149.
    EXPECT_NEAR(Figure::Skin("_DitherAlpha"), (1 - 0.825f) / 1.175f, 1e-5f);
    EXPECT_GT(Figure::Particles(), 0);

    test->SetIsExec(true);
    // Four frames bring a fresh fade-in to 0 once more, whereas the first one, if it were still
    // writing, would be above that by now.
    figure.world.Run(4);
    EXPECT_EQ(Figure::Skin("_DitherAlpha"), 0) << "The second fade-in has replaced the first.";

    test->SetEnabled(false);
    figure.world.Run(6);
    EXPECT_EQ(Figure::Skin("_DitherAlpha"), 1) << "It comes to its end without the generator.";
}

}  // namespace
}  // namespace Fennic
