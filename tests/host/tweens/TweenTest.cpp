/*
 * Plays tweens in a small world whose frames last 0.25 s unless a test says otherwise, and reads
 * the result from what they wrote. A Gauge lends a tween its getter and setter and logs each
 * number written, so a log shows both the values and how many frames wrote them. Handles only
 * steer a tween: one whose handle is dropped plays on, and a call on an ended one does nothing.
 * Waits, links, holds and sequences are checked through the same logs.
 */
#include "host/tweens/Tween.h"

#include "TestWorld.h"
#include "host/base/Errors.h"
#include "host/base/Math.h"
#include "host/frame/Waits.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"
#include "host/tweens/Sequence.h"
#include "host/tweens/TransformTweens.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

/// A number that tells how it was written.
struct Gauge {
    float value = 0;
    std::string log;

    // The callbacks keep a pointer to this gauge, so it must stay where it is and outlive the
    // tween.
    ValueTween<float> To(float end, float seconds) {
        return Tween::To([this] { return value; },
                         [this](float next) {
                             value = next;
                             log += fmt::format("{:g} ", next);
                         },
                         end, seconds);
    }
};

class TweenTest : public testing::Test {
protected:
    TestWorld m_world;
    Gauge m_gauge;
};

TEST_F(TweenTest, MovesWithTheFrames) {
    std::string log;
    // The closure needs a name: the coroutine reads its captures through it after the first wait,
    // so a temporary would be gone by then.
    const auto wait = [&]() -> Task<> {
        co_await Delay(1);
        log += "delay ";
    };
    const auto waiting = wait();
    m_gauge.To(1, 1)
        .Ease(Ease::Linear)
        .OnStart([&] { log += "start "; })
        .OnComplete([&] { log += "complete "; })
        .OnKill([&] { log += "kill "; });
    EXPECT_EQ(m_gauge.log, "");

    // Three frames of 0.25 s reach 0.75. The fourth ends the tween, and the fifth shows that
    // nothing is written afterwards.
    m_world.Run(3);
    EXPECT_EQ(m_gauge.log, "0.25 0.5 0.75 ");
    EXPECT_EQ(log, "start ");
    m_world.Run(2);
    EXPECT_EQ(m_gauge.log, "0.25 0.5 0.75 1 ");
    // Delay(1) and the tween end in the same frame, and the delay is resumed first. OnComplete
    // comes before OnKill.
    EXPECT_EQ(log, "start delay complete kill ");
}

// Each row changes a linear tween from 1 to 2 over 1 s. With the function, 0 gives 1 and 3 gives 1
// + 3 * 1 = 4, but the last write is the exact end, 2. A delay of 0.5 s leaves the first frame
// without a write, and the second writes the start. A plain loop writes 1 where its second round
// begins, while AddUp goes on from 2 to 3.
TEST_F(TweenTest, FollowsItsSettings) {
    const struct {
        const char* name;
        std::function<void(const ValueTween<float>&)> set;
        const char* expected;
    } cases[] = {
        {"ease", [](auto tween) { tween.Ease(Ease::InQuad); }, "1.0625 1.25 1.5625 2 "},
        {"function", [](auto tween) { tween.Ease([](float t) { return t < 0.5f ? 0 : 3; }); }, "1 4 4 2 "},
        {"delay", [](auto tween) { tween.Delay(0.5f); }, "1 1.25 1.5 1.75 2 "},
        {"loops", [](auto tween) { tween.Loops(2); }, "1.25 1.5 1.75 1 1.25 1.5 1.75 2 "},
        {"adding up", [](auto tween) { tween.Loops(2, TweenLoop::AddUp); }, "1.25 1.5 1.75 2 2.25 2.5 2.75 3 "},
        {"late", [](auto tween) { tween.Step(TweenStep::Late); }, "1.25 1.5 1.75 2 "},
        {"by hand", [](auto tween) { tween.Step(TweenStep::Manual); }, ""},
    };
    for (const auto& it : cases) {
        Gauge gauge;
        gauge.value = 1;
        const auto tween = gauge.To(2, 1).Ease(Ease::Linear);
        // The setters take the handle by value; the copy still refers to the same tween.
        it.set(tween);
        m_world.Run(10);
        EXPECT_EQ(gauge.log, it.expected) << it.name;
        // The manual tween is still alive here and would keep pointers to a gauge that is about to
        // go out of scope.
        tween.Kill();
    }
}

