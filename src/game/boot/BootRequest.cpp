#include "game/boot/BootRequest.h"

#include "game/boot/BootSequence.h"
#include "host/base/Log.h"
#include "host/content/Scenes.h"
#include "host/injection/Container.h"
#include "host/services/Application.h"

namespace Fennic::Solvane {
namespace {

Host::Task<> LoadFirstSceneAsync(BootRequest request) {
    const auto bound = Host::Scene().Services()->Get<BootRequest>();  // outside all scenes, those of the project
    if (!bound) {
        throw Host::InvalidOperationException("The \"installers\" of project.json lack a BootInitializationInstaller.");
    }
    *bound = request;
    const std::string first = request.IsShortWay() ? BootSequence::SceneName : Host::Scenes::First();
    co_await Host::Scenes::LoadAsync(first, Host::Scenes::Mode::Replace);
}

}  // namespace

void BeginBoot(BootRequest request) {
    QuitOnFailure(LoadFirstSceneAsync(std::move(request)));
}

void QuitOnFailure(Host::Task<> step) {
    std::move(step).Forget([](const std::exception_ptr& failure) {
        if (Host::Application::IsRunning()) {  // a start that the player has cut short has not failed
            Host::Log::Error("The game cannot start. " + Host::Describe(failure));
            Host::Application::Quit(Host::Application::Outcome::Failed);
        }
    });
}

}  // namespace Fennic::Solvane
