/*
 * Checks how scenes are loaded, made active and taken away again, and what goes with them: the
 * player's place, backgrounds, the camera's far plane, fog and layer modes. A test describes its
 * scenes as JSON text, starts a SceneRig with them and drives the controller behind rig.Scenes(),
 * either directly or through a storyline node. Results are mostly read as text: Loaded() names the
 * scenes and puts a star behind the active one, and the shared trace collects notes from
 * sequences. Changes take several frames, so a check that depends on one comes after rig.Finish,
 * rig.WaitFor or some turns of rig.world.Run.
 */
#include "engine/core/hub/VelinScreenController.h"
#include "engine/entities/BaseEntityProp.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/scenes/ObjBackground.h"
#include "engine/scenes/SceneRig.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "host/picture/Atmosphere.h"
#include "host/picture/Camera.h"

namespace Fennic::Velin {
namespace {

using Platform::VRDefine::LaserLayerMode;
using Names = std::vector<std::string>;

/// A background scene with an object "InNAME". Its spawn point and its far plane are `number` metres away.
std::pair<std::string, std::string> Background(const std::string& name, int number) {
    // Doubled braces turn into single ones in the formatted text; the lone {} takes the number.
    const std::string fields = fmt::format(
        R"("m_playerSpawns": ["#spawn"], "m_camereViewParameter": {{"m_isOverrideCameraFar": true, "m_cameraFar": {}}})",
        number);
    // The spawn point doubles as a marker: the player's x tells which scene placed them, and
    // IsShown("InA") whether the objects of A are visible. With 10 for A and 20 for B, one number
    // identifies the background in force.
    return {name, Descriptor("SceneDescriptorBackground", fields) +
                      fmt::format(R"(, {{"$name": "In{}", "$id": "spawn", "$position": [{}, 0, 0]}})", name, number)};
}

// ---- Scene changes ----

TEST(SceneController, ANodeLoadsItsScenesAndPlacesThePlayer) {
    // The active index counts the list as written, empty names included: in ("", "B", "B") index 1
    // is the first B. An empty name loads nothing and a repeated one loads a single scene. An
    // index that meets an empty name or lies outside the list, such as 1 or -1 for ("A"), leaves
    // Blank active and the player at 0.
    const struct {
        std::string scenes;
        int activeIndex;
        std::string loaded;
        float playerX;
    } nodes[] = {
        {R"("A", "Plain", "B")", 2, "Blank A Plain B*", 20},
        {R"("Plain", "A")", 1, "Blank Plain A*", 10},  // only the scene without a descriptor stays
        {R"("", "B", "B")", 1, "Blank B*", 20},
        {R"("", "B")", 0, "Blank* B", 0},
        {R"("A")", 1, "Blank* A", 0},
        {R"("A")", -1, "Blank* A", 0},
    };
    SceneRigContent content{.scenes = {Background("A", 10), Background("B", 20), {"Plain", R"({"$name": "Kept"})"}}};
    // A node and its sequence share a number, counted from 1, and the node's one target is the
    // number after it. Ending node 1 with result 0 thus leads to node 2, and StartNode is needed
    // just once.
    for (int index = 1; const auto& node : nodes) {
        content.sequences.emplace_back(
            index, fmt::format(R"("SceneNamesToLoad": [{}], "m_commandList": [{}])", node.scenes, Steps("hang")));
        content.nodes += fmt::format(
            R"({}{{"SequenceIndex": {}, "StoryProcessMode": "SequenceBased", "BackgroundIndex": {}, "NextTarget": [{}]}})",
            index > 1 ? "," : "", index, node.activeIndex, index + 1);
        ++index;
    }
    SceneRig rig(content);
    rig.StartNode(1);
    Host::Ref<Host::SceneObject> kept;
    for (const auto& node : nodes) {
        SCOPED_TRACE(node.scenes);
        // TakeTrace empties the trace below, so the next round cannot mistake this node's note for
        // that of its own node.
        ASSERT_TRUE(rig.WaitFor([] { return trace == "hang "; }));
        TakeTrace();
        EXPECT_EQ(rig.Loaded(), node.loaded);
        EXPECT_EQ(rig.PlayerPosition().x, node.playerX);
        EXPECT_EQ(IsShown("InA"), node.playerX == 10);
        EXPECT_EQ(IsShown("InB"), node.playerX == 20);
        // Where Blank is active, the expected x is 0 and the far plane must differ from it: no
        // background has set one.
        EXPECT_EQ(rig.FarClip() == node.playerX, node.playerX > 0);
        if (node.loaded.contains("Plain")) {
            // The object is looked up in the first node and held from then on, so in the second
            // node the check fails if Plain was loaded anew. The key is tested because a reference
            // to a destroyed object counts as empty; testing that would look up the new copy and
            // hide the reload.
            kept = kept.Key() ? kept : Find("Kept");
            EXPECT_TRUE(kept);
        }
        VelinManager::Storyline()->EndCurrentStoryline(0);
    }
}

TEST(SceneController, ASingleChangeLoadsItsSceneAnewAsTheOnlyOne) {
    SceneRig rig({.scenes = {Background("A", 10), {"Plain", ""}}});
    // Plain stands beside Blank first, so that the change to A has a scene to remove.
    rig.Finish(rig.Scenes().LoadSceneAsync("Plain", false));
    const auto before = rig.Enter("A");
    EXPECT_EQ(rig.Loaded(), "Blank A*");
    EXPECT_EQ(rig.FarClip(), 10);

    rig.Enter("A");
    // The first descriptor is gone although the same scene was asked for again: a single change
    // does not reuse a loaded scene, while a change by list keeps it.
    EXPECT_FALSE(before);
    EXPECT_EQ(rig.Loaded(), "Blank A*");

    rig.Finish(rig.Scenes().LoadAndUnloadSingleSceneAsync("Title", {}));
    EXPECT_EQ(rig.Loaded(), "Blank Title*");
}

TEST(SceneController, KeepsTheEngineBusyWheneverAllScenesChange) {
    SceneRig rig({.scenes = {{"Plain", ""}}});
    // Functions rather than tasks, so that a change starts when its turn comes and not while the
    // table is built.
    const std::function<Host::Task<>()> changes[] = {
        [&] { return rig.Scenes().LoadAndUnloadSingleSceneAsync("Plain", {}); },
        [&] { return rig.Scenes().LoadAndUnloadSingleSceneAsync("Nowhere", {}); },
        [&] { return rig.Scenes().LoadAndUnloadScenesAsync({"Plain"}, -1, {}); },
        [&] { return rig.Scenes().UnloadAllSceneAsync(); },
    };
    for (const auto& change : changes) {
        // The task is stepped by hand, because the busy state has to be seen in the frames between
        // start and end. How a change turns out is not looked at here, so the unknown scene
        // "Nowhere" can take the same path; it too must leave nothing busy behind.
        const Host::Task<> running = change();
        while (!running.IsDone()) {
            EXPECT_TRUE(VelinManager::Busy()->IsBusyPriorityGreaterOrEqual(BusyPriorityType::MinorRoutine));
            rig.world.Run();
        }
        EXPECT_FALSE(VelinManager::Busy()->IsAnyBusy());
    }
}

TEST(SceneController, RequestsForOneSceneRunInTheirOrder) {
    SceneRig rig({.scenes = {Background("A", 10)}});
    // Three requests are under way at once. If the unloads did not wait for the load, they would
    // find nothing to remove and A would remain at the end.
    const auto load = rig.Scenes().LoadSceneAsync("A", true);
    const auto first = rig.Scenes().UnloadSceneAsync("A");
    // The earlier unload has already removed the scene by then; this one must still finish,
    // without an error or a log entry.
    rig.Finish(rig.Scenes().UnloadSceneAsync("A"));
    EXPECT_EQ(rig.Loaded(), "Blank*");
    EXPECT_NO_THROW(rig.Finish(Host::WhenAll(load, first)));
    EXPECT_EQ(rig.log, Names());
}

TEST(SceneController, APlaceThatTwoScenesAddIsLoadedOnceAndGoesWithThem) {
    // Both event scenes ask for the same place, and they are loaded at the same time, so the
    // second request can arrive while the place is still loading.
    const std::string event = Descriptor("SceneDescriptorEvent", R"("m_scenesToAdd": ["A"])");
    const std::string place = Descriptor("SceneDescriptorBackground", R"("m_RenderSettings": {
        "m_EnvironmentLight": {"m_LightmapColors": ["Light"]}})");
    SceneRig rig({.scenes = {{"A", place}, {"One", event}, {"Two", event}},
                  .assets = {{"Light", R"({"recipe": "color", "size": 1})", "Texture"}}});
    rig.Finish(Host::WhenAll(rig.Scenes().LoadSceneAsync("One", false), rig.Scenes().LoadSceneAsync("Two", false)));
    rig.WaitUntilReady("One");
    rig.WaitUntilReady("Two");
    // The place brings one light map, so a second copy of it would show up here as a second entry.
    EXPECT_EQ(Host::Atmosphere::Current().lightMaps.size(), 1);
    // Asking for the place by name makes the loaded copy active; the list below still has a single
    // A.
    rig.Finish(rig.Scenes().LoadSceneAsync("A", true));
    EXPECT_EQ(rig.Loaded(), "Blank One Two A*");
    EXPECT_EQ(rig.log, Names());
    rig.Finish(rig.Scenes().UnloadAllSceneAsync());
    EXPECT_EQ(rig.Loaded(), "Blank*");
}

TEST(SceneController, AReservedPlaceWaitsForItsOwnScene) {
    SceneRig rig({.scenes = {{"Yard", Descriptor("SceneDescriptorEvent")},
                             {"Field", Descriptor("SceneDescriptorEvent", R"("m_playerSpawns": ["#notes", "#gate"])") +
                                           R"(, {"$id": "gate", "$position": [7, 0, 0]})"}}});
    // This change is left running on purpose. The next line reserves a spawn point for Field while
    // Yard may still come up, and Yard must not use up that reservation.
    const auto overtaken = rig.Scenes().LoadAndUnloadSingleSceneAsync("Yard", {});
    // Spawn index 1 is the second entry of m_playerSpawns, "#gate" at x = 7.
    rig.Finish(rig.Scenes().ChangeToLocationAsync({.VelinSceneName = "Field", .SpawnIndex = 1}, {}));
    EXPECT_EQ(rig.Loaded(), "Blank Field*");
    EXPECT_EQ(rig.PlayerPosition().x, 7);
}

TEST(SceneController, ChangingTheActiveDescriptorLeavesEventScenesAlone) {
    SceneRig rig({.scenes = {Background("A", 10),
                             Background("B", 20),
                             {"Event", Descriptor("SceneDescriptorEvent", R"("m_scenesToAdd": ["A", "B"])") +
                                           R"(, {"$name": "InEvent"})"}}});
    rig.Enter("Event");
    // Of the added backgrounds, the first in the list is the one that shows at the start.
    EXPECT_TRUE(IsShown("InA") && !IsShown("InB"));

    // The switch swaps the two backgrounds and the far plane, but the active scene stays Event,
    // and the objects of the event scene stay visible.
    rig.Scenes().ChangeActiveDescriptor(rig.DescriptorOf("B"));
    EXPECT_TRUE(!IsShown("InA") && IsShown("InB") && IsShown("InEvent"));
    EXPECT_EQ(rig.FarClip(), 20);
    EXPECT_EQ(rig.Loaded(), "Blank Event* A B");
}

// ---- Backgrounds ----

TEST(SceneController, ABackgroundIsShownWhileItsSceneIsCurrent) {
    // The empty first entry in m_sceneProps keeps its place in the count, so the boat is prop 1,
    // both for the background and for the entity lookup below.
    const std::string objects = R"(
        {"$name": "Scenery", "$components": [{"$type": "ObjBackground", "m_cameraFar": 77, "m_sceneProps": [null, "#boat"]}]},
        {"$name": "Boat", "$id": "boat", "$components": [{"$type": "EntityProp", "m_spawnOnStart": true}]})";
    SceneRig rig({.scenes = {{"Title", objects}, {"Harbour", objects}}});
    for (const std::string name : {"Title", "Harbour"}) {  // from the build list, and from the catalogue
        SCOPED_TRACE(name);
        rig.Finish(rig.Scenes().LoadAndUnloadSingleSceneAsync(name, {}));
        rig.world.Run(3);
        const auto background = rig.Scenes().GetManagedScene(name)->VelinBackground();
        ASSERT_TRUE(background);
        EXPECT_EQ(VelinManager::Objects()->CurrentBackground(), background);
        EXPECT_EQ(VelinManager::Objects()->GetEntity(EntityType::SceneProp, 1), Find("Boat")->Get<BaseEntity>());
        EXPECT_EQ(rig.FarClip(), 77);

        // The scene stays loaded here; losing its active state is enough to hide the scenery and
        // its prop, and getting it back shows them again.
        rig.Scenes().SetActiveBlankScene();
        rig.world.Run(3);
        EXPECT_TRUE(!IsShown("Scenery") && !IsShown("Boat"));
        rig.Scenes().SetActiveScene(name);
        rig.world.Run(3);
        EXPECT_TRUE(IsShown("Scenery") && IsShown("Boat"));

        // Its scene stays across a change that wants it again, and its props are reset.
        Find("Boat")->Place()->SetPosition({5, 0, 0});
        // The far plane is reset first, so the 77 expected after the change must have been set by
        // it and cannot be left over from before.
        rig.Scenes().ResetCameraClips();
        rig.Finish(rig.Scenes().LoadAndUnloadScenesAsync({name}, -1, {}));
        // The background reference from before the change still works, which shows that the scene
        // was kept; the boat is back at 0 after having been moved to 5.
        EXPECT_EQ(background->GetProp(1)->Place()->Position().x, 0);
        EXPECT_EQ(rig.FarClip(), 77);
    }
}

/// Scenery with a prop that is a root object, and one below the scenery.
std::pair<std::string, std::string> Scenery(const std::string& name, int farClip) {
    return {name, Descriptor("SceneDescriptorBackground") + fmt::format(R"(,
        {{"$name": "Scenery{0}", "$components": [
            {{"$type": "ObjBackground", "m_cameraFar": {1}, "m_sceneProps": ["#boat"]}}]}},
        {{"$name": "Boat{0}", "$id": "boat", "$components": [{{"$type": "EntityProp", "m_spawnOnStart": true}}]}})",
                                                                        name, farClip)};
}

