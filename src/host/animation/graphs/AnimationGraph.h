// Animates a character by a graph of nodes that game code builds: clips, mixers, layers and jobs.
//
//     m_graph = Host::AnimationGraph("100Animation");
//     m_graph.SetOutput(m_animator);
//     m_mixer = Host::MixNode(m_graph, 2);
//     m_mixer.Connect(0, Host::ClipNode(m_graph, walk));
//     m_mixer.SetWeight(0, 1);
//     m_graph.SetSource(m_mixer);
//     m_graph.Play();
//
// Graphs and nodes are small handles, to be copied freely. A graph is destroyed by `Destroy`, or with its last handle.
// While it plays, the animator's state chart continues, but its pose is not shown.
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
    /// An invalid handle.
    AnimationGraph() = default;
    explicit AnimationGraph(std::string name);

    /// Whether the graph exists: it was created with a name, and is not yet destroyed.
    bool IsValid() const;
    const std::string& Name() const;

    void Play();
    void Destroy();

    /// Sets the animator whose object the graph moves. The animator's speed applies.
    void SetOutput(const Ref<StateAnimator>& animator);

    /// The node whose pose is shown.
    void SetSource(const AnimationNode& node);
    AnimationNode Source() const;

    // ---- Inputs of jobs, to be bound before the graph plays. An empty reference gives an unbound handle ----

    BoneHandle Bone(const Ref<Transform>& bone);
    PlaceHandle Place(const Ref<Transform>& place);

    /// Binds a member of a component, which is copied at the start of each step:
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

/// The base of all nodes. A node is invalid if it is default-constructed, or if it or its graph is destroyed. Then
/// `Disconnect` and `Destroy` do nothing, and any other use throws.
class AnimationNode {
public:
    AnimationNode() = default;

    bool IsValid() const;
    void Destroy();

    // ---- Time, in seconds. The first step after a node is created, or after `SetTime`, shows exactly that time ----

    /// Continues after `Pause`. New nodes play already.
    void Play();

    /// Stops time for this node and all its inputs. Changes of weights still show.
    void Pause();

    double Time() const;

    /// Sets the time. At the largest double, every clip shows its last moment.
    void SetTime(double seconds);

    /// Sets whether `SetTime` also sets the time of the inputs. Off by default.
    void PassTimeOn(bool isPassedOn);

    /// Marks the node as done. The graph itself ignores the mark.
    void SetDone();
    bool IsDone() const;

    // ---- Inputs. A weight belongs to the input, not to the connected node, and is 0 by default ----

    int InputCount() const;
    void Connect(int input, const AnimationNode& node);
    void Disconnect(int input);

    /// Adds an input and connects the node to it. Returns the input's index.
    int Append(const AnimationNode& node, float weight);

    float Weight(int input) const;

    /// Sets the weight of an input. Any number is stored; `LayerNode` clamps it to 0 to 1.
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

/// Plays a clip. Without a clip it animates nothing.
class ClipNode : public AnimationNode {
public:
    ClipNode() = default;
    ClipNode(const AnimationGraph& graph, Ref<MotionClip> clip);

    Ref<MotionClip> Clip() const;
};

/// Blends its inputs by their weights, which are divided by their sum.
class MixNode : public AnimationNode {
public:
    MixNode() = default;
    MixNode(const AnimationGraph& graph, int inputs);
};

/// Applies its inputs one over the other. The first is the lowest layer.
class LayerNode : public AnimationNode {
public:
    LayerNode() = default;
    LayerNode(const AnimationGraph& graph, int inputs);

    /// Sets whether the input adds its difference from the first moment of its clips, instead of replacing the pose.
    void SetAdditive(int input, bool isAdditive);

    /// Limits the input to the bones of the mask.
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
