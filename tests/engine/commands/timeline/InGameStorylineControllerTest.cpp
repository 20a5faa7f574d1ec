/*
 * Checks how timeline markers act on a running engine through the component that receives them.
 * The first test hands vibration markers straight to the receiver and reads the resulting strength
 * from the headset's log. The second lets a playing film fire its own markers, which answer an
 * open selection and cut a wait short while a command sequence runs.
 */
#include "engine/commands/timeline/InGameStorylineController.h"

#include "engine/commands/flow/FlowRig.h"
#include "engine/player/interaction/BaseInteractionSelectionController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "host/objects/Destruction.h"

namespace Fennic::Velin {
namespace {

TEST(TimelineMarkers, ARampGoesOnFromTheLastStrengthAndEndsWithItsReceiver) {
    EngineRig engine({.device = "oculus"});
    engine.Start();
    const auto receiver = Host::SceneObject::Create("Film")->Add<InGameStorylineController>();
    const auto tell = [&](bool ramps, float power, double lateness = 0) {
        VibrateMarker marker;
        marker.Duration = 1;
        marker.Power = power;
        marker.shouldEasing = ramps;
        receiver->OnNotify({lateness, 0, {}}, marker, nullptr);
    };
    // Eight frames of 0.125 s fill a marker's duration of 1, so a ramp is half done after four.
    // Zero amplitudes are passed over, so this yields the last strength above zero, even if
    // nothing followed it.
    const auto sentAfter = [&](int frames) {
        engine.world.Run(frames, 0.125);
        const auto& log = engine.headset->VibrationLog();
        const auto last = std::find_if(log.rbegin(), log.rend(), [](const auto& each) { return each.amplitude > 0; });
        return last == log.rend() ? 0 : last->amplitude;
    };
    tell(false, 1, 1.5);
    EXPECT_EQ(sentAfter(1), 0) << "it came too late";
    tell(false, 0.5f);
    EXPECT_EQ(sentAfter(2), 0.5f);
    // Halfway from 0.5 to 1 is 0.75. The next ramp interrupts this one there and heads for 0.25,
    // hence 0.5 after four more frames.
    tell(true, 1);
    EXPECT_EQ(sentAfter(4), 0.75f);
    tell(true, 0.25f);
    EXPECT_EQ(sentAfter(4), 0.5f);
    EXPECT_EQ(sentAfter(6), 0.25f);
    // Ten frames have outlasted the previous ramp, so this one climbs from 0, and one frame of
    // eight gives 0.125.
    tell(true, 1);
    EXPECT_EQ(sentAfter(1), 0.125f) << "the ramp before it had ended";
    tell(false, 1);
    EXPECT_EQ(sentAfter(10), 1);
    tell(true, 1);
    EXPECT_EQ(sentAfter(4), 0.5f) << "so had the plain vibration";
    // Were the ramp still running, four more frames would bring it from 0.5 to 1.
    Host::DestroyNow(receiver->Self());
    EXPECT_EQ(sentAfter(4), 0.5f);
}

TEST(TimelineMarkers, AnswerASelectionAndEndAWait) {
    FlowRig rig(
        {"choose, a, stop, label two, b, wait, c"},
        {{"choose", R"("CommandInteractionSelection", "SelectionSetIndex": 1, "IsUseJump": true,
                               "TargetJumpLabels": ["", "", "two"])"},
         {"wait", R"("CommandWaitTime", "Duration": {"Preset": "Custom", "Custom": 1000})"}},
        "",
        {.objects = R"(, {"$components": [{"$type": "TimelinePlayer", "m_timeline": "Film"},
                                                  {"$type": "InGameStorylineController"}]})",
         .catalogue = R"(, {"address": "Film", "file": "film.json", "type": "Timeline"},
                    {"address": "Velin/Data/SelectionSet", "file": "sets.json", "type": "DataSelectionSet"})",
         .files = {{"sets.json", R"({"m_params": [{"Index": 1, "Faces": [{"FaceIndex": 1}, {"FaceIndex": 2}]}]})"},
                   {"film.json", R"({"length": 3, "markers": [
                                {"$type": "ForceSelectSelectionMarker", "time": 1, "m_selectionId": 2},
                                {"$type": "CallMarker", "time": 2, "call": "NextInputCommand"}]})"}}});
    const auto processor = rig.Load(1);
    const auto playing = processor->PlayAsync();
    ASSERT_TRUE(rig.WaitFor([] { return VelinManager::Interaction()->Selection()->IsInFocus(); }));
    // The film may start only once the selection has focus, as its marker at second 1 needs
    // something to answer.
    Host::SceneObject::FindFirst<Host::TimelinePlayer>()->Play();
    // Selection 2 leads to the label at index 2, "two", which skips "a". "c" follows because the
    // marker at second 2 ends the long wait.
    EXPECT_EQ(rig.Trace(playing), "b c");
}

}  // namespace
}  // namespace Fennic::Velin