// A node that follows without a pause only makes another of the loaded scenes the active one.
TEST(SceneController, ABackgroundIsShownWhenItsSceneBecomesCurrentLater) {
    SceneRig rig({.scenes = {Scenery("Day", 50), Scenery("Night", 60)}});
    rig.Finish(rig.Scenes().LoadAndUnloadScenesAsync({"Day", "Night"}, 0, {}));
    // Day is active at the start, so beginning with Night makes each round a real switch; the
    // third goes back to a background that was shown and hidden before.
    for (const bool isNight : {true, false, true}) {
        rig.Scenes().SetActiveScene(isNight ? "Night" : "Day");
        // Checked before a frame has passed: the scenery changes over within the call, so at no
        // time are both or neither shown. The boats are checked after the frames below.
        EXPECT_NE(IsShown("SceneryDay"), IsShown("SceneryNight"));
        rig.world.Run(3);
        EXPECT_TRUE(IsShown("SceneryDay") != isNight && IsShown("BoatDay") != isNight) << isNight;
        EXPECT_TRUE(IsShown("SceneryNight") == isNight && IsShown("BoatNight") == isNight) << isNight;
        EXPECT_EQ(rig.FarClip(), isNight ? 60 : 50);
    }
}

TEST(SceneController, ThePropsOfAHiddenBackgroundSleepWithIt) {
    for (const std::string type : {"SceneDescriptorEvent", "VelinSceneDescriptor"}) {
        SceneRig rig({.scenes = {Scenery("Day", 50), {"Event", Descriptor(type, R"("m_scenesToAdd": ["Day"])")}}});
        rig.Enter("Event");
        rig.world.Run(3);
        EXPECT_TRUE(!IsShown("SceneryDay") && !IsShown("BoatDay")) << type;
        // Day is not the active scene, so its background has to be switched on by hand. The prop
        // is a separate root object, yet it must wake together with the scenery.
        rig.Scenes().GetManagedScene("Day")->VelinBackground()->SetBackgroundActiveWithoutScene(true);
        rig.world.Run(3);
        EXPECT_TRUE(IsShown("SceneryDay") && IsShown("BoatDay")) << type;
    }
}

