/*
 * Drives simulated hands through the reading of objects and compares the indicator's progress and
 * the events heard with what is expected. A read takes a hand on the object, a grip that selects
 * it and a trigger that fills its indicator; letting go of either makes the indicator retract.
 * ReadingRig offers these steps for the shipped right hand, while tests with proxies, other hands
 * or effects describe their own objects as JSON text. Heard() returns the events since its last
 * call, so where it is called decides what an expectation covers. Trigger and grip keep their
 * state between steps, so a test must release them before it can press them anew.
 */
#include "engine/core/hub/VelinManager.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/state/VelinStateController.h"
#include "game/exploration/psychometry/PsychometryDetectors.h"
#include "game/exploration/psychometry/PsychometryEffects.h"
#include "game/exploration/psychometry/PsychometryIndicator.h"
#include "game/exploration/psychometry/PsychometryObject.h"
#include "game/exploration/psychometry/PsychometryPlayer.h"
#include "game/interaction/ControlRig.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/InteractionManager.h"
#include "host/picture/particles/Particles.h"

namespace Fennic::Solvane::Psychometry::Impl {
namespace {

using Interaction::ControlRig;
using Interaction::Device;

// Here and There must match the positions of the vase and the jug in TwoThings, whose text cannot
// refer to these constants.
constexpr glm::vec3 Here{0, 1.3f, 0.5f};
constexpr glm::vec3 There{0.6f, 1.3f, 0.5f};
constexpr auto Left = Host::Hand::Left;

constexpr auto TwoThings = R"(
    {"$template": "Reading/Readable", "$name": "Vase", "$position": [0, 1.3, 0.5]},
    {"$template": "Reading/Readable", "$name": "Jug", "$position": [0.6, 1.3, 0.5]})";

/// The shipped right hand and things to read. It hears of the player's events, and of the vase's indicator.
struct ReadingRig : ControlRig {
    // The base opens the scene first, then player and vase are looked up in it, and only then does
    // the body watch their events. Other objects passed in must therefore also include a "Vase"
    // with an indicator. Heard() gives the names in short form: m_onSelectExitedEvent is heard as
    // "onSelectExited".
    explicit ReadingRig(std::vector<Edit> edits = {}, const std::string& objects = TwoThings)
        : ControlRig(objects, Device::Headset, std::move(edits)) {
        Watch(*player, {"m_onHoverEnterdEvent", "m_onHoverExitedEvent", "m_onSelectEnteredEvent",
                        "m_onSelectExitedEvent", "m_onComplete"});
        Watch(*vase, {"m_onCompletion"});
    }

    static Host::SimulatedHeadset::Controller& Right() { return Host::SimulatedHeadset::Current()->right; }

    // Throws away the events of the approach and the grip, so that a test hears only what follows
    // them.
    void Grab(const glm::vec3& point) {
        PutHand(point);
        Play("grip: right");
        Heard();
    }

    // Leaves the trigger down when it returns. It stays so through later grips and moves until
    // Release is called.
    void Pull(double seconds) {
        Right().trigger = 1;
        Wait(seconds);
    }

    void Release(double seconds) {
        Right().trigger = 0;
        Wait(seconds);
    }

