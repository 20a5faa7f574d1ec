/*
 * Checks the registry of characters: who is loaded, asleep or replaced after preloads and new
 * games, which name, colour and voice source a character answers with, and what the end of a story
 * node or a fade over all characters leaves behind. The characters come from the rows in
 * CharacterRig: 2 is permanent, 4 has no figure and speaks through 2, and 99 does not exist.
 * Overrides are kept in States() of the controller until they are unset or the node ends.
 */
#include "engine/characters/CharacterRig.h"
#include "engine/core/hub/ParamStartGame.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/state/StorylineController.h"

namespace Fennic::Velin {
namespace {

using Target = EntityTargetType;

TEST(CharacterController, PreloadsKeepTheListedAndThePermanent) {
    CharacterRig rig;
    const auto loadedAfter = [&](const std::vector<int>& indices) {
        const auto set = std::make_shared<PreloadSet>();
        for (const int index : indices) {
            set->AddPreload(PreloadDefine::IntType::Character, {index});
        }
        rig.Finish(rig.RequestAsync(set));
        std::string text;
        for (const auto& [index, character] : rig.Characters().LoadedEntities()) {
            text += fmt::format("{}{} ", index, character->IsSleep() ? " asleep" : "");
        }
        return text;
    };
    EXPECT_TRUE(rig.Characters().GetCharacter(2));
    // 4 has no figure and 99 no row, so neither is loaded. 2 is permanent and sleeps instead of
    // being released when the list lacks it.
    EXPECT_EQ(loadedAfter({1, 4, 99}), "2 asleep 1 ");
    EXPECT_EQ(VelinManager::Objects()->GetEntity(EntityType::Character, 1), rig.Characters().GetCharacter(1));
    EXPECT_EQ(loadedAfter({2, 3}), "2 3 ");
}

TEST(CharacterController, ANewGameGetsNewCharactersButThePermanentOnes) {
    CharacterRig rig;
    CharacterController& characters = rig.Characters();
    const auto passer = rig.Finish(characters.GetOrLoadCharacterAsync(1));
    const auto permanent = characters.GetCharacter(2);
    EXPECT_EQ(rig.Finish(characters.GetOrLoadCharacterAsync(1)), passer);

    VelinManager::Events()->EndGameLifetime();
    rig.Run(0.1);
    // The end of the game by itself destroys nobody; the next preload does, and it replaces
    // character 1 although 1 is on its list.
    EXPECT_TRUE(passer);
    rig.Finish(characters.PreloadCharactersAsync({1, 2}));
    rig.Run(0.1);
    const auto successor = characters.GetCharacter(1);
    EXPECT_FALSE(passer);
    EXPECT_TRUE(successor);
    EXPECT_EQ(characters.GetCharacter(2), permanent);
    EXPECT_EQ(rig.Finish(characters.GetOrLoadCharacterAsync(1)), successor);
}

TEST(CharacterController, WhomASceneHasSwitchedOffComesBackInTheNextOneAndNotBefore) {
    CharacterRig rig;
    const auto person = rig.Load(1).entity;
    person->Self()->SetActive(false);
    // Reset does not switch the object on again; the next Spawn does.
    rig.Characters().Reset();
    rig.Step();
    EXPECT_FALSE(person->IsActiveAndEnabled());
    person->Spawn();
    rig.Step();
    EXPECT_TRUE(person->IsActiveAndEnabled());
}

TEST(CharacterController, NamesCanBeBorrowedButColoursNot) {
    CharacterRig rig;
    CharacterController& characters = rig.Characters();
    // A lender of -1 means that nothing is borrowed. A lender without a row gives no name, an
    // index without a row may still borrow one, and a negative index has none even then.
    const struct {
        int index;
        int borrowed;
        std::optional<std::string> name;
    } cases[] = {{1, 2, "Two"}, {1, -1, "One"}, {1, 99, {}}, {99, 2, "Two"}, {98, -1, {}}, {-1, 2, {}}};
    for (const auto& each : cases) {
        characters.States().SetOverrideName(each.index, each.borrowed);
        EXPECT_EQ(characters.GetCharacterName(each.index), each.name) << each.index << " as " << each.borrowed;
        // The colour follows the character's own row, whatever name is borrowed: 1 is red, with
        // green at 0, and the others get a green of 1.
        EXPECT_EQ(characters.IsShouldColoredName(each.index), each.index == 1);
        EXPECT_EQ(characters.GetColorName(each.index).g, each.index == 1 ? 0 : 1);
    }
    VelinManager::States()->Config()->LanguageText = Language::Japanese;
    EXPECT_EQ(characters.GetCharacterName(2), "二");
}

TEST(CharacterController, FindsWhereAVoicePlays) {
    CharacterRig rig;
    CharacterController& characters = rig.Characters();
    const Figure one = rig.Load(1);
    const Figure two = rig.Load(2);
    const Figure other = rig.Spawn();
    rig.Load(3).entity->Despawn();
    const Host::Ref<Host::Transform> radio = Host::SceneObject::Create("Radio")->Place();
    // The place is lent to `lentTo`, so a row with 9 there tests the speaker without an override.
    // An empty pivot stands for a search that must fail. In the Direct rows the third number picks
    // a part of the entity: -1 gives the entity with its voice pivot, the head, and 0 gives the
    // neck pivot alone, without an entity. A plain object such as the radio is its own pivot.
    const struct {
        int speaker;
        int lentTo;
        ParamEntityTarget place;
        Host::Ref<BaseEntity> entity;
        Host::Ref<Host::Transform> pivot;
    } cases[] = {
        {1, 9, {}, one.entity, one.anim->HeadTransform},
        {3, 9, {}, {}, {}},  // not spawned
        {-1, 9, {}, {}, {}},
        {4, 4, {Target::Character, 1}, two.entity, two.anim->HeadTransform},  // its row names character 2,
        {4, 2, {Target::Character, 1}, one.entity, one.anim->HeadTransform},  // whose lent place counts
        {1, 1, {Target::Character, 3}, {}, {}},
        {1, 1, {Target::Character, 8}, one.entity, one.anim->HeadTransform},  // not loaded
        {1, 1, {Target::None}, {}, {}},
        {1, 1, {Target::PropGlobal, 5}, {}, {}},
        {1, 1, {Target::Direct, 0, -1, radio}, {}, radio},
        {1, 1, {Target::Direct, 0, -1, other.entity->Place()}, other.entity, other.anim->HeadTransform},
        {1, 1, {Target::Direct, 0, 0, other.entity->Place()}, {}, other.anim->NeckTransform},
        {1, 1, {Target::Processor, 0}, {}, radio},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(fmt::format("{} with {} at {}", each.speaker, each.lentTo, each.place.ToText()));
        auto processor = std::make_shared<SequenceProcessor>();
        processor->SetGameObjectReference({radio->Self()});
        characters.States().SetOverrideVoicePivot(each.lentTo, each.place, processor.get());
        // The Processor row must find the radio even though the processor that knew it is gone by
        // the time of the search.
        processor.reset();  // its sequence is over
        // Filled with wrong values, so that a failed search is seen to empty both.
        Host::Ref<BaseEntity> entity = other.entity;
        Host::Ref<Host::Transform> pivot = radio;
        EXPECT_EQ(characters.TryGetVoiceSource(each.speaker, entity, pivot), static_cast<bool>(each.pivot));
        EXPECT_EQ(entity, each.entity);
        EXPECT_EQ(pivot, each.pivot);
        characters.States().UnsetOverrideVoicePivot(each.lentTo);
    }
}

TEST(CharacterController, TheEndOfANodeTakesBackOverridesGazeAndLayers) {
    // Sequence 100 loads the scene Room, which places character 2 at x = 3, makes the character
    // look at its own transform, and then waits for switch 2. Setting that switch is what ends the
    // node.
    CharacterRig rig({.catalogue = R"(, {"address": "Velin/Sequences/100", "file": "100.json", "type": "DataSequence"},
                                        {"address": "Velin/Scenes/Room", "file": "room.json", "type": "Scene"})",
                      .files = {{"engine/storyline.json",
                                 R"({"Params": [{"SequenceIndex": 100, "StoryProcessMode": "SequenceBased"}]})"},
                                {"room.json", R"({"$objects": [
        {"$components": [{"$type": "SceneDescriptorBackground"}]},
        {"$position": [3, 0, 0], "$components": [{"$type": "LoadCharacterComponent", "m_targetIndex": 2}]}]})"},
                                {"100.json", R"({"SceneNamesToLoad": ["Room"], "m_commandList": [
        {"$type": "CommandCharacterLookAt", "TargetEntities": [{"Type": "Character", "PrimaryIndex": 2}],
         "TargetLookAt": {"Type": "Character", "PrimaryIndex": 2}},
        {"$type": "CommandWaitState", "Target": {"StateType": "Switch", "SourceType": "StateFile", "Index": 2},
         "Source": {"Index": 1}}]})"}}});
    VelinManager::Instance()->StartVelinGame({.Type = ParamStartGame::GameLoadType::LoadSequence, .Index = 100});
    const auto character = rig.Characters().GetCharacter(2);
    const Figure figure{character, character->CharaAnimController()};
    ASSERT_TRUE(rig.WaitFor([&] { return figure.anim->LookAtTarget == character->Place(); }));
    EXPECT_TRUE(character->IsSpawned());
    EXPECT_EQ(character->Place()->Position().x, 3);
    // Each weight is moved away from its value at rest, which is (0.4, 0.4, 0), so that a layer
    // which is not taken back shows below.
    figure.anim->SetSwayMotionWeight(1, true);
    figure.anim->SetIdleMotionWeight(0, true);
    figure.anim->SetAdditinalMotionWeight(1, true);
    rig.Characters().States().SetOverrideName(2, 1);
    rig.Characters().States().SetOverrideVoicePivot(2, {Target::None}, nullptr);

