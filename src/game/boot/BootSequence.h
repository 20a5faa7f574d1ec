// This folder starts the game. Begin here, with the two components that take the program from its first frame to its
// first real scene:
//
//     "Splash"    PreBootSequence     the host's splash screen
//     "Boot"      BootSequence        the logo, then behind a loading icon: boot steps, permanent scene, first scene
//
// BootRequest.h says how the boot is begun, and what its short way is.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"

namespace Host {
class TimelinePlayer;
}

namespace Fennic {
class IPermanentLoader;
}

namespace Fennic::Platform {
class IRecenterController;
}

namespace Fennic::Solvane::BootInitialization {
class IBootInitializer;
}

namespace Fennic::Solvane::Localization {
class LocalizationConfigurator;
}

namespace Fennic::Solvane::States::Storyline {
class StorylineSaveStateController;
}

namespace Fennic::Solvane {

struct BootRequest;

class BootSequence final : public Host::Component {
    HOST_TYPE(BootSequence, Host::Component, HOST_FIELD(m_splashScreenPlayableDirector),
              HOST_FIELD(m_onStartPlayableDirector), HOST_FIELD(m_onCompletionPlayableDirector),
              HOST_FIELD(m_firstSceneName), HOST_FIELD(m_loadingIcon), HOST_FIELD(m_logoRoot),
              HOST_FIELD(m_cameraObject), HOST_INJECT(m_bootInitializer), HOST_INJECT(m_permanentLoader),
              HOST_INJECT(m_recenterController), HOST_INJECT(m_request), HOST_INJECT(m_localizationConfigurator),
              HOST_INJECT(m_saveStateController))

public:
    static constexpr const char* SceneName = "Boot";

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    Host::Task<> PlayAsync();
    Host::Task<> WaitForHeadsetAsync();
    Host::Task<> PlayPlayableDirectorAsync();
    Host::Task<> LoadGameAsync();
    Host::Task<> TakeShortWayAsync(BootRequest request);

    Host::Ref<Host::TimelinePlayer> m_splashScreenPlayableDirector;  // the logo; only ends with the wrap mode `None`
    Host::AuthoredEvent<> m_onStartPlayableDirector;
    Host::AuthoredEvent<> m_onCompletionPlayableDirector;
    std::string m_firstSceneName = "Title";  // the scene begins in black, so it has to fade in
    Host::Ref<Host::SceneObject> m_loadingIcon;
    Host::Ref<Host::SceneObject> m_logoRoot;
    Host::Ref<Host::SceneObject> m_cameraObject;  // renders the boot until the permanent scene's eye camera takes over

    Host::Ref<BootInitialization::IBootInitializer> m_bootInitializer;
    Host::Ref<IPermanentLoader> m_permanentLoader;
    Host::Ref<Platform::IRecenterController> m_recenterController;
    Host::Ref<BootRequest> m_request;
    Host::Ref<Localization::LocalizationConfigurator> m_localizationConfigurator;
    Host::Ref<States::Storyline::StorylineSaveStateController>
        m_saveStateController;  // empty in a game without presets

    float m_secondsLost = 0;  // how long the player has not seen the logo
};

class PreBootSequence final : public Host::Component {
    HOST_TYPE(PreBootSequence, Host::Component, HOST_FIELD(m_nextScene))

protected:
    void OnStarted() override;

private:
    Host::Task<> PlayAsync();

    std::string m_nextScene = BootSequence::SceneName;
};

}  // namespace Fennic::Solvane
