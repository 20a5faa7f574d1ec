#include "game/boot/BootRequest.h"

#include "game/boot/BootSequence.h"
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

/// The failure's message. The name of its class means nothing to a player, and is left out where the message tells all.
std::string PlainTextOf(const std::exception_ptr& failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const Host::Exception& known) {
        return known.Message().empty() || known.Cause() ? Host::Describe(failure) : known.Message();
    } catch (...) {
        return Host::Describe(failure);
    }
}

}  // namespace

void BeginBoot(BootRequest request) {
    QuitOnFailure(LoadFirstSceneAsync(std::move(request)));
}

void QuitOnFailure(Host::Task<> step) {
    std::move(step).Forget([](const std::exception_ptr& failure) {
        if (Host::Application::IsRunning()) {  // a start that the player has cut short has not failed
            Host::Application::Fail("The game cannot start. " + PlainTextOf(failure));
        }
    });
}

}  // namespace Fennic::Solvane
