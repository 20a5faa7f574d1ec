// Loads what sequences will show before they play.
//
//     const auto needed = Neighbours::Need<IPreloadController>().RegisterPreload(set, this);
//     co_await Neighbours::Need<IPreloadController>().RequestPreloadAsync(token);
//     ...
//     needed->Dispose();                              // the next request may let it go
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

    /// The set counts until the token is disposed. `context` is its owner.
    virtual std::shared_ptr<PreloadRegisterToken> RegisterPreload(std::shared_ptr<PreloadSet> target,
                                                                  const Host::Identity& context) = 0;

    /// Loads what all registered sets want, and tells them when it is there.
    virtual Host::Task<> RequestPreloadAsync(Host::CancellationToken token) = 0;
};

}  // namespace Fennic::Velin
