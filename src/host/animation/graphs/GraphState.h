// The implementation behind the handles of AnimationGraph.h. Apart from the sources of this folder, only those of
// `StateAnimator` include this.
#pragma once

#include "host/animation/Puppet.h"
#include "host/animation/clips/MotionClip.h"
#include "host/animation/graphs/AnimationGraph.h"

#include <deque>
#include <vector>

namespace Host {

class GraphState;

class NodeState {
public:
    struct Input {
        std::shared_ptr<NodeState> node;  // null while nothing is connected
        float weight = 0;
        bool isAdditive = false;
        Ref<BoneMask> mask;
        const PoseMask* passing = nullptr;  // the mask as flags, which workers read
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

    /// Main thread: advances the time of this node and its inputs. `isHalted`: a node above is paused, so time stands
    /// still. `isHeard`: all weights above are over 0; otherwise clips call no events.
    void Advance(const Step& step, bool isHalted = false, bool isHeard = true);

    /// Main thread: updates the masks of all inputs. Call it after all clips are bound.
    void TakeMasks(Puppet& puppet);

    /// Worker: writes the node's pose over what `pose` already holds.
    virtual void Show(PuppetPose& pose, PoseKind kind) = 0;

    void SetTime(double seconds);

    /// Whether `other` is this node, or one of its direct or indirect inputs.
    bool Contains(const NodeState& other) const;

    GraphState& graph;
    std::vector<Input> inputs;
    double time = 0;
    bool isNew = true;  // true until a step has shown `time`
    bool isPaused = false;
    bool isDone = false;
    bool isTimePassedOn = false;

protected:
    /// Main thread: prepares `Show` after the time has advanced from `before` to `time`.
    virtual void Prepare([[maybe_unused]] const Step& step, [[maybe_unused]] double before,
                         [[maybe_unused]] bool isFirst, [[maybe_unused]] bool isHeard) {}
};

class GraphState final {
public:
    explicit GraphState(std::string name) : m_name(std::move(name)) {}
    ~GraphState();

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

    /// Whether the graph supplies its animator's pose. While false, the state chart does.
    bool IsDriving() const { return m_isPlaying && !m_isDestroyed; }

    /// Like those of `PoseAnimator`: `Advance` runs on the main thread, `Show` on a worker.
    void Advance(double seconds, Puppet& puppet, std::vector<ClipEvent>& events);
    void Show(PuppetPose& pose);

private:
    struct Bone {
        Ref<Transform> bone;  // reset once it is bound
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

    // Handles point to elements of these, so they are deques: adding moves no element.
    std::deque<Bone> m_bones;
    std::deque<Place> m_places;
    std::vector<std::function<void()>> m_readers;
};

}  // namespace Host
