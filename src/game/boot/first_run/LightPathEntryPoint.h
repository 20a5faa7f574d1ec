// The set-up at the start of a new game. Between the scene's two sequences it holds the player still, tells him of the
// auto-save, lets him choose his options, and saves them.
//
// It waits for the first sequence only if that is playing already. So its object is authored inactive, and the first
// sequence activates it. That sequence also has to fade in, because the set-up waits for a clear screen.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/services/TextRef.h"

namespace Fennic::Velin {
class SequenceComponentScriptable;
}

namespace Fennic::Solvane::ConfigSave {
class IConfigSaveController;
}

namespace Fennic::Solvane::PreTitle {
class PreTitleMenuController;
}

namespace Fennic::Solvane::LightPath {

class LightPathEntryPoint final : public Host::Component {
    HOST_TYPE(LightPathEntryPoint, Host::Component, HOST_FIELD(m_fadeDuration), HOST_FIELD(m_autoSaveMessageDuration),
              HOST_FIELD(m_preTitleMenuController), HOST_FIELD(m_firstSequenceScriptable),
              HOST_FIELD(m_secondSequenceScriptable), HOST_FIELD(m_startDelayDuration),
              HOST_FIELD(m_autoSaveMessageLocalizedString), HOST_INJECT(m_configSaveController))

protected:
    void OnStarted() override { RunAsync(Lifetime()).Forget(); }

private:
    Host::Task<> RunAsync(Host::CancellationToken token);
    Host::Task<> SetUpAsync(Host::CancellationToken token);
    Host::Task<> WaitForClearScreenAsync(Host::CancellationToken token);
    Host::Task<> OptionSelectionSequence(Host::CancellationToken token);

    // Times are in seconds.
    float m_fadeDuration = 0.75f;
    float m_autoSaveMessageDuration = 3;
    float m_startDelayDuration = 0.25f;  // between the save and the second sequence
    Host::Ref<PreTitle::PreTitleMenuController> m_preTitleMenuController;
    Host::Ref<Velin::SequenceComponentScriptable> m_firstSequenceScriptable;
    Host::Ref<Velin::SequenceComponentScriptable> m_secondSequenceScriptable;
    Host::TextRef m_autoSaveMessageLocalizedString;

    Host::Ref<ConfigSave::IConfigSaveController> m_configSaveController;
};

}  // namespace Fennic::Solvane::LightPath