// ---- Overrides ----

TEST(SceneController, AMenuSwitchesTheFogOffAndANodesEndTakesAllBack) {
    // The node names no next target, so ending it leads to the title.
    SceneRig rig({.sequences = {{1, R"("m_commandList": [)" + Steps("hang") + "]"}},
                  .nodes = R"({"SequenceIndex": 1, "StoryProcessMode": "SequenceBased"})"});
    rig.StartNode(1);
    ASSERT_TRUE(rig.WaitFor([] { return trace == "hang "; }));
    auto& scenes = rig.Scenes();
    const auto eyes = Find("Head")->Get<Host::Camera>();
    // The values from before the overrides are kept, to be compared once the node has ended.
    const float farClip = rig.FarClip();
    const auto mask = eyes->Mask();
    scenes.EnterThinFogInstant(Host::FogMode::Linear, 8, {});
    scenes.SetCameraFarClip(30);
    scenes.ReserveCameraLayerMode(2);
    scenes.ReserveLaserLayerMode(LaserLayerMode::Nothing);
    scenes.ReserveLaserLayerMode(LaserLayerMode::IgnoreObject, eyes);
    EXPECT_NE(eyes->Mask(), mask);

    // The menu layer merely suspends the fog: when the camera gives the layer up, the fog is back
    // without another call to enter it.
    VelinManager::Screen()->ReserveSystemSceneLayer(SystemSceneLayerType::InMenu, eyes);
    EXPECT_TRUE(rig.WaitFor([&] { return !scenes.IsFogActiveInRenderer(); }));
    VelinManager::Screen()->DisposeSystemSceneLayer(eyes);
    EXPECT_TRUE(rig.WaitFor([&] { return scenes.IsFogActiveInRenderer(); }));

    VelinManager::Storyline()->EndCurrentStoryline(0);
    ASSERT_TRUE(rig.WaitFor([&] { return rig.Loaded() == "Blank Title*"; }));
    rig.world.Run(2);
    EXPECT_FALSE(scenes.IsFogActiveInRenderer());
    EXPECT_EQ(rig.FarClip(), farClip);
    EXPECT_EQ(eyes->Mask(), mask);
    EXPECT_EQ(rig.LaserMode(), LaserLayerMode::IgnoreObject);

    // After the close, requests for fog are ignored: the end distance remains 8, from the first
    // fog, instead of turning into 3. The end of the node had switched that fog off but not
    // cleared its distance.
    scenes.OnVelinClose();
    scenes.EnterThinFogInstant(Host::FogMode::Linear, 3, {});
    EXPECT_FALSE(scenes.IsFogActiveInRenderer());
    EXPECT_EQ(scenes.FogEndDistance(), 8);
}

