// Animates a character by clips that code mixes as it likes:
//
//     m_graph = Host::AnimationGraph("100Animation");
//     m_graph.SetOutput(m_animator);
//     m_mixer = Host::MixNode(m_graph, 2);
//     m_mixer.Connect(0, Host::ClipNode(m_graph, walk));
//     m_mixer.SetWeight(0, 1);
//     m_graph.SetSource(m_mixer);
//     m_graph.Play();
//
// Nodes are small handles, and so is the graph, which goes with its last handle at the latest. While it plays, the
// states of the animator's chart go on, but do not show.
#pragma once

#include "host/animation/clips/MotionClip.h"
#include "host/animation/graphs/PoseStream.h"
#include "host/objects/Ref.h"

#include <functional>
#include <memory>
#include <string>

namespace Host {

class AnimationNode;
class GraphState;
class NodeState;
class StateAnimator;
class Transform;
struct BoneMask;

class AnimationGraph {
public:
    /// None.
    AnimationGraph() = default;
    explicit AnimationGraph(std::string name);

    /// True until it is destroyed.
    bool IsValid() const;
    const std::string& Name() const;

    void Play();
    void Destroy();

    /// What it moves, at that one's speed.
    void SetOutput(const Ref<StateAnimator>& animator);

    /// The node whose pose is shown.
    void SetSource(const AnimationNode& node);
    AnimationNode Source() const;

    // ---- What jobs work with, to be bound before the graph plays. What is absent yields an unbound handle ----

    BoneHandle Bone(const Ref<Transform>& bone);
    PlaceHandle Place(const Ref<Transform>& place);

    /// `graph.Value(this, &CharaAnimController::m_random)`
    template <class Owner, class Class, class T>
    ValueHandle<T> Value(Owner* owner, T Class::* member) {
        const auto value = std::make_shared<T>(owner->*member);
        AddReader([value, member, owner = Ref<Owner>(owner)] {
            if (owner) {
                *value = (*owner).*member;
            }
        });
        return ValueHandle<T>(value.get());
    }

private:
    friend class AnimationNode;

    GraphState& State() const;
    void AddReader(std::function<void()> read);

    std::shared_ptr<GraphState> m_state;
};

/// What all nodes have in common. A node is invalid when default-made, and once it or its graph is destroyed: then
/// disconnecting and destroying do nothing, and everything else is an error.
class AnimationNode {
public:
    AnimationNode() = default;

    bool IsValid() const;
    void Destroy();

    // ---- Time, in seconds. The first step after its making, or after a new time, shows exactly that time ----

    /// A node plays from the beginning.
    void Play();

    /// Stops time for everything below it. Weights still count.
    void Pause();

    double Time() const;

    /// At the largest double, every clip shows its last moment.
    void SetTime(double seconds);

    /// Whether a new time is set for the inputs, too. At first it is not.
    void PassTimeOn(bool isPassedOn);

    /// Only a mark.
    void SetDone();
    bool IsDone() const;

    // ---- Inputs. A weight belongs to the input and stays with it, whatever is connected; 0 at first ----

    int InputCount() const;
    void Connect(int input, const AnimationNode& node);
    void Disconnect(int input);

    /// Adds an input; gives its number.
    int Append(const AnimationNode& node, float weight);

    float Weight(int input) const;

    /// Any number is kept; a layer takes it as one between 0 and 1.
    void SetWeight(int input, float weight);

protected:
    AnimationNode(const AnimationGraph& graph, std::shared_ptr<NodeState> state, int inputs);
    explicit AnimationNode(const std::shared_ptr<NodeState>& state) : m_state(state) {}

    std::shared_ptr<NodeState> State() const;
    static GraphState& StateOf(const AnimationGraph& graph);

private:
    friend class AnimationGraph;

    std::weak_ptr<NodeState> m_state;
};

/// Plays a clip, or animates nothing when it has none.
class ClipNode : public AnimationNode {
public:
    ClipNode() = default;
    ClipNode(const AnimationGraph& graph, Ref<MotionClip> clip);

    Ref<MotionClip> Clip() const;
};

/// Mixes its inputs; the weights are divided by their sum.
class MixNode : public AnimationNode {
public:
    MixNode() = default;
    MixNode(const AnimationGraph& graph, int inputs);
};

/// Lays its inputs on each other, the first one lowest.
class LayerNode : public AnimationNode {
public:
    LayerNode() = default;
    LayerNode(const AnimationGraph& graph, int inputs);

    /// The input adds what its clips have changed since their first moment.
    void SetAdditive(int input, bool isAdditive);

    /// The input moves only what the mask lets pass.
    void SetMask(int input, Ref<BoneMask> mask);
};

/// Runs a job on the pose of its first connected input: a plain struct with `void Evaluate(PoseStream&) const`.
class JobNode : public AnimationNode {
public:
    JobNode() = default;

    template <class Job>
    JobNode(const AnimationGraph& graph, Job job, int inputs)
        : JobNode(graph, std::function<void(PoseStream&)>([job](PoseStream& stream) { job.Evaluate(stream); }),
                  inputs) {}

private:
    JobNode(const AnimationGraph& graph, std::function<void(PoseStream&)> evaluate, int inputs);
};

}  // namespace Host
