// Debug lines that show how loud four buses of the mix are. Each bus has two lines, one for each output channel, from
// the listener to points 5 m in front of the world's origin. A line becomes wider with the channel's peak level.
//
// Adding the component draws nothing. A scene calls `CreateLines` once, and `UpdateLines` whenever the lines shall be
// updated.
#pragma once

#include "host/base/Color.h"
#include "host/objects/Component.h"

namespace Host {
class LineVisual;
}

namespace FNSound {

class SoundMasterVisualizer final : public Host::Component {
    HOST_TYPE(SoundMasterVisualizer, Host::Component, HOST_FIELD(m_busNames), HOST_FIELD(m_colors),
              HOST_OPERATION(CreateLines), HOST_OPERATION(UpdateLines))

public:
    /// Creates the lines, in place of earlier ones. They are children of `SoundTracking::SoundForwardObject`, or else
    /// of the component's own object, and are destroyed with the component.
    void CreateLines();

    /// Moves the near end of each line to just below the listener, and sets its width from the level: 4 m at full
    /// level.
    void UpdateLines();

protected:
    void OnDestroyed() override { DestroyLines(); }

private:
    struct Line {
        std::string bus;
        std::size_t channel = 0;
        Host::Ref<Host::LineVisual> visual;
    };

    void DestroyLines();

    std::vector<std::string> m_busNames{"VOICE_Head", "Positioning", "REV_OUT", "MasterOut"};
    std::vector<Host::Color> m_colors{{0, 0, 1}, {0, 1, 1}, {1, 0, 1}, {1, 1, 0}};  // one for each bus

    std::vector<Line> m_lineRenderers;
};

}  // namespace FNSound
