// A gauge of the frame rate: a bar for each of the latest samples, the newest on the right, and a text with the lowest,
// the current and the highest. Until every bar has had a sample, the lowest is 0.
//
// Content gives the first bar: a `SpriteVisual` with a size, whose sprite has its pivot at the lower edge. The counter
// copies it, and centres the row on the bars' parent.
#pragma once

#include "host/base/Color.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"

namespace Host {
class SpriteVisual;
class TextVisual;
}  // namespace Host

namespace Fennic::DebugUI {

class DebugUICounterFPS final : public Host::Component {
    HOST_TYPE(DebugUICounterFPS, Host::Component, HOST_FIELD(_iconsParent), HOST_FIELD(_iconCount), HOST_FIELD(_text),
              HOST_FIELD(_fpsTimeSpan), HOST_FIELD(_graphMinimumFps), HOST_FIELD(_colorData))

public:
    /// The colour of bars up to this frame rate.
    struct GraphViewParam {
        HOST_TYPE(GraphViewParam, void, HOST_FIELD(GraphColor), HOST_FIELD(ValueThreshould))
        Host::Color GraphColor{1, 1, 1};
        float ValueThreshould = -1;
    };

protected:
    void OnCreated() override { CreateGraphIcons(); }
    void OnStarted() override;

private:
    void CreateGraphIcons();
    Host::Task<> SampleAsync();
    void Sample();
    void Show();
    Host::Color DetermineColor(float fps) const;

    Host::Ref<Host::SceneObject> _iconsParent;  // holds the first bar
    int _iconCount = 30;                        // bars, and samples that are kept; below 1 counts as 1
    Host::Ref<Host::TextVisual> _text;
    float _fpsTimeSpan = 0.5f;    // seconds of real time from one sample to the next, also during a pause
    float _graphMinimumFps = 30;  // a bar of full height stands for the highest sample, but at least for this
    std::vector<GraphViewParam> _colorData;  // the lowest threshold first; a bar above all of them is black

    std::vector<Host::Ref<Host::SpriteVisual>> _images;  // the bars from the left
    std::vector<float> _oldResults{0};                   // their samples, in frames per second; never empty
    double _timeLast = 0;                                // the unscaled time of the last sample, and its frame
    std::int64_t m_frameLast = 0;
};

}  // namespace Fennic::DebugUI
