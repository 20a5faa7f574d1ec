/*
 * Checks helpers for turning, measuring speed, following paths, making noise and waiting for
 * timelines. Where time matters, a test creates objects in a small world, starts the helper, runs
 * a chosen number of frames and compares the pose, estimate or task with known values. A frame
 * without a given step lasts a quarter of a second, and several expected numbers rest on that.
 * Paths come from scenes written as JSON, which have to be loaded before their components can be
 * found.
 */
#include "TestWorld.h"
#include "foundation/FoundationTypes.h"
#include "foundation/math/MotionSamples.h"
#include "foundation/math/MoveHelper.h"
#include "foundation/math/NoiseGenerator.h"
#include "foundation/math/PlayableDirectorExtention.h"
#include "foundation/math/SplinePath.h"
#include "foundation/math/VelocityEstimatorAdvanced.h"
#include "host/animation/timelines/TimelinePlayer.h"
#include "host/base/Math.h"
#include "host/content/Scenes.h"
#include "host/frame/Clock.h"
#include "host/objects/Destruction.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

using Host::Ref;
using Host::SceneObject;

// ---- Turning ----

struct Turn {
    const char* name;
    glm::vec3 start;      // Euler angles
    glm::vec3 direction;  // of the goal
    // Chooses the turn along the ground, where only the level part of the direction counts: {1, 5,
    // 0} is then the same goal as {1, 0, 0}.
    bool isFlat;
    // At 720 degrees per second and 30 frames per second a frame turns by 24 degrees. Half a turn
    // takes 8 frames, while 14 make 336 degrees, so a turn that misses its goal and goes round
    // again exceeds the limit.
    int mostFrames;
};

TEST(MoveHelper, TurnsReachTheirGoalOnTheFirstWayRound) {
    for (const auto& [name, start, direction, isFlat, mostFrames] :
         {Turn{"fast", {0, 0, 0}, {0, 0, -1}, false, 14}, Turn{"tilted", {30, 20, 40}, {-1, 0, 0}, false, 14},
          Turn{"flat", {30, 0, 0}, {1, 5, 0}, true, 14}, Turn{"there already", {0, 90, 0}, {1, 0, 0}, false, 0}}) {
        TestWorld world;
        const auto guide = SceneObject::Create("Guide");
        guide->Place()->SetEulerAngles(start);
        const auto turning = isFlat ? MoveHelper::LookToXZAsync(guide, direction, 720, {})
                                    : MoveHelper::LookToAsync(guide, direction, 720, {});
        int frames = 0;
        // The task is asked before the first frame, so a guide that already faces its goal counts
        // 0 frames. The limit of 200 makes an endless turn fail below instead of hanging the test.
        for (; !turning.IsDone() && frames < 200; ++frames) {
            world.Run(1, 1.0 / 30);
        }
        EXPECT_LE(frames, mostFrames) << name;
        const glm::vec3 forward = guide->Place()->Forward();
        const glm::vec3 flat(forward.x, 0, forward.z);
        EXPECT_LT(isFlat ? Host::Angle(flat, glm::vec3(1, 0, 0)) : Host::Angle(forward, direction), 0.5f) << name;
    }
}

TEST(MoveHelper, ACancelledTurnStaysWhereItIs) {
    TestWorld world;
    const auto guide = SceneObject::Create("Guide");
    const Host::CancellationSource cancel;
    auto turning = MoveHelper::LookToAsync(guide, {1, 0, 0}, 60, cancel.Token());
    world.Run(2, 0.1);
    const float reached = guide->Place()->EulerAngles().y;
    // Two frames of 0.1 s at 60 degrees per second give 12 degrees, well short of the goal at 90,
    // so the cancellation meets a turn still under way.
    EXPECT_GT(reached, 10);
    cancel.Cancel();
    world.Run(3, 0.1);
    EXPECT_THROW(turning.Result(), Host::CancelledException);
    EXPECT_FLOAT_EQ(guide->Place()->EulerAngles().y, reached);
}

