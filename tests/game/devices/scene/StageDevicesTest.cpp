/*
 * Checks remote emitters with their receivers, a lever and two kinds of time limit in small scenes
 * written as JSON. A StealthRig builds each scene, lets frames or seconds pass, and keeps the
 * names of the events it was told to watch until Heard or Told is asked for them. The tests
 * therefore follow one pattern: change something, let time pass, and compare what was heard and
 * what is shown. Pauses come up in both groups, since neither a hover, a lever nor a countdown may
 * move on in one.
 */
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "game/devices/facility/LeverObject.h"
#include "game/devices/scene/remote/RemoteActions.h"
#include "game/devices/scene/time_limit/TimeLimitSequence.h"
#include "game/devices/scene/time_limit/UITimeLimitDisplay.h"
#include "game/stealth_npc/stealth/StealthRig.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Solvane::Stealth {
namespace {

using namespace RemoteAction;
using UI::TimeLimit::UITimeLimitDisplay;

// Far stands at exactly the reach of 5, and Moved starts behind the emitter. Foreign is the
// nearest of all at 1, but on another channel, so it would be the one found if channels were
// ignored.
constexpr const char* Remotes =
    R"({"$name": "Emitter", "$components": [{"$type": "RemoteActionEmitter", "m_emitMaxDistance": 5}]},
    {"$name": "Far", "$position": [0, 0, 5], "$components": [{"$type": "RemoteActionReceiver"}]},
    {"$name": "Moved", "$position": [0, 0, -9], "$components": [{"$type": "RemoteActionReceiver"}]},
    {"$name": "Foreign", "$position": [0, 0, 1], "$components": [{"$type": "RemoteActionReceiver", "m_remoteChannelId": 1}]})";

TEST(RemoteAction, ReachesTheNearestReceiverOfItsChannelWithinItsCone) {
    StealthRig rig(Remotes);
    const auto emitter = rig.The<RemoteActionEmitter>();
    // At (2, 0, 2) the receiver is 45 degrees to the side and still found, at (2.4, 0, 2) it is
    // about 50 and no longer. (3, 0, 4) is 5 away, just like Far, and loses to it, and 6 is out of
    // reach.
    const std::pair<glm::vec3, const char*> cases[] = {
        {{0, 0, 2}, "Moved"}, {{2, 0, 2}, "Moved"}, {{2.4f, 0, 2}, "Far"}, {{3, 0, 4}, "Far"}, {{0, 0, 6}, "Far"}};
    for (const auto& [place, name] : cases) {
        rig.Named("Moved").SetPosition(place);
        rig.Frames(1);
        EXPECT_EQ(emitter->CurrentHover()->ThisObject()->ObjectName(), name) << place.x;
        EXPECT_EQ(emitter->RemoteEmitReturn(), emitter->CurrentHover());
    }
    // Moved still stands at 6 from the last case, so nothing is left within 5. No frame runs after
    // this move, so the emission has to look afresh instead of giving back the last hover.
    rig.Named("Far").SetPosition({0, 0, 5.01f});
    EXPECT_FALSE(emitter->RemoteEmitReturn());
}

TEST(RemoteAction, MovesItsHoverOnUnlessTheClockHasFrozenIt) {
    using Object = Host::Ref<Host::SceneObject>;
    StealthRig rig(Listed(Remotes, R"({"$template": "Controls/Lever"})"));
    const auto emitter = rig.The<RemoteActionEmitter>();
    const auto moved = rig.The<RemoteActionReceiver>("Moved");
    rig.Watch<Object>(*emitter, {"m_eventOnHoverEnter", "m_eventOnHoverExit"}, "E.");
    rig.Watch<Object>(*moved, {"m_eventOnHoverEnter", "m_eventOnHoverExit"}, "M.");
    const auto lever = rig.The<Lever::LeverObject>();
    const glm::quat arm = rig.Named("Lever/Arm").Rotation();
    // Both the nearer receiver and the lever's new rest are set during the pause. Neither may show
    // in the three frames that follow, and both have to take effect once it ends.
    rig.SetPaused(true);
    moved->Place()->SetPosition({0, 0, 2});
    lever->SetRest(Lever::LeverObject::LeverPosType::Down);
    rig.Frames(3);
    EXPECT_EQ(std::pair(rig.Heard(), rig.Named("Lever/Arm").Rotation()), std::pair(std::string(), arm));

    // Far was hovered before the watching began, hence the exit that comes first. An exit precedes
    // the next enter, and the receiver is told before the emitter. With Moved disabled and Far
    // destroyed, an exit without an enter is left.
    const std::pair<std::function<void()>, const char*> steps[] = {
        {[&] { rig.SetPaused(false); }, "E.eventOnHoverExit M.eventOnHoverEnter E.eventOnHoverEnter"},
        {[&] { moved->SetEnabled(false); }, "M.eventOnHoverExit E.eventOnHoverExit E.eventOnHoverEnter"},
        {[&] { Host::DestroyNow(rig.Named("Far").Self()); }, "E.eventOnHoverExit"},
    };
    for (const auto& [deed, events] : steps) {
        deed();
        rig.Frames(3);
        EXPECT_EQ(rig.Heard(), events);
    }
    EXPECT_NE(rig.Named("Lever/Arm").Rotation(), arm);
}

