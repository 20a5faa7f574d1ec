/*
 * Plays the states of a chart, layer by layer, and lets a connected graph take over the pose.
 * Parameters and layers are copies that run parallel to the lists of the chart, so both are
 * rebuilt when it changes. In a step, `Advance` moves the layers and collects events and exits in
 * `m_news`, `Show` builds the pose on a worker, and `Report` hands out the news once the poses are
 * written. Requests to play a state are only passed to its layer.
 */
#include "host/animation/states/StateAnimator.h"

#include "host/animation/graphs/GraphState.h"
#include "host/animation/graphs/PoseMixing.h"
#include "host/base/Guarded.h"
#include "host/base/Log.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"

namespace Host {

void StateAnimator::SetChart(Ref<StateChart> chart) {
    m_chart = std::move(chart);
    m_isPrepared = false;
    m_parameters.clear();
    m_layers.clear();
    // An inactive animator enters its first states when it is enabled.
    if (IsActiveAndEnabled()) {
        EnterFirstStates();
    }
}

void StateAnimator::Prepare() {
    // Without a chart the flag is not touched, so preparation still happens once there is one.
    // Later calls change nothing, which preserves parameters that were set before the animator was
    // enabled.
    if (!m_chart || std::exchange(m_isPrepared, true)) {
        return;
    }
    for (const auto& parameter : m_chart->parameters) {
        m_parameters.push_back(parameter.start);
    }
    for (std::size_t i = 0; i < m_chart->layers.size(); ++i) {
        m_layers.emplace_back(static_cast<int>(i));
    }
}

// ---- Parameters ----

float* StateAnimator::FindParameter(const NameId& name) {
    Prepare();
    // The bound is the animator's own list: it is empty without a chart, so `m_chart` is not used
    // then.
    for (std::size_t i = 0; i < m_parameters.size(); ++i) {
        if (m_chart->parameters[i].id == name.id) {
            return &m_parameters[i];
        }
    }
    LogUnknown(name, "parameter");
    return nullptr;
}

void StateAnimator::SetParameter(const NameId& name, float value) {
    if (float* const parameter = FindParameter(name)) {
        *parameter = value;
    }
}

float StateAnimator::GetParameter(const NameId& name) {
    const float* const parameter = FindParameter(name);
    return parameter ? *parameter : 0;
}

void StateAnimator::LogUnknown(const NameId& name, std::string_view kind) {
    if (m_unknown.insert(name.id).second) {
        Log::Warning(fmt::format("There is no {} \"{}\" in the chart.", kind, name.ToText()), this);
    }
}

// ---- States ----

std::optional<StateAnimator::Found> StateAnimator::Find(const NameId& name, std::optional<int> layer) const {
    for (int i = 0; i < LayerCount(); ++i) {
        // Without a given layer, `value_or(i)` equals `i` every time, so all layers are searched
        // and the lowest with a match wins. A layer that does not exist matches nothing.
        const int state = layer.value_or(i) == i ? m_chart->layers[i].Find(name.id) : StateChart::None;
        if (state != StateChart::None) {
            return Found{i, state};
        }
    }
    return std::nullopt;
}

std::optional<StateAnimator::Found> StateAnimator::Ask(const NameId& state, std::optional<int> layer,
                                                       std::optional<float> time) {
    Prepare();
    const auto found = Find(state, layer);
    if (found) {
        m_layers[found->layer].Ask(found->state, time);
    } else {
        LogUnknown(state, "state");
    }
    return found;
}

void StateAnimator::Play(const NameId& state) {
    Ask(state, std::nullopt, std::nullopt);
}

void StateAnimator::Play(const NameId& state, int layer, float time) {
    Ask(state, layer, time);
}

Task<> StateAnimator::PlayToEndAsync(const NameId& state, PlayToEndOptions options) {
    return EndOfAsync(Ask(state, options.layer, options.time), options.isPastEnd, std::move(options.token));
}

Task<> StateAnimator::EndOfAsync(std::optional<Found> found, bool isPastEnd, CancellationToken token) {
    // Waits at least one frame, even if the state was not found. `found` and the token are taken
    // by value because the coroutine outlives the call.
    do {
        co_await NextFrame(token);
    } while (found && IsUnderWay(*found, isPastEnd));
}

bool StateAnimator::IsUnderWay(const Found& found, bool isPastEnd) const {
    // The layer may be gone if the chart was replaced during the wait.
    if (!IsActiveAndEnabled() || found.layer >= LayerCount()) {
        return false;
    }
    const StateLayer& layer = m_layers[found.layer];
    const double end = isPastEnd ? 1 + Clock::Tolerance : 1 - Clock::Tolerance;
    // A pending request counts as under way, since the layer may still show the previous state.
    // Time 1 is the end: at exactly 1, the wait goes on with `isPastEnd` and is over without it.
    return layer.IsAsked() || (layer.Current().State() == found.state && layer.Current().Time() < end);
}

bool StateAnimator::Has(const NameId& state) const {
    return Find(state, std::nullopt).has_value();
}

StateRecord StateAnimator::Current(int layer) const {
    return HasLayer(layer) ? RecordOf(layer, m_layers[layer].Current()) : StateRecord();
}

StateRecord StateAnimator::Next(int layer) const {
    return HasLayer(layer) ? RecordOf(layer, m_layers[layer].Next()) : StateRecord();
}

StateRecord StateAnimator::RecordOf(int layer, const StatePlay& play) const {
    // Without a playing state there is no valid index for the lookup below.
    if (!play.IsPlaying()) {
        return {};
    }
    const auto& state = m_chart->layers[layer].states[play.State()];
    return {state.id, state.pathId, static_cast<float>(play.Time()), play.Length(), play.Loops()};
}

Observable<std::string> StateAnimator::StateExitedAsObservable(int layer) {
    return m_onExited[layer];
}

int StateAnimator::LayerCount() const {
    return m_chart ? static_cast<int>(m_chart->layers.size()) : 0;
}

int StateAnimator::LayerNamed(std::string_view name) const {
    for (int i = 0; i < LayerCount(); ++i) {
        if (m_chart->layers[i].name == name) {
            return i;
        }
    }
    return -1;
}

// ---- The animation step ----

void StateAnimator::OnEnabled() {
    // The layers must have started before the base class runs, because it may apply the pose at
    // once and so call `Advance`.
    EnterFirstStates();
    PoseAnimator::OnEnabled();
}

void StateAnimator::EnterFirstStates() {
    Prepare();
    for (std::size_t i = 0; i < m_layers.size(); ++i) {
        m_layers[i].Start(m_chart->layers[i]);
    }
}

void StateAnimator::OnDisabled() {
    PoseAnimator::OnDisabled();
    for (StateLayer& layer : m_layers) {
        layer.Stop();
    }
    // Events and exits that were not reported yet are dropped, so they do not turn up after the
    // animator is enabled again.
    m_news = {};
}

bool StateAnimator::Advance(double seconds) {
    seconds *= m_speed;
    // Holding the graph in `m_driving` keeps it alive until the worker has shown it, even if its
    // last other owner lets go in between.
    m_driving = m_graph.lock();
    if (m_driving && !m_driving->IsDriving()) {
        m_driving = nullptr;
    }
    // The layers advance even while a graph drives, so states, exits and triggers keep up. The
    // missing puppet tells them that their pose is not needed.
    AdvanceLayers(seconds, m_driving ? nullptr : &GetPuppet());
    if (m_driving) {
        m_driving->Advance(seconds, GetPuppet(), m_news.events);
    }
    return true;
}

void StateAnimator::AdvanceLayers(double seconds, Puppet* puppet) {
    for (std::size_t i = 0; i < m_layers.size(); ++i) {
        m_layers[i].Advance(seconds, m_chart->layers[i], {puppet, m_slots, m_parameters}, m_news);
    }
    // Triggers are reset only after all layers have advanced, so one trigger can serve several
    // layers in the same step: both see 1, then it becomes 0. Other kinds keep their values.
    for (const int parameter : std::exchange(m_news.usedParameters, {})) {
        if (m_chart->parameters[parameter].kind == StateChart::ParameterKind::Trigger) {
            m_parameters[parameter] = 0;
        }
    }
    // The masks are looked up here, on the main thread, so that `Show` only reads pointers. Null
    // stands for a layer without a mask.
    m_masks.assign(m_layers.size(), nullptr);
    for (std::size_t i = 0; puppet && i < m_layers.size(); ++i) {
        const auto& mask = m_chart->layers[i].mask;
        m_masks[i] = mask ? &puppet->MaskOf(*mask) : nullptr;
    }
}

void StateAnimator::Show(PuppetPose& pose) {
    if (m_driving) {
        m_driving->Show(pose);
        return;
    }
    // Layers are applied in chart order at full weight, so a layer that is neither additive nor
    // masked writes straight over those before it.
    for (std::size_t i = 0; i < m_layers.size(); ++i) {
        LayOver(pose, PoseKind::Values, 1, m_chart->layers[i].isAdditive, m_masks[i],
                [&](PuppetPose& shown, PoseKind kind) { m_layers[i].Show(shown, kind); });
    }
}

void StateAnimator::Report() {
    // The news is moved out first because listeners may run any code: an `ApplyNow` from one of
    // them fills `m_news` again, which must not disturb these loops. What it adds waits for the
    // next report.
    StateNews news = std::exchange(m_news, {});
    CallEvents(news.events);
    for (const auto& exit : news.exits) {
        // Checked before each exit, since the previous listener may have switched the animator
        // off.
        if (!IsActiveAndEnabled()) {
            return;
        }
        Guarded([&] { m_onExited[exit.layer].Publish(exit.state); }, this);
    }
}

}  // namespace Host
