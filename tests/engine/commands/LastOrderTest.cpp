// What a sequence shows at its end when its orders overlap: a long one that is not waited for, and a later one.
#include "engine/commands/CommandRig.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/entities/addons/EntityAddonChildActivator.h"
#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "engine/rendering/ShaderGlobalProperty.h"
#include "host/picture/materials/Material.h"

namespace Fennic::Velin {
namespace {

// Components for CommandRig::Prop. "#it" is the prop itself, because Make gives it that id. The
// renderer addon serves the outline case and the child activator the case with the children.
constexpr std::string_view Slab = R"({"$type": "EntityAddonRendererGeneral", "_targetRederers": ["#it"]},
    {"$type": "MeshVisual", "m_mesh": "Box", "m_materials": ["Red"]}, {"$type": "EntityAddonChildActivator"})";
constexpr std::string_view TwoChildren = R"({"$name": "One"}, {"$name": "Two"})";

// Puts the thing at x in the world. The text in `how` is inserted behind a complete member, so it
// must be empty or begin with a comma.
std::string Place(float x, std::string_view how = "") {
    return On("CommandEntityTransform", {0},
              fmt::format(R"("m_serializeVersion": 1, "AttachMode": "Detach", "DestinationEntity": {{"Type": "World"}},
                             "DestinationCoodinate": {{"Coordinate": [{}, 0, 0]}}{})",
                          x, how));
}

// Moves the thing by x, not to x: after a placement at 5, Move(1, ...) leads to 6. "Pass" lets the
// sequence go on while the motion runs.
std::string Move(float x, float seconds) {
    return On("CommandEntityMove", {0},
              fmt::format(R"("Direction": [{}, 0, 0], "EaseParameter": {{"Duration": {}}}, "WaitModeValue": "Pass")", x,
                          seconds));
}

std::string AreaFade(bool isOpening, float seconds) {
    return Command("CommandAreaFade", fmt::format(R"("TargetEntity": {{"Type": "Processor", "PrimaryIndex": 0}},
                                                     "IsFadeIn": {}, "Duration": {})",
                                                  isOpening, seconds));
}

std::string Tint(float value, float seconds) {
    return On("CommandEntityShaderProperty", {0},
              fmt::format(R"("PropertyName": "_Outline", "Type": "Float", "TargetFloat": {},
                             "EaseParameter": {{"Duration": {}}})",
                          value, seconds));
}

// Switches one child per step with a pause of `seconds` between steps, so Activate(false, 1) is
// still at work when a later order comes. With 0 seconds there is no pause.
std::string Activate(bool isActive, float seconds) {
    return On("CommandEntityChildActivator", {0},
              fmt::format(R"("IsActivate": {}, "ChangeChildCount": 1, "WaitDuration": {})", isActive, seconds));
}

