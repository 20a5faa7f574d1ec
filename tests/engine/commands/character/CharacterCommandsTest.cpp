/*
 * Plays character commands against spawned figures and checks motion numbers, layer weights,
 * positions and angles after set stretches of time. Commands are either read from a JSON sequence,
 * which also shows what they preload, or built in code and played directly. Many of them return
 * before their effect is over, so the tests look at two things separately: when the task is done,
 * and when the figure arrives. The expected times follow from a walk of one unit per second, a
 * turn of 90 degrees per second for RotateToTarget, and a dither that hides a change for roughly
 * half a second.
 */
#include "engine/characters/CharacterRig.h"
#include "engine/commands/CommandRig.h"
#include "engine/commands/PlayCommand.h"
#include "engine/commands/character/AppearanceCommands.h"
#include "engine/commands/character/ApproachCommands.h"
#include "engine/commands/character/LookCommands.h"
#include "engine/commands/character/MotionCommands.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/core/sequences/SequenceReader.h"
#include "host/base/Math.h"

namespace Fennic::Velin {
namespace {

// Character 99 is in no catalogue here and character 3 uses motion set 1. A missing character must
// neither stop the preload nor the sequence, nor leave a line in the log.
TEST(CharacterCommands, PreloadTheirCharactersAndClipsAndPassOverWhatIsNotThere) {
    CharacterRig rig({.catalogue = R"(, {"address": "Velin/Sequences/5", "file": "5.json", "type": "DataSequence"})",
                      .files = {{"5.json", R"({"m_commandList": [
        {"$type": "CommandCharacterMotion", "MotionName": "Wave", "IsInstantAnimation": true, "TargetEntities": [
            {"Type": "Character", "PrimaryIndex": 99}, {"Type": "Player"}, {"Type": "Character", "PrimaryIndex": 3}]},
        {"$type": "CommandCharacterExpression", "MotionName": "DefaultSmile",
         "TargetEntities": [{"Type": "Character", "PrimaryIndex": 3}]},
        {"$type": "CommandCharacterLookAt", "TargetEntities": []}]})"}}});
    const auto preloads = rig.Finish(VelinManager::Sequence()->RequestAdditionalSequenceAsync(5))->PreloadSet();
    // Character 99 keeps its own number as the key, the player adds no key, and character 3
    // becomes 1. The default expression is keyed with -1 instead of a character, and the look
    // command without targets adds nothing.
    EXPECT_EQ(preloads->GetPreloadAnimationKey(),
              (std::vector<AnimationKey>{{99, MotionType::Motion, "Wave"},
                                         {1, MotionType::Motion, "Wave"},
                                         {-1, MotionType::Facial, "DefaultSmile"}}));
    rig.Finish(rig.RequestAsync(preloads));
    ASSERT_TRUE(rig.Characters().GetCharacter(3));
    const Figure figure = rig.Load(3);
    rig.Finish(VelinManager::Sequence()->PlaySequenceAsync(5));
    rig.Run(0.5);
    EXPECT_EQ(figure.Motion(), 4);
    EXPECT_EQ(figure.Shape("Smile"), 80);
    EXPECT_EQ(rig.log, std::vector<std::string>());
}

TEST(CharacterCommands, ADitheredMotionWaitsForTheFadeAndOutlivesItsCommand) {
    CharacterRig rig;
    const Figure figure = rig.Spawn();
    auto command = std::make_unique<CommandCharacterMotion>();
    command->TargetEntities = {TargetOf(figure.entity->Place())};
    command->MotionName = "Bow";
    command->IsDither = command->IsInstantAnimation = true;
    // The task is done at once although the motion has not changed yet. Command and processor are
    // both gone before the dither ends, so the pending change may not refer to either of them.
    EXPECT_TRUE(command->PlayAsync(*std::make_shared<SequenceProcessor>(), {}).IsDone());
    command.reset();
    // The swap falls between 0.4 and 0.7 seconds: motion 1 is still running at the first check,
    // and Bow, which is 3, at the second.
    rig.Run(0.4);
    EXPECT_EQ(figure.Motion(), 1);
    rig.Run(0.3);
    EXPECT_EQ(figure.Motion(), 3);
}

TEST(CharacterCommands, APlainMotionReplacesADitheredOneThatStillWaits) {
    CharacterRig rig;
    const Figure figure = rig.Spawn();
    // Run is motion 2 and waits for its dither, then Bow takes effect without one. If the waiting
    // Run were not dropped, it would overwrite Bow within the second that follows.
    for (const auto& [name, isDither] : {std::pair("Run", true), {"Bow", false}}) {
        rig.Finish(Play<CommandCharacterMotion>([&](auto& it) {
            it.TargetEntities = {TargetOf(figure.entity->Place())};
            it.MotionName = name;
            it.IsDither = isDither;
        }));
    }
    rig.Run(1.0);
    EXPECT_EQ(figure.Motion(), 3);
}

TEST(CharacterCommands, ATargetIsRememberedOnlyForTheProcessorThatResolvedIt) {
    CharacterRig rig;
    const Figure figures[] = {rig.Spawn(), rig.Spawn()};
    const std::shared_ptr<SequenceProcessor> processors[] = {std::make_shared<SequenceProcessor>(),
                                                             std::make_shared<SequenceProcessor>()};
    CommandCharacterMotion command;
    command.TargetEntities = {{EntityTargetType::Processor, 0}};
    processors[0]->SetGameObjectReference({figures[0].entity->Self()});
    // This resolves entry 0 to the first figure and remembers it for processors[0]. The loop below
    // then points both processors at the second figure, so the two answers differ only by what was
    // remembered.
    command.OnAfterPreload(*processors[0]);
    for (const auto& processor : processors) {
        processor->SetGameObjectReference({figures[1].entity->Self()});
    }
    EXPECT_EQ(command.GetTargetedEntities(*processors[0]).at(0), figures[0].entity);
    EXPECT_EQ(command.GetTargetedEntities(*processors[1]).at(0), figures[1].entity);
    // A remembered entity counts just as long as it lives. Once it is disposed and a step has
    // passed, the same processor is asked again and gives the second figure.
    figures[0].entity->Dispose();
    rig.Step();
    EXPECT_EQ(command.GetTargetedEntities(*processors[0]).at(0), figures[1].entity);
}

TEST(CharacterCommands, ATurnTakesTheMotionThatSuitsItsAngleOrIsMadeUnseen) {
    CharacterRig rig;
    const Host::Ref<Host::Transform> goal = Host::SceneObject::Create("Goal")->Place();
    // Character 1 stays put at 14 degrees, takes the small turns 11 and 12 from 16 to 89, the
    // large ones 13 and 14 from 91 to 159, and is turned unseen at 161. Character 2 lacks the
    // large turns and takes the small one even for 120 degrees. Character 3 has none, so even 10
    // degrees are made unseen.
    const struct {
        int id;  // 1 has all turns, 2 those of 45 degrees, 3 none
        float degrees;
        float motion;
        bool isUnseen;
        float turned;
    } cases[] = {{1, 14, 1, false, 0},     {1, -16, 11, false, -16}, {1, 89, 12, false, 89},   {1, -91, 13, false, -91},
                 {1, 159, 14, false, 159}, {1, 161, 1, true, 161},   {2, 120, 12, false, 120}, {3, 10, 1, true, 10}};
    for (const auto& each : cases) {
        SCOPED_TRACE(fmt::format("id {}, {} degrees", each.id, each.degrees));
        const Figure figure = rig.Spawn([&](CharaAnimController& anim) { anim.CharaId = each.id; });
        // The goal is also tilted by 30 degrees out of the horizontal, while the motion has to be
        // chosen by the angle around the vertical axis alone.
        goal->SetPosition(Host::EulerRotation({-30, each.degrees, 0}) * Host::Axis::Forward);
        CommandLookToTargetCharacter command;
        command.TargetEntities = {TargetOf(figure.entity->Place())};
        command.AnyTarget = true;
        command.DestinationEntity = TargetOf(goal);
        EXPECT_TRUE(command.PlayAsync(*std::make_shared<SequenceProcessor>(), {}).IsDone());
        // Euler angles run from 0 to 360, so the difference from 0 is taken to get a signed value:
        // 344 becomes -16.
        const auto turned = [&] { return Host::AngleDifference(0, figure.entity->Place()->EulerAngles().y); };
        rig.Run(0.375);
        EXPECT_EQ(figure.Motion(), each.motion);
        EXPECT_EQ(figure.entity->LocalAlpha() < 1, each.isUnseen);
        // A visible turn goes evenly through one second, so 89 degrees have reached about 33.4
        // after 0.375 seconds. An unseen one has not begun by then, since the figure is still
        // fading, and has the full angle at the second check.
        EXPECT_NEAR(turned(), each.isUnseen ? 0 : each.turned * 0.375f, 0.1f);
        rig.Run(0.75);
        EXPECT_NEAR(turned(), each.turned, 0.1f);
        figure.entity->Dispose();
    }
}

TEST(CharacterCommands, APropPlaysItsMotionFromThePreloadedSetAndACharacterIsPassedOver) {
    CharacterRig rig({.catalogue = R"(, {"address": "Velin/Sequences/5", "file": "5.json", "type": "DataSequence"})",
                      .files = {{"5.json", R"({"m_commandList": [
        {"$type": "CommandPropMotion", "MotionName": "Wave", "TargetMotionSet": {"PrimaryIndex": 3}, "TargetEntities": []},
        {"$type": "CommandAvatarMotion", "MotionName": "Nod", "TargetEntities": [{"Type": "Character", "PrimaryIndex": 2}]}]})"}}});
    const auto preloads = rig.Finish(VelinManager::Sequence()->RequestAdditionalSequenceAsync(5))->PreloadSet();
    // A prop motion is preloaded for the set named by TargetMotionSet, even without any targets:
    // character 3 leads to set 1. An avatar motion finds its set through its target, here
    // character 2, which leads to set 1 as well.
    EXPECT_EQ(preloads->GetPreloadAnimationKey(),
              (std::vector<AnimationKey>{{1, MotionType::Motion, "Wave"}, {1, MotionType::Motion, "Nod"}}));

    const Figure prop = rig.Spawn({}, "Prop1");
    const Figure person = rig.Spawn();
    // Each row gives the motion expected after 0.3 and after 0.7 seconds. Bow shows at once; the
    // dithered Run leaves Bow in place at the first check and has replaced it at the second. The
    // person is listed before the prop, so passing over him must not end the loop.
    for (const auto& [name, isDither, early, late] : {std::tuple("Bow", false, 3, 3), {"Run", true, 3, 2}}) {
        rig.Finish(Play<CommandPropMotion>([&](auto& it) {
            it.TargetEntities = {TargetOf(person.entity->Place()), TargetOf(prop.entity->Place())};
            it.MotionName = name;
            it.IsInstantAnimation = true;
            it.IsDither = isDither;
        }));
        rig.Run(0.3);
        EXPECT_EQ(prop.Motion(), early);
        rig.Run(0.4);
        EXPECT_EQ(prop.Motion(), late);
    }
    EXPECT_EQ(person.Motion(), 1);
}

TEST(CharacterCommands, SwayChangesAtOnceAndTheAdditionalLayerBehindTheDither) {
    CharacterRig rig;
    const Figure person = rig.Spawn();
    const Figure prop = rig.Spawn({}, "Prop1");
    rig.Finish(Play<CommandCharacterSwayMotion>([&](auto& it) {
        it.TargetEntities = {TargetOf(person.entity->Place()), TargetOf(prop.entity->Place())};
        it.IsSwayInstantTransition = it.IsIdleInstantTransition = true;
        it.SwayTransitionWeight = 0.25f;
        it.IdleTransitionWeight = 0.75f;
    }));
    rig.Finish(Play<CommandCharacterAdditionalMotion>([&](auto& it) {
        it.TargetEntities = {TargetOf(person.entity->Place())};
        it.IsUseMorph = it.IsAdditionalInstantTransition = true;
    }));
    rig.Run(0.3);
    // The layers are sway, idle and additional, in this order. Sway and idle have their new
    // weights already, while the additional layer is still at 0 in spite of its instant
    // transition, because it waits for the dither.
    EXPECT_LT(glm::distance(person.Layers(), {0.25f, 0.75f, 0}), 0.001f);
    EXPECT_NEAR(prop.Layers().y, 0.75f, 0.001f);
    rig.Run(0.4);
    EXPECT_GE(person.Layers().z, 1);
}

TEST(CharacterCommands, AMoveWaitsForItsLastTargetAndMovesOnlyCharacters) {
    CharacterRig rig;
    const auto far = rig.Spawn().entity->Place();
    const auto near = rig.Spawn().entity->Place();
    const auto prop = rig.Spawn({}, "Prop1").entity->Place();
    // Without a destination the walk leads to the origin, at one unit per second. The wait lasts
    // as long as the last target's distance demands: 1 for near, 3 for far, and 2 for the prop,
    // although the prop itself stays where it is.
    const struct {
        Host::Ref<Host::Transform> first, last;
        double seconds;
    } cases[] = {{far, near, 1}, {near, far, 3}, {far, prop, 2}};
    for (const auto& [first, last, seconds] : cases) {
        far->SetPosition({3, 0, 0});
        near->SetPosition({0, 0, 1});
        prop->SetPosition({0, 2, 0});
        const auto moving =
            Play<CommandMoveToTarget>([&](auto& it) { it.TargetEntities = {TargetOf(first), TargetOf(last)}; });
        rig.Run(seconds - 0.05);
        EXPECT_FALSE(moving.IsDone()) << seconds;
        rig.Run(0.1);
        EXPECT_TRUE(moving.IsDone()) << seconds;
        // When near is last, the task ends after one second with far still on its way. These two
        // seconds let it arrive, since its three units take three seconds in all.
        rig.Run(2);
        EXPECT_EQ(far->Position(), glm::vec3(0));
        EXPECT_EQ(prop->Position().y, 2);
    }
}

TEST(CharacterCommands, ADestinationThatIsNotLoadedStopsNobody) {
    CommandRig rig;
    const auto prop = rig.Prop()->Place();
    const ParamEntityTarget absent{EntityTargetType::Character, 9};
    rig.Finish(Play<CommandMoveToTarget>([&](auto& it) {
        it.TargetEntities = {TargetOf(prop)};
        it.DestinationEntities = {absent};
        it.SetIsSetDirectly(false);
    }));
    // From here the player lies in the direction of negative z. The look command cannot find its
    // destination and falls back to him, so the prop has to turn round.
    prop->SetPosition({0, 0, 5});
    rig.Finish(Play<CommandLookToTargetCharacter>([&](auto& it) {
        it.TargetEntities = {TargetOf(prop)};
        it.AnyTarget = true;
        it.DestinationEntity = absent;
    }));
    rig.Wait(1);
    EXPECT_LT(prop->Forward().z, -0.99f) << "it faces the player";
}

TEST(CharacterCommands, ATurnToThePlayerCountsFromWhereHeIsAboutToBe) {
    CommandRig rig;
    const auto prop = rig.Prop();
    // The dithered transform has not moved the player yet when the turn is played right after it.
    // The turn must use his coming place at x = 5, or the prop would not end up facing along x.
    rig.Finish(rig.Play({Command("CommandEntityTransform", R"("m_serializeVersion": 1, "IsDither": true,
                             "TargetEntities": [{"Type": "Player"}], "DestinationEntity": {"Type": "World"},
                             "DestinationCoodinate": {"Coordinate": [5, 0, 0]})"),
                         On("CommandLookToTargetCharacter", {0})},
                        {prop}));
    rig.Wait(1);
    EXPECT_GT(prop->Place()->Forward().x, 0.99f);
}

TEST(CharacterCommands, AGazeWithoutAGoalStopsNobody) {
    CharacterRig rig;
    const auto person = rig.Spawn().entity->Place();
    // An empty goal and a character that is not loaded are both accepted: the command has to
    // finish without an error.
    for (const ParamEntityTarget& goal : {ParamEntityTarget(), {EntityTargetType::Character, 12}}) {
        EXPECT_NO_THROW(rig.Finish(Play<CommandCharacterLookAt>([&](auto& it) {
            it.TargetEntities = {TargetOf(person)};
            it.TargetLookAt = goal;
        })));
    }
}

TEST(CharacterCommands, ASkipEndsTheWaitForATurnWhichStillArrives) {
    CharacterRig rig;
    const auto person = rig.Spawn().entity->Place();
    const auto prop = rig.Spawn({}, "Prop1").entity->Place();
    const auto turning = Play<CommandRotateToTarget>([&](auto& it) {
        it.TargetEntities = {TargetOf(prop), TargetOf(person)};
        // The height of 5 has no part in the angle.
        it.TargePosition = {1, 5, -1};  // 135 degrees take 1.5 seconds
    });
    rig.Run(0.75);
    EXPECT_FALSE(turning.IsDone());
    // Halfway through its 1.5 seconds the person has turned 67.5 of 135 degrees, while the prop
    // has its full angle already.
    EXPECT_NEAR(person->EulerAngles().y, 67.5f, 0.1f);
    EXPECT_NEAR(prop->EulerAngles().y, 135, 0.1f);
    // The skip releases the waiting task within two steps but does not cut the turn short: the
    // person goes on at the same speed and needs the remaining 0.75 seconds.
    VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::HardSkip);
    rig.Step(2);
    EXPECT_TRUE(turning.IsDone());
    rig.Run(0.8);
    EXPECT_NEAR(person->EulerAngles().y, 135, 0.1f);
}

TEST(CharacterCommands, AWalkOrTurnReplacesTheOneThatIsNotOverYet) {
    CharacterRig rig;
    const auto person = rig.Spawn().entity->Place();
    const auto prop = rig.Spawn({}, "Prop1").entity->Place();
    // With a hard skip Finish returns while the figures are still moving. Without it, the first
    // walk would be over before the second begins, and nothing would be left to replace.
    VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::HardSkip);
    for (const glm::vec3 goal : {glm::vec3(3, 0, -3), glm::vec3(-1, 0, 1)}) {
        const auto headFor = [&](BaseCommandToTarget& it) {
            it.TargetEntities = {TargetOf(prop), TargetOf(person)};
            it.TargePosition = goal;
        };
        rig.Finish(Play<CommandRotateToTarget>(headFor));
        rig.Finish(Play<CommandMoveToTarget>(headFor));
    }
    rig.Run(6);
    // The second goal lies at 315 degrees, the first at 135. A first walk or turn that went on
    // beside the second would pull the person away from this place or angle.
    EXPECT_EQ(person->Position(), glm::vec3(-1, 0, 1));
    EXPECT_NEAR(person->EulerAngles().y, 315, 1);
    EXPECT_NEAR(prop->EulerAngles().y, 315, 0.1f);
}

TEST(CharacterCommands, AWalkOrTurnEndsWithAPlacementOrAReset) {
    CharacterRig rig;
    // Each row breaks into a walk and a turn that have run for half a second. x is where the
    // person must stand afterwards, facing forward.
    const struct {
        const char* name;
        void (*happens)(BaseEntity& person);
        float x;
    } cases[] = {
        {"a placement", [](BaseEntity& person) { person.MoveToPositionRotation({2, 0, 0}, Host::NoRotation); }, 2},
        {"an unseen placement",
         [](BaseEntity& person) {
             ParamCoodinate goal({2, 0, 0}, Host::NoRotation);
             person.MoveToAsync({EntityTargetType::World}, goal, {}, ObjectAttachModeType::Detach, true).Forget();
         },
         2},
        {"a reset", [](BaseEntity& person) { person.ResetToInitial(); }, 0},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        const auto person = rig.Spawn().entity;
        const auto headFor = [&](BaseCommandToTarget& it) {
            it.TargetEntities = {TargetOf(person->Place())};
            it.TargePosition = {-3, 0, -3};
            // Without the wait the tasks end early and the movement goes on by itself, so it has
            // to be stopped through the entity and not through a task.
            it.SetIsWaitUntilComplete(false);
        };
        Play<CommandRotateToTarget>(headFor).Forget();
        Play<CommandMoveToTarget>(headFor).Forget();
        rig.Run(0.5);
        each.happens(*person);
        // The walk is about 4.24 units long, so six seconds are enough for one that had survived
        // to reach its goal and show up in the position.
        rig.Run(6);
        EXPECT_EQ(person->Place()->Position(), glm::vec3(each.x, 0, 0));
        EXPECT_EQ(person->Place()->Forward(), Host::Axis::Forward);
    }
}

// A follower that does no following and just records the target and the flag it was last given, so
// that a test can see whether a command reached it.
class Companion final : public FollowUpCharacter {
    HOST_TYPE(Companion, FollowUpCharacter)

public:
    void OnWakeEntityChara() override {}
    void SetFollowTarget(const Host::Ref<Host::Transform>& target) override { followed = target; }
    void SetIsAdjustTarget(bool isAdjustTarget) override { adjusts = isAdjustTarget; }

