/*
 * Runs state charts on an animator frame by frame and compares what reaches the scene: transforms,
 * component fields, calls and the current state. Clips are registered by name first, because a
 * chart looks them up while it is read. The Witness component sits on the animated object,
 * receives the values and calls of the clips and keeps a log of the calls. Expected sequences rest
 * on frames of 0.25 s, with the first frame after a start showing time 0.
 */
#include "host/animation/states/StateAnimator.h"

#include "host/animation/AnimationTest.h"
#include "host/base/Errors.h"
#include "host/base/Math.h"
#include "host/frame/Waits.h"
#include "host/objects/Destruction.h"

namespace Host {
namespace {

/// Notes what clips call and what its hooks see.
class Witness : public Component {
    // Call is registered once per signature, so that an event finds the right overload whether or
    // not it brings a text.
    HOST_TYPE(Witness, Component, HOST_FIELD(m_smile), HOST_FIELD(m_count), HOST_OPERATION(SetValue),
              HOST_FIELD(m_color), HOST_FIELD(m_isOn), HOST_OPERATION(SetPlace), HOST_OPERATION_AS(Call),
              HOST_OPERATION_AS(Call, const std::string&))
public:
    void Call() { m_log += "call "; }
    void Call(const std::string& text) { m_log += text + " "; }
    void SetValue(float value) { m_log += fmt::format("set {:g} ", value); }
    void SetPlace(const glm::vec2& place) { m_log += fmt::format("place {:g} {:g} ", place.x, place.y); }

    // Starts as a function that does nothing, because calling an empty std::function throws.
    std::function<void()> m_onFrame = [] {};
    std::function<void()> m_onLateFrame = [] {};
    std::string m_log;
    float m_smile = 0;
    int m_count = 0;
    Color m_color{1, 1, 1};
    bool m_isOn = false;

protected:
    void OnFrame() override { m_onFrame(); }
    void OnLateFrame() override { m_onLateFrame(); }
};

class StateAnimatorTest : public AnimationTest {
protected:
    StateAnimatorTest() {
        m_world.Know<Witness>();
        m_object = SceneObject::Create("Body");
        m_witness = m_object->Add<Witness>();
        m_animator = m_object->Add<StateAnimator>();
    }

    Ref<SceneObject> m_object;
    Ref<Witness> m_witness;
    Ref<StateAnimator> m_animator;
};

TEST_F(StateAnimatorTest, AClipMovesABone) {
    const auto arm = SceneObject::Create("Arm", m_object->Place());
    const auto hand = SceneObject::Create("Hand", arm->Place());
    hand->Place()->SetLocalPosition({0, 0, 1});
    Clip("Still", R"({})");
    Clip("Turn", R"({ "tracks": [ { "of": "Arm", "turn": [[0, [0,0,0]], [1, [0,90,0]]] } ] })");
    m_animator->SetChart(
        Chart(R"({ "layers": [ { "start": "Still", "states": { "Still": "Still", "Turn": "Turn" } } ] })"));

    // A quarter of a second turns the arm by 22.5 degrees, which takes the hand from (0, 0, 1) to
    // (sin, 0, cos) = (0.383 0 0.924). After 1 s the last key holds, so the final position comes
    // twice.
    const char* const expected[] = {"(0 0 1)",         "(0.383 0 0.924)", "(0.707 0 0.707)",
                                    "(0.924 0 0.383)", "(1 0 0)",         "(1 0 0)"};
    m_animator->Play("Turn");
    for (const char* const position : expected) {
        m_world.Run();
        EXPECT_EQ(ToText(hand->Place()->Position()), position);
    }

    // A late hook turns the arm on top of that. Its turns do not add up.
    m_witness->m_onLateFrame = [&] { arm->Place()->Turn({0, 5, 0}); };
    // The explicit time 0 restarts the state, which has already run to its end.
    m_animator->Play("Turn", 0, 0);
    // The clip writes its own angle anew before the late hook adds 5: 0 + 5, 22.5 + 5 and so on up
    // to 90 + 5. The second 95 shows that a clip past its end still writes; otherwise it would be
    // 100.
    for (const float angle : {5.0f, 27.5f, 50.0f, 72.5f, 95.0f, 95.0f}) {
        m_world.Run();
        EXPECT_NEAR(arm->Place()->EulerAngles().y, angle, 1e-3f);
    }
}

TEST_F(StateAnimatorTest, AStateLivesAndIsLeft) {
    Clip(
        "Open",
        R"({ "length": 0.5, "events": [ { "at": 0, "call": "Call" }, { "at": 0.5, "call": "Call", "with": "end" } ] })");
    Clip("End", R"({ "length": 0.5 })");
    m_animator->SetChart(Chart(R"({ "layers": [ { "start": "Open", "states": {
        "Open": { "clip": "Open", "then": "Open_End" }, "Open_End": "End" } } ] })"));
    std::string& log = m_witness->m_log;
    m_animator->StateExitedAsObservable()
        .Subscribe([&](const std::string& state) { log += "exit " + state + " "; })
        .AddTo(m_witness.Get());
    // Asks for one state with its layer's name and for the other without, as both forms must
    // match. The time is counted in lengths of the state.
    const auto state = [&] {
        const auto record = m_animator->Current();
        return fmt::format("{} {:g}",
                           record.Is("Base.Open")  ? "Open"
                           : record.Is("Open_End") ? "Open_End"
                                                   : "none",
                           record.time);
    };

    // The second round shows that switching the object off and on starts the chart afresh, first
    // event included. Its first log is just "call ", so switching off reported no exit.
    for (int round = 0; round < 2; ++round) {
        m_world.Run();
        EXPECT_EQ(std::exchange(log, ""), "call ");
        EXPECT_EQ(state(), "Open 0");
        m_world.Run();
        EXPECT_EQ(log, "");
        m_world.Run();
        // At 0.5 s the event at the very end still fires before the state is left, and the next
        // state starts at 0 in the same frame.
        EXPECT_EQ(std::exchange(log, ""), "end exit Base.Open ");
        EXPECT_EQ(state(), "Open_End 0");
        m_world.Run(3);
        // Three more frames are 0.75 s in a state of 0.5 s: 0.75 / 0.5 = 1.5. The time goes on
        // past 1 when nothing follows.
        EXPECT_EQ(state(), "Open_End 1.5");
        EXPECT_EQ(log, "");

        m_object->SetActive(false);
        m_world.Run();
        EXPECT_EQ(state(), "none 0");
        m_object->SetActive(true);
    }
}

