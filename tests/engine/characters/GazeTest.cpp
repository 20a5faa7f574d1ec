/*
 * Checks how a figure shares a look target among body, neck, head and eyes, how lids and blinks go
 * with it, and what a pause halts. Most tests spawn a figure in the rig, give it a target or a
 * preset with a fade time, let simulated time run and then read joint angles, face shapes or the
 * look point. The rig has to step between a call and the reading. One frame of its Step lasts 1/64
 * second, which turns fade times into the frame counts used below.
 */
#include "engine/characters/CharacterRig.h"
#include "engine/characters/PropStateAnimController.h"
#include "engine/characters/graph/LookAtJob.h"
#include "host/base/Math.h"
#include "host/base/Random.h"
#include "host/objects/Destruction.h"

namespace Fennic::Velin {
namespace {

using Host::Axis::Forward;

class GazeTest : public testing::Test {
protected:
    // The body runs after the members are built, so the seed is set when rig and target already
    // stand. It makes what is drawn from this generator repeat from run to run.
    GazeTest() { Host::Random::Seed(7); }

    /// A figure that looks with all its joints. They all lie at (0, 1, 0).
    Figure Watcher(bool hasEyes = true) {
        // A missing left eye is enough to make a figure count as eyeless; the right one stays and
        // can still be read.
        const Figure figure =
            rig.Spawn([=](CharaAnimController& anim) { anim.LeftEye = hasEyes ? anim.LeftEye : nullptr; });
        // The last argument is the fade time, and 0 makes the full weights hold without a fade.
        figure.anim->SetNextLookAtWeight(1, 1, 1, 1, 0);
        return figure;
    }

    /// Puts the target five metres from the head, so many degrees to the right and downwards of the world's +z.
    void PutTarget(float yaw, float pitch = 0) const {
        // Yaw 90 gives (5, 1, 0); pitch 40 puts the target about 3.2 metres below the head.
        target->SetPosition(glm::vec3(0, 1, 0) + Host::EulerRotation({pitch, yaw, 0}) * Forward * 5.0f);
    }

    // Folds the angle into a signed one, so that a joint at 320 degrees reads as -40 and can be
    // compared with a target on the left.
    static float YawOf(const Host::Ref<Host::Transform>& joint) {
        return Host::AngleDifference(0, joint->EulerAngles().y);
    }

    /// How many times the eyes shut within so many seconds.
    int CountBlinks(const Figure& figure, double seconds) {
        int blinks = 0;
        for (bool wasShut = false; seconds > 0; seconds -= 0.04) {
            rig.world.Run(1, 0.04);
            // std::exchange returns the old state and stores the new one, and && evaluates its
            // left side first, so the wasShut on the right is already this frame's. A blink counts
            // once, in the frame where the shape passes 90, however long the eye stays shut. An
            // eye found shut in the first frame counts too.
            blinks += !std::exchange(wasShut, figure.Shape("Blink") > 90) && wasShut;
        }
        return blinks;
    }