    Host::Ref<Host::Transform> followed;
    bool adjusts = false;
};

TEST(CharacterCommands, FollowingEndsAtACharacterThatCannotFollow) {
    CharacterRig rig({.objects = R"(, {"$id": "dog", "$components": [
                          {"$type": "EntityCharacter", "m_followUpCharacter": "#dog"}, {"$type": "Companion"}]})",
                      .types = {[](Host::TypeRegistry& types) { types.Add<Companion>(); }}});
    const auto dog = Host::SceneObject::FindFirst<Companion>(Host::Inactive::Include);
    const auto prop = rig.Spawn({}, "Prop1").entity->Place();
    // The dog comes second in the target list. A person who has no follower ends the loop before
    // it, whereas a prop is passed over and the dog is reached. The dog keeps what it was given,
    // so the row that expects nothing has to come first.
    for (const auto& [before, follows] : {std::pair(rig.Spawn().entity->Place(), false), {prop, true}}) {
        rig.Finish(Play<CommandCharacterFollowUp>([&](auto& it) {
            it.TargetEntities = {TargetOf(before), TargetOf(dog->Place())};
            it.TargetFollowUp = TargetOf(prop);
            it.IsAdjastTarget = true;
        }));
        EXPECT_EQ(dog->followed == prop && dog->adjusts, follows);
    }
}

