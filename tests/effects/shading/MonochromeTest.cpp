/*
 * Checks who decides the global shader values "_GlobalMonochrome" and "_GlobalMonochromeColor":
 * handles made by a controller, or parameter components of the scene. A test changes handles or
 * components, runs the world so that the controller can choose what to show, and reads the shader
 * globals back. Releasing the last handle and destroying a component take effect without another
 * frame.
 */
#include "TestWorld.h"
#include "effects/EffectTypes.h"
#include "effects/shading/MonochromeController.h"
#include "effects/shading/MonochromeGlobalParameter.h"
#include "host/objects/Destruction.h"
#include "host/picture/materials/ShaderValues.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

class Monochrome : public testing::Test {
protected:
    static float Strength() { return Host::ShaderGlobals().GetFloat("_GlobalMonochrome"); }

    float StrengthAfterAFrame() {
        m_world.Run();
        return Strength();
    }

    TestWorld m_world{{.types = {RegisterEffectTypes}}};
    // Adding the component needs the registered types, so this member has to stay below the world,
    // which is built first.
    Host::Ref<MonochromeController> m_controller = Host::SceneObject::Create("Filter")->Add<MonochromeController>();
};

TEST_F(Monochrome, ShowsTheOldestHandleOfTheHighestMode) {
    m_controller->CreateHandle(MonochromeMode::MemoryDive, {1, 0, 0}, 0.25f);
    EXPECT_EQ(StrengthAfterAFrame(), 0.25f) << "Dropping the pointer releases nothing.";

    // Without further arguments a handle shows a strength of 0. That 0 hides both the younger 0.75
    // of the same mode and the 0.25 of the lower mode.
    const auto menu = m_controller->CreateHandle(MonochromeMode::SystemMenu);
    const auto younger = m_controller->CreateHandle(MonochromeMode::SystemMenu, {1, 1, 1}, 0.75f);
    EXPECT_EQ(StrengthAfterAFrame(), 0);
    menu->Intensity = 0.5f;
    EXPECT_EQ(StrengthAfterAFrame(), 0.5f);
    menu->Dispose();
    // A second release must not count against the younger handle, whose 0.75 is expected next.
    menu->Dispose();
    EXPECT_EQ(StrengthAfterAFrame(), 0.75f);
    younger->Dispose();
    EXPECT_EQ(StrengthAfterAFrame(), 0.25f);
    EXPECT_EQ(Host::ShaderGlobals().GetColor("_GlobalMonochromeColor"), Host::Color(1, 0, 0));

    EXPECT_EQ(m_controller->Find(MonochromeMode::SystemMenu), nullptr);
    // The pointer to this handle was dropped at the start, so it is found again by its mode.
    MonochromeController::Instance()->Find(MonochromeMode::MemoryDive)->Dispose();
    EXPECT_EQ(Strength(), 0) << "The last release counts at once.";
}

TEST_F(Monochrome, AHandleMayOutliveItsController) {
    const auto handle = m_controller->CreateHandle(MonochromeMode::Reproduction, {1, 1, 1}, 1);
    m_world.Run();
    Host::DestroyNow(m_controller);
    EXPECT_FALSE(MonochromeController::Instance());
    EXPECT_EQ(Strength(), 0);

    // A value of its own makes a late write visible: had the handle still reset the strength, 0.5
    // would be gone.
    Host::ShaderGlobals().SetFloat("_GlobalMonochrome", 0.5f);
    handle->Dispose();
    EXPECT_EQ(Strength(), 0.5f);
}

TEST_F(Monochrome, AChangeOfTheSceneLeavesItItsOtherValues) {
    Host::ShaderValues& globals = Host::ShaderGlobals();
    globals.SetColor("_GlobalMonochromeColor", {1, 1, 1});
    globals.SetFloat("_GlobalMonochrome", 0.5f);
    const auto handle = m_controller->CreateHandle(MonochromeMode::MemoryDive, {1, 0, 0}, 1);
    m_world.Run();
    // Somebody else writes while the handle is shown. The release then has to leave 0.7 instead of
    // the earlier 0.5, while the colour goes back to the white that was there before.
    globals.SetFloat("_GlobalMonochrome", 0.7f);
    m_world.Run();
    handle->Dispose();
    EXPECT_EQ(Strength(), 0.7f);
    EXPECT_EQ(globals.GetColor("_GlobalMonochromeColor"), Host::Color(1, 1, 1));
}

TEST_F(Monochrome, OfASceneEndsWithItsComponentAndLeavesThatOfOthers) {
    const auto shown = Host::SceneObject::Create("Sepia")->Add<Solvane::ShaderGlobal::MonochromeGlobalParameter>();
    const auto unused = Host::SceneObject::Create("Other")->Add<Solvane::ShaderGlobal::MonochromeGlobalParameter>();
    shown->SetValue(0.5f);
    Host::DestroyNow(unused);
    EXPECT_EQ(Strength(), 0.5f);
    Host::DestroyNow(shown);
    EXPECT_EQ(Strength(), 0);
}

TEST_F(Monochrome, OfASceneEndsWithItAlsoBehindAHandleThatShowsNone) {
    const auto scene = Host::SceneObject::Create("Sepia")->Add<Solvane::ShaderGlobal::MonochromeGlobalParameter>();
    scene->SetValue(0.5f);
    const auto colours = m_controller->CreateHandle(MonochromeMode::Reproduction);
    m_world.Run();
    // The 0.5 belongs to a component that ends while the handle is still held, so releasing the
    // handle must not bring it back.
    Host::DestroyNow(scene);
    m_world.Run();
    colours->Dispose();
    EXPECT_EQ(Strength(), 0);
}

}  // namespace
}  // namespace Fennic
