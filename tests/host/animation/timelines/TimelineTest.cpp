/*
 * Plays timelines whose tracks, clips and listeners write what happens to them into one shared
 * log, then compares that log with an expected string. The player builds behaviours from its
 * timeline, processes them frame by frame and tears them down when it stops, and the order of the
 * entries is what most tests are about. A frame advances the time by 0.25 s. TakeLog empties the
 * log as it returns it, so a comparison covers just what happened since the last call.
 */
#include "host/animation/timelines/TimelinePlayer.h"

#include "host/animation/AnimationTest.h"
#include "host/animation/clips/MotionTrack.h"
#include "host/animation/states/StateAnimator.h"
#include "host/animation/timelines/TimelineGraph.h"

namespace Host {
namespace {

// Outlives the single test, so the fixture's constructor has to clear it.
std::string s_log;

std::string TakeLog() {
    return std::exchange(s_log, "");
}

/// Writes down all that happens to it.
struct NotingBehaviour : TimelineBehaviour {
    explicit NotingBehaviour(std::string itsName) : name(std::move(itsName)) {}

    // Writes name, time and the weight of each input, so "A:0.25/1" is A at 0.25 s with one input
    // in full.
    void ProcessFrame(const TimelineNode& node, const TimelineFrame&, const TimelineBound&) override {
        s_log += fmt::format("{}:{:g}", name, node.time);
        for (const TimelineInput& input : node.inputs) {
            s_log += fmt::format("/{:g}", input.weight);
        }
        s_log += " ";
        if (inFrame) {
            inFrame(*Player());
        }
    }
    // The player must already be reachable here; a "?" in the log would show that it is not.
    void OnCreated() override { s_log += Player() ? "+" + name + " " : "?"; }
    // The signs tell the stages apart: "+" created, "|" paused, "." graph stopped, "-" destroyed.
    void OnPaused() override { s_log += "|" + name + " "; }
    void OnGraphStopped() override { s_log += "." + name + " "; }
    void OnDestroyed() override { s_log += "-" + name + " "; }

    std::string name;
    std::function<void(TimelinePlayer&)> inFrame;
};

class NotingContent : public TimelineContent {
    HOST_TYPE(NotingContent, TimelineContent, HOST_FIELD(name))
public:
    std::shared_ptr<TimelineBehaviour> CreatePlayable(TimelineGraph&, SceneObject&) override {
        // A clip without a name gets no behaviour and writes nothing itself, yet its weight still
        // appears among the inputs of its track.
        return name.empty() ? nullptr : std::make_shared<NotingBehaviour>(name);
    }
    std::string name;
};

class NotingTrack : public TimelineTrack {
    HOST_TYPE(NotingTrack, TimelineTrack)
public:
    std::shared_ptr<TimelineBehaviour> CreateTrackMixer(TimelineGraph&, SceneObject&, int) override {
        const auto mixer = std::make_shared<NotingBehaviour>(name);
        // Handed over when the mixer is created, so inFrame must be set on the track before the
        // graph is built.
        mixer->inFrame = inFrame;
        return mixer;
    }
    std::shared_ptr<TimelineBehaviour> CreateLayerMixer(TimelineGraph&, SceneObject&, int count) override {
        // The count in the name makes visible how many inputs the mixer was asked to take.
        return layers.empty() ? nullptr : std::make_shared<NotingBehaviour>("all" + std::to_string(count));
    }

    void Add(double start, double duration, const std::string& clip = {}) {
        const auto content = std::make_shared<NotingContent>();
        content->name = clip;
        AddClip(content, start).duration = duration;
    }

    std::function<void(TimelinePlayer&)> inFrame;
};

class Listener : public Component, public IMarkerListener {
    HOST_TYPE(Listener, Component, HOST_OPERATION_AS(Hear, const std::string&))
public:
    void Hear(const std::string& text) { s_log += text + " "; }
    void OnNotify(const TimelineNode& origin, const TimelineMarker& notification, const Ref<TimelinePlayer>&) override {
        s_log += fmt::format("marker {:g} at {:g} ", notification.time, origin.time);
    }
};

class TimelineTest : public AnimationTest {
protected:
    TimelineTest() {
        m_world.Know<NotingContent, NotingTrack, Listener>();
        m_object = SceneObject::Create("Stage");
        m_player = m_object->Add<TimelinePlayer>();
        m_player->SetTimeline(m_timeline);
        // Puts the player's events into the same log, so that their order relative to the
        // behaviours can be checked.
        const auto note = [this](const char* what, const Observable<Ref<TimelinePlayer>>& event) {
            event.Subscribe([what](const Ref<TimelinePlayer>&) { s_log += what; }).AddTo(m_player.Get());
        };
        note("Played ", m_player->PlayedAsObservable());
        note("Paused ", m_player->PausedAsObservable());
        note("Stopped ", m_player->StoppedAsObservable());
        s_log.clear();
    }