    VelinManager::States()->SetFileSwitch(2, true);
    ASSERT_TRUE(rig.WaitFor([&] { return !character->IsSpawned(); }));  // by the change to the title
    EXPECT_EQ(figure.anim->LookAtTarget, figure.anim->LookAtDefault);
    EXPECT_FALSE(rig.Characters().States().TryGetParam(2));
    EXPECT_EQ(rig.Load(2).Layers(), glm::vec3(0.4f, 0.4f, 0));
}

TEST(CharacterController, HidesAllAndShowsThoseThatAreSpawnedByThen) {
    CharacterRig rig;
    CharaAllDitherController& all = rig.Characters().AllDither();
    EXPECT_TRUE(all.PlayAsync(true).IsDone());  // nobody to wait for
    all.End();

    const auto stays = rig.Load(1).entity;
    const auto leaves = rig.Load(2).entity;
    // Hidden by somebody else: ending a fade that never began must not undo it.
    stays->SetIsShowRequested(false);
    EXPECT_TRUE(all.EndAsync(true).IsDone());  // nobody was hidden
    EXPECT_FALSE(stays->IsShowRequested());

    rig.Finish(all.PlayAsync(true));
    EXPECT_NEAR(stays->LocalAlpha() + leaves->LocalAlpha(), 0, 0.001f);
    leaves->Despawn();
    const auto comes = rig.Finish(rig.Characters().GetOrLoadCharacterAsync(3));
    // Spawned while all are hidden. The end shows whoever is spawned at that time, so this one
    // counts though the fade out never met it, and the one that left is not brought back.
    comes->Spawn();
    rig.Finish(all.EndAsync(true));
    EXPECT_GT(std::min(stays->LocalAlpha(), comes->LocalAlpha()), 0.9f);
    EXPECT_FALSE(leaves->IsShowRequested());
}

}  // namespace
}  // namespace Fennic::Velin