    const Host::Ref<PsychometryPlayer> player = The<PsychometryPlayer>();
    const Host::Ref<PsychometryIndicator> vase = The<PsychometryIndicator>("Vase");
};

// ---- Hover lists ----

TEST(PsychometryHovers, FollowHandsThatComeAndGo) {
    // The stranger can hover but is no PsychometryHand. StandIn stands for the hand in Elsewhere
    // through a proxy, although that hand itself is never near. The vase's object is marked as not
    // available, yet it has to be listed all the same.
    ControlRig rig(R"(
        {"$template": "Reading/Readable", "$name": "Vase", "$position": [0, 1.3, 0.5],
         "$components": [{"$type": "PsychometryObject", "$part": true, "m_available": false}]},
        {"$name": "Stranger", "$position": [0, 5, 0], "$components": [
            {"$type": "Collider", "m_isTrigger": true, "m_size": [0.1, 0.1, 0.1]}, {"$type": "HoverOnlyInteractor"}]},
        {"$name": "Elsewhere", "$id": "elsewhere", "$components": [{"$type": "PsychometryHand"}]},
        {"$name": "StandIn", "$position": [0, 5, 0], "$components": [
            {"$type": "Collider", "m_isTrigger": true, "m_size": [0.1, 0.1, 0.1]}, {"$type": "HoverOnlyInteractor"},
            {"$type": "PsychometryHandProxy", "m_target": "#elsewhere"}]})");
    const auto hands = rig.The<PsychometryHandHoverDetector>("Vase");
    // This list belongs to the right hand: it stays at 1 when the left hand joins and drops to 0
    // as soon as the right one leaves.
    const auto things = rig.The<PsychometryObjectHoverDetector>();
    rig.Watch(*hands, {"m_onHoverEntered", "m_onHoverExited"});

    // The steps build on one another. The events mark only the change between no hand and some
    // hand: the second hand to come and the first to leave are silent. When a proxy's target is
    // destroyed, its entry goes although StandIn has not moved.
    const struct {
        const char* name;
        std::function<void()> deed;
        std::size_t hands, things;
        const char* heard;
    } steps[] = {
        {"a foreign interactor comes", [&] { rig.Named("Stranger").SetPosition(Here); }, 0, 0, ""},
        {"the right hand comes", [&] { rig.PutHand(Here); }, 1, 1, "onHoverEntered"},
        {"the left hand comes", [&] { rig.PutHand(Here, Left); }, 2, 1, ""},
        {"the right hand leaves", [&] { rig.PutHand(rig.Away); }, 1, 0, ""},
        {"the left hand leaves", [&] { rig.PutHand(rig.Away, Left); }, 0, 0, "onHoverExited"},
        {"a proxy comes", [&] { rig.Named("StandIn").SetPosition(Here); }, 1, 0, "onHoverEntered"},
        {"its target is destroyed", [&] { Host::Destroy(rig.Named("Elsewhere").Self()); }, 0, 0, "onHoverExited"},
        {"the right hand comes back", [&] { rig.PutHand(Here); }, 1, 1, "onHoverEntered"},
        {"the object is destroyed", [&] { Host::Destroy(rig.The<PsychometryObject>("Vase")); }, 1, 0, ""},
    };
    for (const auto& step : steps) {
        SCOPED_TRACE(step.name);
        step.deed();
        rig.Frames(5);
        EXPECT_EQ(hands->Hovers().size(), step.hands);
        EXPECT_EQ(things->Hovers().size(), step.things);
        EXPECT_EQ(rig.Heard(), step.heard);
    }
    // The three are Stranger, StandIn and the right hand.
    EXPECT_EQ(rig.The<Host::Interactable>("Vase")->Hovering().size(), 3);  // those that were not listed have touched it
}

// ---- Reads ----

TEST(PsychometryRead, RetractsWhenReleasedEarlyAndCompletesOnce) {
    ReadingRig rig;
    rig.Grab(Here);
    rig.Pull(0.6);
    rig.Release(0.1);
    // The pull brings the indicator to about 0.6 and a tenth of a second takes away 0.2, so it
    // retracts about twice as fast as it fills.
    EXPECT_NEAR(rig.vase->ProgressRate(), 0.4, 0.06);
    rig.Pull(0.3);
    // The grip is let go while the trigger is still down, which must retract the indicator too.
    // From about 0.7 it needs some 0.35 s, so 0.5 s is enough to reach 0.
    rig.Play("let go: right\nwait: 0.5");
    EXPECT_EQ(rig.vase->ProgressRate(), 0);
    EXPECT_EQ(rig.Heard(), "onSelectExited");

    // The trigger is still down from the last pull and has to come up first, so that the next read
    // begins with a fresh press.
    rig.Release(0.1);
    rig.Grab(Here);
    rig.Pull(1.5);
    rig.Play("let go: right");
    // Holding on for half a second after the end brings no second completion, and letting go of a
    // completed object raises no onSelectExited.
    EXPECT_EQ(rig.Heard(), "onCompletion onComplete");

    rig.Play("grip: right");  // a completed object is refused
    EXPECT_FALSE(rig.player->GetSelectedPsychometryObject());
}

TEST(PsychometryRead, AnIndicatorCanBeginAnewAsSoonAsItIsFull) {
    ReadingRig rig;
    auto& full =
        const_cast<Host::AuthoredEvent<>&>(ContentCheck::FieldOf<Host::AuthoredEvent<>>(*rig.vase, "m_onCompletion"));
    // The handler starts the indicator again from inside its own completion event, so nothing that
    // the indicator does after raising the event may undo the restart. Of the 1.5 s, one fills it
    // the first time and the rest brings it to 0.5.
    const auto again = full.Add([&] {
        rig.vase->ResetCompletion();
        rig.vase->Play();
    });
    rig.vase->Play();
    rig.Wait(1.5);
    EXPECT_NEAR(rig.vase->ProgressRate(), 0.5, 0.06);
}

// The parameter is the input that takes the place of the right trigger in the hand's JSON.
class PsychometryTriggerInput : public testing::TestWithParam<const char*> {};

TEST_P(PsychometryTriggerInput, FillsTheIndicatorInItsDuration) {
    ReadingRig rig({{"reading/hand.json", "Platform/RightTrigger", GetParam()}});
    rig.Grab(Here);
    rig.Pull(0.95);
    // The two checks, at 0.95 and 1.05 s, enclose the duration of 1 s from both sides.
    EXPECT_FALSE(rig.vase->IsCompleted());
    rig.Wait(0.1);
    EXPECT_TRUE(rig.vase->IsCompleted());
}

// The second value replaces the text with itself, so that run uses the hand as shipped. The runs
// get names of their own because a test name may not contain the slash that is in the values.
INSTANTIATE_TEST_SUITE_P(PsychometryRead, PsychometryTriggerInput,
                         testing::Values("Inventory/AskInput", "Platform/RightTrigger"),
                         [](const auto& each) { return each.index == 0 ? "Pressed" : "Held"; });

TEST(PsychometryRead, BeginsAlsoWhenTheTriggerIsDownBeforeTheGrip) {
    ReadingRig rig;
    // The trigger goes down with nothing in the hand. The read must then start at the grip without
    // a new press, and 1.1 s is just enough to fill the indicator.
    rig.Pull(0.1);
    rig.Grab(Here);
    rig.Wait(1.1);
    EXPECT_TRUE(rig.vase->IsCompleted());
}

TEST(PsychometryRead, RetractsWhenBothInputsHoldInOneFrame) {
    // Puts the trigger in the place of the input for its release, so both conditions are true
    // while it is pulled. Retracting must win, which keeps the progress at 0.
    ReadingRig rig({{"reading/hand.json", "Reading/RightReleased", "Platform/RightTrigger"}});
    rig.Grab(Here);
    rig.Pull(0.5);
    EXPECT_EQ(rig.vase->ProgressRate(), 0);
}

TEST(PsychometryRead, EndsWhenTheHandLeavesTheObjectOrThatIsDestroyed) {
    ReadingRig rig;
    rig.Grab(Here);
    rig.Pull(0.3);
    rig.PutHand(rig.Away);
    // The grip is still closed here, so it is the distance that ends the selection.
    EXPECT_FALSE(rig.Palm().HasSelection());
    EXPECT_EQ(rig.Heard(), "onSelectExited onHoverExited");

    rig.Play("let go: right");
    rig.Grab(There);
    // Only the component goes and the jug itself stays. The order differs from that of a hand that
    // leaves: the hover ends before the selection.
    Host::DestroyNow(rig.The<PsychometryObject>("Jug"));
    rig.Frames(1);
    EXPECT_EQ(rig.Heard(), "onHoverExited onSelectExited");

    rig.Play("let go: right");
    rig.Grab(Here);
    // Now the whole object goes, together with its indicator. Just the end of the selection is
    // checked here, not the order or the other events.
    Host::DestroyNow(rig.Named("Vase").Self());
    rig.Frames(1);
    EXPECT_TRUE(rig.Heard().contains("onSelectExited"));
}

TEST(PsychometryRead, IsDroppedWithoutEventsByAPlayerThatIsSwitchedOff) {
    ReadingRig rig;
    rig.Grab(Here);
    rig.Pull(0.5);
    rig.player->SetEnabled(false);
    rig.Wait(1);
    // A new grip with the player switched off must not start anything either, so the list of
    // events stays empty to the end.
    rig.Play("let go: right\ngrip: right");
    EXPECT_EQ(rig.vase->ProgressRate(), 0);
    EXPECT_EQ(rig.Heard(), "");
}

TEST(PsychometryRead, IsOfOneObjectAtATimeAndOfNoneWithoutAnIndicator) {
    using namespace Module::Generic;
    ReadingRig rig;
    const auto never = Validator::Create([] { return false; });
    const auto& nothing = Runner::Dummy();
    PsychometryPlayerProcessor processor({never, never,
                                          Validator::Create<Host::Ref<IPsychometryObject>>([](auto) { return true; }),
                                          nothing, nothing, nothing, nothing, nothing, nothing, nullptr, nothing});
    const Host::Ref<IPsychometryObject> vase = rig.The<PsychometryObject>("Vase");
    const Host::Ref<IPsychometryObject> jug = rig.The<PsychometryObject>("Jug");
    // While the vase is selected, the jug can neither be entered nor end the vase's selection. The
    // vase must be out again before the next part, or the jug would be refused for that reason and
    // not for its missing indicator.
    EXPECT_TRUE(processor.OnSelectEntered(vase));
    EXPECT_FALSE(processor.OnSelectEntered(jug));
    EXPECT_FALSE(processor.OnSelectExited(jug));
    EXPECT_TRUE(processor.OnSelectExited(vase));

    std::string warnings;
    const auto listening =
        Host::Log::MessagesAsObservable().Subscribe([&](const Host::LogMessage& entry) { warnings += entry.text; });
    Host::DestroyNow(jug->Indicator().HostObject());
    EXPECT_FALSE(processor.OnSelectEntered(jug));
    EXPECT_FALSE(processor.OnSelectEntered(jug));
    // Both refusals add to the same text, so a second warning would show up as a repetition: the
    // message may come only once per object.
    EXPECT_EQ(warnings, "Jug cannot be read, because it has no indicator.");
}

TEST(PsychometryProxy, WithoutAnotherTargetSaysSoAndIsNeverFound) {
    ControlRig rig(R"(
        {"$template": "Reading/Zone", "$name": "Mirror", "$id": "mirror", "$position": [0, 1.3, 0.5],
         "$components": [{"$type": "PsychometryObjectProxy", "$part": true, "m_target": "#mirror"}]},
        {"$name": "Orphan", "$components": [{"$type": "PsychometryHandProxy"}]})");
    // Takes the expected errors out of the rig, so that they do not stay there as unexpected ones.
    const std::string errors = std::exchange(rig.errors, "");
    EXPECT_TRUE(errors.contains(
        "Mirror cannot use itself as the proxy target (Fennic.Solvane.Psychometry.PsychometryObjectBase"))
        << errors;
    EXPECT_TRUE(errors.contains("Orphan cannot find the proxy target (Fennic.Solvane.Psychometry.PsychometryHandBase"))
        << errors;
    rig.PutHand(Here);
    // The palm does hover over the mirror's zone, so the empty list is due to the proxy and not to
    // a hand that missed it.
    EXPECT_TRUE(rig.Palm().HasHover() && rig.The<PsychometryObjectHoverDetector>()->Hovers().empty());
}

TEST(PsychometryProxy, MayLeadThroughOthersButNotInACircle) {
    // Doubled braces come out of fmt as single ones. The name also serves as the id that other
    // proxies point to, and the bool is written as true or false, which is valid JSON.
    const auto proxy = [](std::string_view name, std::string_view target, bool isActive = true) {
        return fmt::format(R"({{"$name": "{0}", "$id": "{0}", "$active": {2},
                                "$components": [{{"$type": "PsychometryObjectProxy", "m_target": "#{1}"}}]}})",
                           name, target, isActive);
    };
    // Hen and Egg point at each other, Tail ends at an inactive proxy that points at itself, and
    // Far reaches the vase by way of Near. Only the last chain ends at a real object, so IsStatic
    // on Far is answered by the vase two steps away.
    ControlRig rig(Interaction::Listed(proxy("Hen", "Egg"), proxy("Egg", "Hen"), proxy("Tail", "Asleep"),
                                       proxy("Asleep", "Asleep", false), proxy("Far", "Near"), proxy("Near", "vase"),
                                       R"({"$template": "Reading/Readable", "$id": "vase"})"));
    const std::string errors = std::exchange(rig.errors, "");
    EXPECT_TRUE(errors.contains("The proxy targets of Hen lead in a circle.")) << errors;
    for (const char* name : {"Hen", "Egg", "Tail"}) {
        EXPECT_FALSE(rig.The<PsychometryObjectProxy>(name)) << name;
    }
    EXPECT_TRUE(rig.The<PsychometryObjectProxy>("Far")->IsStatic());
}

