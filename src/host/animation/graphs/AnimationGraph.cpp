/*
 * Connects the copyable handles of game code to the shared state of a graph. AnimationGraph shares
 * ownership of its GraphState, while an AnimationNode only watches its NodeState, so a node's
 * handle can outlive the node. Nearly every call first goes through State, which throws for an
 * invalid handle. A step prepares the nodes, and the pose is then made by Show, which each kind of
 * node passes on to its inputs in its own way.
 */
#include "host/animation/graphs/AnimationGraph.h"

#include "host/animation/clips/ClipSampler.h"
#include "host/animation/graphs/BoneMask.h"
#include "host/animation/graphs/GraphState.h"
#include "host/animation/graphs/PoseMixing.h"
#include "host/base/Errors.h"

namespace Host {
namespace {

class ClipState final : public NodeState {
public:
    ClipState(GraphState& owner, Ref<MotionClip> clip) : NodeState(owner), m_sampler(std::move(clip)) {}

    const Ref<MotionClip>& Clip() const { return m_sampler.Clip(); }

    void Show(PuppetPose& pose, PoseKind kind) override { m_sampler.Show(pose, time, kind); }

protected:
    // Binds the sampler to the puppet of this step, and gathers the events between the time before
    // the step and the node's present time. A clip that is not heard still moves the puppet but
    // calls nothing.
    void Prepare(const Step& step, double before, bool isFirst, bool isHeard) override {
        m_sampler.Bind(step.puppet);
        if (const MotionClip* const clip = Clip().Get(); clip && isHeard) {
            clip->CollectEvents(before, time, isFirst, step.events);
        }
    }

private:
    ClipSampler m_sampler;
};

class MixState final : public NodeState {
public:
    using NodeState::NodeState;

    void Show(PuppetPose& pose, PoseKind kind) override {
        MixSources(
            pose, inputs.size(), [&](std::size_t i) { return inputs[i].node ? inputs[i].weight : 0; },
            [&](std::size_t i, PuppetPose& shown) { inputs[i].node->Show(shown, kind); });
    }
};

class LayerState final : public NodeState {
public:
    using NodeState::NodeState;

    // Goes through the inputs in order, so each layer covers what the lower ones left in the pose.
    // The kind to show comes from LayOver and may differ from the one asked for here.
    void Show(PuppetPose& pose, PoseKind kind) override {
        for (const Input& input : inputs) {
            if (input.node) {
                LayOver(pose, kind, input.weight, input.isAdditive, input.passing,
                        [&](PuppetPose& shown, PoseKind shownKind) { input.node->Show(shown, shownKind); });
            }
        }
    }
};

class JobState final : public NodeState {
public:
    JobState(GraphState& owner, std::function<void(PoseStream&)> evaluate)
        : NodeState(owner), m_evaluate(std::move(evaluate)) {}

