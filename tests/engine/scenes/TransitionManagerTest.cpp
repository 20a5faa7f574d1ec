/*
 * Checks the order of scene transitions, and what becomes of a load when the scene "Rig" is
 * replaced meanwhile. The first test reads unloads, marked with a minus, and loads from the trace;
 * the second goes through the scene controller.
 */
#include "engine/scenes/TransitionManager.h"

#include "engine/scenes/SceneRig.h"

namespace Fennic::Velin {
namespace {

TEST(TransitionManager, TransitionsRunOneAtATimeAndSurviveAFailure) {
    SceneRig rig({.scenes = {{"A", ""}, {"B", ""}}});
    auto& transitions = TransitionManager::Instance();
    transitions.SetActiveScene("Blank");
    const auto unloads = transitions.OnBeforeSceneUnloadObservable().Subscribe(
        [](const Host::Scene& scene) { trace += "-" + scene.Name() + " "; });
    const auto loads =
        transitions.OnSceneLoadObservable().Subscribe([](const Host::Scene& scene) { trace += scene.Name() + " "; });

    const auto first = transitions.SceneAddressableTransitionAsync("Velin/Scenes/A");
    // Asked for while the first still runs, so the trace shows whether it waited.
    const auto second = transitions.SceneTransitionAsync("Title", false);
    const Host::Scene title = rig.Finish(second);
    EXPECT_EQ(TakeTrace(), "-Blank A -A Title");
    EXPECT_EQ(transitions.CurrentScene(), title);
    // With false, the current scene is returned as it is, without unloading or loading.
    EXPECT_EQ(rig.Finish(transitions.SceneTransitionAsync("Title", false)), title);
    EXPECT_EQ(TakeTrace(), "");

    const Host::Scene again = rig.Finish(transitions.SceneTransitionAsync("Title", true));
    EXPECT_NE(again, title) << "a load gives its own scene, not the first of that name";
    EXPECT_EQ(rig.Loaded(), "Title*");

    EXPECT_THROW(rig.Finish(transitions.ReloadSceneAsync("Nowhere")), Host::InvalidOperationException);
    // Works only if the failed reload has not blocked the transitions after it.
    rig.Finish(transitions.SceneAddressableTransitionAsync("Velin/Scenes/B"));
    EXPECT_EQ(rig.Loaded(), "B*");
}

TEST(TransitionManager, ALoadEndsQuietlyWhenTheHubGoesMeanwhile) {
    SceneRig rig({.scenes = {{"A", ""}}});
    // Begun before the load of "A", so that the replacement overtakes it.
    const auto restart = Host::Scenes::LoadAsync("Rig", Host::Scenes::Mode::Replace);
    const auto load = rig.Scenes().LoadSceneAsync("A", true);
    rig.Finish(restart);
    rig.Start();
    EXPECT_THROW(rig.Finish(load), Host::CancelledException);
    EXPECT_FALSE(rig.Scenes().GetManagedScene("A"));
}

}  // namespace
}  // namespace Fennic::Velin