TEST(MoveHelper, OneCallTurnsNoFurtherThanAllowed) {
    const TestWorld world;
    const auto prop = SceneObject::Create("Prop");
    MoveHelper::LookToClamp(*prop, {0, 0, 1}, {-1, 0, 1.7320508f}, 10);
    // The wanted turn is 30 degrees, of which 10 are allowed: 0 - 10 reads back as 350.
    EXPECT_NEAR(prop->Place()->EulerAngles().y, 350, 1e-3);
    MoveHelper::LookToClamp(*prop, {0, 0, 1}, {0, 0, -1}, 25);
    // This call adds its 25 degrees to what the first one left: 350 + 25 = 375, which reads back
    // as 15.
    EXPECT_NEAR(prop->Place()->EulerAngles().y, 15, 1e-3);
    // The second direction is not exactly vertical. Its level part of 1e-5 is too short for a
    // dependable heading, so a comparison with exact zero would not be enough to keep the prop
    // still.
    for (const glm::vec3& up : {glm::vec3(0, 1, 0), glm::vec3(1e-5f, -1, 0)}) {
        MoveHelper::LookToClampXZ(*prop, {0, 0, 1}, up, 25);  // has no direction along the ground
    }
    EXPECT_NEAR(prop->Place()->EulerAngles().y, 15, 1e-3);
}

TEST(LookAtBlender, TurnsInAFixedTimeAndHoldsTheGoal) {
    TestWorld world;
    const auto panel = SceneObject::Create("Panel");
    LookAtBlender blender;
    EXPECT_TRUE(blender.Complete());
    blender.LookAtTarget(panel->Place(), {1, 0, 0}, 0.5f);
    world.Run();
    // The test drives the blender by hand. The frame took 0.25 s of the 0.5 s, hence 45 of the 90
    // degrees.
    blender.Update();
    EXPECT_NEAR(panel->Place()->EulerAngles().y, 45, 1e-3);
    EXPECT_FALSE(blender.Complete());
    blender.ForceFinish();
    EXPECT_NEAR(panel->Place()->EulerAngles().y, 90, 1e-3);
    panel->Place()->SetEulerAngles({0, 0, 0});
    // A finished blender still writes its goal on Update, so a rotation set from outside is
    // overwritten.
    blender.Update();
    EXPECT_NEAR(panel->Place()->EulerAngles().y, 90, 1e-3);
}

// ---- Velocity ----

TEST(VelocityEstimatorAdvanced, AThingThrownAfterAPauseHasTheSpeedOfTheHand) {
    TestWorld world({.types = {RegisterFoundationTypes}});
    const auto cup = SceneObject::Create("Cup");
    const auto estimator = cup->Add<VelocityEstimatorAdvanced>();
    EXPECT_EQ(estimator->GetVelocityEstimate(), glm::vec3(0));
    const auto move = [&](float metres) { cup->Place()->Translate({metres, 0, 0}); };
    for (int i = 0; i < 4; ++i) {
        // Half a metre in a quarter of a second is 2 metres per second.
        move(0.5f);
        world.Run();
    }
    EXPECT_NEAR(estimator->GetVelocityEstimate().x, 2, 1e-4);
    // At time scale 0 frames run but no play time passes, so the 3 metres moved now have no
    // duration. Taken as a sample they would spoil the speed, which must remain the 2 from before
    // the pause.
    Host::Clock::SetTimeScale(0);
    world.Run(2);
    move(3);
    world.Run(2);
    Host::Clock::SetTimeScale(1);
    EXPECT_NEAR(estimator->GetVelocityEstimate().x, 2, 1e-4);
    EXPECT_EQ(estimator->GetAccelerationEstimate(), glm::vec3(0));
    // Switching the cup off and on discards its samples, so it does not start again with its
    // former speed.
    cup->SetActive(false);
    cup->SetActive(true);
    EXPECT_EQ(estimator->GetVelocityEstimate(), glm::vec3(0));
}

TEST(VelocityEstimatorAdvanced, MeasuresTheSameAtAnyFrameRate) {
    for (const int rate : {36, 60, 144}) {
        TestWorld world({.types = {RegisterFoundationTypes}});
        const auto cup = SceneObject::Create("Cup");
        const auto estimator = cup->Add<VelocityEstimatorAdvanced>();
        for (int frame = 1; frame <= rate / 2; ++frame) {
            const float time = static_cast<float>(frame) / static_cast<float>(rate);
            cup->Place()->SetPosition({4 * time * time, 0, 0});
            world.Run(1, 1.0 / rate);
        }
        // The position 4 * t * t means a speed of 8 * t, which is 4 at the last frame. The
        // expected 3.65 is the speed about 0.044 s earlier, and that lag has to be the same in
        // seconds, not in frames, at each rate.
        EXPECT_NEAR(estimator->GetVelocityEstimate().x, 3.65f, 0.1f) << rate;
        EXPECT_NEAR(estimator->GetAccelerationEstimate().x, 24, 4) << rate;
    }
}

