/*
 * Drives two step machines, one that walks a chain of steps with hints and one that finishes when
 * an object has been held long enough, and checks which sequences they play and in what order.
 * StepRig adds real sequence objects to the scene and writes down each one's name when it ends. A
 * test starts a machine or grabs the object, changes the progress variable if needed, and compares
 * the names gathered since it last asked.
 */
#include "FindByName.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/BaseEntity.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/state/VelinStateController.h"
#include "game/interaction/ControlRig.h"
#include "game/minigames/steps/StateSequence100100Manager.h"
#include "host/frame/PlayTime.h"

namespace Fennic::Solvane::StateSequence {
namespace {

using Interaction::ControlRig;
using Velin::VelinManager;

// The index of the file variable on which the steps' finish conditions depend.
constexpr int Progress = 140100;

/// An object with that name and id, whose sequence takes so long.
std::string Sequence(const std::string& name, double seconds = 0) {
    // The doubled braces are fmt's way to write a single one. The name also serves as the id, so
    // that a step can refer to the sequence as "#name".
    return fmt::format(R"({{"$name": "{0}", "$id": "{0}", "$components": [{{"$type": "SequenceComponentEmbed",
        "m_commands": [{{"$type": "CommandWaitTime", "Duration": {{"Preset": "Custom", "Custom": {1}}}}}]}}]}})",
                       name, seconds);
}

std::string EndsAt(int progress) {
    // The comparison is "Greater", so the bound is one less than the progress wanted: EndsAt(2)
    // asks for a variable above 1. It therefore also holds for higher values, and may be true
    // already when a step begins.
    return fmt::format(R"("UseFinishCondition": true, "FinishCondition": {{"Comparisons": [{{
        "ConditionLeft": {{"StateType": "Variable", "SourceType": "StateFile", "Index": {}}},
        "ConditionComparison": "Greater", "ConditionRight": {{"Index": {}}}}}]}})",
                       Progress, progress - 1);
}

// The subscriptions capture `this`, so a StepRig must stay where it was built. `listening` is
// declared after `played` and so is destroyed before it, which leaves no subscription that could
// write to a dead string.
struct StepRig : ControlRig {
    /// Notes the ends of these sequences by their names. A name that begins with "long" takes two seconds.
    StepRig(std::string objects, const std::vector<std::string>& sequences) : ControlRig(With(objects, sequences)) {
        for (const std::string& name : sequences) {
            listening.Add(The<Velin::BaseSequenceComponent>(name)->OnEndAsObservable().Subscribe(
                [this, name] { played += name + " "; }));
        }
    }

    std::string PlayedWithin(double seconds) {
        Wait(seconds);
        // Hands over the names and clears them, so each call reports what ended since the one
        // before, including ends during a plain Wait in between.
        return std::exchange(played, "");
    }

    // Static, because it runs to make the base's argument, before this object's members exist.
    // `objects` must not be empty or end in a comma, since each sequence is added with a comma
    // before it.
    static std::string With(std::string objects, const std::vector<std::string>& sequences) {
        for (const std::string& name : sequences) {
            objects += ", " + Sequence(name, name.starts_with("long") ? 2 : 0);
        }
        return objects;
    }

    std::string played;
    Host::SubscriptionGroup listening;
};

TEST(StepMachine, WalksItsChainOnceInOrder) {
    // The first step mixes a plain object, a null and an entity, and all three must be coped with.
    // Its first hint has a delay of 0 and is expected not to play at all.
    StepRig rig(R"(
        {"$name": "Plain", "$id": "plain", "$active": false},
        {"$name": "Ghost", "$id": "ghost", "$components": [{"$type": "EntityProp"}]},
        {"$name": "Steps", "$components": [{"$type": "StateSequence100100Manager", "m_onInitialize": "#initial",
            "m_accept_1": {"OnStart": "#start1", "OnEnd": "#end1", "ActiveObjects": ["#plain", null, "#ghost"],
                           "DeactivateObjectsOnEnd": ["#ghost"],
                           "Hints": [{"Delay": 0, "OnHint": "#never"}, {"Delay": 1, "OnHint": "#hint"}], )" +
                    EndsAt(1) + R"(},
            "m_accept_2": {"OnStart": "#start2", "OnEnd": "#end2", "DeactivateObjects": ["#plain"], )" +
                    EndsAt(2) + R"(},
            "m_openSequence": {"OnStart": "#start3", "OnEnd": "#end3", "ActiveObjectsOnEnd": ["#plain"], )" +
                    EndsAt(2) + "}}]}",
                {"initial", "start1", "end1", "start2", "end2", "start3", "end3", "never", "hint", "longTalk"});
    const auto ghost = Find("Ghost")->Get<Velin::BaseEntity>();

    rig.The<StateSequence100100Manager>()->StartSequence();
    EXPECT_EQ(rig.PlayedWithin(0.5), "initial start1 ");
    EXPECT_TRUE(IsShown("Plain") && ghost->IsSpawned());
    // The hint is due one second after the start, so it falls into this stretch and not into the
    // first half second.
    EXPECT_EQ(rig.PlayedWithin(3), "hint ");

    // The condition stays true during a long normal sequence.
    rig.The<Velin::BaseSequenceComponent>("longTalk")->Play();
    // Lets the talk get under way before the condition becomes true. The step may end only once
    // the talk's two seconds are over, hence the silence in the first 1.5.
    rig.Frames(2);
    VelinManager::States()->SetFileVariable(Progress, 1);
    EXPECT_EQ(rig.PlayedWithin(1.5), "");
    EXPECT_EQ(rig.PlayedWithin(1.5), "longTalk end1 start2 ");
    // The ghost goes with the end of step one, through DeactivateObjectsOnEnd, and the plain
    // object with the start of step two.
    EXPECT_FALSE(IsShown("Plain") || ghost->IsSpawned());

    VelinManager::States()->SetFileVariable(Progress, 2);
    // The third step also ends at 2, so its condition holds on entry. It must still play its start
    // before its end.
    EXPECT_EQ(rig.PlayedWithin(2), "end2 start3 end3 ");
    EXPECT_TRUE(IsShown("Plain"));
}

TEST(StepMachine, PlaysAHintWhoseDelayFallsOnAFramesTime) {
    // Added up and not multiplied, because a clock that adds frame by frame rounds in the same
    // way. The delay then equals the time of the third frame exactly, and fmt writes a float so
    // that it reads back unchanged. A hint sought strictly between two frames' times would be
    // missed.
    const float threeFrames =
        float{ControlRig::ExactFrame} + float{ControlRig::ExactFrame} + float{ControlRig::ExactFrame};
    StepRig rig(fmt::format(R"({{"$name": "Steps", "$components": [{{"$type": "StateSequence100100Manager",
                                "m_accept_1": {{"Hints": [{{"Delay": {}, "OnHint": "#hint"}}]}}}}]}})",
                            threeFrames),
                {"hint"});
    rig.The<StateSequence100100Manager>()->StartSequence();
    EXPECT_EQ(rig.PlayedWithin(1), "hint ");
}

