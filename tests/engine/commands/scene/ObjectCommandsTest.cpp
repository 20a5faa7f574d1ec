/*
 * Plays commands that act on scene objects and on background scenes, and checks the objects
 * afterwards. In the first half the objects are built from short descriptions and handed to a
 * processor, whose commands name them by their position in that list. In the second half
 * BackgroundCommands plays commands on scenes by name, and the tests look for the objects that
 * these scenes bring along. Indices, keys and scenes that lead nowhere are mixed in, to show which
 * of them are passed over and which count as a failure.
 */
#include "engine/commands/CommandRig.h"
#include "engine/scenes/BackgroundAddonChangeColor.h"
#include "engine/scenes/ObjBackground.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "host/animation/states/StateAnimator.h"
#include "host/picture/materials/Material.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic::Velin {
namespace {

constexpr auto Plain = R"("$active": true)";

/// The members of an object with a sequence component.
std::string Plays(std::string_view commands, int input = 0) {
    // fmt needs the doubled braces here. The commands are inserted as they are, so their own
    // braces stay single, and several commands are joined by commas.
    return fmt::format(R"("$components": [{{"$type": "SequenceComponentEmbed", "m_inputOnPlay": {{"Index": {}}},
                                           "m_commands": [{}]}}])",
                       input, commands);
}

TEST(ObjectCommands, PassOverIndicesWithoutAnObject) {
    CommandRig rig;
    const std::vector objects = {rig.Make(Plain), rig.Make(Plain), rig.Make(Plain)};
    // The indices -1 and 7 lie outside the list, and object 2 is destroyed between loading and
    // playing. Index 1 stands last, so object 1 is switched off only if the command goes on past
    // the other three.
    const auto processor = rig.Load(
        {Command("CommandGameObjectSetActive", R"("TargetIndexes": [-1, 7, 2, 1], "TargetFlag": false)")}, objects);
    Host::Destroy(objects[2]);
    // Gives the destruction a frame to take effect, so the command meets an object that is gone.
    rig.Frames(1);
    rig.Finish(processor->PlayAsync());
    EXPECT_TRUE(objects[0]->IsActiveSelf());
    EXPECT_FALSE(objects[1]->IsActiveSelf());
    EXPECT_EQ(rig.log, std::vector<std::string>());
}

TEST(ObjectCommands, PlaceInTheWorldInTheParentOrAtAnotherObject) {
    CommandRig rig;
    const auto parent =
        rig.Make(R"("$position": [10, 0, 0], "$children": [{"$name": "Child", "$position": [0, 0, 2]}])");
    const auto child = parent->Place()->Child("Child");
    const auto marker = rig.Make(R"("$position": [0, 0, 7])");
    // The child moves on from row to row. "Self" counts from its parent at x = 10 and gives (10,
    // 1, 0). Object 0 is the child itself, so the next row adds 1 to that height and gives (10, 2,
    // 0). Object 1 is the marker at z = 7, which leads to (0, 1, 7).
    for (const auto& [destination, expected] : {std::pair{R"("World")", glm::vec3(0, 1, 0)},
                                                {R"("Self")", {10, 1, 0}},
                                                {R"("Processor", "PrimaryIndex": 0)", {10, 2, 0}},
                                                {R"("Processor", "PrimaryIndex": 1)", {0, 1, 7}}}) {
        const auto fields = fmt::format(
            R"("DestinationEntity": {{"Type": {}}}, "DestinationCoodinate": {{"Coordinate": [0, 1, 0]}})", destination);
        rig.Finish(rig.Play({Command("CommandGameObjectTransform", fields)}, {child->Self(), marker}));
        EXPECT_TRUE(IsNear(child->Position(), expected)) << destination;
    }
}

TEST(ObjectCommands, AnAnimatorParameterEndsAtTheFirstObjectWithoutAnimator) {
    CommandRig rig({.assets = {{"Chart", R"({"parameters": {"int": ["Step"]}})", "StateChart"}}});
    constexpr auto Animated = R"("$components": [{"$type": "StateAnimator", "m_chart": "Chart"}])";
    const std::vector objects = {rig.Make(Animated), rig.Make(Plain), rig.Make(Animated)};
    // The command takes the objects in order and stops at 1, which has no animator. So object 0
    // gets the 4, while object 2 keeps its 0 although it has the parameter.
    rig.Finish(rig.Play({Command("CommandGameObjectAnimatorParameter",
                                 R"("TargetIndexes": [0, 1, 2], "ParameterName": "Step", "IntValue": 4)")},
                        objects));
    EXPECT_EQ(objects[0]->Get<Host::StateAnimator>()->Get<int>("Step"), 4);
    EXPECT_EQ(objects[2]->Get<Host::StateAnimator>()->Get<int>("Step"), 0);
}