// A countdown panel with the given limit, and a sequence "Talk" that does nothing but wait 200
// frames, for the test that needs one running.
struct Countdown : StealthRig {
    Countdown(int limit, bool isActive)
        : StealthRig(fmt::format(R"({{"$template": "Controls/Countdown", "$active": {}, "$components": [
              {{"$type": "UITimeLimitDisplay", "$part": true, "m_timeLimitDuration": {}}}]}},
              {{"$name": "Talk", "$components": [{{"$type": "SequenceComponentEmbed", "m_commands": [
                  {{"$type": "CommandWaitFrame", "FrameCount": 200}}]}}]}})",
                                 isActive, limit)) {
        Watch(*display, {"m_onTimeup"});
    }

    static int Shown() { return 10 * DigitOf("Tens") + DigitOf("Units"); }

    static int DigitOf(std::string_view name) {
        const auto sprite = The<Host::SpriteVisual>(name)->GetSprite();
        // Finds the digit by comparing the sprite with the ten built-in ones, so the sprite has to
        // be one of them: the result of the search is read without a check.
        return *std::ranges::find(std::views::iota(0, 10), sprite, [](int digit) {
            return Host::Assets::BuiltIn<Host::Sprite>(fmt::format("Controls/Digit{}", digit));
        });
    }

    // Initialised after the base class has built the scene and before the constructor's body,
    // which already watches it.
    const Host::Ref<UITimeLimitDisplay> display = The<UITimeLimitDisplay>();
};

TEST(TimeLimit, ShowsWhatIsLeftAlsoOnAPanelThatWasInactive) {
    // The columns are limit, active at the start, number, bar width and events after 1.5 seconds.
    // Of 30 seconds 28.5 are left: 28 is shown, and the bar is 28.5 / 30 = 0.95. Of 120 the bar
    // shows 118.5 / 120 = 0.9875, but two digits stop at 99.
    const std::tuple<int, bool, int, float, const char*> cases[] = {{0, true, 0, 0, "onTimeup"},
                                                                    {30, true, 28, 0.95f, ""},
                                                                    {30, false, 28, 0.95f, ""},
                                                                    {120, true, 99, 0.9875f, ""}};
    for (const auto& [limit, isActive, number, width, events] : cases) {
        Countdown rig(limit, isActive);
        EXPECT_FALSE(rig.display->Self()->IsActiveSelf());
        rig.display->Open();
        rig.Wait(1.5);
        EXPECT_EQ(rig.Shown(), number) << limit;
        EXPECT_NEAR(rig.Named("Board/Bar").LocalScale().x, width, 0.002f) << limit;
        EXPECT_EQ(rig.Heard(), events);
    }
}

TEST(TimeLimit, StandsStillInAPauseOrWhenStoppedAndIsLostInASequence) {
    Countdown rig(2, true);
    rig.display->Open();
    rig.SetPaused(true);
    rig.Wait(3);
    rig.SetPaused(false);
    rig.Wait(0.5);
    rig.display->Stop();
    rig.Wait(3);
    // Of the 2 seconds just 0.5 were counted, so 1.5 are left and the panel shows 1. The 3 seconds
    // in the pause and the 3 after Stop leave no trace.
    EXPECT_EQ(rig.Shown(), 1);

    rig.The<Velin::BaseSequenceComponent>("Talk")->Play();
    rig.display->Open();
    rig.Wait(4);
    EXPECT_EQ(std::pair(rig.Shown(), rig.Heard()), std::pair(0, std::string()));
}

TEST(TimeLimit, ASilentOneCountsFromItsLastStartWithoutPausesAndCanBeCancelled) {
    // The sequence to play at time-up sits on the same object and lasts one frame, so its end
    // tells that the limit of 1 second has run out.
    StealthRig rig(
        R"({"$id": "limit", "$components": [{"$type": "TimeLimitSequence", "m_timeLimit": 1, "m_sequenceOnTimeup": "#limit"},
        {"$type": "SequenceComponentEmbed", "m_commands": [{"$type": "CommandWaitFrame", "FrameCount": 1}]}]})");
    const auto limit = rig.The<MonitorInteraction::TimeLimitSequence>();
    rig.Note(rig.The<Velin::BaseSequenceComponent>()->OnEndAsObservable(), "played");
    // The two starts are 0.7 seconds apart. Counted from the first, the limit would be over during
    // the second wait; counted from the last, it is still open when it is cancelled.
    for (int start = 0; start < 2; ++start) {
        limit->StartTimer();
        rig.Wait(0.7);
    }
    limit->CancelTimer();
    rig.Wait(2);
    limit->StartTimer();
    rig.SetPaused(true);
    rig.Wait(3);
    rig.SetPaused(false);
    EXPECT_EQ(rig.Told(), "");
    rig.Wait(3);
    EXPECT_EQ(rig.Told(), "played");
}

}  // namespace

}  // namespace Fennic::Solvane::Stealth
