// Loads what sequences will show before they play.
//
//     const auto needed = Neighbours::Need<IPreloadController>().RegisterPreload(set, this);
//     co_await Neighbours::Need<IPreloadController>().RequestPreloadAsync(token);
//     ...
//     needed->Dispose();                              // the next request may unload it
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Identity.h"

#include <memory>

namespace Fennic::Velin {

class PreloadRegisterToken;
class PreloadSet;

class IPreloadController {
public:
    virtual ~IPreloadController() = default;

    /// Registers a set until the returned token is disposed. `context` is the owner of the set.
    virtual std::shared_ptr<PreloadRegisterToken> RegisterPreload(std::shared_ptr<PreloadSet> target,
                                                                  const Host::Identity& context) = 0;

    /// Loads everything that the registered sets contain, and notifies them when it is loaded.
    virtual Host::Task<> RequestPreloadAsync(Host::CancellationToken token) = 0;
};

}  // namespace Fennic::Velin
