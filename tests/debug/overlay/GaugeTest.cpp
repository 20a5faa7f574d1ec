// The frame-rate counter and the log monitor.
#include "TestWorld.h"
#include "debug/DebugTypes.h"
#include "host/base/Log.h"
#include "host/frame/PlayTime.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"
#include "host/picture/materials/Material.h"
#include "host/picture/visuals/SpriteVisual.h"

#include <gtest/gtest.h>

namespace Fennic::Solvane {
namespace {

/// A gauge with a text, and a bar that also serves as its lamp.
struct Gauge {
    // The component's text is spliced into a JSON list, so it may hold several components
    // separated by commas.
    explicit Gauge(const std::string& component)
        : content{{"project.json", "{}"},
                  {"catalogue.json", R"([{"address": "Gauge", "file": "gauge.json", "type": "SceneObject"},
                                         {"address": "Paint", "file": "paint.json", "type": "Material"}])"},
                  {"paint.json", R"({"m_look": "Sprite"})"},
                  {"gauge.json", R"({"$id": "gauge", "$components": [{"$type": "TextVisual"}, )" + component + R"(],
                      "$children": [{"$id": "bar", "$components": [
                          {"$type": "SpriteVisual", "m_size": [2, 1], "m_materials": ["Paint"]}]}]})"}} {
        const auto copy = Host::Assets::CloneAsync("Gauge");
        // The copy takes some frames to arrive. They last 0 seconds, so that loading uses up none
        // of the time the gauges measure.
        while (!copy.IsDone()) {
            world.Run(1, 0);
        }
        object = copy.Value();
    }

    const std::string& Text() const { return object->Get<Host::TextVisual>()->Text(); }

    // Declared before world, whose initialiser asks it for the folder, and so destroyed after it.
    const TestContent content;
    TestWorld world{{.application = {.contentFolder = content.Folder()}, .types = {RegisterDebugTypes}}};
    Host::Ref<Host::SceneObject> object;
};

TEST(FrameRateCounter, DrawsTheNewestSampleOnTheRightAgainstTheLeastScale) {
    Gauge gauge(R"({"$type": "DebugUICounterFPS", "_iconsParent": "#gauge", "_text": "#gauge", "_iconCount": 3,
                    "_fpsTimeSpan": 1, "_colorData": [{"GraphColor": "#FF0000", "ValueThreshould": 16}]})");
    // With a span of 1 second these two runs give one sample each, 20 and then 15.
    gauge.world.Run(20, 1.0 / 20);
    gauge.world.Run(15, 1.0 / 15);
    const auto bars = gauge.object->GetAllBelow<Host::SpriteVisual>();
    ASSERT_EQ(bars.size(), 3);
    EXPECT_EQ(bars[0]->Place()->LocalPosition().x, -2);
    // The first of the three places has no sample yet and keeps the least height, 0.05. The scale
    // reaches at least to 30, so 15 stands at 0.05 + 0.95 * 15 / 30 = 0.525.
    EXPECT_NEAR(bars[0]->Place()->LocalScale().y, 0.05f, 1e-4f);
    EXPECT_NEAR(bars[2]->Place()->LocalScale().y, 0.525f, 1e-4f);
    // 20 lies above the threshold of 16 and gets no colour from the list, while 15 lies below it
    // and turns red.
    EXPECT_EQ(bars[1]->GetColor(), Host::Color(0, 0, 0));
    EXPECT_EQ(bars[2]->GetColor(), Host::Color(1, 0, 0));
    // Least, newest and greatest sample; the 0 comes from the place that is still empty.
    EXPECT_EQ(gauge.Text(), "<size=80%>▼0 - </size>15<size=80%> - 20▲</size>");

    gauge.object->SetActive(false);  // hidden frames count like all others
    // Two hidden seconds and one shown give three samples of 60, enough to push out 20 and 15. If
    // hidden frames were skipped, old samples would remain in the text.
    gauge.world.Run(120, 1.0 / 60);
    gauge.object->SetActive(true);
    gauge.world.Run(60, 1.0 / 60);
    EXPECT_EQ(gauge.Text(), "<size=80%>▼60 - </size>60<size=80%> - 60▲</size>");

    // Held in a variable to the end of the test. The counter must go on while play time stands
    // still, and its next sample is 30.
    const auto pause = Host::HoldPlayTime();  // as in the system menu
    gauge.world.Run(30, 1.0 / 30);
    EXPECT_EQ(gauge.Text(), "<size=80%>▼30 - </size>30<size=80%> - 60▲</size>");
}

TEST(LogMonitor, AveragesItsIntervalsAndTakesTheFirstThresholdThatIsReached) {
    Gauge gauge(
        R"({"$type": "DebugUILogMonitor", "m_colorRenderer": "#bar", "m_countText": "#gauge", "m_bufferCount": 2,
                    "m_descendGraphDataList": [{"logCountAverage": 10, "color": "#FF0000"},
                                               {"logCountAverage": 5, "color": "#00FF00"}]})");
    // The average runs over two intervals, the empty one before the start included: (0 + 15) / 2 =
    // 7.5, (15 + 5) / 2 = 10, (5 + 3) / 2 = 4. The thresholds descend, so 10 takes red before
    // green is tried, and 4 reaches none and leaves the lamp white.
    const struct {
        int messages;
        std::string average;
        Host::Color lamp;
    } intervals[] = {{15, "7.5", {0, 1, 0}}, {5, "10.0", {1, 0, 0}}, {3, "4.0", {1, 1, 1}}};
    for (const auto& [messages, average, lamp] : intervals) {
        for (int i = 0; i < messages; ++i) {
            Host::Log::Info("Tick");
        }
        gauge.world.Run(4);
        EXPECT_EQ(gauge.Text(), average);
        EXPECT_EQ(gauge.object->GetBelow<Host::SpriteVisual>()->SharedMaterial()->MainColor(), lamp);
    }
    // The lamp must colour a material of its own; the loaded one is shared by whatever else uses
    // it.
    EXPECT_EQ(Host::Assets::BuiltIn<Host::Material>("Paint")->MainColor(), Host::Color(1, 1, 1));
}

TEST(Gauges, CountNoBarsAndNoIntervalsAsOne) {
    Gauge gauge(
        R"({"$type": "DebugUICounterFPS", "_iconsParent": "#gauge", "_text": "#gauge", "_iconCount": 0, "_fpsTimeSpan": 0.75},
                   {"$type": "DebugUILogMonitor", "m_colorRenderer": "#bar", "m_countText": "#gauge", "m_bufferCount": 0})");
    Host::Log::Info("Tick");
    // Three frames fill the span of 0.75 seconds: 3 / 0.75 = 4. With a single sample, least,
    // newest and greatest are the same.
    gauge.world.Run(3);
    EXPECT_EQ(gauge.Text(), "<size=80%>▼4 - </size>4<size=80%> - 4▲</size>");
    // Both gauges write to the same text. The fourth frame ends the monitor's interval with 1
    // message over 1 interval, and the counter's next sample is not due yet.
    gauge.world.Run(1);
    EXPECT_EQ(gauge.Text(), "1.0");
}

}  // namespace
}  // namespace Fennic::Solvane
