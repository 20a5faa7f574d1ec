// Shows developers what is heard: each player that plays has a label with its cue, and before the listener stands what
// the channels play and which snapshot the mix has.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <glm/vec3.hpp>

#include <functional>
#include <string>
#include <vector>

namespace Host {
class TextVisual;
}

namespace FNSound {

class BaseSoundChannel;

class SoundDisplays final : public Host::Component {
    HOST_TYPE(SoundDisplays, Host::Component)

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    struct Display {
        Host::Ref<Host::TextVisual> label;
        std::function<std::string()> text;
        std::function<glm::vec3()> position;
    };

    void AddChannel(const std::string& name, const Host::Ref<BaseSoundChannel>& channel, const glm::vec3& fromHead);
    void Add(const std::string& name, std::function<std::string()> text, std::function<glm::vec3()> position);

    std::vector<Display> m_displays;
};

}  // namespace FNSound