TEST(SceneController, FogFadesInAndOut) {
    SceneRig rig({});
    auto& scenes = rig.Scenes();
    const auto ignore = [] {};
    // Without a fog there is nothing to fade out, so the task is done at once and no frame has to
    // pass.
    EXPECT_TRUE(scenes.ExitThinFogObservable(Host::Ease::Linear, 1, false).EndAsync().IsDone());

    // The last argument decides what an early End does: false leaves the fog where it is, true
    // takes it to its target.
    auto fade =
        scenes.EnterThinFogObservable(Host::Ease::Linear, 1, Host::FogMode::Linear, 200, {}, false).Subscribe(ignore);
    rig.world.Run(2);
    fade.End();
    rig.world.Run(2);
    // A frame is a quarter of a second here, so two frames are half of the fade: from 1000 towards
    // 200, that is 600. The two frames after End must not move it further.
    EXPECT_FLOAT_EQ(scenes.FogEndDistance(), 600) << "stopped half-way";

    fade = scenes.EnterThinFogObservable(Host::Ease::Linear, 1, Host::FogMode::Exponential, 0.4f, {}, true)
               .Subscribe(ignore);
    rig.world.Run(1);
    // One frame of four gives a quarter of the target, 0.4 / 4 = 0.1.
    EXPECT_FLOAT_EQ(scenes.FogDensity(), 0.1f);
    fade.End();
    EXPECT_FLOAT_EQ(scenes.FogDensity(), 0.4f) << "skipped to its end";

    fade = scenes.ExitThinFogObservable(Host::Ease::Linear, 1, false).Subscribe(ignore);
    rig.world.Run(3);
    // The fog counts as active until the fade is complete: three frames are 0.75 seconds, and the
    // fourth ends it.
    EXPECT_TRUE(scenes.IsFogActiveInRenderer());
    rig.world.Run(1);
    EXPECT_FALSE(scenes.IsFogActiveInRenderer() || scenes.IsFogActiveInSequence());
}

