/*
 * Takes a townsperson through her changes between fish and human and checks which figure is to be
 * seen at the end, or in each frame on the way. The player's distance, a requested type, a talk or
 * an escape sets off a change, and the tests wait for it to play out before they compare. Shown
 * gives the names of the visible figures run together, and an empty string when there is none.
 * Other tests cover the fade of a prop, the fish's place and the materials.
 */
#include "CountAllocations.h"
#include "game/stealth_npc/npc/TownRig.h"
#include "host/animation/states/StateAnimator.h"
#include "host/picture/visuals/SkinVisual.h"

namespace Fennic::Solvane::NPC {
namespace {

using Type = NPCFormChange::FormChangeType;

TEST(FormChange, ShowsTheFormThatTypeAndPlayerAskFor) {
    const struct {
        Type type;
        std::string far, near, talking;
    } cases[] = {
        {Type::Normal, "Awake", "Idle", "Talking"},
        {Type::ForceSleep, "Asleep", "Asleep", "Asleep"},
        {Type::ForceHuman, "Idle", "Idle", "Talking"},
    };
    for (const auto& [type, far, near, talking] : cases) {
        SCOPED_TRACE(Host::EnumText(type));
        // The id goes in at index 1, just behind the opening brace of the person's JSON, so that
        // the awake event can find her as "#anna" and request the type by itself.
        TownRig rig(Person("Anna", fmt::format(R"({{"$type": "AwakeEvent", "m_event": [
            {{"to": "#anna", "call": "RequestFormChangeType", "with": "{}"}}]}})",
                                               Host::EnumText(type)))
                        .insert(1, R"("$id": "anna", )"));
        // The two distances lie closely around the one at which she changes, and so pin it down to
        // 0.1.
        rig.StandAt(4.05f);
        EXPECT_EQ(rig.Shown("Anna"), far);
        rig.StandAt(3.95f);
        EXPECT_EQ(rig.Shown("Anna"), near);
        rig.The<NPCTalkProcessor>()->RequestTalk();
        rig.Wait(1.5);
        EXPECT_EQ(rig.Shown("Anna"), talking);
    }
}

TEST(FormChange, ASleeperIsAFishWhereverThePlayerStands) {
    TownRig rig(Person("Anna"));
    const auto form = rig.The<NPCFormChange>();
    for (const auto& [distance, awake] : {std::pair(2.0f, "Idle"), {6.0f, "Awake"}}) {
        rig.StandAt(distance);
        // Normal comes before and after the sleep, so waking up again is checked at both distances
        // too.
        for (const Type type : {Type::Normal, Type::ForceSleep, Type::Normal}) {
            form->RequestFormChangeType(type);
            rig.Wait(2);
            EXPECT_EQ(rig.Shown("Anna"), type == Type::Normal ? awake : "Asleep") << distance;
        }
    }
}

TEST(FormChange, FallsAsleepWhenTheTalkIsOverAndFleesAsOneFish) {
    TownRig rig(Person("Anna"));
    const auto form = rig.The<NPCFormChange>();
    const auto talk = rig.The<NPCTalkProcessor>();
    rig.StandAt(2);
    talk->RequestTalk();
    rig.Wait(1.5);
    // A sleep requested during a talk is put off: she still talks a second later, and sleeps once
    // the talk has ended.
    form->RequestFormChangeType(Type::ForceSleep);
    rig.Wait(1);
    EXPECT_EQ(rig.Shown("Anna"), "Talking");
    talk->RequestEndTalk();
    rig.Wait(3);
    EXPECT_EQ(rig.Shown("Anna"), "Asleep");
    form->RequestEscape();
    rig.Wait(3);
    EXPECT_EQ(rig.Shown("Anna"), "");
}

TEST(FormChange, ReturnsFromAnEscapeAsAFishAndNotWhenATalkEnds) {
    TownRig rig(Person("Anna"));
    const auto talk = rig.The<NPCTalkProcessor>();
    for (const bool flees : {true, false}) {
        rig.StandAt(2);
        talk->RequestTalk();
        rig.Wait(1.5);
        if (flees) {
            rig.The<NPCFormChange>()->RequestEscape();
            rig.Wait(1);
        }
        talk->RequestEndTalk();
        rig.Wait(2);
        // After an escape the end of the talk must not bring her back; walking off to 6 does. The
        // second round runs on the same person without an escape, so it also shows that the first
        // has left nothing behind.
        EXPECT_EQ(rig.Shown("Anna"), flees ? "" : "Idle");
        rig.StandAt(6);
        EXPECT_EQ(rig.Shown("Anna"), "Awake");
    }
}