TEST_F(StateAnimatorTest, WaitsForTheEndOfAState) {
    Clip("Half", R"({ "length": 0.5 })");
    Clip("Round", R"({ "length": 0.5, "loop": true })");
    const auto chart = Chart(R"({ "layers": [ { "start": "Idle", "states": {
        "Idle": "Half", "Half": "Half", "Round": "Round", "Short": { "clip": "Half", "then": "Idle" } } } ] })");
    const struct {
        const char* name;
        const char* state;
        // The time in the options is a share of the state's length: 0.5 starts the half-second
        // clip at 0.25 s and saves one frame.
        PlayToEndOptions options;
        std::function<void(StateAnimator&)> afterTwoFrames;
        // The animator reaches the end of Half in its third frame and the wait notices that one
        // frame later, hence 4. Waiting until it is past the end takes one frame more, unless the
        // state is left at its end.
        int frames;  // until the wait ends
    } cases[] = {
        {"at the end", "Half", {}, {}, 4},
        {"past the end", "Half", {.isPastEnd = true}, {}, 5},
        {"from the middle", "Half", {.time = 0.5f}, {}, 3},
        {"looping", "Round", {}, {}, 4},
        {"left at its end", "Short", {.isPastEnd = true}, {}, 4},
        {"left for another one", "Half", {}, [](StateAnimator& it) { it.Play("Idle"); }, 4},
        {"unknown", "Nowhere", {}, {}, 1},
        {"switched off", "Half", {}, [](StateAnimator& it) { it.SetEnabled(false); }, 3},
        {"destroyed", "Half", {}, [](StateAnimator& it) { DestroyNow(it.Self()); }, 3},
    };
    for (const auto& it : cases) {
        const auto animator = SceneObject::Create("Panel")->Add<StateAnimator>();
        animator->SetChart(chart);
        const auto wait = animator->PlayToEndAsync(it.state, it.options);
        int frames = 0;
        // The limit of 9 frames turns a wait that never ends into a failed comparison instead of a
        // test that hangs.
        while (!wait.IsDone() && frames < 9) {
            m_world.Run();
            if (++frames == 2 && it.afterTwoFrames) {
                it.afterTwoFrames(*animator);
            }
        }
        EXPECT_EQ(frames, it.frames) << it.name;
        // Unknown states, disabled animators and destroyed ones end the wait normally rather than
        // by an exception.
        EXPECT_NO_THROW(wait.Result()) << it.name;
    }
}

