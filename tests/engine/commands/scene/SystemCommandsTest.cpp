/*
 * Plays single commands through a CommandRig and reads what they leave behind in the sequence
 * controller, the lasers, the headset, the hands and the log. Commands that set something are
 * played again in their bare form, to show that this takes the setting back. Commands without an
 * effect stand between two traced steps, so the trace shows whether the sequence went past them. A
 * placeholder is tried both in a list given to the rig and in a component's embedded list, because
 * the two treat it differently.
 */
#include "engine/commands/CommandRig.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "host/headset/Headset.h"
#include "host/interaction/InteractionManager.h"
#include "host/interaction/SimpleInteractable.h"
#include "host/interaction/SocketInteractor.h"

namespace Fennic::Velin {
namespace {

TEST(PermissionCommands, OverridesLastUntilTakenBackOrUntilTheirNodeEnds) {
    // Pairs each command with the getter it should change, so one loop can check that a command
    // flips its own permission and leaves the other four alone.
    const std::pair<const char*, bool (SequenceController::*)() const> kinds[] = {
        {"CommandInterfaceSaveAllow", &SequenceController::IsSaveAllowed},
        {"CommandInterfaceFastforwardAllow", &SequenceController::IsFastforwardAllowed},
        {"CommandInterfaceHardSkipAllow", &SequenceController::IsHardSkipAllowed},
        {"CommandInterfaceAutoForwardAllow", &SequenceController::IsAutoForwardAllowed},
        {"CommandInterfaceAutoSaveAfterSequence", &SequenceController::IsAutoSaveAfterSequence},
    };
    // The node's options are all true, so every permission starts as '+'. CommandWaitAwake then
    // keeps the node open until the test asks it to wake; without it the overrides would have no
    // running node to belong to.
    const auto node = [](std::string_view name) {
        return fmt::format(
            R"("GeneralOption": {{"IsSkipable": true, "IsAutoSaveRequired": true, "IsAutoForwardAllowed": true}},
            "m_commandList": [{}, {{"$type": "CommandWaitAwake"}}])",
            Steps(std::string(name)));
    };
    CommandRig rig({.sequences = {{1, node("first")}, {2, node("second")}},
                    .nodes = R"({"SequenceIndex": 1, "NextTarget": [2]}, {"SequenceIndex": 2})"});
    const auto permissions = [&] {
        std::string text;
        for (const auto& kind : kinds) {
            text += (*VelinManager::Sequence().*kind.second)() ? '+' : '-';
        }
        return text;
    };
    SceneRig::StartNode(1);
    ASSERT_TRUE(rig.WaitFor([] { return trace.contains("first"); }));

    std::string expected = "+++++";
    for (int i = 0; i < std::ssize(kinds); ++i) {
        // An override followed by the bare command must cancel out; the override alone must stay.
        // For i = 1 the text is "-++++" after the first play and "--+++" after the second, as
        // earlier overrides are still in force.
        const std::string forbid = Command(kinds[i].first, R"("IsOverride": true)");
        rig.Finish(rig.Play({forbid, Command(kinds[i].first)}));
        EXPECT_EQ(permissions(), expected);
        rig.Finish(rig.Play({forbid}));
        expected[i] = '-';
        EXPECT_EQ(permissions(), expected);
    }
    // Ends the first node. None of the five overrides was taken back by a command, so the plus
    // signs that follow come from the change of node.
    VelinManager::Sequence()->RequestAwakeWait();
    ASSERT_TRUE(rig.WaitFor([] { return trace.contains("second"); }));
    EXPECT_EQ(permissions(), "+++++");
}

TEST(SystemCommands, SetTheLasersAndTheHeadsetAndDoWithoutAMenu) {
    using Mode = Platform::VRDefine::LaserLayerMode;
    CommandRig rig;
    const Mode before = SceneRig::LaserMode();
    rig.Finish(rig.Play({Command("CommandLaserLayerMode", R"("IsReserveLayer": true, "LayerMode": "Nothing")"),
                         Command("CommandLaserLayerMode", R"("IsReserveLayer": true, "LayerMode": "IgnoreObject")"),
                         Command("CommandSetHardwareLevel", R"("CpuLevel": 1, "GpuLevel": 4)"),
                         Command("CommandOutGameMenuOpenable")}));
    EXPECT_EQ(SceneRig::LaserMode(), Mode::IgnoreObject);
    EXPECT_EQ(Host::Headset::Picture().gpuLevel, 4);
    // Two reservations were made above, yet one bare command brings back the mode from before
    // both.
    rig.Finish(rig.Play({Command("CommandLaserLayerMode")}));
    EXPECT_EQ(SceneRig::LaserMode(), before);
}

TEST(SystemCommands, AForcedReleaseEmptiesHandsButNoSocket) {
    CommandRig rig;
    const auto processor = rig.Load({Command("CommandForcedUngrab")});
    const auto hand = rig.Hub()->LeftHandGrabInteractor();
    const auto socket = Host::SceneObject::Create("Socket")->Add<Host::SocketInteractor>();
    // The hand and the socket each hold a cup of their own through the same interaction manager,
    // so they differ just in the kind of holder.
    for (const auto& holder : {hand, socket.As<Host::Interactor>()}) {
        rig.Hub()->XRInteractionManager()->Select(holder,
                                                  Host::SceneObject::Create("Cup")->Add<Host::SimpleInteractable>());
    }
    ASSERT_TRUE(hand->HasSelection());
    rig.Finish(processor->PlayAsync());
    EXPECT_FALSE(hand->HasSelection());
    EXPECT_TRUE(socket->HasSelection());
    // The log is compared as a whole: one release, for the hand, and no entry for the socket.
    EXPECT_EQ(rig.log, std::vector{"ForcedUngrab Select:" + hand->ObjectName()});
}

TEST(ReservedCommands, ThoseWithoutEffectLetTheSequencePlayOn) {
    CommandRig rig;
    rig.Finish(rig.Play({Steps("a"), Command("CommandSelectionInteractStart"), Command("CommandSelectionInteractEnd"),
                         Command("CommandInterfaceMenuAllow"), Command("CommandPlayerRotation"),
                         Command("CommandUpdateInspection"), Steps("b")}));
    EXPECT_EQ(TakeTrace(), "a b");
    EXPECT_EQ(rig.log, std::vector<std::string>());
}

TEST(ReservedCommands, PlaceholdersAreLeftOutOfAssetsAndFailOnComponents) {
    CommandRig rig;
    for (const char* name : {"CommandGrabbableInteraction", "CommandInteractionExamineReturn"}) {
        const std::string commands =
            fmt::format("{}, {}, {}, {}", Steps("a"), Command(name), Command("CommandSpawnInspection"), Steps("b"));
        rig.Finish(rig.Play({commands}));
        EXPECT_EQ(TakeTrace(), "a b");
        EXPECT_TRUE(rig.HasLogged(fmt::format("[{}] is left out", name)));

        // The same commands inside a component are not filtered. Playing stops with an error at
        // the placeholder, so "b" is not reached and the trace ends at "a".
        const auto lever = rig.Make(
            fmt::format(R"("$components": [{{"$type": "SequenceComponentEmbed", "m_commands": [{}]}}])", commands));
        EXPECT_EQ(rig.FailureOf(lever->Get<BaseSequenceComponent>()->PlayAsync()),
                  fmt::format("[{}] is not implemented.", name));
        EXPECT_EQ(TakeTrace(), "a");
    }
}

}  // namespace
}  // namespace Fennic::Velin
