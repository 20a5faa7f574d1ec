/*
 * Plays the commands that move, turn, place, spawn, scale and reset entities, then reads the
 * transforms that result. Apart from the check of old data, a test builds a CommandRig, makes its
 * props and plays a command list; the numbers given to On are positions in the object list passed
 * beside it. Motions advance while the rig waits, so the expected positions depend on the order of
 * playing, waiting and checking.
 */
#include "engine/commands/CommandRig.h"
#include "engine/commands/entity/PlacementCommands.h"

namespace Fennic::Velin {
namespace {

// Has no enclosing braces, so that a test can append further fields. Two units in one second puts
// a prop at 1 after half a second.
constexpr std::string_view TwoAheadInASecond = R"("Direction": [0, 0, 2], "EaseParameter": {"Duration": 1})";

// Comparing this direction with Forward() avoids comparing angles, so -10 and 350 degrees count as
// the same heading.
glm::vec3 Heading(float degrees) {
    return Host::AxisRotation(degrees, Host::Axis::Up) * Host::Axis::Forward;
}

TEST(MoveCommands, TargetsMoveInTurnWhenWaitedForAndTogetherOtherwise) {
    CommandRig rig;
    const auto first = rig.Prop();
    const auto second = rig.Prop();
    // Index 7 has no object among the two passed. It must take no time of its own, or the second
    // prop would start late.
    const auto waited = rig.Play({On("CommandEntityMove", {0, 7, 1}, TwoAheadInASecond)}, {first, second});
    rig.Wait(0.5);
    EXPECT_TRUE(IsNear(first->Place()->Position(), {0, 0, 1}));
    EXPECT_TRUE(IsNear(second->Place()->Position(), {0, 0, 0}));
    VelinManager::Sequence()->RequestForceCancelWait();  // a motion that has begun ignores that
    // Now 1.5 seconds have passed: the first prop used one of them for its whole way, and the
    // second has had half a second, enough for 1 of its 2 units.
    rig.Wait(1);
    EXPECT_EQ(first->Place()->Position(), glm::vec3(0, 0, 2));
    EXPECT_TRUE(IsNear(second->Place()->Position(), {0, 0, 1}));
    EXPECT_FALSE(waited.IsDone());
    rig.Finish(waited);

    // Both props start from z = 2, since Finish let the second one arrive. With Pass they move
    // together, so half a second brings each to 2 + 1 = 3.
    const auto pass = fmt::format(R"({}, "WaitModeValue": "Pass")", TwoAheadInASecond);
    EXPECT_TRUE(rig.Play({On("CommandEntityMove", {0, 1}, pass)}, {first, second}).IsDone());
    rig.Wait(0.5);
    EXPECT_TRUE(IsNear(first->Place()->Position(), {0, 0, 3}));
    EXPECT_TRUE(IsNear(second->Place()->Position(), {0, 0, 3}));
}

TEST(MoveCommands, ATurnedAndScaledEntityReachesItsGoal) {
    // Crates start at the origin with heading 90 and scale 2, and a Direction goes through both:
    // [0, 0, 1] becomes 2 units along x. An offset alone adds to the present heading, 90 + 45 =
    // 135. With a destination it is taken off the heading towards that point, 0 - 10 = -10, and
    // the point's height of 5 does not tilt the crate.
    const struct {
        const char* command;
        const char* fields;
        glm::vec3 position;
        float heading;
        // Set where the play is done before any frame passes: a duration of 0 jumps to the goal,
        // while a speed of 0 leaves the crate as it was.
        bool isInstant = false;
    } cases[] = {
        {"Move", R"("Direction": [0, 0, 1])", {2, 0, 0}, 90},
        {"Move", R"("Direction": [0, 0, 1], "EaseParameter": {"Duration": 0})", {2, 0, 0}, 90, true},
        {"Move", R"("Direction": [0, 1, 0], "MoveModeValue": "Speed", "MoveSpeed": 4)", {0, 2, 0}, 90},
        {"Move", R"("Direction": [0, 1, 0], "MoveModeValue": "Speed", "MoveSpeed": 0)", {0, 0, 0}, 90, true},
        {"Rotate", R"("RotateTypeValue": "Relative", "RotateDegreeOffset": 45)", {0, 0, 0}, 135},
        {"Rotate", R"("RotateDegreeOffset": 20, "EaseParameter": {"Duration": 0})", {0, 0, 0}, 110, true},
        {"Rotate", R"("DestinationCoodinate": {"Coordinate": [0, 5, 3]}, "RotateDegreeOffset": 10)", {0, 0, 0}, -10},
        {"Rotate", R"("DestinationCoodinate": {"Coordinate": [0, 0, -3]}, "RotateModeValue": "Speed")", {0, 0, 0}, 180},
        {"Rotate", R"("RotateDegreeOffset": 45, "RotateModeValue": "Speed", "RotateSpeed": 0)", {0, 0, 0}, 90, true},
    };
    CommandRig rig;
    for (const auto& [command, fields, position, heading, isInstant] : cases) {
        SCOPED_TRACE(fields);
        const auto crate = rig.Prop();
        crate->Place()->SetEulerAngles({0, 90, 0});
        crate->Place()->SetLocalScale({2, 2, 2});
        const auto playing = rig.Play({On(fmt::format("CommandEntity{}", command), {0}, fields)}, {crate});
        EXPECT_EQ(playing.IsDone(), isInstant);
        rig.Finish(playing);
        EXPECT_TRUE(IsNear(crate->Place()->Position(), position));
        EXPECT_TRUE(IsNear(crate->Place()->Forward(), Heading(heading)));
    }
}

TEST(MoveCommands, AnEntityThatFacesDownEndsTheTurnsButNotTheirTime) {
    CommandRig rig;
    const auto down = rig.Prop();
    const auto later = rig.Prop();
    // Pitched by 90 degrees, Forward() points straight down and has no horizontal part to take a
    // heading from.
    down->Place()->SetEulerAngles({90, 0, 0});
    const auto playing = rig.Play({On("CommandEntityRotate", {0, 1}, R"("RotateDegreeOffset": 90)")}, {down, later});
    rig.Wait(0.4);
    EXPECT_FALSE(playing.IsDone());
    rig.Finish(playing);
    // This prop could turn on its own, yet it keeps heading 0, because the one before it ends the
    // turns.
    EXPECT_TRUE(IsNear(later->Place()->Forward(), Heading(0)));
}

TEST(MoveCommands, AMotionEndsWithItsEntityAndOutlivesItsSequence) {
    CommandRig rig;
    for (const auto& [command, fields] : {
             std::pair{"CommandEntityMove", R"("Direction": [0, 0, 1])"},
             {"CommandEntityMove", R"("Direction": [0, 0, 1], "MoveModeValue": "Speed")"},
             {"CommandEntityRotate", R"("RotateDegreeOffset": 90)"},
             {"CommandEntityRotate", R"("RotateDegreeOffset": 90, "RotateModeValue": "Speed")"},
         }) {
        SCOPED_TRACE(fields);
        // Serves both kinds of command: a move keeps heading 0 and a turn stays at the origin, so
        // only the half that fits the command can become true.
        const auto isAtGoal = [](const auto& prop) {
            return IsNear(prop->Place()->Position(), {0, 0, 1}) || IsNear(prop->Place()->Forward(), Heading(90));
        };
        const auto doomed = rig.Prop();
        const auto next = rig.Prop();
        const auto playing = rig.Play({On(command, {0, 1}, fields)}, {doomed, next});
        rig.Wait(0.25);
        Host::Destroy(doomed);
        EXPECT_EQ(rig.FailureOf(playing), "");
        EXPECT_TRUE(isAtGoal(next));

        const auto left = rig.Prop();
        // Pass lets the motion run on without the sequence, so unloading everything right
        // afterwards must not stop it.
        rig.Play({On(command, {0}, fmt::format(R"({}, "WaitModeValue": "Pass")", fields))}, {left}).Forget();
        VelinManager::Sequence()->ForceUnloadAll();
        EXPECT_TRUE(rig.WaitFor([&] { return isAtGoal(left); }));
    }
    EXPECT_EQ(rig.log, std::vector<std::string>());
}

TEST(PlacementCommands, PlaceAndAttachPlainlyAndWhileSkipping) {
    constexpr auto Hook = R"({"Type": "Processor", "PrimaryIndex": 1})";
    // The expected place is a base plus the offset [0, 1, 0]: the world origin gives {0, 1, 0},
    // the crate's own place {1, 1, 0} and the hook {5, 1, 0}. The last three rows lead to no
    // object, so they fall back to the world and attach to nothing. Parentize makes the crate a
    // child, while Constraint lets it follow from outside the hierarchy.
    const struct {
        const char* destination;
        const char* mode;
        glm::vec3 placed;
        bool isChild = false;
        bool isFollowing = false;
    } cases[] = {
        {R"({"Type": "World"})", "Detach", {0, 1, 0}},
        {R"({"Type": "Self"})", "Keep", {1, 1, 0}},
        {Hook, "Detach", {5, 1, 0}},
        {Hook, "Parentize", {5, 1, 0}, true, true},
        {Hook, "Constraint", {5, 1, 0}, false, true},
        {R"({"Type": "Direct"})", "Parentize", {0, 1, 0}},
        {R"({"Type": "Processor", "PrimaryIndex": 7})", "Parentize", {0, 1, 0}},
        {R"({"Type": "Character", "PrimaryIndex": 7})", "Constraint", {0, 1, 0}},
    };
    CommandRig rig;
    for (const bool isSkipping : {false, true}) {
        for (const auto& [destination, mode, placed, isChild, isFollowing] : cases) {
            SCOPED_TRACE(fmt::format("{} {} {}", destination, mode, isSkipping));
            const auto crate = rig.Prop();
            const auto hook = rig.Prop();
            crate->Place()->SetPosition({1, 0, 0});
            hook->Place()->SetPosition({5, 0, 0});
            const auto fields = fmt::format(R"("m_serializeVersion": 1, "DestinationEntity": {}, "AttachMode": "{}",
                "DestinationCoodinate": {{"Coordinate": [0, 1, 0]}}, "IsDither": true, "IsSmoothMove": true)",
                                            destination, mode);
            const auto processor = rig.Load({On("CommandEntityTransform", {0}, fields)}, {crate, hook});
            VelinManager::Sequence()->SetPlayerForwardMode(isSkipping ? PlayerForwardType::FastForward
                                                                      : PlayerForwardType::Normal);
            EXPECT_TRUE(processor->PlayAsync().IsDone());
            // A smooth move doesn't hold up the play: the crate is still at its start when the
            // play is done. In fast forward it has already arrived.
            EXPECT_TRUE(IsNear(crate->Place()->Position(), isSkipping ? placed : glm::vec3(1, 0, 0)));
            rig.Wait(1.25);
            EXPECT_TRUE(IsNear(crate->Place()->Position(), placed));
            EXPECT_EQ(crate->Place()->IsBelow(*hook->Place()), isChild);
            // Tells a lasting attachment from a single placement: an attached crate goes 3 along z
            // with the hook.
            hook->Place()->Translate({0, 0, 3});
            rig.Frames(2);
            EXPECT_TRUE(IsNear(crate->Place()->Position(), placed + glm::vec3(0, 0, isFollowing ? 3 : 0)));
        }
    }
}

TEST(PlacementCommands, ASkippedSlowMoveArrivesBeforeTheNextOrder) {
    CommandRig rig;
    const auto crate = rig.Prop();
    const auto playing = rig.Play(
        {On("CommandEntityTransform", {0}, R"("DestinationEntity": {"Type": "World"}, "IsSmoothMove": true,
                      "DestinationCoodinate": {"Coordinate": [5, 0, 0]})"),
         Command("CommandWaitTime", R"("WaitTime": 0.5)"), On("CommandEntityMove", {0}, R"("Direction": [1, 0, 0])")},
        {crate});
    rig.Wait(0.25);
    VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::FastForward);
    rig.Finish(playing);
    // Gives any leftover of the smooth move time to pull the crate back to x = 5. The result is 5
    // + 1 = 6 only if that move has arrived before the relative one starts.
    rig.Wait(2);
    EXPECT_TRUE(IsNear(crate->Place()->Position(), {6, 0, 0}));
}