TEST_F(StateAnimatorTest, ParametersDecideWhatFollows) {
    Clip("Step", R"({ "length": 0.25 })");
    m_animator->SetChart(Chart(R"({
        "parameters": { "bool": ["IsOpen"], "float": { "Level": 2.5 }, "trigger": ["Shake"] },
        "layers": [ { "start": "Idle", "states": { "Idle": "Step", "Open": "Step", "Wait": "Step", "Shaken": "Step" },
            "transitions": [
                { "from": "Idle", "to": "Open", "when": ["IsOpen", "Level >= 2"] },
                { "from": "Open", "to": "Wait", "at": 2 },
                { "from": "Wait", "to": "Shaken", "when": ["Shake"] },
                { "from": "Shaken", "to": "Wait", "when": ["!Shake"] } ] } ] })"));
    EXPECT_EQ(m_animator->Get<float>("Level"), 2.5f);
    const int nowhere = m_animator->LayerNamed("Face");
    // A layer that does not exist is tolerated: Play has no effect and the records of such a layer
    // count as false.
    m_animator->Play("Open", nowhere, 0);
    EXPECT_FALSE(m_animator->Current(nowhere) || m_animator->Next(nowhere));

    // Parameters and triggers set while the object is off must still be there when it comes back,
    // and firing an unknown name is ignored.
    m_object->SetActive(false);
    m_animator->Set("IsOpen", true);
    m_animator->Fire(IdOf("Shake"));
    m_animator->Fire("Nonsense");
    m_world.Run();
    m_object->SetActive(true);

    std::string states;
    for (int frame = 0; frame < 7; ++frame) {
        m_world.Run();
        for (const char* const name : {"Idle", "Open", "Wait", "Shaken"}) {
            states += m_animator->Current().Is(name) ? name + std::string(" ") : "";
        }
    }
    // Open is left at twice its length of 0.25 s, so it shows for two frames. The trigger fired
    // earlier waits until the Wait state needs it, and taking that transition uses it up: "!Shake"
    // then holds, and the chart stays in Wait afterwards.
    EXPECT_EQ(states, "Idle Open Open Wait Shaken Wait Wait ");
}

TEST_F(StateAnimatorTest, AConditionEndsWithItsNumber) {
    // Several conditions have to be separate entries of "when"; anything after the number within
    // one entry is refused.
    EXPECT_THROW(Chart(R"({
        "parameters": { "int": ["Level"], "bool": ["IsOpen"] },
        "layers": [ { "start": "Idle", "states": { "Idle": {}, "Open": {} },
                      "transitions": [ { "to": "Open", "when": ["Level >= 2 && IsOpen"] } ] } ] })"),
                 FormatException);
}

TEST_F(StateAnimatorTest, FadesAndLayersMix) {
    Clip("Low", R"({ "tracks": [ { "of": "", "field": "Witness.m_smile", "keys": [[0, 10]] } ], "length": 1 })");
    Clip("High", R"({ "tracks": [ { "of": "", "field": "Witness.m_smile", "keys": [[0, 50]] },
                                  { "of": "", "field": "Witness.m_count", "keys": [[0, 3], [1, 7]] },
                                  { "of": "", "set": "Witness.SetValue", "keys": [[0, 1]] } ] })");
    Clip("Rise", R"({ "tracks": [ { "of": "", "field": "Witness.m_smile", "keys": [[0, 20], [0.5, 70]] } ] })");
    m_animator->SetChart(Chart(R"({
        "parameters": { "float": ["Mood"] },
        "layers": [
            { "start": "Low", "states": { "Low": "Low", "High": "High",
                                          "Mood": { "blend": { "by": ["Mood"], "clips": [[0, "Low"], [2, "High"]] } } },
              "transitions": [ { "from": "Low", "to": "High", "fade": 1 } ] },
            { "start": "None", "additive": true, "states": { "None": {}, "Rise": "Rise" } } ] })"));
    // Low has no track for m_count, so the 2 set here shows while Low plays alone.
    m_witness->m_smile = 7;  // what nobody animates falls back to this
    m_witness->m_count = 2;
    std::string shown;
    for (int frame = 0; frame < 6; ++frame) {
        m_world.Run();
        shown += fmt::format("{:g}/{} ", m_witness->m_smile, m_witness->m_count);
    }
    // The fade starts in the second frame with weight 0 and gains 0.25 per frame: 10 + 40 * 0.25 =
    // 20. The integer does not run from 3 to 7 but steps, so at 0.75 s it is still 3 and becomes 7
    // at 1 s.
    EXPECT_EQ(shown, "10/2 10/2 20/2 30/2 40/3 50/7 ");
    // There is one call for each of the four frames in which High has weight. The value arrives as
    // 1, not scaled by the fade.
    EXPECT_EQ(m_witness->m_log, "set 1 set 1 set 1 set 1 ");

    // Mood 0.5 lies a quarter of the way from Low at 0 to High at 2: 10 * 0.75 + 50 * 0.25 = 20.
    m_animator->Set("Mood", 0.5);
    m_animator->Play("Mood");
    // No layer is given; the state is found in the second layer and leaves Mood running in the
    // first.
    m_animator->Play("Rise");
    m_world.Run();
    // The additive layer adds the change since its clip's start, which is 0 in the first frame and
    // 70 - 20 = 50 two frames later, making 70.
    EXPECT_EQ(m_witness->m_smile, 20);
    m_world.Run(2);
    EXPECT_EQ(m_witness->m_smile, 70);
}

