// The boot steps for save records and sound, and the class that runs all steps; see IBootInitializer.h. The step for
// languages is `LazyLocalizationInitializer` in localization/LocaleServices.h.
#pragma once

#include "foundation/core/IFactory.h"
#include "game/boot/IBootInitializer.h"
#include "sound/game/SoundManagerSolvane.h"

namespace Fennic::Solvane {
struct BootRequest;
}

namespace Fennic::Solvane::BootInitialization {

namespace Main {

/// Runs the steps one after another. Waits one frame before the first step, and one after the last.
class MainBootInitializer final : public IBootInitializer {
public:
    MainBootInitializer(Host::Ref<ILocalizationInitializer> localization,
                        Host::Ref<IMessagePackInitializer> messagePack, Host::Ref<ISoundCoreInitializer> soundCore);

    Host::Task<> InitializeAsync() override;

private:
    Host::Ref<ILocalizationInitializer> m_localizationInitializer;
    Host::Ref<IMessagePackInitializer> m_messagePackInitializer;
    Host::Ref<ISoundCoreInitializer> m_soundCoreInitializer;
};

}  // namespace Main

namespace MessagePack {

/// Completes at once. Each save record lists its own fields for `Host::Pack`, so there is nothing to register.
class MainMessagePackInitializer final : public IMessagePackInitializer {
public:
    Host::Task<> InitializeAsync() override { return {}; }
};

}  // namespace MessagePack

namespace Sound {

/// Creates the host's sound objects and the game's sound manager, which stay for the whole run, and loads the sounds.
class MiddlewareSoundCoreInitializer final : public ISoundCoreInitializer {
public:
    using SoundManagerFactory = Module::Factory::IFactory<FNSound::SoundManagerSolvane>;

    struct Templates {
        Host::Ref<Host::SceneObject> errorHandler;
        Host::Ref<Host::SceneObject> initializer;  // opens the audio output; only used if `BootRequest::isHeard`
        Host::Ref<Host::SceneObject> runtime;
    };

    MiddlewareSoundCoreInitializer(Templates templates, Host::Ref<SoundManagerFactory> soundManagerFactory,
                                   Host::Ref<BootRequest> request);

    Host::Task<> InitializeAsync() override;

private:
    static constexpr int DELAY_FRAME_AFTER_INSTANTIATE = 2;

    void MakeSoundObjects() const;
    Host::Task<> InitializeSoundManager() const;

    Templates m_templates;
    Host::Ref<SoundManagerFactory> m_soundManagerFactory;
    Host::Ref<BootRequest> m_request;
};

}  // namespace Sound
}  // namespace Fennic::Solvane::BootInitialization
