// A gauge of how much is being logged: the number of messages in an interval, averaged over the last few intervals,
// and a lamp whose colour warns when that is high. Messages count only while the monitor is enabled.
#pragma once

#include "host/base/Color.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"

namespace Host {
class Material;
class TextVisual;
class Visual;
}  // namespace Host

namespace Fennic::DebugUI {

class DebugUILogMonitor final : public Host::Component {
    HOST_TYPE(DebugUILogMonitor, Host::Component, HOST_FIELD(m_colorRenderer), HOST_FIELD(m_countText),
              HOST_FIELD(m_fineColor), HOST_FIELD(m_aggregationIntervalSeconds), HOST_FIELD(m_bufferCount),
              HOST_FIELD(m_descendGraphDataList))

public:
    /// The lamp's colour when the average is at least this high.
    struct GraphData {
        HOST_TYPE(GraphData, void, HOST_FIELD(logCountAverage), HOST_FIELD(color))
        float logCountAverage = 0;
        Host::Color color;
    };

protected:
    void OnEnabled() override;
    void OnStarted() override { AggregateAsync().Forget(); }
    void OnDisabled() override { m_listening.End(); }

private:
    Host::Task<> AggregateAsync();
    void Show(float average);

    Host::Ref<Host::Visual> m_colorRenderer;  // the lamp; it gets a material of its own
    Host::Ref<Host::TextVisual> m_countText;
    Host::Color m_fineColor{1, 1, 1};               // below all thresholds
    float m_aggregationIntervalSeconds = 1;         // of scaled time
    int m_bufferCount = 8;                          // intervals in the average; below 1 counts as 1
    std::vector<GraphData> m_descendGraphDataList;  // the highest threshold first

    Host::Ref<Host::Material> m_rendererMaterial;
    Host::Subscription m_listening;
    int m_currentCount = 0;  // messages in the running interval
};

}  // namespace Fennic::DebugUI
