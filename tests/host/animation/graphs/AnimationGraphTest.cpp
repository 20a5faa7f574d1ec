/*
 * Builds graphs of clip, mix, layer and job nodes, lets them drive an animator and reads the
 * outcome from a blend shape weight or a bone's angle. A test creates a graph, makes the animator
 * its output, sets a source node, calls Play and then runs frames of 0.25 s. Nodes are handles
 * into their graph: they can be connected and changed while it plays, and become invalid when they
 * or the graph are destroyed. The animator's chart keeps running underneath and shows again once
 * the graph is gone.
 */
#include "host/animation/graphs/AnimationGraph.h"

#include "host/animation/AnimationTest.h"
#include "host/animation/graphs/BoneMask.h"
#include "host/animation/states/StateAnimator.h"
#include "host/base/Errors.h"
#include "host/base/Math.h"
#include "host/picture/visuals/SkinVisual.h"

#include <limits>

namespace Host {
namespace {

// Supplies a plain field that a job reads through a value handle.
class Gaze : public Component {
    HOST_TYPE(Gaze, Component)
public:
    float m_yaw = 30;
};

class AnimationGraphTest : public AnimationTest {
protected:
    AnimationGraphTest() {
        m_world.Know<Gaze>();
        m_object = SceneObject::Create("Character");
        // The first shape of the mesh, which is why the tests read ShapeWeight(0).
        m_mesh->AddBlendShape({.name = "Smile", .positions = {}, .normals = {}});
        m_face = m_object->Add<SkinVisual>();
        m_face->SetMesh(m_mesh);
        m_animator = m_object->Add<StateAnimator>();
    }

    /// A clip that keeps the smile at a value, or brings it from one to another in half a second.
    ClipNode Smile(const AnimationGraph& graph, float from, float to) {
        // Doubled braces are how fmt writes a single one. The clip's name holds both values, so
        // clips with different values do not replace each other in m_assets.
        return {graph,
                Clip(fmt::format("Smile {} {}", from, to), fmt::format(R"({{ "tracks": [ {{ "of": "", "shape": "Smile",
                                                            "keys": [[0, {}], [0.5, {}]] }} ] }})",
                                                                       from, to))};
    }

    Ref<SceneObject> m_object;
    std::shared_ptr<Mesh> m_mesh = std::make_shared<Mesh>();
    Ref<SkinVisual> m_face;
    Ref<StateAnimator> m_animator;
};