// ---- Splines ----

void LoadPath(TestWorld& world) {
    const auto loading = Host::Scenes::LoadAsync("Path", Host::Scenes::Mode::Replace);
    while (!loading.IsDone()) {
        world.Run();
    }
}

TEST(MotionSamples, TellASlowTurnFromNone) {
    for (int angle = 0; angle < 360; angle += 7) {
        const glm::quat pose = Host::EulerRotation({angle, 2 * angle, 3 * angle});
        for (const float speed : {0.0f, 3.0f, 90.0f}) {  // degrees per second
            // At 3 degrees per second one step is 0.05 degrees. The cosine of half that angle
            // differs from 1 by about 1e-7, hardly more than a float can tell apart, so an angle
            // taken from the cosine alone would drown in rounding.
            const glm::quat next = Host::AxisRotation(speed / 60, Host::Axis::Up) * pose;
            const glm::vec3 turn = MotionSamples::AngularVelocity(pose, next, 1 / 60.0f);
            EXPECT_NEAR(glm::degrees(glm::length(turn)), speed, 0.1f) << angle;
        }
    }
}

TEST(SplinePath, ARunnerPassesAllPointsOfAClosedPathAndGoesOn) {
    // The points are local to the path, which stands at height 1, so the corners in the world have
    // y = 1.
    const TestContent content{{"project.json", R"({"firstScene": "Path", "scenes": ["Path"]})"},
                              {"scenes/Path.json", R"({"$objects": [
        {"$id": "path", "$position": [0, 1, 0], "$components": [{"$type": "SplinePath", "m_loop": true,
            "m_localPosition": true, "m_points": [[0,0,0], [2,0,0], [2,0,2], [0,0,2]]}]},
        {"$name": "Lantern", "$components": [{"$type": "SplinePathRunner", "ReferencePath": "#path", "Speed": 1,
            "Loop": true, "LookToForward": true}]}]})"}};
    TestWorld world({.application = {.contentFolder = content.Folder()}, .types = {RegisterFoundationTypes}});
    LoadPath(world);
    const auto runner = SceneObject::FindFirst<SplinePathRunner>();
    // The first two corners come again at the end, so the runner has to close the loop and begin a
    // second round.
    std::vector<glm::vec3> corners = {{0, 1, 0}, {2, 1, 0}, {2, 1, 2}, {0, 1, 2}, {0, 1, 0}, {2, 1, 0}};
    for (int frame = 0; frame < 400 && !corners.empty(); ++frame) {
        world.Run(1, 0.05);
        // Only the next corner is looked at, so their order counts. At speed 1 a step of 0.05 s
        // moves the runner by about 0.05, too little to slip past a radius of 0.1 unseen.
        if (glm::distance(runner->Place()->Position(), corners.front()) < 0.1f) {
            corners.erase(corners.begin());
        }
    }
    EXPECT_TRUE(corners.empty()) << corners.size() << " corners were missed";

    const Host::Subscription pause = Host::HoldPlayTime();
    const glm::vec3 position = runner->Place()->Position();
    world.Run(3, 0.05);
    EXPECT_EQ(runner->Place()->Position(), position);
}

TEST(SplinePath, UsesAStoredCurveOfTodayAndRebuildsOlderOnes) {
    for (const int version : {SplineCurve::CURRENT_VERSION, SplineCurve::DEFAULT_VERSION}) {
        // The doubled braces become single ones in fmt, and the lone pair receives the version.
        const TestContent content{{"project.json", R"({"firstScene": "Path", "scenes": ["Path"]})"},
                                  {"scenes/Path.json", fmt::format(R"({{"$objects": [{{"$components": [
            {{"$type": "SplinePath", "m_points": [[0,0,0], [1,0,0]], "m_splineCurve": {{"Points": [[0,0,0], [5,0,0]],
              "Version": {}, "Length": 5, "m_partLengths": [5]}}}}]}}]}})",
                                                                   version)}};
        TestWorld world({.application = {.contentFolder = content.Folder()}, .types = {RegisterFoundationTypes}});
        LoadPath(world);
        const auto path = SceneObject::FindFirst<SplinePath>();
        // The stored curve is 5 long, but the path's own points are 1 apart, so the length tells
        // whether the stored curve was used or a new one was built from the points.
        EXPECT_NEAR(path->Length(), version == SplineCurve::CURRENT_VERSION ? 5 : 1, 0.01) << version;
    }
}

