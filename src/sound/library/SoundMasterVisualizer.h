// Shows developers how loud four buses of the mix are: for each, two lines run from the listener to places 5 m before
// the world's origin, one for each output channel, and get wider with its peak level.
//
// Its hooks are empty, so adding it draws nothing. A scene calls `CreateLines` once, and `UpdateLines` as often as it
// wants the lines to follow the sound.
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
    /// Hangs new lines below the point that trails ahead of the player's eyes, or without one below the own object.
    /// They replace those made before, and go with the component.
    void CreateLines();

    /// Moves the near end of each line to just below the listener, and makes the line 4 m wide at full level.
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
