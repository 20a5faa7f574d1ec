// Fades all spawned characters out and in again, as when a fog closes the world around a thing:
//
//     co_await VelinManager::Objects()->Characters()->AllDither().PlayAsync(true, token);
//     ...
//     co_await VelinManager::Objects()->Characters()->AllDither().EndAsync(true, token);
//
// With `isWaitDither` the tasks complete after the fade; otherwise, or if no character is spawned, they complete at
// once.
#pragma once

#include "host/frame/Task.h"

namespace Fennic::Velin {

class CharaAllDitherController {
public:
    /// Fades out all spawned characters.
    Host::Task<> PlayAsync(bool isWaitDither, Host::CancellationToken token = {});
    void Play() { PlayAsync(false).Forget(); }

    /// Fades in all spawned characters, including those spawned since `PlayAsync`. Does nothing without a `PlayAsync`
    /// before.
    Host::Task<> EndAsync(bool isWaitDither, Host::CancellationToken token = {});
    void End() { EndAsync(false).Forget(); }

private:
    bool m_isHiding = false;
};

}  // namespace Fennic::Velin