TEST(SplineCurve, KeepsWhatWasStored) {
    const SplineCurve straight({{0, 0, 0}, {0, 0, 4}}, false, 4);
    EXPECT_NEAR(straight.Length, 4, 1e-4);
    // The argument is a distance along the curve, not a share of it. Distances before the start or
    // past the end give the nearest end point.
    EXPECT_NEAR(straight.CalculatePosition(1).z, 1, 1e-4);
    EXPECT_EQ(straight.CalculatePosition(-1), glm::vec3(0));
    EXPECT_EQ(straight.CalculatePosition(5), glm::vec3(0, 0, 4));
}

TEST(SplinePathSetter, StandsWhereItsNumberSays) {
    const TestContent content{{"project.json", R"({"firstScene": "Path", "scenes": ["Path"]})"},
                              {"scenes/Path.json", R"({"$objects": [
        {"$id": "path", "$components": [{"$type": "SplinePath", "m_vectorLength": 4, "m_points": [[0,0,0], [4,0,0]]}]},
        {"$components": [{"$type": "SplinePathSetter", "m_path": "#path", "m_position": 0.75, "m_delay": 0.5}]}]})"}};
    TestWorld world({.application = {.contentFolder = content.Folder()}, .types = {RegisterFoundationTypes}});
    Host::Scenes::LoadAsync("Path", Host::Scenes::Mode::Replace).Forget();
    world.Run(3);
    // After the delay of 0.5, the position 0.75 is halfway through what remains: (0.75 - 0.5) / (1
    // - 0.5) = 0.5, and half of a path of length 4 is 2.
    EXPECT_NEAR(SceneObject::FindFirst<SplinePathSetter>()->Place()->Position().x, 2, 1e-3);
}

TEST(SplinePathSetter, WaitsForItsDelay) {
    EXPECT_FLOAT_EQ(SplinePathSetter::CalculateRate(0.5f, 0.4f), 0);
    EXPECT_FLOAT_EQ(SplinePathSetter::CalculateRate(0.5f, 0.75f), 0.5f);
    // A delay of 1 leaves no range to divide by; the rate is 0 rather than 0 / 0.
    EXPECT_FLOAT_EQ(SplinePathSetter::CalculateRate(1, 1), 0);
}

// ---- Noise ----

TEST(NoiseGenerator, TheSameSeedGivesTheSameCurve) {
    using Solvane::Math::Noise::Vector3NoiseGenerator;
    const auto make = [](std::uint32_t seed) {
        Vector3NoiseGenerator noise(2, {1, 0, 1}, seed);
        noise.AddNoiseLayer(1, 0.7f);
        noise.AddNoiseLayer(0.3f, 3);
        return noise;
    };
    bool isDifferent = false;
    for (float t = 0; t < 10; t += 0.37f) {
        // Both values come from fresh generators, so their equality cannot depend on earlier
        // calls.
        const glm::vec3 value = make(3).GetNoise(t);
        EXPECT_EQ(value, make(3).GetNoise(t));
        EXPECT_EQ(value.y, 0);
        // The layers have amplitudes 1 and 0.3, so their sum stays within 1.3.
        EXPECT_LE(std::abs(value.x), 1.3f);
        // Two seeds may agree at a single moment, so one difference over the whole range is
        // enough.
        isDifferent |= value != make(4).GetNoise(t);
    }
    EXPECT_TRUE(isDifferent);
    EXPECT_EQ(Vector3NoiseGenerator(2, {1, 1, 1}).GetNoise(1), glm::vec3(0));
}

// ---- Timelines ----