// Plays an older and a later order as two separate sequences on the same thing, and checks that
// the later one decides the end value, in normal play and in fast forward.
TEST(LastOrder, CountsInEveryPlayMode) {
    const std::string slowly = R"(, "IsSmoothMove": true, "EaseParameter": {"Duration": 2})";
    const std::string unseen = R"(, "IsDither": true)";
    const std::string reset = On("CommandEntityReset", {0});
    const std::string atSpeed = R"("Direction": [9, 0, 0], "MoveModeValue": "Speed", "WaitModeValue": "Pass")";
    // A quarter turn brings the forward direction from z to x, so `facing` goes from 0 to 1 when
    // the turn is completed.
    const std::string turn = On("CommandEntityRotate", {0}, R"("RotateDegreeOffset": 90, "RotateTypeValue": "Relative",
                                          "EaseParameter": {"Duration": 2}, "WaitModeValue": "Pass")");
    using Thing = const Host::Ref<Host::SceneObject>&;
    const auto x = [](Thing thing) { return thing->Place()->Position().x; };
    const auto facing = [](Thing thing) { return thing->Place()->Forward().x; };
    // Reads the material that the renderer addon manages for this thing, which is where the shader
    // property command has its effect.
    const auto outline = [](Thing thing) {
        return thing->Get<BaseEntityAddonRenderer>()->ManagedMaterials().at(0)->GetFloat("_Outline");
    };
    // This value is global to all shaders, so the thing is ignored. Nothing resets it between
    // cases; the opening fade itself must bring it to 0.
    const auto openWorld = [](Thing) {
        return Host::ShaderGlobals().GetFloat(ShaderGlobalProperty::TRANSITION_ENABLED);
    };
    // Counts the children whose own flag is on, whatever the state of their parent.
    const auto active = [](Thing thing) {
        return static_cast<float>(std::ranges::count_if(
            thing->Place()->Children(), [](const auto* child) { return child->Self()->IsActiveSelf(); }));
    };
    // `end` is what the later order alone leads to, where both change the same value. The turn
    // followed by a motion differs: a motion does not touch the facing, so the older turn must
    // still reach 1. A placement does set the facing, so there the turn must end at 0.
    const struct {
        const char* name;
        std::string older, later;
        std::function<float(Thing)> value;
        float end;
    } cases[] = {
        {"a slow move, a placement", Place(5, slowly), Place(1), x, 1},
        {"an unseen move, a placement", Place(5, unseen), Place(1), x, 1},
        {"an unseen move, a slow one", Place(5, unseen), Place(1, slowly), x, 1},
        {"an unseen move, a reset", Place(5, unseen), reset, x, 0},
        {"a motion, a placement", Move(5, 2), Place(1), x, 1},
        {"a motion, an unseen move", Move(5, 2), Place(1, unseen), x, 1},
        {"a motion at a speed, a reset", On("CommandEntityMove", {0}, atSpeed), reset, x, 0},
        {"a motion, a slow move", Move(5, 2), Place(1, slowly), x, 1},
        {"a turn, a placement", turn, Place(1), facing, 0},
        {"a turn, a motion", turn, Move(1, 0.25f), facing, 1},
        {"an area fade, its opposite", AreaFade(false, 2), AreaFade(true, 0.25f), openWorld, 0},
        {"a shader property, again", Tint(9, 2), Tint(3, 0.25f), outline, 3},
        {"children in steps, all at once", Activate(false, 1), Activate(true, 0), active, 2},
    };
    CommandRig rig;
    for (const auto mode : {PlayerForwardType::Normal, PlayerForwardType::FastForward}) {
        for (const auto& each : cases) {
            SCOPED_TRACE(fmt::format("{}, {}", each.name, Host::EnumText(mode)));
            const auto thing = rig.Prop(Slab, TwoChildren);
            VelinManager::Sequence()->SetPlayerForwardMode(mode);
            rig.Finish(rig.Play({each.older}, {thing}));
            // Lets the older order get under way, so that the later one meets it halfway: 0.25 of
            // 2 seconds for the timed ones in normal play.
            rig.Wait(0.25);
            rig.Finish(rig.Play({each.later}, {thing}));
            // Longer than the 2 seconds of the longest older order. One that had not been ended
            // would have time to overwrite the value and fail the check.
            rig.Wait(4);
            EXPECT_NEAR(each.value(thing), each.end, 0.1);
            // The rig serves all cases in both modes. Without this, older things would pile up in
            // the scene, and an order that still runs on one of them could reach into the next
            // case.
            Host::DestroyNow(thing);
        }
    }
    // The rig empties the log when it is built, so this covers all cases: no overlap may log
    // anything.
    EXPECT_EQ(rig.log, std::vector<std::string>());
}