TEST_F(AnimationGraphTest, NodesMixWhatTheyAnimate) {
    using Build = std::function<AnimationNode(const AnimationGraph&)>;
    // Weights are set per input and need not add up to 1; the node has to cope with sums above and
    // below that.
    const auto mix = [&](const AnimationGraph& graph, AnimationNode one, float weight, AnimationNode other,
                         float otherWeight) {
        MixNode node(graph, 2);
        node.Connect(0, one);
        node.Connect(1, other);
        node.SetWeight(0, weight);
        node.SetWeight(1, otherWeight);
        return node;
    };
    // Input 0 is a base that shows 10 at full weight; the node under test becomes input 1, the
    // index that the cases below pass to SetAdditive and SetMask.
    const auto layers = [&](const AnimationGraph& graph, AnimationNode above, float weight) {
        LayerNode node(graph, 0);
        node.Append(Smile(graph, 10, 10), 1);
        node.Append(above, weight);
        return node;
    };
    const auto body = std::make_shared<BoneMask>();
    body->bones = {"Body"};
    const auto all = std::make_shared<BoneMask>();
    all->bones = {""};
    // Mixed weights are divided by their sum if it exceeds 1: (80 * 1 + 20 * 3) / 4 = 35. An empty
    // node in a mix still takes its share, 80 * 0.25 = 20, while an empty layer leaves the base of
    // 10 alone. A layer weight of 100 acts like 1.
    const struct {
        const char* name;
        Build build;
        float expected;
    } cases[] = {
        {"by weight", [&](auto& graph) { return mix(graph, Smile(graph, 80, 80), 1, Smile(graph, 20, 20), 3); }, 35},
        {"with an empty node",
         [&](auto& graph) { return mix(graph, Smile(graph, 80, 80), 0.25f, ClipNode(graph, {}), 0.75f); }, 20},
        {"without weight", [&](auto& graph) { return mix(graph, Smile(graph, 80, 80), 0, Smile(graph, 20, 20), 0); },
         0},
        {"layer", [&](auto& graph) { return layers(graph, Smile(graph, 50, 50), 100); }, 50},
        {"empty layer", [&](auto& graph) { return layers(graph, ClipNode(graph, {}), 100); }, 10},
        {"additive",
         [&](auto& graph) {
             // An additive layer adds its change since the clip's start: 70 - 20 = 50, times 0.4
             // is 20, on top of the base 10 makes 30.
             auto node = layers(graph, Smile(graph, 20, 70), 0.4f);
             node.SetAdditive(1, true);
             return node;
         },
         30},
        {"additive with more than all weight",
         [&](auto& graph) {
             // The weight is capped at 1, so the whole change of 50 is added once: 10 + 50 = 60.
             auto node = layers(graph, Smile(graph, 20, 70), 100);
             node.SetAdditive(1, true);
             return node;
         },
         60},
        {"masked out",
         [&](auto& graph) {
             // The mask does not cover the animated object, so the layer has no effect and the
             // base of 10 stays.
             auto node = layers(graph, Smile(graph, 50, 50), 1);
             node.SetMask(1, body);
             return node;
         },
         10},
        {"let through",
         [&](auto& graph) {
             auto node = layers(graph, Smile(graph, 50, 50), 1);
             node.SetMask(1, all);
             return node;
         },
         50},
    };
    for (const auto& it : cases) {
        AnimationGraph graph(it.name);
        graph.SetOutput(m_animator);
        graph.SetSource(it.build(graph));
        graph.Play();
        // The fourth frame is at 0.75 s, past the last key at 0.5 s, so a clip from 20 to 70 shows
        // 70.
        m_world.Run(4);
        EXPECT_FLOAT_EQ(m_face->ShapeWeight(0), it.expected) << it.name;
        // The animator is shared by the cases, so each graph has to let go of it before the next
        // one takes over.
        graph.Destroy();
    }
}

TEST_F(AnimationGraphTest, TimeCanBeHaltedAndSet) {
    AnimationGraph graph("time");
    graph.SetOutput(m_animator);
    MixNode mixer(graph, 1);
    ClipNode clip = Smile(graph, 0, 10);
    mixer.Connect(0, clip);
    mixer.SetWeight(0, 1);
    graph.SetSource(mixer);
    graph.Play();
    const auto step = [&] {
        m_world.Run();
        return m_face->ShapeWeight(0);
    };
    EXPECT_EQ(step(), 0);
    EXPECT_EQ(step(), 5);
    // Pausing the mixer also halts the clip below it, which stays at 0.25 s and 5.
    mixer.Pause();
    EXPECT_EQ(step(), 5);
    mixer.Play();
    mixer.SetTime(0);
    EXPECT_EQ(step(), 10);  // only the mixer's own time was set
    // From here on, setting the mixer's time sets that of its inputs as well.
    mixer.PassTimeOn(true);
    mixer.SetTime(0);
    EXPECT_EQ(step(), 0);
    // A time far beyond the end must lead to the clip's last key, and a node that is marked as
    // done still shows its pose.
    mixer.SetTime(std::numeric_limits<double>::max());
    mixer.SetDone();
    EXPECT_EQ(step(), 10);
    // Connecting to an input that is in use replaces what was there.
    mixer.Connect(0, ClipNode(graph, Clip("Round", R"({ "loop": true, "tracks": [
        { "of": "", "shape": "Smile", "keys": [[0, 0], [0.5, 7]] } ], "events": [ { "at": 0, "call": "Nod" } ] })")));
    mixer.SetTime(std::numeric_limits<double>::max());
    EXPECT_EQ(step(), 7);  // a loop, too, shows its last moment

    mixer.Disconnect(0);
    clip.Destroy();
    // Destroying a node twice is allowed, but using it afterwards throws.
    clip.Destroy();
    EXPECT_FALSE(clip.IsValid());
    EXPECT_THROW(clip.Play(), InvalidOperationException);
    mixer.Connect(0, Smile(graph, 3, 3));
    EXPECT_EQ(step(), 3);  // the weight stayed with the input
    // A node must not become its own input, as that would close a circle.
    EXPECT_THROW(mixer.Connect(0, mixer), InvalidOperationException);
    // Takes all nodes with it; the shape then falls back to the 0 it had before anything animated
    // it.
    graph.Destroy();
    EXPECT_FALSE(mixer.IsValid());
    EXPECT_EQ(step(), 0);
}