TEST(PsychometryHoverPlayer, ReadsOnlyStaticObjectsAndItsCancelTakesThemFromEveryHand) {
    ControlRig rig(R"(
        {"$template": "Reading/Readable", "$name": "Vase", "$position": [0, 1.3, 0.5]},
        {"$template": "Reading/Readable", "$name": "Jug", "$position": [0.6, 1.3, 0.5],
         "$components": [{"$type": "PsychometryObject", "$part": true, "m_isStatic": false}]},
        {"$components": [{"$type": "PsychometryHoverPlayer", "m_interactor": "Permanent#leftPalm",
                          "m_inputTrigger": "Platform/LeftTrigger", "m_inputUntrigger": "Reading/LeftReleased"}]})");
    const auto player = rig.The<PsychometryHoverPlayer>();
    rig.Watch(*player, {"m_onHoverEnterdEvent", "m_onSelectEnteredEvent", "m_onSelectExitedEvent"});
    rig.PutHand(There, Left);
    // The script checks that the hand really holds the jug, so the silence that follows means the
    // player ignored an object that is not static.
    rig.Play("grip: left\nholds: LeftHand Jug\nlet go: left");
    EXPECT_EQ(rig.Heard(), "");

    rig.PutHand(Here, Left);
    rig.PutHand(Here);
    rig.Play("grip: both\nholds: LeftHand Vase\nholds: RightHand Vase\nhold trigger: left\nwait: 0.5");
    EXPECT_GT(rig.The<PsychometryIndicator>("Vase")->ProgressRate(), 0.4f) << "either hand can read what both hold";
    // The player listens to the left palm only, but its cancel must also free the vase from the
    // right hand, which is why the whole interactable is checked at the end.
    player->RequestSelectCancel();
    EXPECT_EQ(rig.Heard(), "onHoverEnterd onSelectEntered onSelectExited");
    EXPECT_FALSE(rig.The<Host::Interactable>("Vase")->IsSelected());
}