TEST_F(StateAnimatorTest, ClipsWriteAllKindsOfValues) {
    const auto glow = SceneObject::Create("Glow", m_object->Place());
    Clip("All", R"({ "tracks": [
        { "of": "", "field": "Witness.m_color", "keys": [[0, [1, 0, 0, 1]], [1, [0, 1, 0, 1]]] },
        { "of": "", "field": "Witness.m_color.a", "keys": [[0, 0.25]] },
        { "of": "", "field": "Witness.m_isOn", "keys": [[0, false], [0.5, true]] },
        { "of": "", "set": "Witness.SetPlace", "keys": [[0, [0, 4]], [1, [2, 0]]] },
        { "of": "Glow", "active": [[0, false], [0.5, true]] },
        { "of": "Glow", "scale": [[0, [1, 1, 1]], [1, [3, 1, 1]]] } ] })");
    m_animator->SetChart(Chart(R"({ "layers": [ { "start": "All", "states": { "All": "All" } } ] })"));
    m_world.Run(2);
    // At 0.25 s the switches still have the value of their first key; they step at 0.5 s.
    EXPECT_FALSE(m_witness->m_isOn || glow->IsActiveSelf());
    m_world.Run();
    // The colour is halfway between its keys, but its alpha comes from the separate track for that
    // one component, not from the colour's 1.
    EXPECT_EQ(m_witness->m_color, Color(0.5f, 0.5f, 0, 0.25f));
    EXPECT_TRUE(m_witness->m_isOn && glow->IsActiveSelf());
    EXPECT_EQ(m_witness->m_log, "place 0 4 place 0.5 3 place 1 2 ");
    EXPECT_EQ(glow->Place()->LocalScale().x, 2);
}

TEST_F(StateAnimatorTest, ClipsAreReplacedWhereTheyPlay) {
    const auto smile = [](float from, float to) {
        return fmt::format(
            R"({{ "tracks": [ {{ "of": "", "field": "Witness.m_smile", "keys": [[0, {}], [1, {}]] }} ] }})", from, to);
    };
    const auto lips = Clip("LipSync", smile(0, 4));
    const auto other = Clip("Other", smile(10, 50));
    m_animator->SetChart(Chart(R"({ "layers": [ { "start": "Talk", "states": { "Talk": "LipSync" } } ] })"));
    // The third frame is at 0.5 s, where the clip from 0 to 4 gives 2.
    m_world.Run(3);
    EXPECT_EQ(m_witness->m_smile, 2);
    // The slot goes by the name of the clip in the chart and keeps that name whatever clip fills
    // it.
    m_animator->Slots().SetClip("LipSync", other);
    EXPECT_EQ(m_animator->Slots().Clip("LipSync"), other);
    // Applies the pose without letting time pass: at 0.5 s the new clip gives 10 + 40 * 0.5 = 30.
    // The state keeps its time, so the old clip then goes on at 0.75 s with 3.
    m_animator->ApplyNow();
    EXPECT_EQ(m_witness->m_smile, 30);
    m_animator->Slots().SetClip("LipSync", lips);
    m_world.Run();
    EXPECT_EQ(m_witness->m_smile, 3);
}

TEST_F(StateAnimatorTest, WhatIsSwitchedOnLateDoesNotFlash) {
    Clip("Up", R"({ "tracks": [ { "of": "", "move": [[0, [0, 5, 0]]] } ] })");
    Clip("Down", R"({ "tracks": [ { "of": "", "move": [[0, [0, -5, 0]]] } ] })");
    m_animator->SetChart(Chart(R"({ "layers": [ { "start": "Up", "states": { "Up": "Up", "Down": "Down" } } ] })"));
    // Reads the position right after switching on, with no frame in between. The reset to the
    // origin makes sure that the result was written by the switching on itself.
    const auto switchOn = [&] {
        m_world.Run();
        m_object->Place()->SetLocalPosition({0, 0, 0});
        m_object->SetActive(true);
        return ToText(m_object->Place()->Position());
    };
    m_object->SetActive(false);
    EXPECT_EQ(switchOn(), "(0 5 0)");
    m_object->SetActive(false);
    // A Play on an object that is off must be kept and decide what shows first.
    m_animator->Play("Down");
    EXPECT_EQ(switchOn(), "(0 -5 0)");
}

}  // namespace
}  // namespace Host
