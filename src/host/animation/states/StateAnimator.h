// Animates an object by a chart of states. Others tell it what they want, and it finds the way:
//
//     m_animator->Set("IsOpen", true);                // the chart's transitions answer to that
//     m_animator->Fire("Shake");
//     co_await m_animator->PlayToEndAsync("FrameIn", {.token = token});
//
// What is asked for acts in the next animation step; readers see the new state in the frame after the call. While the
// animator is off, parameters and requests are kept. Switched on, it begins with each layer's first state.
// Everything that takes a name takes its `IdOf` as well.
#pragma once

#include "host/animation/NameId.h"
#include "host/animation/clips/ClipSlots.h"
#include "host/animation/graphs/PoseAnimator.h"
#include "host/animation/graphs/PoseDriver.h"
#include "host/animation/states/StateChart.h"
#include "host/animation/states/StateLayer.h"
#include "host/frame/Task.h"
#include "host/streams/Stream.h"

#include <concepts>
#include <map>
#include <optional>
#include <set>

namespace Host {

/// A state as it is at the moment of asking.
struct StateRecord {
    /// By its name, short or with that of its layer: "Base.Idle".
    bool Is(const NameId& name) const { return id != 0 && (name.id == id || name.id == pathId); }

    /// False when there is no state.
    explicit operator bool() const { return id != 0; }

    std::uint32_t id = 0;
    std::uint32_t pathId = 0;
    float time = 0;    // normalised: 1 is the first end; it counts on from there
    float length = 0;  // in seconds
    bool loops = false;
};

struct PlayToEndOptions {
    std::optional<int> layer{};   // else the first that has the state
    std::optional<float> time{};  // normalised; without it, the state goes on if it is the current one
    bool isPastEnd = false;       // waits until the end has passed, not only until it is reached
    CancellationToken token{};
};

class StateAnimator : public PoseAnimator {
    HOST_TYPE(StateAnimator, PoseAnimator, HOST_FIELD(m_chart), HOST_FIELD(m_speed))

public:
    const Ref<StateChart>& Chart() const { return m_chart; }
    void SetChart(Ref<StateChart> chart);

    // ---- Parameters. A wrong name is logged once ----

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

    /// Sets a trigger until a transition that names it is taken.
    void Fire(const NameId& trigger) { SetParameter(trigger, 1); }
    void Reset(const NameId& trigger) { SetParameter(trigger, 0); }

    // ---- States ----

    /// On the first layer that has the state. It goes on if it is already the current one.
    void Play(const NameId& state);

    /// From a normalised time, also when it is the current one.
    void Play(const NameId& state, int layer, float time);

    /// Plays a state and waits for its end. Also ends when there is no such state, when it is left, and when the
    /// animator is switched off or destroyed.
    Task<> PlayToEndAsync(const NameId& state, PlayToEndOptions options = {});

    bool Has(const NameId& state) const;
    StateRecord Current(int layer = 0) const;

    /// The state that fades in; none outside a transition.
    StateRecord Next(int layer = 0) const;

    /// The states that a layer has left, with the layer's name: "Base.Open".
    Observable<std::string> StateExitedAsObservable(int layer = 0);

    int LayerCount() const;

    /// -1 when there is none.
    int LayerNamed(std::string_view name) const;

    /// 1 at first; 0 freezes everything.
    float Speed() const { return m_speed; }
    void SetSpeed(float speed) { m_speed = speed; }

    ClipSlots& Slots() { return m_slots; }

    /// Lets something else decide about the pose for as long as it drives. `AnimationGraph` uses this.
    void SetDriver(std::weak_ptr<PoseDriver> driver) { m_driver = std::move(driver); }

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    bool Advance(double seconds) override;
    void Show(PuppetPose& pose) override;
    void Report() override;

private:
    void SetParameter(const NameId& name, float value);
    float GetParameter(const NameId& name);

    /// Null when the chart has none by that name, which is logged once.
    float* FindParameter(const NameId& name);

    /// Gets ready for the chart, which comes later than the constructor.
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
    std::vector<const PoseMask*> m_masks;  // of the layers; null for those without
    std::map<int, Subject<std::string>> m_onExited;
    StateNews m_news;
    std::weak_ptr<PoseDriver> m_driver;
    std::shared_ptr<PoseDriver> m_driving;  // in this step; null while the chart shows
    std::set<std::uint32_t> m_unknown;
};

}  // namespace Host