// ---- Effects ----

TEST(PsychometryClock, StaysForAHandThatComesBackJustBeforeItWouldGo) {
    ReadingRig rig;
    rig.PutHand(Here);
    rig.Wait(0.5);
    rig.PutHand(rig.Away);
    rig.Wait(1.05);  // its chart has been idle for almost a second
    rig.PutHand(Here);
    // This wait goes well past the moment at which the clock would have gone, so a removal that
    // was not called off would show.
    rig.Wait(0.5);
    EXPECT_TRUE(FindNamed("ReadingClock"));
}

TEST(PsychometryPairEffect, NamesTheNearerZoneAndScalesEmissionFromItsBase) {
    // The two zones lie 0.35 m to each side of the shelf, and both lead to it through a proxy. The
    // second entry in m_particles names no particles, and the effect has to work with it in the
    // list.
    ControlRig rig(R"(
        {"$template": "Reading/Memory", "$name": "Shelf", "$id": "shelf", "$position": [0, 1.3, 0.5],
         "$components": [{"$type": "PsychometryObjectPairEffect", "m_detector1": "#one", "m_detector2": "#two",
                          "m_nearDistance": 0, "m_farDistance": 1, "m_particles": [{"Particle": "#motes"}, {}]}],
         "$children": [{"$part": "Motes", "$id": "motes"},
            {"$template": "Reading/Zone", "$id": "one", "$position": [-0.35, 0, 0],
             "$components": [{"$type": "PsychometryObjectProxy", "$part": true, "m_target": "#shelf"}]},
            {"$template": "Reading/Zone", "$id": "two", "$position": [0.35, 0, 0],
             "$components": [{"$type": "PsychometryObjectProxy", "$part": true, "m_target": "#shelf"}]}]})");
    constexpr float None = -1;
    float zone = None;
    using Event = Host::AuthoredEvent<float>;
    auto& event = const_cast<Event&>(
        ContentCheck::FieldOf<Event>(*rig.The<Effect::PsychometryObjectPairEffect>(), "m_updateLerpEvent"));
    const auto listening = event.Add([&](float value) { zone = value; });
    const auto motes = rig.Named("Shelf").Child("Motes")->Self()->Get<Host::Particles>();

    // The zone is 0 for the left, 1 for the right and 0.5 when both hands are about equally near,
    // as with 0.5 and 0.46 m. The intensity falls from 1 at 0 m to 0 at 1 m and follows the nearer
    // hand: 0.46 m gives 0.54. The last row repeats the first to show that everything returns to
    // its start.
    const struct {
        float left, right;  // how far each hand is from the middle; beyond 0.7 m it is in no zone
        float zone, intensity;
    } cases[] = {{0.9f, 0.9f, None, 0}, {0.3f, 0.9f, 0, 0.7f}, {0.5f, 0.46f, 0.5f, 0.54f}, {0.5f, 0.4f, 1, 0.6f},
                 {0.2f, 0.4f, 0, 0.8f}, {0.9f, 0.5f, 1, 0.5f}, {0.9f, 0.9f, None, 0}};
    for (const auto& each : cases) {
        SCOPED_TRACE(fmt::format("{} and {}", each.left, each.right));
        rig.PutHand(Here - Host::Axis::Right * each.left, Left);
        rig.PutHand(Here + Host::Axis::Right * each.right);
        // Clears the value of the row before, so that a row in which the event is not raised reads
        // as None.
        zone = None;
        rig.Frames(20);
        EXPECT_EQ(zone, each.zone);
        // The rate is 8 without any intensity and four times that at full intensity; 0.7 gives 8 *
        // 3.1 = 24.8. Scaling the current rate instead of the base would make it grow from frame
        // to frame.
        EXPECT_NEAR(motes->Rate(), 8 * (1 + 3 * each.intensity), 0.1);
    }
}