// Plays overlapping orders within one sequence. A relative order must start from the place or
// direction to which the older order leads, not from where the thing happens to be at that moment.
TEST(LastOrder, CountsFromWhereTheOlderOneLeads) {
    const std::string unseen = R"(, "IsDither": true)";
    const std::string pause = Command("CommandWaitTime", R"("Duration": {"Preset": "Custom", "Custom": 3})");
    // Holds the speed mode for motions and for turns, because it is appended to both kinds of
    // command.
    const std::string atSpeed = R"("MoveModeValue": "Speed", "RotateModeValue": "Speed", "WaitModeValue": "Pass")";
    const std::string halfTurned = R"("RotateTypeValue": "Relative", "RotateDegreeOffset": 45)";
    // A destination relative to the thing itself: one unit along x and a quarter turn. `kept`
    // names the flag that drops one half. After a placement at 5, "IsKeepRotation" gives x 6 and
    // facing 0, and "IsKeepPosition" gives x 5 and facing 1.
    const auto partly = [](std::string_view kept, std::string_view how) {
        return On("CommandEntityTransform", {0},
                  fmt::format(R"("m_serializeVersion": 1, "DestinationEntity": {{"Type": "Self"}},
                                 "DestinationCoodinate": {{"Coordinate": [1, 0, 0], "{}": true,
                                                           "RotationMode": "EularAngles", "EularRotation": [0, 90, 0]}}{})",
                              kept, how));
    };
    // The sums show the rule: 5 + 1 = 6 for a motion after a placement or another motion, and 45 +
    // 45 = 90 degrees, thus facing 1, for two half turns. In the last case the turn keeps the
    // position, yet the slow move must still arrive at 5.
    const struct {
        const char* name;
        CommandRig::Commands orders;
        float x, facing;
    } cases[] = {
        {"an unseen move, a motion", {Place(5, unseen), Move(1, 0.25f)}, 6, 0},
        {"an unseen move, a step", {Place(5, unseen), partly("IsKeepRotation", "")}, 6, 0},
        {"an unseen move, an unseen turn", {Place(5, unseen), partly("IsKeepPosition", unseen)}, 5, 1},
        {"an unseen move, a look at a point",
         {Place(5, unseen), On("CommandEntityRotate", {0}, R"("DestinationCoodinate": {"Coordinate": [9, 0, 0]})")},
         5,
         1},
        {"a motion, a pause, a motion", {Move(5, 2), pause, Move(1, 0.25f)}, 6, 0},
        {"a motion at a speed, a pause, a motion",
         {On("CommandEntityMove", {0}, R"("Direction": [5, 0, 0], "MoveSpeed": 5, )" + atSpeed), pause, Move(1, 0.25f)},
         6,
         0},
        {"a turn at a speed, a pause, a turn",
         {On("CommandEntityRotate", {0}, halfTurned + ", " + atSpeed), pause,
          On("CommandEntityRotate", {0}, halfTurned)},
         0,
         1},
        {"a slow move, a turn",
         {Place(5, R"(, "IsSmoothMove": true, "EaseParameter": {"Duration": 1})"), partly("IsKeepPosition", "")},
         5,
         1},
    };
    CommandRig rig;
    for (const auto mode : {PlayerForwardType::Normal, PlayerForwardType::FastForward}) {
        for (const auto& [name, orders, x, facing] : cases) {
            SCOPED_TRACE(fmt::format("{}, {}", name, Host::EnumText(mode)));
            const auto thing = rig.Prop();
            VelinManager::Sequence()->SetPlayerForwardMode(mode);
            rig.Finish(rig.Play(orders, {thing}));
            // Gives orders that the sequence does not wait for time to end; the longest takes 2
            // seconds.
            rig.Wait(2.5);
            EXPECT_NEAR(thing->Place()->Position().x, x, 0.001f);
            EXPECT_NEAR(thing->Place()->Forward().x, facing, 0.001f);
            Host::DestroyNow(thing);
        }
    }
}

// A sequence that waits for its own order keeps its timing even when another sequence overrides
// that order. It must neither end early nor fail, and its next order still counts.
TEST(LastOrder, EndsNoSequenceThatWaitsForAnOlderOne) {
    CommandRig rig;
    const auto thing = rig.Prop();
    const auto waited = R"("TargetEntity": {"Type": "Processor", "PrimaryIndex": 0}, "Duration": 1, "IsWait": true)";
    const auto motion = R"("Direction": [5, 0, 0], "EaseParameter": {"Duration": 1})";
    for (const std::string& older : {Command("CommandAreaFade", waited), On("CommandEntityMove", {0}, motion)}) {
        const auto playing = rig.Play({older, Place(3)}, {thing});
        rig.Wait(0.25);
        // Holds an opposite for both older orders: the fade for the first round, the placement for
        // the second.
        rig.Finish(rig.Play({AreaFade(true, 0), Place(1)}, {thing}));
        rig.Wait(0.5);
        // About 0.75 of the order's 1 second has passed. The other sequence's placement at 1
        // holds, because Place(3) has not had its turn.
        EXPECT_FALSE(playing.IsDone()) << "it takes its full time";
        EXPECT_EQ(thing->Place()->Position().x, 1);
        rig.Wait(0.5);
        EXPECT_TRUE(playing.IsDone());
        // After about 1.25 seconds the wait is over and Place(3) has run, now as the latest order.
        EXPECT_EQ(thing->Place()->Position().x, 3);
        EXPECT_EQ(rig.FailureOf(playing), "");
    }
}

}  // namespace
}  // namespace Fennic::Velin