struct Wait {
    const char* name;
    Host::TimelineWrap wrap;
    // "rest" pauses the player and "hold" holds timelines in general. Both are undone after frame
    // 4, so the timeline loses frames 3 and 4 and the end moves from frame 6 to 8.
    const char* what;  // happens in frame 2
    int endsInFrame;   // 0: not within ten
};

TEST(PlayableDirectorExtention, WaitsUntilATimelineHasEndedByItsRules) {
    using Host::TimelineWrap;
    for (const auto& [name, wrap, what, endsInFrame] :
         {Wait{"held at its end", TimelineWrap::Hold, "", 6}, Wait{"held, stopped", TimelineWrap::Hold, "stop", 2},
          Wait{"held, destroyed", TimelineWrap::Hold, "destroy", 2},
          Wait{"held, paused", TimelineWrap::Hold, "pause", 0}, Wait{"looping", TimelineWrap::Loop, "", 6},
          Wait{"looping, stopped", TimelineWrap::Loop, "stop", 3},
          Wait{"looping, destroyed", TimelineWrap::Loop, "destroy", 3},
          Wait{"looping, paused", TimelineWrap::Loop, "pause", 0},
          Wait{"looping, paused for two frames", TimelineWrap::Loop, "rest", 8},
          Wait{"looping, behind a menu for two frames", TimelineWrap::Loop, "hold", 8},
          Wait{"stopping", TimelineWrap::None, "", 5}, Wait{"stopping, destroyed", TimelineWrap::None, "destroy", 2}}) {
        TestWorld world;
        const auto player = SceneObject::Create("Cut scene")->Add<Host::TimelinePlayer>();
        const auto timeline = std::make_shared<Host::Timeline>();
        timeline->length = 1;
        player->SetTimeline(timeline);
        player->SetWrap(wrap);
        player->Play();
        const auto waiting = PlayableDirectorExtention::WaitUntilTimelineEndAsync(player, {});
        // Declared outside the loop because the hold has to outlast the frame that takes it.
        Host::Subscription hold;
        int ended = 0;
        for (int frame = 1; frame <= 10 && !ended; ++frame) {
            world.Run();
            // A row without a step must not get in here, since the last branch destroys the
            // player.
            if (frame == 2 && *what) {
                const std::string_view step = what;
                if (step == "stop") {
                    player->Stop();
                } else if (step == "hold") {
                    hold = Host::HoldTimelines();
                } else if (step == "pause" || step == "rest") {
                    player->Pause();
                } else {
                    Host::DestroyNow(player);
                }
            }
            if (frame == 4 && std::string_view(what) == "rest") {
                player->Resume();
            }
            if (frame == 4) {
                hold.End();
            }
            // Asked right after the step, without another frame: a stop ends the wait for a held
            // timeline still in frame 2, for a looping one in frame 3.
            ended = waiting.IsDone() ? frame : 0;
        }
        EXPECT_EQ(ended, endsInFrame) << name;
        if (ended) {
            // A stopped or destroyed player is an ordinary end for the waiting code, not an
            // exception.
            EXPECT_NO_THROW(waiting.Result()) << name;
        }
    }
}

TEST(PlayableDirectorExtention, AStreamPlaysItsTimelineAndTellsOfTheStop) {
    TestWorld world;
    const auto player = SceneObject::Create("Cut scene")->Add<Host::TimelinePlayer>();
    const auto timeline = std::make_shared<Host::Timeline>();
    timeline->length = 1;
    player->SetTimeline(timeline);
    player->SetWrap(Host::TimelineWrap::None);
    player->Play();
    // Lets the timeline get on its way, so that a restart can be told from playing on.
    world.Run(3);
    std::string log;
    const auto playing = PlayableDirectorExtention::PlayAsStream(player);
    auto listening = playing.Subscribe([&] { log += "stopped "; }, [&] { log += "end "; });
    EXPECT_LT(player->Time(), 0.1);  // from its start
    world.Run(3);
    EXPECT_EQ(log, "");
    world.Run(4);
    EXPECT_EQ(log, "stopped end ");

    // Subscribing again plays the timeline anew. Ending that subscription stops the player without
    // telling the listener, so the log stays as it was.
    listening = playing.Subscribe([&] { log += "again "; });
    EXPECT_TRUE(player->IsPlaying());
    listening.End();
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_EQ(log, "stopped end ");
}

}  // namespace
}  // namespace Fennic