TEST(PsychometryShowroom, ShowsTheKnownBasketOnceItsSwitchIsOnAndTurnsItsLineToTheHead) {
    ControlRig rig("{}");
    // The switch is set before the scene is loaded, so the baskets find it on from the start.
    Velin::VelinManager::States()->SetFileSwitch(148300, true);
    Velin::VelinManager::Scenes()->LoadAndUnloadSingleSceneAsync("ShowroomReading", {}).Forget();
    rig.Play("finds: KnownBasket\nnot finds: NewBasket");

    Host::Transform& billboard = rig.Named("Billboard");
    billboard.SetPosition({3, 1.6f, 0});
    rig.Frames(1);
    // Seen from x = 3, the head near the origin lies along negative x. The margin leaves room for
    // a head that is not exactly at that height or on that line.
    EXPECT_LT(Host::Angle(billboard.Forward(), -Host::Axis::Right), 3);
}

// With both distances equal, a linear fall-off would divide by zero. The border itself still
// counts as near, and anything beyond it gives 0.
TEST(PsychometryIntensity, IsAStepWhenNearAndFarAreEqual) {
    const Effect::DistanceIntensityCalculator calculator{.nearDistance = 0.5f, .farDistance = 0.5f};
    EXPECT_EQ(calculator.IntensityAt(0.5f), 1);
    EXPECT_EQ(calculator.IntensityAt(0.51f), 0);
}

}  // namespace
}  // namespace Fennic::Solvane::Psychometry::Impl