TEST(PlacementCommands, GoOnWithoutTheirDestination) {
    CommandRig rig;
    const auto crate = rig.Prop();
    const std::string nobody = R"({"Type": "Character", "PrimaryIndex": 12})";
    const std::string raised = R"("DestinationCoodinate": {"Coordinate": [0, 1, 0]}, "DestinationEntity": )" + nobody;
    rig.Finish(rig.Play({On("CommandEntityRotate", {0}, R"("DestinationEntity": )" + nobody),
                         Command("CommandSoundEffectPlay", R"("PlayMode": "Entity", "TargetEntity": )" + nobody),
                         Command("CommandGameObjectTransform", R"("TargetIndexes": [0], )" + raised)},
                        {crate}));
    // Shows that the list got past the first two commands: the third still places the crate,
    // counting its coordinate from the world origin.
    EXPECT_TRUE(IsNear(crate->Place()->Position(), {0, 1, 0}));
}

TEST(PlacementCommands, OldDataNamesItsAttachModeByAFlag) {
    using enum ObjectAttachModeType;
    // At version 0 an Unknown mode is replaced according to the flag, but a stored mode wins over
    // it. At version 1 the flag is ignored, so Unknown stays.
    for (const auto& [version, stored, isAttach, expected] : {std::tuple{0, Unknown, true, Parentize},
                                                              {0, Unknown, false, Detach},
                                                              {0, Constraint, true, Constraint},
                                                              {1, Unknown, true, Unknown}}) {
        CommandEntityTransform command;
        command.SetSerializeVersion(version);
        command.AttachMode = stored;
        command.IsAttach = isAttach;
        command.CheckParameters();
        EXPECT_EQ(command.AttachMode, expected);
    }
}

