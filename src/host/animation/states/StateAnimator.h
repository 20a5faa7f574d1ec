// Animates an object by a chart of states. Game code sets parameters and asks for states; the chart's transitions
// decide what plays:
//
//     m_animator->Set("IsOpen", true);                // transitions test this parameter
//     m_animator->Fire("Shake");
//     co_await m_animator->PlayToEndAsync("FrameIn", {.token = token});
//
// Requests take effect in the next animation step, so `Current` shows the new state in the frame after the call. While
// the animator is off, it keeps parameters and requests. When it is switched on, each layer begins with its start
// state. Every function that takes a name also accepts its `IdOf`.
#pragma once

#include "host/animation/NameId.h"
#include "host/animation/clips/ClipSlots.h"
#include "host/animation/graphs/PoseAnimator.h"
#include "host/animation/states/StateChart.h"
#include "host/animation/states/StateLayer.h"
#include "host/frame/Task.h"
#include "host/streams/Stream.h"

#include <concepts>
#include <map>
#include <optional>
#include <set>

namespace Host {

class GraphState;

/// A snapshot of a state that plays.
struct StateRecord {
    /// Whether the state has this name: "Idle", or with its layer "Base.Idle".
    bool Is(const NameId& name) const { return id != 0 && (name.id == id || name.id == pathId); }

    /// False if the record describes no state.
    explicit operator bool() const { return id != 0; }

    std::uint32_t id = 0;
    std::uint32_t pathId = 0;
    float time = 0;    // normalised: 1 is the end of the clip, and it counts on from there
    float length = 0;  // in seconds
    bool loops = false;
};

struct PlayToEndOptions {
    std::optional<int> layer{};   // default: the first layer that has the state
    std::optional<float> time{};  // normalised start; default: 0, or no restart if it already plays
    bool isPastEnd = false;       // waits until the end has passed, not only until it is reached
    CancellationToken token{};
};

class StateAnimator : public PoseAnimator {
    HOST_TYPE(StateAnimator, PoseAnimator, HOST_FIELD(m_chart), HOST_FIELD(m_speed))

public:
    const Ref<StateChart>& Chart() const { return m_chart; }
    void SetChart(Ref<StateChart> chart);

    // ---- Parameters of the chart. An unknown name is logged once ----

    template <class T>
        requires std::is_arithmetic_v<T>
    void Set(const NameId& parameter, T value) {
        SetParameter(parameter, static_cast<float>(value));
    }

    template <class T>
        requires std::is_arithmetic_v<T>
    T Get(const NameId& parameter) {
        return static_cast<T>(GetParameter(parameter));
    }

    /// Sets a trigger. It is reset when a transition that tests it is taken.
    void Fire(const NameId& trigger) { SetParameter(trigger, 1); }
    void Reset(const NameId& trigger) { SetParameter(trigger, 0); }

    // ---- States ----

    /// Plays a state on the first layer that has it. If it is already the current state, it continues.
    void Play(const NameId& state);

    /// Plays a state from a normalised time, even if it is already the current one.
    void Play(const NameId& state, int layer, float time);

    /// Plays a state and waits for its end. The task also completes if there is no such state, if the state is left
    /// early, and if the animator is switched off or destroyed.
    Task<> PlayToEndAsync(const NameId& state, PlayToEndOptions options = {});

    bool Has(const NameId& state) const;
    StateRecord Current(int layer = 0) const;

    /// The state that is fading in. Empty while no transition runs.
    StateRecord Next(int layer = 0) const;

    /// Publishes each state that the layer leaves, with the layer's name: "Base.Open".
    Observable<std::string> StateExitedAsObservable(int layer = 0);

    int LayerCount() const;

    /// Returns the index of the layer with this name, or -1.
    int LayerNamed(std::string_view name) const;

    /// The factor on the playback speed. 1 by default; 0 freezes the animation.
    float Speed() const { return m_speed; }
    void SetSpeed(float speed) { m_speed = speed; }

    ClipSlots& Slots() { return m_slots; }

    /// Sets a graph that supplies the pose in place of the chart while its `IsDriving` is true. `AnimationGraph` uses
    /// this.
    void SetGraph(std::weak_ptr<GraphState> graph) { m_graph = std::move(graph); }

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    bool Advance(double seconds) override;
    void Show(PuppetPose& pose) override;
    void Report() override;

private:
    void SetParameter(const NameId& name, float value);
    float GetParameter(const NameId& name);

    /// Returns the parameter's value. Null if the chart has none of this name, which is logged once.
    float* FindParameter(const NameId& name);

    /// Creates parameters and layers for the chart at first use: in the constructor it is not set yet.
    void Prepare();

    void EnterFirstStates();

    bool HasLayer(int layer) const { return layer >= 0 && layer < static_cast<int>(m_layers.size()); }

    struct Found {
        int layer;
        int state;
    };
    std::optional<Found> Find(const NameId& state, std::optional<int> layer) const;
    std::optional<Found> Ask(const NameId& state, std::optional<int> layer, std::optional<float> time);
    Task<> EndOfAsync(std::optional<Found> found, bool isPastEnd, CancellationToken token);
    bool IsUnderWay(const Found& found, bool isPastEnd) const;
    StateRecord RecordOf(int layer, const StatePlay& play) const;
    void AdvanceLayers(double seconds, Puppet* puppet);
    void LogUnknown(const NameId& name, std::string_view kind);

    Ref<StateChart> m_chart;
    float m_speed = 1;
    ClipSlots m_slots{m_chart};
    bool m_isPrepared = false;
    std::vector<float> m_parameters;
    std::vector<StateLayer> m_layers;
    std::vector<const PoseMask*> m_masks;  // one for each layer; null for a layer without a mask
    std::map<int, Subject<std::string>> m_onExited;
    StateNews m_news;
    std::weak_ptr<GraphState> m_graph;
    std::shared_ptr<GraphState> m_driving;  // the graph in this step; null while the chart supplies the pose
    std::set<std::uint32_t> m_unknown;
};

}  // namespace Host