    // Only the first connected input is shown; others are ignored. Without one, the job works on
    // the pose as it was handed in.
    void Show(PuppetPose& pose, PoseKind kind) override {
        const auto first = std::ranges::find_if(inputs, [](const Input& input) { return input.node != nullptr; });
        if (first != inputs.end()) {
            first->node->Show(pose, kind);
        }
        if (kind == PoseKind::Values) {  // a change has no place in the world
            PoseStream stream(*m_puppet, pose);
            m_evaluate(stream);
        }
    }

protected:
    // Show needs this puppet for its stream, so a step has to prepare the node before its values
    // are shown.
    void Prepare(const Step& step, double, bool, bool) override { m_puppet = &step.puppet; }

private:
    std::function<void(PoseStream&)> m_evaluate;
    const Puppet* m_puppet = nullptr;
};

// The reference holds only until the list of inputs grows, as it does in Append.
NodeState::Input& InputAt(NodeState& node, int input) {
    if (input < 0 || input >= static_cast<int>(node.inputs.size())) {
        throw ArgumentOutOfRangeException("input", input);
    }
    return node.inputs[input];
}

}  // namespace

// ---- Graph ----

AnimationGraph::AnimationGraph(std::string name) : m_state(std::make_shared<GraphState>(std::move(name))) {}

// A default handle has no state at all. After Destroy, other handles still share the state, and
// its own mark tells them that it is gone.
bool AnimationGraph::IsValid() const {
    return m_state && !m_state->IsDestroyed();
}

GraphState& AnimationGraph::State() const {
    if (!IsValid()) {
        throw InvalidOperationException("The animation graph was never made, or is destroyed.");
    }
    return *m_state;
}

const std::string& AnimationGraph::Name() const {
    return State().Name();
}

void AnimationGraph::Play() {
    State().Play();
}

void AnimationGraph::Destroy() {
    if (m_state) {
        m_state->Destroy();
    }
}

void AnimationGraph::SetOutput(const Ref<StateAnimator>& animator) {
    State().SetOutput(animator, m_state);
}

void AnimationGraph::SetSource(const AnimationNode& node) {
    // An invalid node is passed on as null here instead of throwing.
    State().SetSource(node.m_state.lock());
}

AnimationNode AnimationGraph::Source() const {
    return AnimationNode(State().Source());
}

BoneHandle AnimationGraph::Bone(const Ref<Transform>& bone) {
    return State().AddBone(bone);
}

PlaceHandle AnimationGraph::Place(const Ref<Transform>& place) {
    return State().AddPlace(place);
}

// For Value, the reader holds the only lasting ownership of the copied value, to which the
// returned handle has a plain pointer. The reader must therefore be kept as long as jobs use the
// handle.
void AnimationGraph::AddReader(std::function<void()> read) {
    State().AddReader(std::move(read));
}

// ---- All nodes ----

AnimationNode::AnimationNode(const AnimationGraph& graph, std::shared_ptr<NodeState> state, int inputs)
    : m_state(state) {
    state->inputs.resize(inputs);
    // The graph has to keep this pointer: the handle is weak, and would expire as soon as the
    // constructor's caller lets go of the new state.
    graph.State().Add(std::move(state));
}

std::shared_ptr<NodeState> AnimationNode::State() const {
    auto state = m_state.lock();
    if (!state) {
        throw InvalidOperationException("The animation node was never made, or is destroyed.");
    }
    return state;
}

bool AnimationNode::IsValid() const {
    return !m_state.expired();
}

void AnimationNode::Destroy() {
    if (const auto state = m_state.lock()) {
        state->graph.Remove(state);
    }
}

void AnimationNode::Play() {
    State()->isPaused = false;
}

void AnimationNode::Pause() {
    State()->isPaused = true;
}

double AnimationNode::Time() const {
    return State()->time;
}

void AnimationNode::SetTime(double seconds) {
    State()->SetTime(seconds);
}

void AnimationNode::PassTimeOn(bool isPassedOn) {
    State()->isTimePassedOn = isPassedOn;
}

void AnimationNode::SetDone() {
    State()->isDone = true;
}

bool AnimationNode::IsDone() const {
    return State()->isDone;
}

int AnimationNode::InputCount() const {
    return static_cast<int>(State()->inputs.size());
}

void AnimationNode::Connect(int input, const AnimationNode& node) {
    const auto state = State();
    const auto connected = node.State();
    // Show calls itself down through the inputs, so a node that feeds itself by way of others
    // would never finish. Nodes of another graph are refused as well.
    if (&connected->graph != &state->graph || connected->Contains(*state)) {
        throw InvalidOperationException("A node is connected to nodes of its own graph that do not feed it.");
    }
    InputAt(*state, input).node = connected;
}

void AnimationNode::Disconnect(int input) {
    if (const auto state = m_state.lock()) {
        // The weight stays with the input and applies to whatever is connected next. A wrong index
        // still throws if the node is valid.
        InputAt(*state, input).node = nullptr;
    }
}

int AnimationNode::Append(const AnimationNode& node, float weight) {
    // The count before the input is added is the index of the new one.
    const int input = InputCount();
    State()->inputs.emplace_back();
    Connect(input, node);
    SetWeight(input, weight);
    return input;
}

float AnimationNode::Weight(int input) const {
    return InputAt(*State(), input).weight;
}

void AnimationNode::SetWeight(int input, float weight) {
    InputAt(*State(), input).weight = weight;
}

// Friendship is not inherited, so the kinds of nodes below reach the graph's private State through
// this.
GraphState& AnimationNode::StateOf(const AnimationGraph& graph) {
    return graph.State();
}

// ---- The kinds ----

ClipNode::ClipNode(const AnimationGraph& graph, Ref<MotionClip> clip)
    : AnimationNode(graph, std::make_shared<ClipState>(StateOf(graph), std::move(clip)), 0) {}

Ref<MotionClip> ClipNode::Clip() const {
    // The cast holds because a ClipNode gets its state only from its own constructor, which makes
    // a ClipState.
    return static_cast<const ClipState&>(*State()).Clip();
}

MixNode::MixNode(const AnimationGraph& graph, int inputs)
    : AnimationNode(graph, std::make_shared<MixState>(StateOf(graph)), inputs) {}

LayerNode::LayerNode(const AnimationGraph& graph, int inputs)
    : AnimationNode(graph, std::make_shared<LayerState>(StateOf(graph)), inputs) {}

void LayerNode::SetAdditive(int input, bool isAdditive) {
    InputAt(*State(), input).isAdditive = isAdditive;
}

void LayerNode::SetMask(int input, Ref<BoneMask> mask) {
    InputAt(*State(), input).mask = std::move(mask);
}

// The public template wraps a job of any type into this one function type, so JobState need not be
// a template.
JobNode::JobNode(const AnimationGraph& graph, std::function<void(PoseStream&)> evaluate, int inputs)
    : AnimationNode(graph, std::make_shared<JobState>(StateOf(graph), std::move(evaluate)), inputs) {}

}  // namespace Host
