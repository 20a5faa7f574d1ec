// Decides where the player goes after the boot. With an auto-save he goes to the title. Without one he chooses his
// languages, unless he has done so before, and a new game starts. Either way the screen is left black for the next
// scene to fade in.
//
// A failure ends the program, as a failed boot does.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"

namespace Fennic::Solvane {
class MenuStopper;
}

namespace Fennic::Solvane::ConfigSave {
class IConfigSaveController;
}

namespace Fennic::Solvane::Localization {
class LocalizationConfigurator;
}

namespace Fennic::Solvane::TitleSceneLoad {
class ITitleSceneLoader;
}

namespace Fennic::Solvane::PreTitle {

class PreTitleMenuController;

class PreTitleEntryPoint final : public Host::Component {
    HOST_TYPE(PreTitleEntryPoint, Host::Component, HOST_FIELD(m_fadeDuration), HOST_FIELD(m_preTitleMenuController),
              HOST_FIELD(m_menuStopper), HOST_INJECT(m_titleSceneLoader), HOST_INJECT(m_localizationConfigurator),
              HOST_INJECT(m_configSaveController))

protected:
    void OnStarted() override;

private:
    Host::Task<> RunAsync();
    Host::Task<> InitializeInternalAsync(Host::CancellationToken token);
    Host::Task<> TitleJudgementSequence(Host::CancellationToken token);
    Host::Task<> LocalizationSelectionSequence(Host::CancellationToken token);

    float m_fadeDuration = 0.75f;  // of each fade of the first run, in seconds
    Host::Ref<PreTitleMenuController> m_preTitleMenuController;
    Host::Ref<MenuStopper> m_menuStopper;

    Host::Ref<TitleSceneLoad::ITitleSceneLoader> m_titleSceneLoader;
    Host::Ref<Localization::LocalizationConfigurator> m_localizationConfigurator;
    Host::Ref<ConfigSave::IConfigSaveController> m_configSaveController;
};

}  // namespace Fennic::Solvane::PreTitle