    std::shared_ptr<NotingTrack> AddTrack(const std::string& name) {
        const auto track = std::make_shared<NotingTrack>();
        track->name = name;
        m_timeline->tracks.push_back(track);
        return track;
    }

    std::shared_ptr<Timeline> m_timeline = std::make_shared<Timeline>();
    Ref<SceneObject> m_object;
    Ref<TimelinePlayer> m_player;
};

TEST_F(TimelineTest, EndsByItsWrapMode) {
    const struct {
        TimelineWrap wrap;
        double length;
        const char* expected;
        bool isPlaying;
    } cases[] = {
        {TimelineWrap::Hold, 1, "+A Played A:0 A:0.25 A:0.5 A:0.75 A:1 A:1 ", true},
        {TimelineWrap::Loop, 1, "+A Played A:0 A:0.25 A:0.5 A:0.75 A:0 A:0.25 ", true},
        {TimelineWrap::None, 1, "+A Played A:0 A:0.25 A:0.5 A:0.75 A:1 |A .A -A Stopped ", false},
        {TimelineWrap::Hold, 0, "Stopped ", false},
    };
    AddTrack("A");
    for (const auto& it : cases) {
        m_timeline->length = it.length;
        // Setting the timeline again ends what the previous case left playing; TakeLog below drops
        // the entries this causes.
        m_player->SetTimeline(m_timeline);
        m_player->SetWrap(it.wrap);
        TakeLog();
        m_player->Play();
        m_world.Run(6);
        EXPECT_EQ(TakeLog(), it.expected);
        EXPECT_EQ(m_player->IsPlaying(), it.isPlaying);
    }
}

TEST_F(TimelineTest, IsPausedStoppedAndSwitchedOff) {
    AddTrack("A")->Add(0, 0.5, "a");
    m_timeline->length = 2;
    m_player->Play();
    // A second Play, like the second Pause below, adds nothing to the log.
    m_player->Play();
    m_world.Run(2);
    EXPECT_EQ(TakeLog(), "+A +a Played a:0 A:0/1 a:0.25 A:0.25/1 ");
    m_player->Pause();
    m_player->Pause();
    m_world.Run();
    EXPECT_EQ(TakeLog(), "|a |A Paused ");
    m_player->Resume();
    m_world.Run();
    // At 0.5 s the clip has ended: its own behaviour is paused and its weight is 0, while the
    // track goes on.
    EXPECT_EQ(TakeLog(), "Played |a A:0.5/0 ");
    m_object->SetActive(false);
    // Switching off tears everything down at once, without a frame. The clip gets no second pause,
    // since it was already paused.
    EXPECT_EQ(TakeLog(), "|A .a .A -a -A Stopped ");
    EXPECT_EQ(m_player->Time(), 0);
    m_player->Play();
    m_world.Run(2);
    // An object that is switched off cannot play: Play reports a stop and builds nothing.
    EXPECT_EQ(TakeLog(), "Stopped ");
}

TEST_F(TimelineTest, StandsStillUntilNobodyHoldsIt) {
    AddTrack("A");
    m_timeline->length = 2;
    m_player->Play();
    m_world.Run(2);
    TakeLog();
    // Holds are counted, so the timeline stays still until both have ended.
    auto hold = HoldTimelines();
    auto other = HoldTimelines();
    m_world.Run(3);
    hold.End();
    m_world.Run();
    EXPECT_EQ(TakeLog(), "");
    other.End();
    m_world.Run();
    // The time goes on from 0.25 s as if the held frames had not happened.
    EXPECT_EQ(TakeLog(), "A:0.5 ");

    m_player->Stop();
    hold = HoldTimelines();
    m_player->Play();
    m_world.Run();
    // Even while held, a timeline that starts shows its first moment. Just the end of the log is
    // compared, as stopping and starting wrote entries before it.
    EXPECT_TRUE(TakeLog().ends_with("A:0 "));
}

TEST_F(TimelineTest, AFrameIsFinishedBeforeItsOwnCallsAct) {
    const auto jumping = AddTrack("A");
    AddTrack("B");
    m_timeline->length = 10;
    m_player->SetTimeline(m_timeline);
    m_player->OwnTimeline();
    // The player works on its own copy of the timeline, so the function has to be set on the track
    // of that copy.
    static_cast<NotingTrack&>(*m_player->OwnTimeline()->Tracks()[0]).inFrame = [](TimelinePlayer& player) {
        // True once only, as the jump back to 2 keeps the time below 4 for the rest of the test.
        if (player.Time() >= 4) {
            player.Pause();
            player.SetTime(2);
            player.Play();
        }
    };
    m_player->SetTime(3.75);
    m_player->Play();
    TakeLog();
    m_world.Run(3);
    // B is still processed at 4 although A has already asked for the jump; pause, new time and
    // play act after the frame. The next frame shows exactly 2, and the graph is not built again.
    EXPECT_EQ(TakeLog(), "A:3.75 B:3.75 A:4 B:4 |A |B Paused Played A:2 B:2 ");
}

TEST_F(TimelineTest, ClipsFadeIntoEachOther) {
    const auto track = AddTrack("A");
    track->Add(0, 2);
    track->Add(1, 2);
    track->Add(4, 1);
    track->clips.back()->easeIn = 0.5;
    track->clips.back()->easeOut = 0.25;
    // The first two clips overlap from 1 to 2 and trade weight over that second: at 1.25 they have
    // 0.75 and 0.25. The third has eases of its own: 0.25 of 0.5 s gives 0.5 on the way in, and
    // 0.125 of the last 0.25 s gives 0.5 on the way out.
    const std::pair<double, const char*> cases[] = {
        {0.5, "A:0.5/1/0/0 "},     {1.25, "A:1.25/0.75/0.25/0 "}, {2, "A:2/0/1/0 "},           {3.5, "A:3.5/0/0/0 "},
        {4.25, "A:4.25/0/0/0.5 "}, {4.5, "A:4.5/0/0/1 "},         {4.875, "A:4.875/0/0/0.5 "},
    };
    m_player->Play();
    TakeLog();
    for (const auto& [time, expected] : cases) {
        // The next frame shows precisely this time, without adding a step.
        m_player->SetTime(time);
        m_world.Run();
        EXPECT_EQ(TakeLog(), expected);
    }
}

TEST_F(TimelineTest, ClipsShowInFullUpToTheirEdges) {
    constexpr double RoundingError = 1e-9;
    const auto track = AddTrack("A");
    track->Add(0, 1);
    track->Add(1, 1);
    m_timeline->length = 2 + RoundingError;
    m_player->Play();
    TakeLog();
    // Both times miss an edge by a tiny amount. The first must already count as the second clip's
    // start, and the second must not drop that clip at the end of the timeline. The log shows 1
    // and 2 because "{:g}" rounds to six digits.
    for (const double time : {1 - RoundingError, 2 + RoundingError}) {
        m_player->SetTime(time);
        m_world.Run();
    }
    EXPECT_EQ(TakeLog(), "A:1/0/1 A:2/0/1 |A .A -A Stopped ");
}

TEST_F(TimelineTest, LayersRunBeforeTheirMixer) {
    const auto track = AddTrack("A");
    const auto layer = std::make_shared<NotingTrack>();
    layer->name = "B";
    layer->Add(0, 1, "b");
    track->layers.push_back(layer);
    m_player->Play();
    m_world.Run();
    // Behaviours are created from the track down to its layer's clip, with the shared mixer last.
    // Inputs are processed before what mixes them: b, then B, then the mixer, whose two inputs are
    // A itself and its layer.
    EXPECT_EQ(TakeLog(), "+A +B +b +all2 Played A:0 b:0 B:0/1 all2:0/1/1 ");
}

TEST_F(TimelineTest, IsRebuiltBeforeItPlays) {
    AddTrack("A")->Add(0, 1);
    m_player->Rebuild();
    EXPECT_EQ(TakeLog(), "+A ");
    m_player->Play();
    m_world.Run();
    m_player->Rebuild();
    // Play uses the graph that Rebuild made, so no second "+A" comes before "Played". Rebuilding
    // during play stops and destroys the old graph first and leaves the new one waiting.
    EXPECT_EQ(TakeLog(), "Played A:0/1 |A .A -A Stopped +A ");
}

TEST_F(TimelineTest, EachPlayerHasTracksOfItsOwn) {
    AddTrack("A");
    const auto other = SceneObject::Create("Other")->Add<TimelinePlayer>();
    other->SetTimeline(m_timeline);
    // A change to one player's copy must reach neither the other player nor the shared timeline.
    m_player->OwnTimeline()->Tracks()[0]->name = "changed";
    EXPECT_EQ(other->OwnTimeline()->Tracks()[0]->name, "A");
    EXPECT_EQ(m_timeline->tracks[0]->name, "A");
}

TEST_F(TimelineTest, TellsMarkersThatItPasses) {
    m_timeline->length = 1;
    // The times are out of order on purpose; the log must follow time, not the list.
    for (const double time : {0.5, 0.0}) {
        m_timeline->markers.push_back(std::make_shared<TimelineMarker>());
        m_timeline->markers.back()->time = time;
    }
    const auto call = std::make_shared<CallMarker>();
    call->time = 0.75;
    call->to = "Door";
    call->call = "Hear";
    call->with = std::make_shared<nlohmann::json>("creak");
    m_timeline->markers.push_back(call);
    m_player->SetTimeline(m_timeline);
    // The call marker reaches its target by this name, while the plain markers go to the listener
    // on the player's own object.
    m_player->Bind("Door", SceneObject::Create("Door")->Add<Listener>());
    m_object->Add<Listener>();
    m_player->SetWrap(TimelineWrap::Loop);
    m_player->Play();
    TakeLog();
    m_world.Run(5);
    EXPECT_EQ(TakeLog(), "marker 0 at 0 marker 0.5 at 0.5 creak marker 0 at 0 ");
    // Jumping from 0 to 0.625 does not tell the marker at 0.5 that was skipped. The two frames at
    // 0.625 and 0.875 then pass the one at 0.75.
    m_player->SetTime(0.625);
    m_world.Run(2);
    EXPECT_EQ(TakeLog(), "creak ");
}

TEST_F(TimelineTest, MotionFadesFromAndToWhatAnimatorsShow) {
    const auto leaf = SceneObject::Create("Leaf", m_object->Place())->Place();
    leaf->SetLocalPosition({1, 0, 0});
    Clip("Near", R"({ "tracks": [ { "of": "Leaf", "move": [[0, [2, 0, 0]]] } ], "length": 1 })");
    const auto far = Clip("Far", R"({ "tracks": [ { "of": "Leaf", "move": [[0, [6, 0, 0]]] } ], "length": 1 })");
    const auto track = std::make_shared<MotionTrack>();
    track->name = "Door";
    const auto content = std::make_shared<MotionContent>();
    content->clip = far;
    track->AddClip(content, 0.25).easeIn = 0.5;
    m_timeline->tracks.push_back(track);
    m_timeline->length = 2;
    m_player->SetTimeline(m_timeline);
    // The track finds what it moves by its name, "Door".
    m_player->Bind("Door", m_object);

    const auto play = [&] {
        std::string places;
        m_player->Play();
        for (int frame = 0; frame < 6; ++frame) {
            m_world.Run();
            places += fmt::format("{:g} ", leaf->LocalPosition().x);
        }
        m_player->Stop();
        return places;
    };
    // The clip starts at 0.25 s with weight 0 and fades in over 0.5 s, so at 0.5 s it has half: (1
    // + 6) / 2 = 3.5. It is over at 1.25 s, and the leaf returns to its own place.
    EXPECT_EQ(play(), "1 1 3.5 6 6 1 ");
    m_object->Add<StateAnimator>()->SetChart(Chart(R"({ "layers": [ { "start": "A", "states": { "A": "Near" } } ] })"));
    // With an animator the fade starts from what the chart shows, (2 + 6) / 2 = 4, and returns to
    // that 2.
    EXPECT_EQ(play(), "2 2 4 6 6 2 ");
}

}  // namespace
}  // namespace Host
