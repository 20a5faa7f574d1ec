/*
 * Measures the frame rate over fixed spans of real time and draws the history as a row of bars.
 * Creation makes the bars and a sample slot for each; the start then sets the reference time and
 * frame and launches an endless sampling loop. Each sample moves the history one place to the left
 * and redraws it. Bars and samples are matched by index, so both lists must keep the same length.
 */
#include "debug/overlay/DebugUICounterFPS.h"

#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/objects/Clone.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"
#include "host/picture/visuals/SpriteVisual.h"

#include <fmt/format.h>

namespace Fennic::DebugUI {

void DebugUICounterFPS::CreateGraphIcons() {
    const auto first = _iconsParent->GetBelow<Host::SpriteVisual>(Host::Inactive::Include);
    const int count = std::max(_iconCount, 1);
    glm::vec3 position = first->Place()->LocalPosition();
    for (int index = 0; index < count; ++index) {
        const auto bar = index == 0 ? first : Host::Clone(first, _iconsParent->Place());
        // Centres the row on 0: with 30 bars of width 0.1, the first stands at 0.1 * (0 - 14.5) =
        // -1.45 and the last at 1.45.
        position.x = first->Size().x * (static_cast<float>(index) - static_cast<float>(count - 1) / 2);
        bar->Place()->SetLocalPosition(position);
        _images.push_back(bar);
    }
    _oldResults.resize(_images.size());
}

void DebugUICounterFPS::OnStarted() {
    // Without these starting marks the first sample would average over all the time since the
    // clock began.
    _timeLast = Host::Clock::UnscaledTime();
    m_frameLast = Host::Clock::FrameCount();
    SampleAsync().Forget();
    Show();
}

Host::Task<> DebugUICounterFPS::SampleAsync() {
    for (;;) {
        co_await Host::Delay(_fpsTimeSpan, Lifetime(), {.isUnscaled = true});
        Sample();
    }
}

void DebugUICounterFPS::Sample() {
    // Reads the clock and moves the mark in one go, so that the next span begins where this one
    // ends. 45 frames in 0.5 seconds give 90.
    const double seconds = Host::Clock::UnscaledTime() - std::exchange(_timeLast, Host::Clock::UnscaledTime());
    const std::int64_t frames = Host::Clock::FrameCount() - std::exchange(m_frameLast, Host::Clock::FrameCount());
    std::shift_left(_oldResults.begin(), _oldResults.end(), 1);
    _oldResults.back() = Host::NearlyEqual(seconds, 0) ? 0 : static_cast<float>(static_cast<double>(frames) / seconds);
    // The history goes on while the gauge is hidden; just the drawing is saved.
    if (Self()->IsActiveInHierarchy()) {
        Show();
    }
}

void DebugUICounterFPS::Show() {
    constexpr float LeastHeight = 0.05f;  // of a bar without frames, as a share of the full height
    const auto [lowest, highest] = std::ranges::minmax(_oldResults);
    const float fullScale = std::max(highest, _graphMinimumFps);
    for (std::size_t index = 0; index < _images.size(); ++index) {
        const float fps = _oldResults[index];
        // With a highest sample of 20 and a minimum of 30, a bar of 20 reaches 2/3 of the scale
        // and a height of about 0.68.
        _images[index]->Place()->SetLocalScale(
            {1, Host::Lerp(LeastHeight, 1, Host::InverseLerp(0, fullScale, fps)), 1});
        _images[index]->SetColor(DetermineColor(fps));
    }
    _text->SetText(fmt::format("<size=80%>▼{:.0f} - </size>{:.0f}<size=80%> - {:.0f}▲</size>", lowest,
                               _oldResults.back(), highest));
}

Host::Color DebugUICounterFPS::DetermineColor(float fps) const {
    // Takes the first threshold that is not below the rate, hence the rising order: with 30 and
    // 60, a rate of 45 gets the colour of 60.
    const auto found =
        std::ranges::find_if(_colorData, [fps](const GraphViewParam& level) { return level.ValueThreshould >= fps; });
    return found == _colorData.end() ? Host::Color(0, 0, 0) : found->GraphColor;
}

}  // namespace Fennic::DebugUI
