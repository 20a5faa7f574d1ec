/*
 * Counts log messages as they arrive and turns the counts into a moving average. The listener does
 * no more than raise a counter; a separate loop, begun at the start, takes that counter after each
 * interval, stores it in a ring and shows the mean. The loop does not depend on the listener, so
 * intervals without one enter the average as 0.
 */
#include "debug/overlay/DebugUILogMonitor.h"

#include "host/base/Log.h"
#include "host/base/LogMessage.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"
#include "host/picture/materials/Material.h"

#include <fmt/format.h>

#include <numeric>

namespace Fennic::DebugUI {

void DebugUILogMonitor::OnEnabled() {
    m_listening = Host::Log::MessagesAsObservable().Subscribe([this] { ++m_currentCount; });
}

Host::Task<> DebugUILogMonitor::AggregateAsync() {
    m_rendererMaterial = m_colorRenderer->OwnMaterial();
    std::vector<int> counts(static_cast<std::size_t>(std::max(m_bufferCount, 1)));
    for (std::size_t oldest = 0;; oldest = (oldest + 1) % counts.size()) {
        co_await Host::Delay(m_aggregationIntervalSeconds, Lifetime(), {.point = Host::FramePoint::UpdateLast});
        counts[oldest] = std::exchange(m_currentCount, 0);
        if (Self()->IsActiveInHierarchy()) {
            // Divides by the full ring from the start: 16 messages in the first of 8 intervals
            // show as 2.0.
            Show(static_cast<float>(std::reduce(counts.begin(), counts.end())) / static_cast<float>(counts.size()));
        }
    }
}

void DebugUILogMonitor::Show(float average) {
    // The first threshold reached wins, which is the highest one because the list descends.
    const auto reached = std::ranges::find_if(
        m_descendGraphDataList, [average](const GraphData& level) { return level.logCountAverage <= average; });
    m_rendererMaterial->SetMainColor(reached == m_descendGraphDataList.end() ? m_fineColor : reached->color);
    m_countText->SetText(fmt::format("{:.1f}", average));
}

}  // namespace Fennic::DebugUI
