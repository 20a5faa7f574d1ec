/*
 * Checks which animation layers a figure gets, how switches, skips and fades of motions and faces
 * run frame by frame, and that they survive pauses, scene loads, lost clips and destroyed figures.
 * The clips make the mix readable as one number: Stand shows as 1, Run as 2, Bow as 3, Wave as 4
 * and no clip as 0, so a value between two of them tells how far a fade has come. A motion switch
 * waits two frames and then fades, by default over 16 frames of 1/64 second, which is why many
 * tests step by 2 plus a part of the fade. Where the log is compared with an empty list, a failure
 * in the background counts as an error too.
 */
#include "engine/characters/CharacterRig.h"
#include "engine/characters/PlayableLookAtTest.h"
#include "engine/characters/PropStateAnimController.h"
#include "engine/characters/graph/AnimatorPause.h"
#include "engine/scenes/VelinSceneController.h"
#include "host/animation/states/StateAnimator.h"
#include "host/frame/Clock.h"
#include "host/input/InputDevices.h"
#include "host/objects/Destruction.h"

namespace Fennic::Velin {
namespace {

constexpr float Tolerance = 1e-3f;

class PlaybackTest : public testing::Test {
protected:
    CharacterRig rig;
};

// A layer without a clip stays at 0 even when its weight is set to 1, as the sway of character 3
// shows. Characters start their layers at 0.4, while the idle layer of a prop starts at full
// weight.
TEST_F(PlaybackTest, LayersExistByKindAndClips) {
    const struct {
        EntityType kind;
        int id;
        float motion;
        glm::vec3 first;  // the weights of sway, idle and additional
        glm::vec3 last;   // after each was set to 1
    } cases[] = {
        {EntityType::Character, 1, 1, {0.4f, 0.4f, 0}, {1, 1, 1}},
        {EntityType::Character, 2, 1, {0.4f, 0.4f, 0}, {1, 1, 0}},
        {EntityType::Character, 3, 1, {0, 0.4f, 0}, {0, 1, 0}},
        {EntityType::Character, 4, 1, {0.4f, 0, 0}, {1, 0, 0}},
        {EntityType::Character, 9, 0, {0, 0, 0}, {0, 0, 0}},
        {EntityType::Avatar, 1, 1, {0, 0.4f, 0}, {0, 1, 1}},
        {EntityType::Avatar, 4, 1, {0, 0, 0}, {0, 0, 0}},
        {EntityType::SceneProp, 1, 0, {0, 0, 0}, {0, 0, 0}},  // a controller of this kind builds no graph
        {EntityType::GlobalProp, 1, 1, {0, 1, 0}, {0, 1, 1}},
        {EntityType::GlobalProp, 2, 1, {0, 1, 0}, {0, 1, 0}},
        {EntityType::GlobalProp, 4, 1, {0, 0, 0}, {0, 0, 0}},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(fmt::format("{} {}", Host::EnumText(each.kind), each.id));
        const auto become = [&](CharaAnimController& anim) {
            anim.EntityType = each.kind;
            anim.CharaId = each.id;
        };
        const bool isProp = each.kind == EntityType::GlobalProp;
        // A prop gets its id through the name of what is spawned, a character or avatar through
        // the fields that become sets.
        const Figure figure = isProp ? rig.Spawn({}, fmt::format("Prop{}", each.id)) : rig.Spawn(become);
        EXPECT_EQ(figure.Layers(), each.first);
        if (isProp) {
            figure.entity->GetAddon<PropStateAnimController>()->SetAdditinalMotionWeight(1, true);
        } else {
            figure.anim->SetSwayMotionWeight(1, true);
            figure.anim->SetIdleMotionWeight(1, true);
            // The scales differ: 100 here and 1 for a prop both end as weight 1.
            figure.anim->SetAdditinalMotionWeight(100, true);
        }
        rig.Step();
        EXPECT_EQ(figure.Layers(), each.last);
        EXPECT_EQ(figure.Motion(), each.motion);
    }
}

TEST_F(PlaybackTest, ASwitchBeginsAfterTwoFramesAndNeverShowsTheNewClipAtTheOldWeight) {
    const struct {
        bool isInstant;
        std::optional<float> blendTime;
        int frames;  // of the fade
    } cases[] = {{false, {}, 16}, {false, 1.0f, 64}, {false, 0.0f, 1}, {true, 1.0f, 1}};
    // The blend time counts only for a switch that is not instant: the last case asks for a second
    // and still gets a single frame. A blend time of 0 also takes one frame.
    for (const auto& each : cases) {
        const Figure figure = rig.Spawn();
        figure.anim->BlendNextMotion(MotionType::Motion, "Bow", each.isInstant, false, each.blendTime.has_value(),
                                     each.blendTime.value_or(0));
        rig.Step(2);
        EXPECT_EQ(figure.Motion(), 1);
        for (int frame = 1; frame <= each.frames; ++frame) {
            rig.Step();
            // The fade runs evenly from Stand to Bow, so frame 8 of 16 shows 2. Checking each
            // frame catches a new clip that flashes up at full weight before its fade begins.
            ASSERT_NEAR(figure.Motion(), 1 + 2.0 * frame / each.frames, Tolerance) << frame << " of " << each.frames;
        }
    }
}

// A skip puts Bow at its end, time 1, but holds the looping Run at time 0. The following switch to
// Stand must let time run again.
TEST_F(PlaybackTest, ASkipEndsAMotionOrHoldsItsLoopUntilTheNextSwitch) {
    const Figure figure = rig.Spawn();
    const Figure prop = rig.Spawn({}, "Prop1");
    const struct {
        const char* name;
        bool isSkip;
        glm::vec2 shown;  // the motion and its time, ten frames later
    } steps[] = {{"Bow", true, {3, 1}}, {"Run", true, {2, 0}}, {"Stand", false, {1, 7 / 64.0f}}};
    for (const auto& step : steps) {
        figure.anim->BlendNextMotion(MotionType::Motion, step.name, !step.isSkip, step.isSkip);
        prop.entity->GetAddon<PropStateAnimController>()->BlendNextMotion(MotionType::Motion, step.name, !step.isSkip,
                                                                          step.isSkip);
        PauseSwitch::Set(true);  // the end of a pause must not release a held loop
        // These two frames use up the wait of the switch although the pause is on. The next frame
        // shows the clip at time 0 and seven more bring Stand to 7/64.
        rig.Step(2);
        PauseSwitch::Set(false);
        rig.Step(8);
        for (const Figure& each : {figure, prop}) {
            EXPECT_EQ(each.Motion(), step.shown.x) << step.name;
            EXPECT_NEAR(each.MotionTime(), step.shown.y, Tolerance) << step.name;
        }
    }
}

// The second holder finds the speed already at 0. If it took that for the speed to restore, the
// animator would stand still after the pause.
TEST_F(PlaybackTest, AnAnimatorThatComesInAPauseGoesOnAfterItAlsoWithTwoHolders) {
    PauseSwitch::Set(true);
    const auto animator = Host::SceneObject::Create("Door")->Add<Host::StateAnimator>();
    const Host::Subscription holds[] = {AnimatorPause::Hold(animator), AnimatorPause::Hold(animator)};
    EXPECT_EQ(animator->Speed(), 0);
    PauseSwitch::Set(false);
    EXPECT_EQ(animator->Speed(), 1);
}

TEST_F(PlaybackTest, TheSecondSwitchOfAFrameFadesFromTheFirstOnesClip) {
    const Figure figure = rig.Spawn();
    figure.anim->BlendNextMotion(MotionType::Motion, "Run");
    const Host::Task<> second = figure.anim->BlendNextMotionAsync(MotionType::Motion, "Bow");
    rig.Step(2 + 8);
    // Halfway between Run and Bow is 2.5. A fade that still started from Stand would show 2 here.
    EXPECT_NEAR(figure.Motion(), 2.5f, Tolerance);
    EXPECT_FALSE(second.IsDone());
    rig.Step(8);
    EXPECT_EQ(figure.Motion(), 3);
    EXPECT_TRUE(second.IsDone());
}

TEST_F(PlaybackTest, TheLastSwitchCountsThoughAnOlderOneFadesLonger) {
    // An instant switch is full after one frame, a default one after 16.
    for (const auto& [isInstant, frames] : {std::pair(true, 1), {false, 16}}) {
        const Figure figure = rig.Spawn();
        figure.anim->BlendNextMotion(MotionType::Motion, "Run", false, false, true, 2);
        rig.Run(1);
        figure.anim->BlendNextMotion(MotionType::Motion, "Bow", isInstant);
        rig.Step(2 + frames);
        // The older fade would end about 130 frames after its start. These 70 frames reach past
        // that point in both cases, so a late write by it would show.
        for (int frame = 0; frame < 70; ++frame) {
            ASSERT_EQ(figure.Motion(), 3) << frame;
            rig.Step();
        }
    }
}

TEST_F(PlaybackTest, AFaceKeepsItsOwnBlendTimeAndIsSkippedToItsEndEvenInALoop) {
    const Figure figure = rig.Spawn();
    figure.anim->BlendNextMotion(MotionType::Facial, "DefaultSmile", false, false, true, 5);
    rig.Step(2 + 8);
    // The five seconds asked for are ignored: after 8 of the usual 16 frames the smile has half of
    // its 80.
    EXPECT_NEAR(figure.Shape("Smile"), 40, Tolerance);
    rig.Step(8);
    figure.anim->BlendNextMotion(MotionType::Facial, "DefaultSmile", false, true);
    rig.Step(5);
    // At the end of its clip the smile is at 100. Unlike a looping motion, which a skip holds at
    // its start, a looping face is taken to the end.
    EXPECT_EQ(figure.Shape("Smile"), 100);
    EXPECT_EQ(figure.Motion(), 1);
}

TEST_F(PlaybackTest, ANewLayerFadeTakesOverWhereTheLastOneStands) {
    const Figure figure = rig.Spawn();
    figure.anim->SetSwayMotionWeight(0, false);
    rig.Step(8);
    // Layer fades have no wait of two frames: 8 of 16 frames bring 0.4 down to 0.2.
    EXPECT_NEAR(figure.Layers().x, 0.2f, Tolerance);
    figure.anim->SetSwayMotionWeight(1, false);
    rig.Step(8);
    // The new fade starts at 0.2, so its middle is 0.6; from the old goal 0 it would be 0.5.
    EXPECT_NEAR(figure.Layers().x, 0.6f, Tolerance);
    figure.anim->SetSwayMotionWeight(0.1f, true);
    // The fade that was cut off had 8 frames left. Twenty steps show that it no longer writes over
    // the instant value.
    rig.Step(20);
    EXPECT_EQ(figure.Layers(), glm::vec3(0.1f, 0.4f, 0));
}

TEST_F(PlaybackTest, BlinksAndFadesEndOnTimeAcrossASceneLoad) {
    const Figure figure = rig.Spawn();
    // Lets the level clock get well away from zero, so that the restart below really throws it
    // back.
    rig.Run(1);
    figure.anim->BlendNextMotion(MotionType::Motion, "Bow");
    figure.anim->SetIdleMotionWeight(1, false);
    figure.anim->PlayBlink(1);
    rig.Step(6);
    EXPECT_EQ(figure.Shape("Blink"), 100);
    EXPECT_EQ(figure.Shape("Brows"), 100);
    // From here level time is smaller than when the fades began. One that measured itself by this
    // clock would hang, but 6 + 12 steps must still make up the wait of 2 and the fade of 16.
    Host::Clock::RestartLevel();
    rig.Step(12);
    EXPECT_EQ(figure.Shape("Blink"), 0);
    EXPECT_EQ(figure.Motion(), 3);
    EXPECT_EQ(figure.Layers().y, 1);
}

TEST_F(PlaybackTest, APermanentCharacterGoesOnThroughARealSceneChangeThatTakesItsClipAndItsTarget) {
    rig.Finish(VelinManager::Scenes()->LoadAndUnloadSingleSceneAsync("Title", {}));
    // Wave has to be loaded by hand before it is used; a clip that was not preloaded is logged and
    // not played.
    rig.Finish(rig.Animations().LoadAddressableAnimationClipAsync({1, MotionType::Motion, "Wave"}));
    const Figure figure = rig.Load(2);
    const Host::Ref<Host::Transform> moth = Host::SceneObject::Create("Moth")->Place();
    figure.anim->BlendNextMotion(MotionType::Motion, "Wave");
    figure.anim->SetNextLookAtTarget(moth, 0, 0.25f);
    figure.anim->PlayBlink(1);
    rig.Step(6);
    // The blink must be under way when the scene changes, or the check after it would prove
    // nothing.
    ASSERT_EQ(figure.Shape("Blink"), 100);

    // The clip is released while the figure still fades to it, and it has to stay usable until the
    // figure lets go of it.
    rig.Animations().ReleaseAllTemporaryClipHandle();
    Host::Assets::CleanUp();
    rig.Finish(VelinManager::Scenes()->LoadAndUnloadSingleSceneAsync("Title", {}));
    // A reference to a destroyed object tests as false. This makes sure that the scene change
    // really took the target.
    ASSERT_FALSE(moth);
    figure.entity->Spawn();
    rig.Step(14);
    EXPECT_EQ(figure.Shape("Blink"), 0);
    EXPECT_EQ(figure.Motion(), 4);
    // With its target gone the figure goes back to its default look target and does not keep the
    // dead reference.
    EXPECT_EQ(figure.anim->LookAtTarget, figure.anim->LookAtDefault);
    EXPECT_EQ(rig.log, std::vector<std::string>());
}

TEST_F(PlaybackTest, FadesEndQuietlyWithTheirGraphOrTheirFigure) {
    for (const int frames : {1, 5}) {  // while a switch waits, and while it fades
        for (const bool isGraphOnly : {true, false}) {
            const Figure figure = rig.Spawn();
            const Host::Task<> fade = figure.anim->BlendNextMotionAsync(MotionType::Motion, "Bow");
            figure.anim->BlendNextMotion(MotionType::Facial, "DefaultSmile");
            figure.anim->SetSwayMotionWeight(1, false);
            figure.anim->SetNextLookAtTarget(nullptr, 1, 0.25f);
            figure.anim->SetNextLookAtWeight(1, 1, 1, 1, 0.25f);
            figure.anim->PlayBlink(2);
            rig.Step(frames);
            // Without its graph the figure lives on but has nothing left to write weights to; in
            // the other case the joints and the face go as well.
            isGraphOnly ? figure.anim->DestroyAnimationGraph() : Host::Destroy(figure.entity->Self());
            rig.Run(0.5);
            // The task has to finish even though its fade cannot, or whoever awaits it would wait
            // forever.
            EXPECT_TRUE(fade.IsDone());
        }
    }
    EXPECT_EQ(rig.log, std::vector<std::string>());
}

TEST_F(PlaybackTest, ALineMovesTheLipsUntilItsVoiceStops) {
    const Figure figure = rig.Spawn();
    // Stopping when no line has been started must do no harm.
    figure.anim->StopLipSyncAnimation();
    rig.Finish(rig.Animations().LoadLipSyncAsync({7, 71}, Language::English));
    // The second round shows that a stopped line can be started again without loading it anew.
    for (int line = 0; line < 2; ++line) {
        figure.anim->SetLipSyncAnim({7, 71});
        rig.Run(0.25);
        EXPECT_EQ(figure.Shape("MouthOpen"), 50);
        figure.anim->StopLipSyncAnimation();
        rig.Step();
        EXPECT_EQ(figure.Shape("MouthOpen"), 0);
    }
    // A missing line keeps the mouth shut and does not disturb the motion.
    figure.anim->SetLipSyncAnim({7, 72});  // not preloaded
    rig.Run(0.25);
    EXPECT_EQ(figure.Shape("MouthOpen"), 0);
    EXPECT_EQ(figure.Motion(), 1);
}

TEST_F(PlaybackTest, WhatIsUnknownIsNamedAndTheFigureGoesOn) {
    const Figure figure = rig.Spawn();
    figure.anim->BlendNextMotion(MotionType::Facial, "DefaultSmile", true);
    try {
        // An unknown face throws at the call, while an unknown motion further down is only logged.
        // The key in the message carries the id -1, not that of the figure.
        figure.anim->BlendNextMotion(MotionType::Facial, "DefaultSneer");
        ADD_FAILURE();
    } catch (const Host::MissingKeyException& failure) {
        EXPECT_TRUE(failure.Message().contains("{CID: -1, Type: Facial, Name: DefaultSneer}"));
    }
    figure.anim->BlendNextMotion(MotionType::Motion, "Wave");
    figure.anim->BlendNextMotion(MotionType::Motion, "Fly");
    rig.Run(0.5);
    EXPECT_TRUE(rig.HasLogged("Name: Wave} was not preloaded") && rig.HasLogged("Name: Fly} is unknown"));
    // Neither of the two clips can be played, so the motion layer is left with none, but the face
    // set before keeps its 80.
    EXPECT_EQ(figure.Motion(), 0);
    EXPECT_EQ(figure.Shape("Smile"), 80);
    figure.anim->BlendNextMotion(MotionType::Motion, "");
    rig.Run(0.5);
    // Failed switches must not block a later one: the figure stands again.
    EXPECT_EQ(figure.Motion(), 1);
}

TEST(BadCharacterContent, NeitherStopsTheEngineNorTheFigure) {
    // The face data has a shape "box" and two empty blend shapes. A blink and a look then have to
    // work without the shapes they would move.
    CharacterRig rig({.files = {{"Face.json", R"({"shapes": [{"shape": "box"}], "blendShapes": {"A": {}, "B": {}}})"}}},
                     false);
    EXPECT_EQ(AnimationCharaIDConverter::ConvertCharaID(3), 3);
    const Figure figure = rig.Load(1);
    figure.anim->PlayBlink(1);
    figure.anim->SetNextLookAtTarget(nullptr, 5, 0);
    rig.Run(0.25);
    // An up axis with y = -0.03 points about 1.7 degrees below the horizontal.
    EXPECT_LT(figure.anim->LeftEye->Up().y, -0.03f);  // it looks down
    // The bad content must not fill the log either.
    EXPECT_EQ(rig.log, std::vector<std::string>());
}

TEST(PlayableLookAtTestComponent, PlaysTheMotionOfAKeyAfterItsTransitionTime) {
    CharacterRig rig({.files = {{"Set4.json", R"({"_charaID": 100, "_defaultMotionName": "Stand", "MotionList": [
        {"AnimName": "Stand", "AnimClip": "Stand"}, {"AnimName": "h_1_2_d_003_tg", "AnimClip": "Bow"}]})"}}});
    const auto object = Host::SceneObject::Create("Tester");
    // The clips write to the child called Motion, so its local x gives the number of the clip
    // being played.
    const auto gauge = Host::SceneObject::Create("Motion", object->Place())->Place();
    // The object stays inactive until the fields below are set, because the component starts when
    // its object becomes active and needs them then.
    object->SetActive(false);
    object->Add<Host::StateAnimator>();
    const auto tester = object->Add<PlayableLookAtTest>();
    tester->MotionDataManager = Host::Assets::BuiltIn<DataAnimations>("Animations");
    tester->jointHead = gauge;
    object->SetActive(true);
    constexpr std::uint16_t KeyA = 4;
    Host::InputDevices::Running().Receive(Host::KeyEvent{KeyA, 'a', true});
    rig.Run(0.25);
    // A quarter of a second after the key Stand still plays at full weight: the transition time
    // has not passed yet.
    EXPECT_FLOAT_EQ(gauge->LocalPosition().x, 1);
    rig.Run(0.5);
    // After 0.75 seconds both the wait and the fade to Bow are over.
    EXPECT_FLOAT_EQ(gauge->LocalPosition().x, 3);
}

}  // namespace
}  // namespace Fennic::Velin
