/*
 * Checks the life of a scene from its loading to its removal: in which order it starts up, how it
 * is switched on and off, and that nothing is left when it is unloaded at an awkward moment. Small
 * helper components write words into the shared trace as they are called, and the tests compare it
 * with the expected text. Taking the trace also empties it, so each comparison covers what
 * happened since the last one. The scenes, assets and story nodes are given as JSON text to a rig,
 * which then steps the world.
 */
#include "engine/entities/BaseEntity.h"
#include "engine/entities/loading/PreloadController.h"
#include "engine/scenes/SceneRig.h"
#include "engine/scenes/descriptors/BaseEventSceneDescriptor.h"
#include "engine/scenes/placed/BaseLoadComponent.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "host/objects/Destruction.h"

namespace Fennic::Velin {
namespace {

using Platform::VRDefine::LaserLayerMode;

/// A step that also notes when its list is read, and when it is told that all is preloaded.
class WatchfulStep final : public Scripts::Step {
    HOST_TYPE(WatchfulStep, Scripts::Step)
    void InternalOnSequenceLoaded(SequenceReader&) override { trace += "read "; }
    void InternalOnAfterPreload(SequenceProcessor&) override { trace += "preloaded "; }
};

/// Notes the name of its object when that comes to life.
class Arrival final : public Host::Component {
    HOST_TYPE(Arrival, Host::Component)
    void OnCreated() override { trace += ObjectName() + " "; }
};

/// The scene "Full" has a descriptor of the given class and every kind of component. "Event" adds it, and one more.
SceneRigContent FullScene(const std::string& descriptor) {
    // Of the three entries one plays: the first is bound to another progress, and the second has
    // no sequence and is skipped. The scene and the stall both use "#play", and each finds the
    // sequence within itself.
    const auto hooks = [](const std::string& who) {
        return fmt::format(R"("m_eventOnLoadCompleted": {}, "m_eventOnReady": {}, "m_sequencesToPlayOnLoad":
            {{"m_seqeuncesToPlay": [{{"Sequence": "#play", "ProgressID": 7}}, {{"ProgressID": 0}}, {{"Sequence": "#play"}}]}})",
                           Notes(who + "Loaded"), Notes(who + "Ready"));
    };
    // "Event" and "General" pull in "Full" and "Extra" by different descriptors. The blank names
    // in their lists have to be passed over.
    return {
        .scenes = {{"Full", Descriptor(descriptor, hooks("scene")) + R"(,
            {"$name": "Sequence", "$id": "play", "$components": [{"$type": "SequenceComponentAddressable", "m_referenceSequence": "Greeting"}]},
            {"$name": "Spot", "$components": [{"$type": "LoadGlobalPropComponent", "m_referenceProp": "Vase"}]},
            {"$name": "Loader", "$components": [{"$type": "TemplatePrefabLoader", "m_prefabReference": "Stall", "m_parentizeToThis": false}]},
            {"$name": "Bulk", "$components": [{"$type": "TemplatePrefabBulkLoader", "m_dataTemplatePrefabs": "Rugs"}]},
            {"$name": "Crate", "$components": [{"$type": "EntityProp", "m_spawnOnStart": true}]},
            {"$name": "Hidden", "$active": false})"},
                   {"Extra", Descriptor("VelinSceneDescriptor", R"("m_mode": "EventSceneAdditional")")},
                   {"Event", Descriptor("SceneDescriptorEvent",
                                        R"("m_scenesToAdd": ["Full"], "m_scenesToAddEvt": [" ", "Extra"])")},
                   {"General", Descriptor("VelinSceneDescriptor",
                                          R"("m_scenesToAdd": ["", "Full"], "m_scenesToAddEvt": ["Extra"])")}},
        .assets = {{"Greeting", R"({"m_commandList": [{"$type": "WatchfulStep", "Name": "wait"}]})", "DataSequence"},
                   {"Vase", R"({"$name": "Vase", "$components": [{"$type": "EntityProp"}, {"$type": "Arrival"}]})"},
                   {"Rugs", R"({"m_prefabLoads": [{"m_prefabReference": "Rug"}]})", "DataTemplatePrefabSet"},
                   {"Rug", R"({"$name": "Rug", "$components": [{"$type": "Arrival"}]})"},
                   {"Stall", R"({"$name": "Stall", "$id": "notes", "$children": [{"$id": "play", "$components": [
                        {"$type": "SequenceComponentEmbed", "m_commands": [)" +
                                 Steps("stallPlays") + R"(]}]}],
                        "$components": [{"$type": "Arrival"}, {"$type": "Notebook"}, {"$type": "TemplatePrefabObject", )" +
                                 hooks("stall") + "}]}"}},
        .types = [](Host::TypeRegistry& types) { types.Add<WatchfulStep, Arrival>(); }};
}

TEST(SceneDescriptor, StartsUpInAFixedOrder) {
    SceneRig rig(FullScene("SceneDescriptorBackground"));
    Host::SubscriptionGroup listening;
    // The text is captured by value because the callbacks outlive the call that made them. The
    // group ends the subscriptions, and as it is declared after the rig it does so before the rig
    // goes.
    const auto note = [&](const auto& stream, const std::string& text) {
        stream.Subscribe([text] { trace += text + " "; }).AddTo(listening);
    };
    VelinManager::Busy()
        ->BusyPriorityChangedAsObservable()
        .SkipCurrent()
        .Subscribe([](BusyPriorityType level) { trace += fmt::format("({}) ", static_cast<int>(level)); })
        .AddTo(listening);
    note(rig.Scenes().OnSceneLoadCompletedAsObservable(), "published");
    note(rig.Scenes().OnSceneAfterLoadedAsObservable(), "publishedReady");

    const auto descriptor = rig.Enter("Full");
    // Each thing that is loaded raises the level to 3 and drops it to 2 afterwards. The order is
    // bulk loader, single loader, placeholder and then the reading of the sequence. At -1 nothing
    // is busy any more, and only then is the scene announced. The loaded events come before the
    // sequences, and the ready events after them.
    EXPECT_EQ(TakeTrace(),  // the busy levels stand in brackets
              "(3) Rug (2) (3) Stall (2) (3) Vase (2) (3) read (2) (3) (2) (-1) "
              "published sceneLoaded stallLoaded wait stallPlays sceneReady stallReady publishedReady");
    EXPECT_EQ(rig.LaserMode(), LaserLayerMode::Normal);
    EXPECT_EQ(rig.log, std::vector<std::string>());

    // Subscribing after the event has passed still calls the listener at once, so a late one
    // misses nothing.
    note(descriptor->OnLoadCompletedAsObservable(), "late");
    note(descriptor->OnReadyAsObservable(), "later");
    EXPECT_EQ(TakeTrace(), "late later");
}

TEST(SceneDescriptor, AnInactiveSceneShowsNothingInAnyFrame) {
    SceneRig rig(FullScene("SceneDescriptorBackground"));
    // Looks at the objects' own switches, so an object that is on for a single frame by mistake is
    // caught. The descriptor stays on in an inactive scene and is left out.
    const auto shown = [] {
        std::string names;
        for (const auto& root : Host::Scenes::Find("Full").Roots()) {
            names += root->IsActiveSelf() && root->ObjectName() != "Descriptor" ? root->ObjectName() + ", " : "";
        }
        return names;
    };
    rig.Scenes().LoadSceneAsync("Full", false, {false, false}).Forget();
    // Checked after each frame, because the loaders add objects at different times and each of
    // them has to arrive switched off.
    for (int frame = 0; frame < 40; ++frame) {
        rig.world.Run();
        ASSERT_EQ(shown(), "") << "in frame " << frame;
    }
    const auto descriptor = rig.WaitUntilReady("Full");
    // An object the scene holds on to may be destroyed while it is inactive. Switching on must
    // pass over it, and the rug goes with its loader.
    Host::DestroyNow(Find("Bulk"));

    // The result tells whether anything changed, so asking for the same state again gives false.
    EXPECT_TRUE(descriptor->SetSceneDescriptorActive(true, false, true, false));
    EXPECT_FALSE(descriptor->SetSceneDescriptorActive(true, false, true, false));
    rig.world.Run(2);
    // "Hidden" is missing, as it was off in the scene from the start.
    EXPECT_EQ(shown(), "Sequence, Loader, Stall, Crate, Vase (Spot), ");

    // An exempted object stays on when the rest is switched off.
    descriptor->RegisterObjectIgnoreDeactivation(Find("Crate"));
    Find("Offset")->SetActive(false);  // by the scene that was active before
    // Registering with an active scene switches the object on at once. From then on it follows the
    // scene, although it is not one of its objects.
    descriptor->RegisterObjectToChangeActiveOnEnable(Find("Offset"));
    EXPECT_TRUE(IsShown("Offset"));
    Find("Vase (Spot)")->SetActive(false);  // by a sequence
    descriptor->SetSceneDescriptorActive(false, false, true, false);
    rig.world.Run(2);
    EXPECT_EQ(shown(), "Crate, ");
    EXPECT_FALSE(IsShown("Offset"));
    descriptor->SetSceneDescriptorActive(true, false, true, false);
    rig.world.Run(2);
    // The vase was switched off by hand while the scene was active, so the scene must not bring it
    // back.
    EXPECT_EQ(shown(), "Sequence, Loader, Stall, Crate, ") << "what was off before stays off";
}

// Repeats the load and unloads one frame later each time, until a round in which the scene was
// ready before it was unloaded. That covers each frame of the start-up, where different loads are
// under way.
TEST(SceneDescriptor, UnloadingAtAnyFrameOfTheStartUpLeavesNothingBehind) {
    SceneRig rig(FullScene("SceneDescriptorBackground"));
    const auto countObjects = [] {
        // Inactive objects are counted too, since a forgotten instance might well be switched off.
        return Host::SceneObject::FindAll<Host::Transform>(Host::Inactive::Include).size();
    };
    const auto objects = countObjects();
    const int handles = rig.Handles();
    for (const std::string name : {"Full", "Event", "General"}) {
        bool wasReady = false;
        for (int frames = 0; !wasReady; ++frames) {
            SCOPED_TRACE(fmt::format("{} after {} frames", name, frames));
            // Keeps a scene that never gets ready from looping for ever.
            ASSERT_LT(frames, 100);
            rig.Scenes().LoadAndUnloadSingleSceneAsync(name, {}).Forget();
            rig.world.Run(frames);
            // Has to be noted before the unloading, which takes the descriptor away.
            wasReady = rig.DescriptorOf(name) && rig.DescriptorOf(name)->InitializeState() == ProcessStateType::Ready;
            rig.Finish(rig.Scenes().UnloadAllSceneAsync());
            ASSERT_FALSE(VelinManager::Busy()->IsAnyBusy());
            // What was noted up to here may depend on the frame. Whatever comes in the ten frames
            // after it would be a load or sequence that went on after its scene had gone.
            TakeTrace();

            rig.world.Run(10);
            ASSERT_EQ(rig.Loaded(), "Blank*");
            ASSERT_EQ(TakeTrace(), "");
            ASSERT_EQ(countObjects(), objects);
            ASSERT_EQ(rig.Handles(), handles);
            ASSERT_EQ(rig.LaserMode(), LaserLayerMode::Default);
            ASSERT_EQ(rig.log, std::vector<std::string>());
            VelinManager::Instance()->RequestCleanUp();  // so that each round loads all of its assets
        }
    }
}

TEST(SceneDescriptor, AListenerMayUnloadTheSceneThatIsAnnounced) {
    SceneRig rig(FullScene("SceneDescriptorBackground"));
    // Kept outside the callback, so that the test can wait for the unloading that the listener
    // began.
    Host::Task<> unload;
    const auto listening =
        rig.Scenes().OnSceneLoadCompletedAsObservable().Subscribe([&] { unload = rig.Scenes().UnloadAllSceneAsync(); });
    // The load itself ends normally although its scene is already on the way out. Waiting for the
    // descriptor is what throws, as there will be none.
    rig.Finish(rig.Scenes().LoadSceneAsync("Full", true));
    EXPECT_THROW(rig.Finish(rig.Scenes().GetOrWaitManagedAndLoadedDescriptor("Full")), Host::InvalidOperationException);
    rig.Finish(unload);
    EXPECT_EQ(rig.Loaded(), "Blank*");
    EXPECT_FALSE(TakeTrace().contains("wait")) << "its sequences do not start any more";
}

// A sequence that began in the last frames of its scene would play on in the next one, and hold the player there.
TEST(SceneDescriptor, LeavesNoSequenceBehindWhenThePlayerLeavesDuringItsOnLoadSequence) {
    // Notes its own name and then hangs, so it never ends by itself and has to be stopped from
    // outside.
    const auto sequence = [](const std::string& name) {
        return fmt::format(R"(, {{"$name": "{0}", "$id": "{0}", "$components": [{{"$type": "SequenceComponentEmbed",
                                                                                 "m_commands": [{1}]}}]}})",
                           name, Steps(name + ", hang"));
    };
    // "loaded" starts with the scene, "ready" by the ready event after that, and "touched" not
    // before the test plays it. Node 1 leads on to node 2, which is why ending the story there
    // goes to "Yard".
    const SceneRigContent content{
        .scenes = {{"Hall", Descriptor("SceneDescriptorEvent", R"("m_eventOnReady": [{"to": "#ready", "call": "Play"}],
                        "m_sequencesToPlayOnLoad": {"m_seqeuncesToPlay": [{"Sequence": "#loaded"}]})") +
                                sequence("loaded") + sequence("ready") + sequence("touched")},
                   {"Yard", Descriptor("SceneDescriptorTemplate")}},
        .nodes = R"({"SequenceIndex": 1, "StoryProcessMode": "SceneBased", "TargetScene": "Hall", "NextTarget": [2]},
                    {"SequenceIndex": 2, "StoryProcessMode": "SceneBased", "TargetScene": "Yard"})"};
    for (const bool isToTitle : {true, false}) {
        SceneRig rig(content);
        rig.StartNode(1);
        // The on-load sequence now hangs, and "ready" has not begun. If the leaving merely let the
        // start-up go on, "ready" would begin and show up in the trace below.
        ASSERT_TRUE(rig.WaitFor([] { return trace == "loaded hang "; }));
        TakeTrace();
        if (isToTitle) {
            VelinManager::Instance()->ForceTitle();
            rig.world.Run(2);
            // Starts another sequence while the scene is already being left. It may begin, but it
            // too must be stopped with its scene.
            Find("touched")->Get<BaseSequenceComponent>()->Play();
        } else {
            // Ends node 1 with the result 0, and the story goes on to its next node.
            VelinManager::Storyline()->EndCurrentStoryline(0);
        }
        EXPECT_TRUE(rig.WaitFor([&] { return rig.Loaded() == (isToTitle ? "Blank Title*" : "Blank Yard*"); }));
        // Some frames more in the new scene, for a sequence that would start late.
        rig.world.Run(8);
        EXPECT_EQ(TakeTrace(), isToTitle ? "touched hang" : "");
        EXPECT_FALSE(VelinManager::Sequence()->IsAnyPlaying());
    }
}

