/*
 * Runs the steps of the boot in order and gathers their failures, so that one failed step does not
 * keep the later ones from running. Only after the last step does a failure leave here, as one
 * exception that lists them all. The sound step first makes the host's sound objects and then the
 * manager that loads the sounds, with frames in between.
 */
#include "game/boot/BootInitializers.h"

#include "game/boot/BootRequest.h"
#include "host/frame/Waits.h"
#include "host/objects/Clone.h"
#include "host/objects/SceneObject.h"

#include <fmt/format.h>

namespace Fennic::Solvane::BootInitialization {
namespace {

using Failures = std::vector<BootInitializationExceptionData>;

std::string ToText(const Failures& failures) {
    std::string text = "These steps of the boot have failed:";
    for (const auto& [code, exception] : failures) {
        text += fmt::format("\n  {}: {}", code, Host::Describe(exception));
    }
    return text;
}

/// Never fails: the step's failure is added to the list.
Host::Task<> InitializeSubAsync(Host::Ref<IBootSubInitializer> step, int code, Failures& failures) {
    try {
        co_await step->InitializeAsync();
    } catch (...) {
        // `failures` lives in the coroutine frame of `MainBootInitializer::InitializeAsync`, which
        // awaits this task at once and so outlives the reference.
        failures.push_back({code, std::current_exception()});
    }
}

}  // namespace

// The base class is initialised before the member, so the text is built before the list is moved
// away.
BootInitializationException::BootInitializationException(Failures exceptionDataList)
    : Exception(ToText(exceptionDataList)), m_exceptionDataList(std::move(exceptionDataList)) {}

// ---- All steps ----

Main::MainBootInitializer::MainBootInitializer(Host::Ref<ILocalizationInitializer> localization,
                                               Host::Ref<IMessagePackInitializer> messagePack,
                                               Host::Ref<ISoundCoreInitializer> soundCore)
    : m_localizationInitializer(std::move(localization)),
      m_messagePackInitializer(std::move(messagePack)),
      m_soundCoreInitializer(std::move(soundCore)) {}

Host::Task<> Main::MainBootInitializer::InitializeAsync() {
    namespace Code = BootInitializationExceptionCode;
    // The order here is the order of running, and each code is the number that `ToText` prints
    // before the failure.
    const std::pair<Host::Ref<IBootSubInitializer>, int> steps[] = {
        {m_localizationInitializer, Code::Localization},
        {m_messagePackInitializer, Code::MessagePack},
        {m_soundCoreInitializer, Code::SoundCore},
    };

    Failures failures;
    co_await Host::NextFrame();
    for (const auto& [step, code] : steps) {
        co_await InitializeSubAsync(step, code, failures);
    }
    // If the first and third steps fail, the list holds two entries in that order. The exception
    // ends `BootSequence::PlayAsync` before it loads the game, and `QuitOnFailure` reports it.
    if (!failures.empty()) {
        throw BootInitializationException(std::move(failures));
    }
    co_await Host::NextFrame();
}

// ---- Sound ----

namespace Sound {

MiddlewareSoundCoreInitializer::MiddlewareSoundCoreInitializer(Templates templates,
                                                               Host::Ref<SoundManagerFactory> soundManagerFactory,
                                                               Host::Ref<BootRequest> request)
    : m_templates(std::move(templates)),
      m_soundManagerFactory(std::move(soundManagerFactory)),
      m_request(std::move(request)) {}

Host::Task<> MiddlewareSoundCoreInitializer::InitializeAsync() {
    co_await Host::NextFrame();
    MakeSoundObjects();
    co_await Host::NextFrame();
    co_await InitializeSoundManager();
    co_await Host::NextFrame();
    co_await Host::Frames(DELAY_FRAME_AFTER_INSTANTIATE);
}

void MiddlewareSoundCoreInitializer::MakeSoundObjects() const {
    Host::Clone(m_templates.errorHandler)->Survive();
    // `BeginBoot` writes into the bound request before it loads the first scene, so the flag has
    // to be read when the step runs and not in the constructor.
    if (m_request->isHeard) {
        Host::Clone(m_templates.initializer)->Survive();
    }
    Host::Clone(m_templates.runtime)->Survive();
}

// This is no coroutine: the manager is made and marked to survive during the call, and only its
// loading is left to the returned task. A failure to create it still reaches the list, because the
// caller is itself awaited in `InitializeSubAsync`.
Host::Task<> MiddlewareSoundCoreInitializer::InitializeSoundManager() const {
    const auto manager = m_soundManagerFactory->Create();
    manager->Self()->Survive();
    return manager->InitializeAsync();
}

}  // namespace Sound
}  // namespace Fennic::Solvane::BootInitialization