    // Declared before the target, so it is built first and destroyed last.
    CharacterRig rig;
    const Host::Ref<Host::Transform> target = Host::SceneObject::Create("Target")->Place();
};

// The yaws add up along the chain. With eyes and a target at 20 degrees the body reaches 4, the
// neck 8 and the head 14.72, which stops 5.28 short; without eyes the head goes on to 19.44. At
// -90 the eyeless joints stop at -15, -30 and -60, and a target straight behind turns nothing.
TEST_F(GazeTest, EachJointTakesItsShareOfTheAngle) {
    const struct {
        bool hasEyes;
        float target;
        glm::vec3 yaws;  // of body, neck and head
    } cases[] = {
        {true, 0, {0, 0, 0}},          {true, 20, {4, 8, 14.72f}}, {true, -40, {-8, -16, -28.48f}},
        {true, 180, {0, 0, 0}},        {false, 0, {0, 0, 0}},      {false, 20, {10, 16.67f, 19.44f}},
        {false, -90, {-15, -30, -60}},
    };
    for (const auto& each : cases) {
        const Figure figure = Watcher(each.hasEyes);
        PutTarget(each.target);
        figure.anim->SetNextLookAtTarget(target, 0, 0);
        rig.Run(2);
        const glm::vec3 yaws(YawOf(figure.anim->BodyTransform), YawOf(figure.anim->NeckTransform),
                             YawOf(figure.anim->HeadTransform));
        EXPECT_LT(glm::distance(yaws, each.yaws), 0.05f)
            << each.hasEyes << ' ' << each.target << ": " << yaws.x << ' ' << yaws.y << ' ' << yaws.z;

        // Switching the look off has to undo the turn within one frame and leave no remainder,
        // hence the exact comparison.
        figure.anim->IsLookAt = false;
        rig.Step();
        EXPECT_EQ(figure.anim->HeadTransform->Rotation(), Host::NoRotation);
        Host::Destroy(figure.entity->Self());
    }
}

TEST_F(GazeTest, MovesToATargetFollowsItAndComesBackWhenItGoes) {
    for (const bool hasEyes : {true, false}) {
        const Figure figure = Watcher(hasEyes);
        const auto moth = Host::SceneObject::Create("Moth")->Place();
        moth->SetPosition({2, 1, 5});
        figure.anim->SetNextLookAtTarget(moth, 0, 0.5f);
        // The fade of 0.5 seconds has 32 frames. After 17 steps 16 of them have moved the point,
        // which is half the way from x = 0 to 2.
        rig.Step(17);
        EXPECT_NEAR(figure.anim->TargetTransform->Position().x, 1, 0.01f);  // evenly, without an authored curve
        rig.Run(0.5);
        EXPECT_GT(YawOf(figure.anim->HeadTransform), 15);

        moth->SetPosition({-2, 1, 5});
        rig.Step();
        // After the fade the look point trails a target that moves: one frame covers about 9.4% of
        // the 4 metres from 2 to -2, and 2 - 0.376 = 1.624.
        EXPECT_NEAR(figure.anim->TargetTransform->Position().x, 1.624f, 0.01f);
        rig.Run(1);
        EXPECT_LT(YawOf(figure.anim->HeadTransform), -15);

        Host::Destroy(moth->Self());
        rig.Run(1.5);
        EXPECT_NEAR(YawOf(figure.anim->HeadTransform), 0, 0.01f);
    }
}

TEST_F(GazeTest, TheLastLookCountsThoughAnOlderOneTakesLonger) {
    const Figure figure = Watcher();
    PutTarget(-40);
    figure.anim->SetNextLookAtTarget(target, 0, 4);
    rig.Run(0.5);
    const auto moth = Host::SceneObject::Create("Moth")->Place();
    moth->SetPosition({2, 1, 5});
    figure.anim->SetNextLookAtTarget(moth, 0, 0.25f);
    // The new look is complete by now, while the older one would have three seconds left in which
    // to drag the point back to the left.
    rig.Run(0.5);
    figure.anim->WarpLookAt();  // places the look point exactly, as an unseen turn does
    rig.Step(2);
    EXPECT_LT(glm::distance(figure.anim->TargetTransform->Position(), moth->Position()), 0.01f);
}

// A limit measured in world angles would still pass at facing 0, so the cases run again with the
// figure turned. The lower lids follow the eyes in proportion to their limit of 15 degrees: 6 / 15
// gives 40.
TEST_F(GazeTest, EyesStayInTheirLimitsWhicheverWayTheFigureFaces) {
    const struct {
        glm::vec2 target;  // to the right and downwards, from where the figure faces
        glm::vec2 eyes;
        glm::vec2 lids;  // up and down
    } cases[] = {{{0, 40}, {0, 15}, {0, 100}},
                 {{0, 6}, {0, 6}, {0, 40}},
                 {{0, -40}, {0, -3}, {100, 0}},
                 {{20, 0}, {5, 0}, {0, 0}},
                 {{-70, 0}, {-13, 0}, {0, 0}}};
    for (const float facing : {0, 90, 180, 270}) {
        for (const auto& each : cases) {
            SCOPED_TRACE(fmt::format("facing {}, target {} {}", facing, each.target.x, each.target.y));
            const Figure figure = rig.Spawn();  // only the eyes have a weight
            figure.entity->Place()->SetEulerAngles({0, facing, 0});
            PutTarget(facing + each.target.x, each.target.y);
            figure.anim->SetNextLookAtTarget(target, 0, 0.1f);
            rig.Run(1);
            const glm::vec3 expected = Host::EulerRotation({each.eyes.y, facing + each.eyes.x, 0}) * Forward;
            // The eye joints look along their up axis, not along their forward axis.
            EXPECT_LT(Host::Angle(figure.anim->LeftEye->Up(), expected), 0.1f);
            EXPECT_LT(Host::Angle(figure.anim->RightEye->Up(), expected), 0.1f);
            EXPECT_NEAR(figure.Shape("LidsUp"), each.lids.x, 1);
            EXPECT_NEAR(figure.Shape("LeftLidDown"), each.lids.y, 1);
            EXPECT_NEAR(figure.Shape("RightLidDown"), each.lids.y, 1);
            Host::Destroy(figure.entity->Self());
        }
    }
}

TEST_F(GazeTest, ATargetInsideTheHeadTurnsNothing) {
    for (const bool hasEyes : {true, false}) {
        const Figure figure = Watcher(hasEyes);
        // The joints share one position, so the direction from them to this target has no length
        // and no angle can be taken from it.
        figure.anim->SetNextLookAtTarget(figure.anim->HeadTransform, 0, 0.1f);
        rig.Run(0.5);
        // An angle that came out as NaN would fail here as well, because a comparison with NaN is
        // false.
        EXPECT_LT(Host::Angle(figure.anim->HeadTransform->Forward(), Forward), 0.1f);
        EXPECT_LT(Host::Angle(figure.anim->RightEye->Up(), Forward), 0.1f);
    }
}

TEST_F(GazeTest, PresetsReleaseTheHeadAddUpAndAreChecked) {
    const Figure figure = Watcher();
    PutTarget(40);
    figure.anim->SetNextLookAtTarget(target, 0, 0);
    rig.Run(1);
    // The bad preset is refused before it touches the look that is running: half a second later
    // the head is still on the target.
    EXPECT_THROW(figure.anim->SetNextLookAtTarget(nullptr, 9, 0), Host::ArgumentOutOfRangeException);
    rig.Run(0.5);
    EXPECT_GT(YawOf(figure.anim->HeadTransform), 25);

    // No step lies between these calls, so a preset has to build on what the one before asked for,
    // not on the point that is shown so far.
    for (const int preset : {3, 3, 5, 1}) {
        figure.anim->SetNextLookAtTarget(nullptr, preset, 0.25f);
    }
    rig.Run(0.5);
    EXPECT_LT(glm::distance(figure.anim->TargetTransform->Position(), {0.4f, 1, 5}), 0.001f);
    // The point lies 4.6 degrees to the right and the head still has its full weight from Watcher,
    // so an exact 0 means that presets leave the head out.
    EXPECT_EQ(YawOf(figure.anim->HeadTransform), 0);
}

TEST_F(GazeTest, AWeightFadeBeginsAtWhatWasLastAskedFor) {
    const Figure figure = rig.Spawn();
    PutTarget(20);
    figure.anim->SetNextLookAtTarget(target, 0, 0.1f);
    rig.Run(1);
    figure.anim->SetNextLookAtWeight(1, 0, 0, 0, 1);
    rig.Run(0.25);
    // The body's full share of 20 degrees is 4, and a quarter of the fade gives 1.
    EXPECT_NEAR(YawOf(figure.anim->BodyTransform), 1, 0.01f);
    figure.anim->SetNextLookAtWeight(0, 0, 0, 0, 0.5f);
    rig.Run(0.125);
    // The new fade starts at the weight 1 that was asked for, not at the 0.25 that was reached:
    // after a quarter of it 0.75 * 4 = 3 is left.
    EXPECT_NEAR(YawOf(figure.anim->BodyTransform), 3, 0.01f);
    rig.Run(1);
    EXPECT_EQ(YawOf(figure.anim->BodyTransform), 0);
}

TEST_F(GazeTest, BlinksComeByThemselvesAndOnAWideTurnUnlessTheFaceForbidsThem) {
    const Figure figure = rig.Spawn();
    const auto blinksOnTurn = [&](float yaw) {
        PutTarget(yaw);
        figure.anim->SetNextLookAtTarget(target, 0, 0);
        return CountBlinks(figure, 0.9);
    };
    // A turn of 55 degrees is too small for a blink; the next one, from 55 to -20, spans 75 and
    // brings one.
    EXPECT_EQ(blinksOnTurn(55), 0);
    EXPECT_EQ(blinksOnTurn(-20), 1);
    figure.anim->PlayBlink(2);
    EXPECT_EQ(CountBlinks(figure, 0.5), 2);

    const int blinks = CountBlinks(figure, 60);
    EXPECT_TRUE(blinks >= 3 && blinks <= 15) << blinks;

    figure.anim->BlendNextMotion(MotionType::Facial, "DefaultStare");
    rig.Run(0.5);
    std::set<float> eyeYaws;
    for (int i = 0; i < 8; ++i) {
        EXPECT_EQ(CountBlinks(figure, 3.2), 0);
        // Rounding to four decimals keeps float noise from passing as a new eye position.
        eyeYaws.insert(std::round(figure.anim->LeftEye->Up().x * 1e4f));
    }
    EXPECT_GT(eyeYaws.size(), 2u);  // the eyes go on straying
    // From -20 to 70 is wider than the turn that made the eyes blink above, so it is the face that
    // holds the blink back.
    EXPECT_EQ(blinksOnTurn(70), 0);
}

TEST_F(GazeTest, APauseHaltsAllButAvatarsAlsoAcrossTheEndOfAllCharacters) {
    rig.Finish(rig.Characters().PreloadCharactersAsync({1}));
    // A pause of the sound category alone must leave motions running.
    PauseSwitch::Set(true, Solvane::Pause::PauseCategory::Sound);
    const Figure first = rig.Load(1);
    EXPECT_GT(first.MotionTime(), 0);

    PauseSwitch::Set(true);
    // The pause has to outlast the last character: figures spawned after this are still halted.
    for (const auto& [index, character] : rig.Characters().LoadedEntities()) {
        character->Dispose();
    }
    rig.Step();
    const Figure late = Watcher();
    const Figure prop = rig.Spawn({}, "Prop1");
    const Figure avatar = rig.Spawn([](CharaAnimController& anim) { anim.EntityType = EntityType::Avatar; });
    PutTarget(30);
    late.anim->SetNextLookAtTarget(target, 0, 0);
    EXPECT_EQ(CountBlinks(late, 25), 0);
    // One sum will do, since the target on the right could only make the yaw positive and nothing
    // can cancel out.
    EXPECT_EQ(late.MotionTime() + prop.MotionTime() + YawOf(late.anim->HeadTransform), 0);
    EXPECT_GT(avatar.MotionTime(), 24);

    // A figure that goes during the pause must not disturb its end.
    Host::Destroy(late.entity->Self());
    rig.Step();
    PauseSwitch::Set(false);
    const Figure last = rig.Spawn();
    EXPECT_GT(CountBlinks(last, 30), 0);
    EXPECT_GT(std::min(last.MotionTime(), prop.MotionTime()), 29);
}

TEST(LookAtJobWeights, FallWithTheAngle) {
    EXPECT_EQ(LookAtJob::GetFrontWeight(-45, 45, Host::Ease::InQuint), 1);
    // 247.5 is the same direction as -112.5, halfway between the limit 45 and 180. InQuint makes 1
    // / 32 of that half.
    EXPECT_FLOAT_EQ(LookAtJob::GetFrontWeight(247.5f, 45, Host::Ease::InQuint), 1 - 1 / 32.0f);
    // With the limit at 180 no range is left to fall in, and the weight must stay 1 instead of
    // becoming 0 / 0.
    EXPECT_EQ(LookAtJob::GetFrontWeight(180, 180, Host::Ease::Linear), 1);
    EXPECT_FLOAT_EQ(LookAtJob::GetPitchWeight(-45, Host::Ease::Linear), 0.75f);
}

}  // namespace
}  // namespace Fennic::Velin
