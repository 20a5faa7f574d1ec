/*
 * Advances and shows a graph of pose nodes for the animator it is connected to. A step starts on
 * the main thread: new bones are bound, the transforms of places are copied and the readers run;
 * only then do the nodes advance, from the source down, so that they find the data of this step.
 * `Show` then asks the source for the pose on a worker.
 */
#include "host/animation/graphs/GraphState.h"

#include "host/animation/states/StateAnimator.h"
#include "host/objects/Transform.h"

#include <algorithm>

namespace Host {

// ---- Nodes ----

void NodeState::Advance(const Step& step, bool isHalted, bool isHeard) {
    isHalted = isHalted || isPaused;
    const double before = time;
    // A time that was set is shown once before it moves on: after `SetTime(2)`, a step of 0.5
    // stays at 2 and the next one reaches 2.5. A step of 0 seconds leaves `isNew` untouched, so it
    // does not use up that first step.
    const bool isFirst = step.seconds > 0 && std::exchange(isNew, false);
    if (!isFirst && !isHalted) {
        time += step.seconds;
    }
    Prepare(step, before, isFirst, isHeard);
    for (const Input& input : inputs) {
        if (input.node) {
            input.node->Advance(step, isHalted, isHeard && input.weight > 0);
        }
    }
}

void NodeState::TakeMasks(Puppet& puppet) {
    for (Input& input : inputs) {
        input.passing = input.mask ? &puppet.MaskOf(*input.mask) : nullptr;
        if (input.node) {
            input.node->TakeMasks(puppet);
        }
    }
}

void NodeState::SetTime(double seconds) {
    time = seconds;
    isNew = true;
    for (const Input& input : inputs) {
        if (isTimePassedOn && input.node) {
            input.node->SetTime(seconds);
        }
    }
}

bool NodeState::Contains(const NodeState& other) const {
    return this == &other ||
           std::ranges::any_of(inputs, [&](const Input& input) { return input.node && input.node->Contains(other); });
}

// ---- The graph ----

GraphState::~GraphState() {
    Destroy();
}

void GraphState::Destroy() {
    m_isDestroyed = true;
    m_source = nullptr;
    m_nodes.clear();
}

void GraphState::Remove(const std::shared_ptr<NodeState>& node) {
    std::erase(m_nodes, node);
    // Inputs keep their place and weight and lose only the node, so the indexes of the other
    // inputs stay valid.
    for (const auto& other : m_nodes) {
        for (NodeState::Input& input : other->inputs) {
            input.node = input.node == node ? nullptr : input.node;
        }
    }
    m_source = m_source == node ? nullptr : m_source;
}

void GraphState::SetOutput(const Ref<StateAnimator>& animator, const std::shared_ptr<GraphState>& self) {
    // The old animator lets go first: if it is also the new one, clearing it last would leave it
    // without the graph.
    if (m_output) {
        m_output->SetGraph({});
    }
    m_output = animator;
    if (m_output) {
        m_output->SetGraph(self);
    }
}

BoneHandle GraphState::AddBone(const Ref<Transform>& bone) {
    // The joint stays -1 until the next `Advance` binds it, and the handle counts as unbound until
    // then.
    m_bones.push_back({.bone = bone});
    return BoneHandle(&m_bones.back().joint);
}

PlaceHandle GraphState::AddPlace(const Ref<Transform>& place) {
    if (!place) {
        return {};
    }
    m_places.push_back({.place = place, .pose = {}});
    return PlaceHandle(&m_places.back().pose);
}

void GraphState::Advance(double seconds, Puppet& puppet, std::vector<ClipEvent>& events) {
    for (Bone& bone : m_bones) {
        if (const auto found = std::exchange(bone.bone, nullptr)) {
            bone.joint = puppet.BindJoint(*found);
        }
    }
    for (Place& place : m_places) {
        if (place.place) {
            place.pose = {place.place->Position(), place.place->Rotation(), place.place->WorldScale()};
        }
    }
    for (const auto& read : m_readers) {
        read();
    }
    if (m_source) {
        m_source->Advance({seconds, puppet, events});
        m_source->TakeMasks(puppet);
    }
    if (!m_bones.empty()) {
        puppet.NoteSurroundings();
    }
}

void GraphState::Show(PuppetPose& pose) {
    if (m_source) {
        m_source->Show(pose, PoseKind::Values);
    }
}

}  // namespace Host
