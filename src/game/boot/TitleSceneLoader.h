// Changes to the title scene, for callers that need not know its name:
//
//     co_await m_titleSceneLoader->LoadAsync();
//
// Unlike `VelinManager::ForceTitle` it does not stop a running game, so use it only before a game has started.
#pragma once

#include "host/base/Errors.h"
#include "host/frame/Task.h"

#include <string>

namespace Fennic::Solvane::TitleSceneLoad {

class ITitleSceneLoader {
public:
    virtual ~ITitleSceneLoader() = default;

    /// Completes when the title scene is loaded and active. All scenes except the permanent ones are unloaded before.
    virtual Host::Task<> LoadAsync() = 0;
};

namespace Impl {

class TitleSceneLoaderException : public Host::Exception {
public:
    using Exception::Exception;
};

class SolvaneTitleSceneLoader final : public ITitleSceneLoader {
public:
    explicit SolvaneTitleSceneLoader(std::string sceneName) : m_sceneName(std::move(sceneName)) {}

    /// Fails with `TitleSceneLoaderException` before the engine is ready.
    Host::Task<> LoadAsync() override;

private:
    std::string m_sceneName;
};

}  // namespace Impl
}  // namespace Fennic::Solvane::TitleSceneLoad