TEST_F(AnimationGraphTest, TheChartGoesOnBehindIt) {
    Clip("Grin", R"({ "length": 0.5, "tracks": [ { "of": "", "shape": "Smile", "keys": [[0, 9]] } ] })");
    m_animator->SetChart(Chart(R"({ "layers": [ { "start": "Open", "states": {
        "Open": { "clip": "Grin", "then": "End" }, "End": "Grin" } } ] })"));
    AnimationGraph graph("face");
    graph.SetOutput(m_animator);
    graph.SetSource(Smile(graph, 50, 50));
    graph.Play();
    m_world.Run(4);
    // Open lasts 0.5 s, so the chart moved on to End in the third frame although the graph covered
    // its output.
    EXPECT_TRUE(m_animator->Current().Is("End"));
    EXPECT_EQ(m_face->ShapeWeight(0), 50);
    graph.Destroy();
    m_world.Run();
    EXPECT_EQ(m_face->ShapeWeight(0), 9);
}

// Turns two bones on top of the pose it finds in the stream, the body by a bound value and the
// head by a fixed 10 degrees.
struct TurnJob {
    BoneHandle body;
    BoneHandle head;
    BoneHandle nothing;
    ValueHandle<float> yaw;

    void Evaluate(PoseStream& stream) const {
        const auto turn = [&](const BoneHandle& bone, float degrees) {
            stream.SetRotation(bone, AxisRotation(degrees, Axis::Up) * stream.Rotation(bone));
        };
        turn(body, stream.Get(yaw));
        turn(head, 10);
        // A handle made from no bone must be accepted and change nothing.
        turn(nothing, 10);
    }
};

TEST_F(AnimationGraphTest, JobsTurnBonesFromTheSamePoseEachTime) {
    std::vector<Ref<Transform>> heads;
    std::vector<AnimationGraph> graphs;
    for (int i = 0; i < 50; ++i) {
        const auto character = SceneObject::Create("Character");
        const auto body = SceneObject::Create("Body", character->Place());
        heads.push_back(SceneObject::Create("Head", body->Place())->Place());
        const auto gaze = character->Add<Gaze>();
        // The reference holds only within this round, since the next emplace_back may move the
        // graphs. They must keep working after such a move.
        AnimationGraph& graph = graphs.emplace_back("look");
        graph.SetOutput(character->Add<StateAnimator>());
        TurnJob job;
        job.body = graph.Bone(body->Place());
        job.head = graph.Bone(heads.back());
        job.nothing = graph.Bone(nullptr);
        job.yaw = graph.Value(gaze.Get(), &Gaze::m_yaw);
        graph.SetSource(JobNode(graph, job, 4));
        graph.Play();
    }
    for (int frame = 0; frame < 10; ++frame) {
        m_world.Run();
        for (const auto& head : heads) {
            // The body's 30 degrees and the head's own 10 make 40. It has to be 40 in every frame:
            // if a job started from its own last result, the angle would grow from frame to frame.
            ASSERT_NEAR(head->EulerAngles().y, 40, 1e-3f) << frame;
        }
    }
}

}  // namespace
}  // namespace Host