TEST(SceneDescriptor, PlacesThePlayer) {
    SceneRig rig(
        {.scenes = {{"Room", Descriptor("SceneDescriptorTemplate", R"("m_playerSpawns": ["#a", null, "#b"])") +
                                 R"(, {"$id": "a", "$position": [1, 0, 0]}, {"$id": "b", "$position": [3, 0, 0]})"}}});
    const auto descriptor = rig.Enter("Room");
    // Spawns 0 and 2 exist and 1 is null. No location means the first spawn, at x = 1. An index
    // that is null or past the end puts the player at x = 0, and with the index -1 the location's
    // own position is taken, here 9.
    const std::pair<std::optional<IParamSceneLocation>, float> cases[] = {
        {IParamSceneLocation{"Room", 2}, 3},
        {IParamSceneLocation{"Room", 1}, 0},
        {std::nullopt, 1},
        {IParamSceneLocation{"Room", 3}, 0},
        {IParamSceneLocation{"Room", -1, {9, 0, 0}}, 9},
    };
    for (const auto& [location, x] : cases) {
        // Set anew each time, so that the reset made by placing the player can be seen.
        rig.stage->locomotion->isViewDowned = true;
        descriptor->SetPlayerToLocation(location);
        EXPECT_EQ(rig.PlayerPosition().x, x);
        EXPECT_EQ(rig.stage->player->MyTransform()->Rotation(), glm::identity<glm::quat>());
        EXPECT_FALSE(rig.stage->locomotion->isViewDowned);
    }
    // A negative index gives the first spawn. The player stood at 9 before, so the move does show.
    descriptor->SetPlayerToSpawn(-3);
    EXPECT_EQ(rig.PlayerPosition().x, 1);
}

// ---- Event scenes ----

/// Loads nothing, but asks for an effect to be preloaded.
class NeedyPlaceholder final : public BaseLoadComponent {
    HOST_TYPE(NeedyPlaceholder, BaseLoadComponent)
    Host::Task<Host::Ref<Host::Object>> InternalLoadAssetAsync(Host::CancellationToken) override {
        // The set has to be given before anything can be added to it. The qualified name is needed
        // because the member function PreloadSet hides the type of that name within this class.
        SetPreloadSet(std::make_shared<Velin::PreloadSet>());
        PreloadSet()->AddPreload(PreloadDefine::StringType::CharacterAnimation, {"Wave", ReferenceFlag::LoadRequested});
        // Returning no object is enough here: what matters is the request left in the preload set.
        co_return nullptr;
    }
    Host::Task<> InternalBeforeUnloadAssetAsync() override { return {}; }
};

class EventScene : public testing::TestWithParam<std::string> {};
// Runs the test below once with the descriptor made for events alone, and once with the general
// one that takes its kind from its data.
INSTANTIATE_TEST_SUITE_P(Both, EventScene, testing::Values("SceneDescriptorEvent", "VelinSceneDescriptor"));

TEST_P(EventScene, IsANodeOfTheStory) {
    const auto background = [](const std::string& name) {
        return std::pair{name, Descriptor("VelinSceneDescriptor", R"("m_mode": "Background")") + R"(, {"$name": "In)" +
                                   name + R"("})"};
    };
    SceneRig rig(
        {.scenes = {background("Day"),
                    background("Night"),
                    background("Fixed"),
                    {"Event", Descriptor(GetParam(), R"("m_playerSpawns": ["#a", "#b"], "m_scenesToAdd": ["Fixed"],
                                                                 "m_scenesToggledByStoryline": ["Day", "Night"])") +
                                  R"(,
                {"$id": "a", "$position": [1, 0, 0], "$components": [{"$type": "NeedyPlaceholder"}]},
                {"$id": "b", "$position": [2, 0, 0], "$components": [
                    {"$type": "SequenceComponentEmbed", "m_commands": [{"$type": "WatchfulStep"}]}]})"}},
         .nodes = R"({"SequenceIndex": 1, "StoryProcessMode": "SceneBased", "TargetScene": "Event",
                               "BackgroundIndex": 1, "SpawnIndex": 1})",
         .types = [](Host::TypeRegistry& types) { types.Add<WatchfulStep, NeedyPlaceholder>(); }});
    const auto preloads = VelinManager::Preloads()
                              ->PreloadRequestedAsObservable(PreloadDefine::StringType::CharacterAnimation)
                              .Subscribe([](const auto& keys) { trace += fmt::format("[{}] ", fmt::join(*keys, "")); });
    const bool isSinglePurpose = GetParam() == "SceneDescriptorEvent";
    rig.StartNode(1);
    const auto descriptor = rig.WaitUntilReady("Event").As<BaseEventSceneDescriptor>();
    EXPECT_EQ(rig.Loaded(), "Blank Event* Night Fixed");
    EXPECT_TRUE(IsShown("InNight"));
    // "Fixed" is loaded by both, but the descriptor for events leaves it switched off.
    EXPECT_EQ(IsShown("InFixed"), !isSinglePurpose);
    EXPECT_EQ(rig.PlayerPosition().x, 2);
    if (!isSinglePurpose) {  // the general descriptor leaves that to others
        EXPECT_EQ(trace, "read ");
        // Requests by hand what the other descriptor does by itself during its start-up, after
        // which both traces are alike.
        rig.Finish(VelinManager::Preloads()->RequestPreloadAsync({}));
    }
    EXPECT_EQ(TakeTrace(), "read [Wave] preloaded");

    // Quits with the result 3, which is stored for node 1. That node has no next one, so the title
    // follows.
    descriptor->RequestQuitSceneToStoryline(3);
    EXPECT_TRUE(rig.WaitFor([&] { return rig.Loaded() == "Blank Title*"; }));
    EXPECT_EQ(VelinManager::States()->GetFileSequenceResult(1), 3);
    rig.Finish(VelinManager::Preloads()->RequestPreloadAsync({}));
    EXPECT_EQ(TakeTrace(), "[]") << "its preloads have gone with it";

    // Entered directly and not through the story, the scene uses its first spawn at x = 1.
    rig.Enter("Event");
    EXPECT_EQ(rig.PlayerPosition().x, 1) << "the reserved place counts once";
}

}  // namespace
}  // namespace Fennic::Velin
