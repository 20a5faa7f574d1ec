// Debug labels for sound. Each player that is playing has one with its cue, and labels in front of the listener show
// what the channels play and the current snapshot of the mix.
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