// The tweens are created in the middle of a frame, and that frame's 0.25 s must not count for
// them: the first writes 0, not 0.5. A tween of no length writes its end in that same frame,
// though not inside To. In the next 0.04 s the fixed one takes two steps of 0.02 s, each a third
// of its 0.06 s.
TEST_F(TweenTest, CountsFromTheFrameInWhichItBegan) {
    Gauge late;
    Gauge atOnce;
    const auto begin = [&]() -> Task<> {
        co_await NextFrame();
        m_gauge.To(1, 0.5f).Ease(Ease::Linear);
        late.To(1, 0.06f).Ease(Ease::Linear).Step(TweenStep::Fixed);
        atOnce.To(1, 0);
        EXPECT_EQ(atOnce.log, "");
    };
    const auto beginning = begin();
    m_world.Run(1, 0.25);
    EXPECT_EQ(m_gauge.log, "0 ");
    EXPECT_EQ(atOnce.log, "1 ");
    EXPECT_EQ(late.log, "");
    m_world.Run(1, 0.04);
    EXPECT_EQ(late.log, "0.333333 0.666667 ");
    EXPECT_EQ(m_gauge.log, "0 0.08 ");
}

TEST_F(TweenTest, IsStoppedSkippedAndSentElsewhere) {
    const auto tween = m_gauge.To(1, 1).Ease(Ease::Linear);
    m_world.Run(2);
    tween.Pause();
    EXPECT_FALSE(tween.IsPlaying());
    m_world.Run(2);
    tween.Play();
    m_world.Run();
    EXPECT_EQ(std::exchange(m_gauge.log, ""), "0.25 0.5 0.75 ");

    // Starts from the current 0.75 and has 2 to go in 0.5 s, so one frame later it is at 1.75.
    tween.Redirect(2.75f, 0.5f);
    m_world.Run();
    EXPECT_EQ(std::exchange(m_gauge.log, ""), "1.75 ");
    // Returns to the start of the redirected way, 0.75, and not to the original 0.
    tween.Restart();
    m_world.Run();
    tween.Complete();
    EXPECT_EQ(std::exchange(m_gauge.log, ""), "0.75 1.75 2.75 ");

    EXPECT_FALSE(tween.IsAlive());
    // The tween has ended, so these calls must neither write nor fail, and the callback must never
    // be called.
    tween.Complete();
    tween.Restart();
    tween.Redirect(9, 0);
    tween.OnComplete([] { ADD_FAILURE(); });
    m_world.Run();
    EXPECT_EQ(m_gauge.log, "");
}

// One frame takes the tween halfway, to 0.5. Jumping then leaves the gauge at 1, stopping leaves
// it at 0.5. No frame runs after the cancellation, so the wait has to be over when Cancel returns.
TEST_F(TweenTest, EndsItsWaitsInsideTheCancelCall) {
    const struct {
        OnCancel onCancel;
        float value;
        bool throws;
    } cases[] = {
        {OnCancel::JumpAndThrow, 1, true},
        {OnCancel::StopAndThrow, 0.5f, true},
        {OnCancel::JumpAndGoOn, 1, false},
        {OnCancel::StopAndGoOn, 0.5f, false},
    };
    for (const auto& it : cases) {
        for (const bool isCancelledBefore : {false, true}) {
            Gauge gauge;
            CancellationSource source;
            const auto tween = gauge.To(1, 0.5f).Ease(Ease::Linear);
            m_world.Run();
            if (isCancelledBefore) {
                source.Cancel();
            }
            const auto wait = tween.Async(source.Token(), it.onCancel);
            EXPECT_EQ(wait.IsDone(), isCancelledBefore);
            source.Cancel();
            ASSERT_TRUE(wait.IsDone());
            EXPECT_EQ(gauge.value, it.value);
            // A token cancelled beforehand makes the wait throw in every mode, though the gauge is
            // still moved or left as the mode says.
            if (it.throws || isCancelledBefore) {
                EXPECT_THROW(wait.Result(), CancelledException);
            } else {
                EXPECT_NO_THROW(wait.Result());
            }
        }
    }
}