TEST(SceneController, AFogThatClosesWhileTheLastOneStillOpensStays) {
    SceneRig rig({});
    auto& scenes = rig.Scenes();
    scenes.EnterThinFogInstant(Host::FogMode::Linear, 8, {});
    const auto opens = scenes.ExitThinFogObservable(Host::Ease::Linear, 1, true).EndAsync();
    rig.world.Run(1);
    // The new fog needs half a second and overlaps the fade-out begun one frame earlier. When that
    // older fade ends, it must not switch off the newer fog.
    rig.Finish(scenes.EnterThinFogObservable(Host::Ease::Linear, 0.5f, Host::FogMode::Linear, 20, {}, true).EndAsync());
    rig.Finish(opens);
    EXPECT_TRUE(scenes.IsFogActiveInRenderer());
    EXPECT_FLOAT_EQ(scenes.FogEndDistance(), 20);
}

TEST(SceneController, AFogFadeThatIsBrokenOffLeavesTheScenesOwnFogAlone) {
    SceneRig rig({});
    auto& scenes = rig.Scenes();
    // Nothing ends this fade through its own handle; the instant exit below has to stop it.
    scenes.EnterThinFogObservable(Host::Ease::Linear, 1, Host::FogMode::Linear, 20, {}, true).EndAsync().Forget();
    rig.world.Run(1);
    scenes.ExitThinFogInstant();
    scenes.SetFogEndDistance(70);
    // Four frames are a full second, longer than the rest of the fade. Had it gone on, it would
    // have overwritten the 70.
    rig.world.Run(4);
    EXPECT_EQ(scenes.FogEndDistance(), 70);
}