TEST(PlacementCommands, SpawnScaleAndReset) {
    CommandRig rig;
    const auto crate = rig.Make(R"("$components": [{"$type": "EntityProp"}])");
    const auto entity = crate->Get<BaseEntity>();
    rig.Finish(rig.Play({On("CommandEntitySpawn", {0})}, {crate}));
    // The play ends before the fade does, so alpha is only about half by now.
    rig.Wait(0.25);
    EXPECT_NEAR(entity->LocalAlpha(), 0.5f, 0.1f);
    rig.Finish(rig.Play({On("CommandEntitySpawn", {0}, R"("TargetFlagSpawn": false, "IsDither": false)")}, {crate}));
    EXPECT_FALSE(entity->IsSpawned() || entity->IsRendererVisible());

    rig.Finish(rig.Play(
        {On("CommandEntitySpawn", {0}, R"("IsDither": false)"), On("CommandEntityScale", {0}, R"("Scale": [1, 2, 3])")},
        {crate}));
    EXPECT_EQ(entity->LocalAlpha(), 1);
    EXPECT_EQ(crate->Place()->LocalScale(), glm::vec3(1, 2, 3));
    crate->Place()->SetPosition({4, 0, 0});
    rig.Finish(rig.Play({On("CommandEntityReset", {0})}, {crate}));
    EXPECT_FALSE(entity->IsSpawned());
    EXPECT_TRUE(IsNear(crate->Place()->Position(), {0, 0, 0}));

    // Loading alone, without playing, must already request the target. A target without a type
    // counts as a global prop.
    const auto preloads =
        rig.Load({Command("CommandEntitySpawn", R"("TargetEntities": [{"PrimaryIndex": 4}])")})->ReaderPreloads();
    EXPECT_EQ(preloads->GetPreloadContainer(PreloadDefine::IntType::GlobalProp)->ReferenceType(4),
              ReferenceFlag::Referenced | ReferenceFlag::LoadRequested);
}

}  // namespace
}  // namespace Fennic::Velin