TEST(FormChange, NeverShowsBothFormsHoweverThePlayerComesAndGoes) {
    TownRig rig(Person("Anna"));
    const auto& player = Velin::VelinManager::Objects()->Player();
    bool isNear = false;
    // The short counts turn the player round while a change is still running. The player is near
    // in the first round and in every second one after it, so the two rests of 120 frames fall on
    // far (the tenth) and near (the last), and both settled forms are checked.
    for (const int frames : {3, 50, 10, 1, 25, 40, 70, 5, 30, 120, 7, 2, 120}) {
        isNear = !isNear;
        player->MoveToPositionRotation({0, 0, isNear ? 4 : 0}, Host::NoRotation);
        for (int frame = 0; frame < frames; ++frame) {
            rig.Frames(1);
            ASSERT_NE(rig.Shown("Anna"), "AwakeIdle");
        }
        if (frames > 100) {
            EXPECT_EQ(rig.Shown("Anna"), isNear ? "Idle" : "Awake");
        }
    }
    rig.Wait(2);
    // The wait above lets the last change run out, so these are ten quiet frames, which must not
    // allocate.
    EXPECT_EQ(AllocationsOf([&] { rig.Frames(10); }), 0);
}

TEST(FormChange, IsThereAllTheTimeWhenATalkBeginsAndEnds) {
    TownRig rig(Person("Anna"));
    const auto talk = rig.The<NPCTalkProcessor>();
    rig.StandAt(2);
    for (const auto change : {&NPCTalkProcessor::RequestTalk, &NPCTalkProcessor::RequestEndTalk}) {
        ((*talk).*change)();
        for (int frame = 0; frame < 120; ++frame) {
            rig.Frames(1);
            ASSERT_NE(rig.Shown("Anna"), "");
        }
    }
}

TEST(FormChange, TheHeartNeverHangsInTheAirWithoutAFigure) {
    TownRig rig(Person("Anna"));
    const auto heart = rig.Named("Anna").Child("Heart")->Self()->GetBelow<Host::Visual>(Host::Inactive::Include);
    for (const float z : {4, 0}) {
        Velin::VelinManager::Objects()->Player()->MoveToPositionRotation({0, 0, z}, Host::NoRotation);
        for (int frame = 0, alone = 0; frame < 100; ++frame) {
            rig.Frames(1);
            // This counts frames in a row, not a total: one frame of the heart without the figure
            // gives 1, and the next good frame sets it back to 0. Two in a row give 2 and fail.
            alone = heart->IsActiveAndEnabled() && rig.Shown("Anna") != "Idle" ? alone + 1 : 0;
            ASSERT_LE(alone, 1) << z;  // it follows the figure's fade in the next frame
        }
        EXPECT_EQ(heart->IsActiveAndEnabled(), z == 4);
    }
}

TEST(FormChange, ATalkInTheMiddleOfAChangeKeepsTheFormThatWasComing) {
    TownRig rig(Person("Anna"));
    const auto form = rig.The<NPCFormChange>();
    const auto talk = rig.The<NPCTalkProcessor>();
    using enum NPCFormChange::State;
    for (const auto& [z, state, shown] : {std::tuple(4, FishToHuman, "Talking"), std::tuple(0, HumanToFish, "Awake")}) {
        Velin::VelinManager::Objects()->Player()->MoveToPositionRotation({0, 0, z}, Host::NoRotation);
        // The talk must be requested while the change is running. Coming from fish to human she
        // goes on to talk as a human; on the way back to fish the talk does not turn her round,
        // and she ends up as the awake fish.
        rig.RunUntil([&] { return form->CurrentState() == state; });
        talk->RequestTalk();
        rig.Wait(2);
        EXPECT_EQ(rig.Shown("Anna"), shown);
        talk->RequestEndTalk();
        rig.Wait(2);
        EXPECT_EQ(form->CurrentState(), z == 4 ? Human : Fish);  // a figure stays one while the player is there
    }
}