TEST_F(TweenTest, EndsWithTheObjectItIsLinkedTo) {
    const auto lamp = SceneObject::Create("Lamp");
    const auto wait = m_gauge.To(1, 1).LinkTo(lamp.Get()).Async();
    // Not linked by hand: a tween of a transform ends with that transform's object.
    const auto turn = TweenTurn(lamp->Place(), {0, 90, 0}, 1, Space::Own);
    m_world.Run();
    DestroyNow(lamp);
    EXPECT_FALSE(turn.IsAlive());
    EXPECT_THROW(wait.Result(), CancelledException);
    m_gauge.log.clear();
    m_world.Run();
    EXPECT_EQ(m_gauge.log, "");
}

// The throw from OnStep ends the tween, and the second one from OnKill must not hinder that. The
// other tween still gets its write in the same frame.
TEST_F(TweenTest, AFailureEndsItAndReachesWhoWaits) {
    const auto tween = m_gauge.To(1, 1).OnStep([] { throw FormatException("no"); }).OnKill([] {
        throw FormatException("and no again");
    });
    const auto wait = tween.Async();
    Gauge other;
    other.To(1, 0);
    m_world.Run();
    EXPECT_FALSE(tween.IsAlive());
    EXPECT_THROW(wait.Result(), FormatException);
    EXPECT_EQ(other.value, 1);
}

TEST_F(TweenTest, HoldsPauseWhatPlaysAndNothingElse) {
    Gauge paused;
    Gauge neverHeld;
    Gauge later;
    const auto held = m_gauge.To(1, 1).Ease(Ease::Linear);
    const auto pausedTween = paused.To(1, 1);
    pausedTween.Pause();
    neverHeld.To(1, 1).Ease(Ease::Linear).NeverHeld();
    m_world.Run();

    // Two holds at once: the tweens go on only when both have ended.
    auto hold = HoldTweens();
    auto other = HoldTweens();
    EXPECT_FALSE(held.IsPlaying());
    // Begun during the holds and therefore not stopped by them.
    later.To(1, 0.5f).Ease(Ease::Linear);
    m_world.Run(3);
    EXPECT_EQ(m_gauge.log, "0.25 ");
    EXPECT_EQ(later.log, "0.5 1 ");
    EXPECT_EQ(neverHeld.log, "0.25 0.5 0.75 1 ");

    hold.End();
    m_world.Run();
    EXPECT_EQ(m_gauge.log, "0.25 ");
    other.End();
    m_world.Run();
    EXPECT_EQ(m_gauge.log, "0.25 0.5 ");
    // Ending the holds must not start a tween that was paused by its own handle.
    EXPECT_EQ(paused.log, "");
}