TEST(ObjectCommands, HandResultsAlongSequenceComponents) {
    // Copies the input to the return value and adds 1. The frame at the start means that a
    // component is not finished at once, so the command has to await it before it can hand the
    // result to the next.
    constexpr auto AddOne = R"({"$type": "CommandWaitFrame"},
        {"$type": "CommandStateWrite", "Target": {"SourceType": "ReturnValue"},
         "Source": {"SourceType": "Processor", "SourceTypeSecondary": 2}},
        {"$type": "CommandStateWriteAdvanced", "ManipulateOperand": "Add", "Target": {"SourceType": "ReturnValue"}, "Source": {"Index": 1}})";
    CommandRig rig;
    const std::vector objects = {rig.Make(Plays(AddOne, 10)), rig.Make(Plays(AddOne, 20)), rig.Make(Plain)};
    // The first component starts from its own input and the next takes over the result: 10 becomes
    // 11, then 12, and the 20 of object 1 is not used. With a changed input, 5 becomes 6 and 7,
    // and the index 9 is passed over. Object 2 has no sequence component, which gives -1. If no
    // index leads to an object, the result is 0.
    for (const auto& [fields, expected] : {
             std::pair{R"("TargetIndexes": [0, 1])", 12},
             {R"("TargetIndexes": [1, 9, 1], "IsChangeInputValue": true, "InputOnPlay": {"Index": 5})", 7},
             {R"("TargetIndexes": [0, 2])", -1},
             {R"("TargetIndexes": [9])", 0},
         }) {
        const auto all = fmt::format(R"({}, "IsSetResultValueToState": true, "TargetToSet": {})", fields, rig.Result);
        rig.Finish(rig.Play({Command("CommandGameObjectSequence", all)}, objects));
        EXPECT_EQ(rig.ResultValue(), expected) << fields;
    }
}

TEST(ObjectCommands, ASequenceThatTwoComponentsNestWorksTheObjectsOfEach) {
    CommandRig rig(
        {.sequences = {{1, R"("m_commandList": [{"$type": "CommandGameObjectSetActive", "TargetFlag": false}])"}}});
    const std::vector doors = {rig.Make(Plain), rig.Make(Plain)};
    std::vector<Host::Ref<BaseSequenceComponent>> levers;
    for (const auto& door : doors) {
        levers.push_back(rig.Make(Plays(Command("CommandLogicExternalSequence", R"("SourceIndex": 1)")))
                             ->Get<BaseSequenceComponent>());
        // The door becomes object 0 of this lever, and the nested sequence 1 has to work on it,
        // though both levers share that sequence.
        levers.back()->SetObjectReferences({door});
    }
    // Lever 0 plays again after lever 1, to show that the shared sequence has not kept the other
    // door.
    for (const int lever : {0, 1, 0}) {
        rig.Finish(levers[lever]->PlayAsync());
        EXPECT_FALSE(doors[lever]->IsActiveSelf());
        EXPECT_TRUE(doors[1 - lever]->IsActiveSelf());
        doors[lever]->SetActive(true);
    }
}

TEST(ObjectCommands, SwitchAnObjectByItsKey) {
    CommandRig rig;
    const auto lamp =
        rig.Make(R"("$components": [{"$type": "ReferencedComponent", "m_Key": "Lamp", "m_DisableOnAwake": true}])");
    // The key without a component is passed over without a failure. Lamp has switched itself off
    // on awake, so the command must find it while it is inactive.
    rig.Finish(rig.Play({Command("CommandReferencedComponentSetActive", R"("Key": "Nothing")"),
                         Command("CommandReferencedComponentSetActive", R"("Key": "Lamp", "IsActivate": true)")}));
    EXPECT_TRUE(lamp->IsActiveSelf());
}

// ---- Backgrounds ----

struct BackgroundCommands : testing::Test {
    /// Plays a command on the named scene, and lets its objects follow.
    std::string Play(std::string_view command, std::string_view scene, std::string_view fields = "") {
        // The separating comma is added only when there are further fields, as the JSON would not
        // be valid with a stray one.
        const auto all =
            fmt::format(R"("m_serializeVersion": 1, "UseAnotherBackground": true, "TargetNameBackground": "{}"{}{})",
                        scene, fields.empty() ? "" : ", ", fields);
        const auto failure = rig.FailureOf(rig.Play({Command(fmt::format("CommandBackground{}", command), all)}));
        // Runs also after a failure, so that loading, unloading and showing can settle before a
        // test looks at the objects.
        rig.Frames(8);
        return failure;
    }

    // Changes the active state of a scene and expects no failure. With isLoading false a scene
    // that is not loaded stays that way.
    void Switch(std::string_view scene, std::string_view mode, bool isLoading = true) {
        EXPECT_EQ(Play("SetActive", scene, fmt::format(R"("ActiveMode": "{}", "IsTryLoadScene": {})", mode, isLoading)),
                  "");
    }