TEST(StepMachine, GivesNoHintDuringAPause) {
    StepRig rig(R"({"$name": "Steps", "$components": [{"$type": "StateSequence100100Manager",
                    "m_accept_1": {"Hints": [{"Delay": 1, "OnHint": "#hint"}]}}]})",
                {"hint"});
    rig.The<StateSequence100100Manager>()->StartSequence();
    rig.Wait(0.5);
    Host::Subscription pause = Host::HoldPlayTime();
    // Half a second was counted before the pause, so a hint on real time would come during these
    // two seconds. Afterwards half a second more is enough.
    EXPECT_EQ(rig.PlayedWithin(2), "");
    pause.End();
    EXPECT_EQ(rig.PlayedWithin(1), "hint ");
}

TEST(StepMachine, GoesOnAfterAStoppedSequenceAndStartsAgainDuringAChange) {
    StepRig rig(R"({"$name": "Steps", "$components": [{"$type": "StateSequence100100Manager",
                    "m_accept_1": {"OnStart": "#longStart", "Hints": [{"Delay": 1, "OnHint": "#hint"}]}}]})",
                {"longStart", "hint"});
    const auto steps = rig.The<StateSequence100100Manager>();
    steps->StartSequence();
    rig.Wait(0.5);
    rig.The<Velin::BaseSequenceComponent>("longStart")->StopPlaying();
    // The stopped sequence reports no end, so its name is missing, yet the step goes on to its
    // hint.
    EXPECT_EQ(rig.PlayedWithin(1.5), "hint ");

    steps->StartSequence();
    rig.Wait(0.5);
    // The second start comes while the first run is still in its opening sequence. Both openings
    // are reported, but only the new run gives a hint. Six seconds leave room for two openings of
    // two seconds and the hint's one.
    steps->StartSequence();
    EXPECT_EQ(rig.PlayedWithin(6), "longStart longStart hint ");
}

TEST(HoldDevice, StartsAnewAtEachGrabAndFinishesOnce) {
    StepRig rig(R"(
        {"$template": "Prologue/Thing", "$id": "pin", "$active": true, "$position": [0, 1.3, 0.4]},
        {"$name": "Device", "$components": [{"$type": "StateSequence110000Manager", "m_interactable": "#pin", "m_timer": 1,
                                             "m_hapticsPower": [[0, 0], [1, 1]], "m_onfinishHold": "#finish"}]})",
                {"finish"});
    // Grabs, holds for that time and lets go, and returns what ended before the release.
    const auto hold = [&](double seconds) {
        rig.Play("reach: left Thing\ngrip: left");
        const std::string played = rig.PlayedWithin(seconds);
        rig.Play("let go: left");
        return played;
    };
    EXPECT_EQ(hold(0.7), "");
    // Two holds of 0.7 add up to 1.4, over the timer of 1, so silence here means that each grab
    // starts from zero.
    EXPECT_EQ(hold(0.7), "");
    const auto& pulses = Host::SimulatedHeadset::Current()->VibrationLog();
    // The power curve runs from (0, 0) to (1, 1), so a hold of 0.7 should get beyond half
    // strength, in the hand that holds.
    EXPECT_TRUE(std::ranges::any_of(pulses, [](const auto& each) {
        return each.hand == Host::Hand::Left && each.frequency == 0.2f && each.amplitude > 0.5f;
    }));
    EXPECT_EQ(hold(3), "finish ");
    // Another hold of twice the timer brings nothing, as the device has already finished.
    EXPECT_EQ(hold(2), "");
}

TEST(HoldDevice, WithATimeOfZeroFinishesAtTheGrab) {
    StepRig rig(R"(
        {"$template": "Prologue/Thing", "$id": "pin", "$active": true, "$position": [0, 1.3, 0.4]},
        {"$components": [{"$type": "StateSequence110000Manager", "m_interactable": "#pin", "m_onfinishHold": "#finish"}]})",
                {"finish"});
    // No timer is given here. Time alone must not finish the device, so nothing may play before
    // the grab.
    EXPECT_EQ(rig.PlayedWithin(0.2), "");
    rig.Play("reach: right Thing\ngrip: right");
    EXPECT_EQ(rig.PlayedWithin(0.2), "finish ");
}

}  // namespace
}  // namespace Fennic::Solvane::StateSequence
