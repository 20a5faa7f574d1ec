#include "engine/characters/CharacterRig.h"
#include "engine/commands/character/LookCommands.h"
#include "engine/commands/character/MotionCommands.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/core/sequences/SequenceReader.h"
#include "host/base/Math.h"

namespace Fennic::Velin {
namespace {

ParamEntityTarget TargetOf(const Host::Ref<Host::Transform>& place) {
    return {EntityTargetType::Direct, 0, -1, place};
}

TEST(CharacterCommands, PreloadTheirCharactersAndClipsAndPassOverWhatIsNotThere) {
    CharacterRig rig({.catalogue = R"(, {"address": "Velin/Sequences/5", "file": "5.json", "type": "DataSequence"})",
                      .files = {{"5.json", R"({"m_commandList": [
        {"$type": "CommandCharacterMotion", "MotionName": "Wave", "IsInstantAnimation": true, "TargetEntities": [
            {"Type": "Character", "PrimaryIndex": 99}, {"Type": "Player"}, {"Type": "Character", "PrimaryIndex": 3}]},
        {"$type": "CommandCharacterExpression", "MotionName": "DefaultSmile",
         "TargetEntities": [{"Type": "Character", "PrimaryIndex": 3}]},
        {"$type": "CommandCharacterLookAt", "TargetEntities": []}]})"}}});
    const auto preloads = rig.Finish(VelinManager::Sequence()->RequestAdditionalSequenceAsync(5))->PreloadSet();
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
    EXPECT_TRUE(command->PlayAsync(*std::make_shared<SequenceProcessor>(), {}).IsDone());
    command.reset();
    rig.Run(0.4);
    EXPECT_EQ(figure.Motion(), 1);
    rig.Run(0.3);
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
    command.OnAfterPreload(*processors[0]);
    for (const auto& processor : processors) {
        processor->SetGameObjectReference({figures[1].entity->Self()});
    }
    EXPECT_EQ(command.GetTargetedEntities(*processors[0]).at(0), figures[0].entity);
    EXPECT_EQ(command.GetTargetedEntities(*processors[1]).at(0), figures[1].entity);
    figures[0].entity->Dispose();
    rig.Step();
    EXPECT_EQ(command.GetTargetedEntities(*processors[0]).at(0), figures[1].entity);
}

TEST(CharacterCommands, ATurnTakesTheMotionThatSuitsItsAngleOrIsMadeUnseen) {
    CharacterRig rig;
    const Host::Ref<Host::Transform> goal = Host::SceneObject::Create("Goal")->Place();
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
        goal->SetPosition(Host::EulerRotation({-30, each.degrees, 0}) * Host::Axis::Forward);
        CommandLookToTargetCharacter command;
        command.TargetEntities = {TargetOf(figure.entity->Place())};
        command.AnyTarget = true;
        command.DestinationEntity = TargetOf(goal);
        EXPECT_TRUE(command.PlayAsync(*std::make_shared<SequenceProcessor>(), {}).IsDone());
        const auto turned = [&] { return Host::AngleDifference(0, figure.entity->Place()->EulerAngles().y); };
        rig.Run(0.375);
        EXPECT_EQ(figure.Motion(), each.motion);
        EXPECT_EQ(figure.entity->LocalAlpha() < 1, each.isUnseen);
        EXPECT_NEAR(turned(), each.isUnseen ? 0 : each.turned * 0.375f, 0.1f);
        rig.Run(0.75);
        EXPECT_NEAR(turned(), each.turned, 0.1f);
        figure.entity->Dispose();
    }
}

}  // namespace
}  // namespace Fennic::Velin