    // Street and Pier have a scene descriptor, Hills has an ObjBackground instead. Its single
    // object carries what the commands need: a mesh to tint, an animator and one arm controller,
    // all reached through references to "#hill".
    CommandRig rig{{.scenes = {{"Street", Descriptor("SceneDescriptorBackground") + R"(, {"$name": "Lamp"})"},
                               {"Pier", Descriptor("SceneDescriptorBackground") + R"(, {"$name": "Boat"})"},
                               {"Hills", R"({"$name": "Hill", "$id": "hill", "$components": [{"$type": "ObjBackground"},
            {"$type": "MeshVisual", "m_mesh": "Box", "m_materials": ["Red"]}, {"$type": "StateAnimator", "m_chart": "Arms"},
            {"$type": "ZivaduArmController", "_animator": "#hill", "_limitRightYBottonParam": [0, -0.7]},
            {"$type": "BackgroundAddonInteraction", "_zivaduArmControllers": ["#hill"]},
            {"$type": "BackgroundAddonChangeColor", "m_targetRenderers": ["#hill"]}]})"}},
                    .assets = {{"Arms",
                                R"({"layers": [], "parameters": {
            "float": {"RightXPos": 0, "RightYPos": 0, "LeftXPos": 0, "LeftYPos": 0}}})",
                                "StateChart"}}}};
};

TEST_F(BackgroundCommands, LoadSwitchAndUnloadScenesWithDescriptors) {
    // Switching off a scene that is not loaded is no failure, and neither is switching it on
    // without permission to load it.
    Switch("Street", "ToggleDisable");
    Switch("Street", "ToggleEnable", false);
    EXPECT_FALSE(Find("Lamp"));
    Switch("Street", "ToggleEnable");
    EXPECT_TRUE(IsShown("Lamp"));
    // ChangeScene shows its scene and hides the one shown before, while the two toggles below
    // change only the scene that they name.
    Switch("Pier", "ChangeScene");
    EXPECT_TRUE(IsShown("Boat"));
    EXPECT_FALSE(IsShown("Lamp"));
    Switch("Street", "ToggleEnable");
    Switch("Pier", "ToggleDisable");
    EXPECT_TRUE(IsShown("Lamp"));
    EXPECT_FALSE(IsShown("Boat"));
    Switch("Pier", "ChangeScene");
    // Street has nothing to tint, which is no failure either.
    EXPECT_EQ(Play("ChangeColor", "Street") + Play("Destroy", "Street"), "");
    EXPECT_FALSE(Find("Lamp"));
    // An unknown scene changes nothing: the command passes, and the boat stays in view.
    EXPECT_EQ(Play("SetActive", "Nowhere", R"("IsTryLoadScene": true)"), "");
    EXPECT_TRUE(IsShown("Boat"));
}

TEST_F(BackgroundCommands, StartAndStopTheArmsOfAPlainBackground) {
    Switch("Hills", "ToggleEnable");
    const auto arms = Find("Hill")->Get<Host::StateAnimator>();
    // The flag decides where the arm comes to rest: false leaves RightYPos at 0, and true brings
    // it to -0.7, the second of the limits given in the scene.
    for (const auto& [isStopped, height] : {std::pair(false, 0.0f), {true, -0.7f}}) {  // his hands are at his head
        EXPECT_EQ(Play("Interaction", "Hills", fmt::format(R"("InteractionStartFlag": {})", isStopped)), "");
        rig.Wait(2);
        EXPECT_NEAR(arms->Get<float>("RightYPos"), height, 0.01f);
    }
    // The scene lists one arm controller, at index 0, so index 1 has to fail, unlike the unknown
    // indices of the object commands.
    EXPECT_NE(Play("Interaction", "Hills", R"("BackgroundInteractionIndex": 1)"), "");
}

TEST_F(BackgroundCommands, ShowTintAndUnloadAPlainBackground) {
    Switch("Hills", "ToggleEnable");
    EXPECT_TRUE(IsShown("Hill"));
    Play("ChangeColor", "Hills", R"("TargetColor": "#00FF00")");
    // The colour is read from the material of the visual: #00FF00 is full green, which is (0, 1,
    // 0) in parts of one.
    EXPECT_EQ(Find("Hill")->Get<Host::Visual>()->SharedMaterial()->MainColor(), Host::Color(0, 1, 0));
    Switch("Hills", "ToggleDisable");
    EXPECT_FALSE(IsShown("Hill"));
    Switch("Hills", "ChangeScene");
    EXPECT_TRUE(IsShown("Hill"));
    // The star marks one of the loaded scenes. It is on Hills after the change, and back on Blank
    // once Hills has been unloaded.
    EXPECT_EQ(SceneRig::Loaded(), "Blank Hills*");
    Play("Destroy", "Hills");
    EXPECT_EQ(SceneRig::Loaded(), "Blank*");
}

}  // namespace
}  // namespace Fennic::Velin