// ---- Bad content ----

TEST(SceneController, BadContentIsNamedAndTheTitleCanStillBeReached) {
    // A scene name, and a part of the message that its failure must leave in the log.
    const std::pair<std::string, std::string> cases[] = {
        {"Nowhere", "Velin/Scenes/Nowhere"},
        {"Plain", "Unexpected NULL descriptor."},
        {"Twice", "The scene Twice failed to start up. InvalidOperationException: It has another descriptor"},
        {"Event", "Event is an event scene."},
        {"Mirror", "The template Glass loads itself."},
    };
    // The scene Mirror loads the template Glass, whose content is this same loader, so without a
    // check the loading would never end.
    const std::string mirror = R"({"$components": [{"$type": "TemplatePrefabLoader", "m_prefabReference": "Glass"}]})";
    const std::string plain = Descriptor("SceneDescriptorTemplate");
    SceneRigContent content{
        .scenes = {{"Plain", ""},
                   {"Twice", plain + R"(, {"$components": [{"$type": "SceneDescriptorTemplate"}]})"},
                   {"Event", Descriptor("VelinSceneDescriptor")},
                   {"Mirror", plain + "," + mirror},
                   {"AddsEvent", Descriptor("SceneDescriptorEvent", R"("m_scenesToAdd": ["Event"])")},
                   {"AddsNothing", Descriptor("SceneDescriptorEvent", R"("m_scenesToAdd": [""])")}},
        .assets = {{"Glass", mirror}}};
    for (int index = 1; const auto& [scene, error] : cases) {
        content.sequences.emplace_back(
            index++, fmt::format(R"("SceneNamesToLoad": ["{}"], "m_commandList": [{}])", scene, Steps("hang")));
    }
    SceneRig rig(content);
    // Waits for the message before going to the title, so the title is reached from the failed
    // state.
    const auto expectTitleAfter = [&](const std::string& error) {
        EXPECT_TRUE(rig.WaitFor([&] { return rig.HasLogged(error); })) << error << fmt::format("{}", rig.log);
        rig.Finish(VelinManager::Instance()->ForceTitleAsync({}, {}));
        EXPECT_EQ(rig.Loaded(), "Blank Title*") << error;
        // "Event is an event scene." is expected twice in this test; without clearing, the first
        // message would satisfy the second wait.
        rig.log.clear();
    };
    for (int index = 1; const auto& [scene, error] : cases) {
        rig.StartNode(index++);
        expectTitleAfter(error);
    }
    // An empty name among the scenes to add is an error, unlike one in a node's list of scenes,
    // which is passed over.
    for (const auto& [scene, error] : {std::pair{"AddsEvent", "Event is an event scene."},
                                       {"AddsNothing", "The scene AddsNothing failed to start up."}}) {
        rig.Finish(rig.Scenes().LoadAndUnloadSingleSceneAsync(scene, {}));
        // The load itself finishes without throwing; the failure reaches whoever waits for the
        // descriptor.
        EXPECT_THROW(rig.Finish(rig.Scenes().GetOrWaitManagedAndLoadedDescriptor(scene)),
                     Host::InvalidOperationException);
        expectTitleAfter(error);
    }
}

}  // namespace
}  // namespace Fennic::Velin