TEST(CharacterCommands, ABorrowedNameAndVoiceOutlastTheirSequenceUntilTheyAreCleared) {
    CharacterRig rig;
    const Figure speaker = rig.Load(1);
    const Figure radio = rig.Spawn({}, "Prop1");
    // The first pass lends speaker 1 the name of character 2 and the voice of the radio, the
    // second takes both back. The sources are still filled in when clearing, and must then be
    // ignored.
    for (const bool isClear : {false, true}) {
        rig.Finish(Play<CommandCharacterChangeName>([&](auto& it) {
            it.TargetEntityPrimaryIndex = 1;
            it.SourceEntityPrimaryIndex = 2;
            it.IsClear = isClear;
        }));
        CommandCharacterChangeVoicePivot command;
        command.TargetEntityPrimaryIndex = 1;
        command.SourceEntity = {EntityTargetType::Processor, 0};
        command.IsClear = isClear;
        auto processor = std::make_shared<SequenceProcessor>();
        processor->SetGameObjectReference({radio.entity->Self()});
        rig.Finish(command.PlayAsync(*processor, {}));
        // The radio was named as entry 0 of this processor. Dropping the processor before the
        // check shows that the voice was tied to the entity itself.
        processor.reset();

        Host::Ref<BaseEntity> source;
        Host::Ref<Host::Transform> pivot;
        EXPECT_TRUE(rig.Characters().TryGetVoiceSource(1, source, pivot));
        EXPECT_EQ(source, isClear ? speaker.entity : radio.entity);
        EXPECT_EQ(rig.Characters().GetCharacterName(1), isClear ? "One" : "Two");
    }
}

}  // namespace
}  // namespace Fennic::Velin
