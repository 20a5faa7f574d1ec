// What stands behind the handles of AnimationGraph.h. Only its own sources include this.
#pragma once

#include "host/animation/graphs/AnimationGraph.h"
#include "host/animation/graphs/PoseDriver.h"

#include <deque>
#include <vector>

namespace Host {

class GraphState;

class NodeState {
public:
    struct Input {
        std::shared_ptr<NodeState> node;  // null for a free one
        float weight = 0;
        bool isAdditive = false;
        Ref<BoneMask> mask;
        const PoseMask* passing = nullptr;  // what the mask lets pass, for workers
    };

    struct Step {
        double seconds;
        Puppet& puppet;
        std::vector<ClipEvent>& events;
    };

    explicit NodeState(GraphState& owner) : graph(owner) {}
    NodeState(const NodeState&) = delete;
    NodeState& operator=(const NodeState&) = delete;
    virtual ~NodeState() = default;

    /// Main thread: lets time pass here and below. A paused node halts all below it, and one without weight is not
    /// heard: its clips call nothing.
    void Advance(const Step& step, bool isHalted = false, bool isHeard = true);

    /// Main thread, once all clips are bound.
    void TakeMasks(Puppet& puppet);

    /// On a worker: writes its pose over what lies below.
    virtual void Show(PuppetPose& pose, PoseKind kind) = 0;

    void SetTime(double seconds);

    /// True when `other` is this node or feeds it.
    bool Contains(const NodeState& other) const;

    GraphState& graph;
    std::vector<Input> inputs;
    double time = 0;
    bool isNew = true;  // no step has shown its time yet
    bool isPaused = false;
    bool isDone = false;
    bool isTimePassedOn = false;

protected:
    /// Gets ready to show `time`, to which it has come from `before`.
    virtual void Prepare([[maybe_unused]] const Step& step, [[maybe_unused]] double before,
                         [[maybe_unused]] bool isFirst, [[maybe_unused]] bool isHeard) {}
};

class GraphState final : public PoseDriver {
public:
    explicit GraphState(std::string name) : m_name(std::move(name)) {}
    ~GraphState() override;

    const std::string& Name() const { return m_name; }
    bool IsDestroyed() const { return m_isDestroyed; }

    void Play() { m_isPlaying = true; }
    void Destroy();
    void SetOutput(const Ref<StateAnimator>& animator, const std::shared_ptr<GraphState>& self);

    void Add(std::shared_ptr<NodeState> node) { m_nodes.push_back(std::move(node)); }
    void Remove(const std::shared_ptr<NodeState>& node);
    void SetSource(std::shared_ptr<NodeState> node) { m_source = std::move(node); }
    const std::shared_ptr<NodeState>& Source() const { return m_source; }

    BoneHandle AddBone(const Ref<Transform>& bone);
    PlaceHandle AddPlace(const Ref<Transform>& place);
    void AddReader(std::function<void()> read) { m_readers.push_back(std::move(read)); }

    bool IsDriving() const override { return m_isPlaying && !m_isDestroyed; }
    void Advance(double seconds, Puppet& puppet, std::vector<ClipEvent>& events) override;
    void Show(PuppetPose& pose) override;

private:
    struct Bone {
        Ref<Transform> bone;  // until it is bound
        int joint = -1;
    };
    struct Place {
        Ref<Transform> place;
        ScaledPose pose;
    };

    std::string m_name;
    bool m_isPlaying = false;
    bool m_isDestroyed = false;
    Ref<StateAnimator> m_output;
    std::vector<std::shared_ptr<NodeState>> m_nodes;
    std::shared_ptr<NodeState> m_source;

    // Handles point into these, which is why nothing in them ever moves.
    std::deque<Bone> m_bones;
    std::deque<Place> m_places;
    std::vector<std::function<void()>> m_readers;
};

}  // namespace Host
