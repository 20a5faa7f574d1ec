/*
 * Loads a small project written as JSON, and checks that its curve, gradient, state chart and
 * timeline play as they are written. The same clip turns the leaf twice, first through the
 * StateAnimator and then through the TimelinePlayer. The door logs the calls that reach it from
 * clip events and timeline markers. Between the two halves the log is emptied, the animator
 * switched off and the leaf turned back, so that the second half cannot pass on the results of the
 * first.
 */
#include "TestWorld.h"
#include "host/animation/clips/Curve.h"
#include "host/animation/clips/Gradient.h"
#include "host/animation/clips/MotionTrack.h"
#include "host/animation/states/StateAnimator.h"
#include "host/animation/timelines/TimelinePlayer.h"
#include "host/content/Scenes.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

class Door : public Component {
    // Both overloads are registered under one name, and the type of "with" in the content chooses
    // between them: "half" goes to the string, 2 to the number.
    HOST_TYPE(Door, Component, HOST_FIELD(m_fade), HOST_FIELD(m_glow), HOST_OPERATION_AS(Creak, const std::string&),
              HOST_OPERATION_AS(Creak, float))
public:
    void Creak(const std::string& sound) { m_log += sound + " "; }
    // The format drops needless zeros, so 2 is logged as "2".
    void Creak(float loudness) { m_log += fmt::format("{:g} ", loudness); }

    Curve m_fade;
    Gradient m_glow;
    std::string m_log;
};

TEST(AnimationContent, PlaysWhatAuthorsWrite) {
    // Must be known before the scene is loaded, because Room.json names this type.
    Types().Add<Door>();
    // The chart, the timeline and the scene refer to other content by its address in the
    // catalogue, not by its file. The binding finds its object by "$id".
    const TestContent content{
        {"project.json", R"({"scenes": ["Room"]})"},
        {"catalogue.json", R"([{"address": "Door/Open", "file": "open.json", "type": "MotionClip"},
                         {"address": "Door/Chart", "file": "chart.json", "type": "StateChart"},
                         {"address": "Door/Timeline", "file": "timeline.json", "type": "Timeline"}])"},
        {"open.json", R"({"$type": "MotionClip",
            "tracks": [{"of": "Leaf", "turn": [[0, [0, 0, 0]], [1, [0, 90, 0]]]}],
            "events": [{"at": 0.5, "call": "Creak", "with": "half"}, {"at": 1, "call": "Creak", "with": 2}]})"},
        {"chart.json", R"({"$type": "StateChart", "parameters": {"trigger": ["Push"]},
            "layers": [{"start": "Shut", "states": {"Shut": {}, "Open": "Door/Open"},
                        "transitions": [{"to": "Open", "when": ["Push"]}]}]})"},
        {"timeline.json", R"({"$type": "Timeline",
            "tracks": [{"$type": "MotionTrack", "name": "Door", "clips": [{"start": 0.25, "content": {"clip": "Door/Open"}}]}],
            "markers": [{"$type": "CallMarker", "time": 0.25, "to": "Door", "call": "Creak", "with": 0.5}]})"},
        {"scenes/Room.json", R"({"$objects": [
            {"$name": "Door", "$id": "door", "$children": [{"$name": "Leaf"}], "$components": [
                {"$type": "Door", "m_fade": {"curve": "smooth", "keys": [[0, 0], [1, 1]]},
                 "m_glow": {"colors": [[0, [1, 0, 0]]], "alphas": [[0, 0.5]]}},
                {"$type": "StateAnimator", "m_chart": "Door/Chart"}]},
            {"$name": "Stage", "$components": [
                {"$type": "TimelinePlayer", "m_timeline": "Door/Timeline", "m_wrap": "Hold",
                 "m_bindings": [{"track": "Door", "to": "#door"}]}]}]})"},
    };
    TestWorld world(content);
    const auto load = Scenes::LoadAsync("Room");
    world.Run();
    ASSERT_TRUE(load.IsDone());
    const auto door = SceneObject::FindFirst<Door>();
    const auto leaf = door->Place()->Child("Leaf");
    // Smooth means 3t² - 2t³: at 0.25 that is 0.1875 - 0.03125 = 0.15625, which a float holds
    // exactly.
    EXPECT_EQ(door->m_fade.Evaluate(0.25f), 0.15625f);
    EXPECT_EQ(door->m_glow.Evaluate(0), Color(1, 0, 0, 0.5f));

    const auto animator = door->Self()->Get<StateAnimator>();
    animator->Fire("Push");
    // Enough frames to pass the clip's end at one second, where the second event lies.
    world.Run(6);
    EXPECT_NEAR(leaf->LocalEulerAngles().y, 90, 1e-3f);
    EXPECT_EQ(std::exchange(door->m_log, ""), "half 2 ");

    // Otherwise the animator could go on writing to the leaf that the timeline is about to turn.
    animator->SetEnabled(false);
    leaf->SetLocalEulerAngles({0, 0, 0});
    const auto player = SceneObject::FindFirst<TimelinePlayer>();
    // The clip starts at 0.25 and lasts one second.
    EXPECT_EQ(player->Length(), 1.25);
    player->Play();
    world.Run(4);
    // Half of the 90 degrees, so the clip is at 0.5 and the timeline at 0.75 seconds.
    EXPECT_NEAR(leaf->LocalEulerAngles().y, 45, 1e-3f);
    // Only the marker has called. The clip's own event at 0.5 adds no "half" when the timeline
    // plays it.
    EXPECT_EQ(door->m_log, "0.5 ");
}

}  // namespace
}  // namespace Host