// The first frame plays nothing. One round then has the first tween until 0.5 s with the joined
// one beside it, the call at 0.5 s, the next tween until 0.75 s and a gap until 1 s. Two rounds
// make 2 s, so the end comes in the ninth frame.
TEST_F(TweenTest, SequencesPlayTheirPartsInOrder) {
    std::string log;
    Gauge beside;
    const auto first = m_gauge.To(1, 0.5f).Ease(Ease::Linear);
    auto sequence = Sequence()
                        .Append(first)
                        .Join(beside.To(4, 0.25f).Ease(Ease::Linear))
                        .Call([&] { log += "turn "; })
                        .Append(m_gauge.To(2, 0.25f).Ease(Ease::Linear))
                        .Interval(0.25f);
    sequence.Loops(2).OnComplete([&] { log += "end "; });
    m_world.Run();
    EXPECT_EQ(m_gauge.log, "");

    const auto wait = sequence.Async();
    const auto firstWait = first.Async();
    m_world.Run();
    EXPECT_FALSE(firstWait.IsDone());
    m_world.Run(2);
    EXPECT_TRUE(firstWait.IsDone());
    // The second 1 is the first write of the appended tween, which read its start when its turn
    // came and not when it was made, as the gauge was then 0.
    EXPECT_EQ(m_gauge.log, "0.5 1 1 2 ");
    EXPECT_EQ(beside.log, "4 ");
    EXPECT_EQ(log, "turn ");
    m_world.Run(4);
    EXPECT_EQ(log, "turn turn ");
    EXPECT_FALSE(wait.IsDone());
    m_world.Run();
    EXPECT_EQ(log, "turn turn end ");
    EXPECT_TRUE(wait.IsDone());
}

// The parent's turn of 90 degrees tells the ways apart. A local z of 2 becomes 2 along world x.
// The short way from 90 to 350 goes back by 100, with 40 at half time, while the full way to 450
// goes forward through 270. A turn about world x shows as roll, because the object's own z axis
// points along world x.
TEST_F(TweenTest, MovesTransformsInEachWay) {
    const struct {
        const char* name;
        std::function<Tween(const Ref<Transform>&)> begin;
        const char* half;
        const char* end;
    } cases[] = {
        {"position", [](auto& place) { return TweenPosition(place, {5, 2, 3}, 1).Ease(Ease::Linear); },
         "(3 2 3) (0 90 0)", "(5 2 3) (0 90 0)"},
        {"local position", [](auto& place) { return TweenLocalPosition(place, {0, 0, 2}, 1).Ease(Ease::Linear); },
         "(2 2 3) (0 90 0)", "(3 2 3) (0 90 0)"},
        {"one axis", [](auto& place) { return TweenPositionAlong(place, Axis::Up, 4, 1).Ease(Ease::Linear); },
         "(1 3 3) (0 90 0)", "(1 4 3) (0 90 0)"},
        {"short way",
         [](auto& place) { return TweenRotation(place, EulerRotation({0, 350, 0}), 1).Ease(Ease::Linear); },
         "(1 2 3) (0 40 0)", "(1 2 3) (0 350 0)"},
        {"full way", [](auto& place) { return TweenEulerAngles(place, {0, 450, 0}, 1).Ease(Ease::Linear); },
         "(1 2 3) (0 270 0)", "(1 2 3) (0 90 0)"},
        {"about own axis", [](auto& place) { return TweenTurn(place, {60, 0, 0}, 1, Space::Own).Ease(Ease::Linear); },
         "(1 2 3) (30 90 0)", "(1 2 3) (60 90 0)"},
        {"about world axis",
         [](auto& place) { return TweenTurn(place, {60, 0, 0}, 1, Space::World).Ease(Ease::Linear); },
         "(1 2 3) (0 90 30)", "(1 2 3) (0 90 60)"},
    };
    for (const auto& it : cases) {
        const auto shaft = SceneObject::Create("Shaft");
        shaft->Place()->SetPose({{1, 2, 3}, EulerRotation({0, 90, 0})});
        const Ref<Transform> cabin = SceneObject::Create("Cabin", shaft->Place())->Place();
        const auto pose = [&] {
            // Rounding keeps small float errors of the rotations out of the compared text.
            const auto round = [](const glm::vec3& v) {
                return fmt::format("({} {} {})", Round(v.x), Round(v.y), Round(v.z));
            };
            return round(cabin->Position()) + " " + round(cabin->EulerAngles());
        };
        const Tween tween = it.begin(cabin);
        m_world.Run(2);
        EXPECT_EQ(pose(), it.half) << it.name;
        m_world.Run(2);
        EXPECT_EQ(pose(), it.end) << it.name;
    }
}

}  // namespace
}  // namespace Host