TEST(FormChange, IsNotHeldUpByAMissingPropOrAnAnimatorThatIsOff) {
    TownRig rig(Person("Anna", "", R"({"$part": "FishForm/Asleep", "$components": [
                           {"$type": "LoadGlobalPropComponent", "$part": true, "m_referenceProp": ""}]})",
                       ""));
    // With its animator off this fish cannot play its change, and the human must appear all the
    // same.
    rig.Below<Host::StateAnimator>("AwakeFish (Awake)")->SetEnabled(false);
    rig.StandAt(2);
    EXPECT_EQ(rig.Shown("Anna"), "Idle");
    const auto talk = rig.The<NPCTalkProcessor>();
    rig.Watch<>(*talk, {"m_onTalk"});
    talk->RequestTalk();
    rig.Wait(1);
    EXPECT_EQ(rig.Heard(), "onTalk");
    EXPECT_EQ(rig.Shown("Anna"), "Idle");
    for (const MaterialType type : {MaterialType::Bug, MaterialType::Normal}) {
        rig.The<NPCFormChange>()->RequestMaterialChange(type);
        rig.Frames(1);
    }
    EXPECT_EQ(rig.Below<Host::SkinVisual>("Anna")->SharedMaterial()->ObjectName(), "Mt_Mob");
}

TEST(PropFade, LastsAsLongAsItsStateAndNoTimeWhenThatHasNoLength) {
    TownRig rig(R"({"$components": [
                       {"$type": "LoadGlobalPropComponent", "m_referenceProp": "Velin/Props/AwakeFish", "m_spawnOnLoad": false}]})",
                {{"townspeople/fish/states.json", R"("states": {)", R"("states": {"Empty": {}, )"}});
    const auto placeholder = rig.The<Velin::LoadGlobalPropComponent>();
    PropRendererState fish(*placeholder);
    fish.SetupAnimationState("", "Empty", "ani_v0010_fish3_01_change01");
    fish.RequestSetupRenderer(placeholder->Self());
    const auto showing = fish.Show(9);
    rig.Wait(0.15);
    EXPECT_TRUE(fish.Alpha() > 0.1f && fish.Alpha() < 0.9f) << fish.Alpha();
    rig.Wait(1);
    EXPECT_TRUE(showing.IsDone() && fish.Alpha() == 1);
    // Showing was still under way after 0.15 seconds, while this hiding has to be over within two
    // frames.
    fish.Hide(9).Forget();
    rig.Frames(2);
    EXPECT_EQ(fish.State(), PropRendererState::FadeState::Hide);
    Host::DestroyNow(placeholder->Self());  // the state must not end before its owner
}

TEST(FormChange, PutsTheFishAtTheSpineOfAFigureWithoutAnOrigin) {
    TownRig rig(Person("Anna"),
                {{"townspeople/figures/figure.json", R"({ "$name": "FishOrigin", "$position": [0, 1.05, 0] })",
                  R"({"$children": [{"$name": "spine_02.x", "$position": [0, 0.5, 0]}]})"},
                 {"townspeople/figures/baker.json", R"("$part": "FishOrigin")", R"("$name": "Brooch")"}});
    // The edits take away the origin at a height of 1.05 and put in a spine at 0.5, so the height
    // tells which of the two was used.
    EXPECT_LT(glm::distance(rig.Named("AwakeFish (Awake)").Position(), rig.Feet + glm::vec3(0, 0.5f, 0)), 0.01f);
}

TEST(FormChange, ChangesTheBodyMaterialOfBothFiguresAndNoOther) {
    TownRig rig(Person("Anna"));
    for (const auto& [type, body] :
         {std::pair(MaterialType::Bug, "Mt_Mob_bug"), std::pair(MaterialType::AROffice, "Mt_Mob_AR"),
          std::pair(MaterialType::Normal, "Mt_Mob")}) {
        rig.The<NPCFormChange>()->RequestMaterialChange(type);
        rig.Frames(1);
        std::string names;
        // Inactive skins are included because one of the two figures is hidden. For Bug the names
        // must read "Mt_Mob_bug Paint Mt_Mob_bug Paint ": both bodies have changed and the paint
        // has not. Normal comes last to show the way back.
        for (const auto& skin : rig.Named("Anna").Self()->GetAllBelow<Host::SkinVisual>(Host::Inactive::Include)) {
            names += skin->SharedMaterial()->ObjectName() + " ";
        }
        EXPECT_EQ(names, fmt::format("{0} Paint {0} Paint ", body));
    }
}

}  // namespace
}  // namespace Fennic::Solvane::NPC
