// Fades all spawned characters out and in again, as when a fog closes the world around a thing:
//
//     co_await VelinManager::Objects()->Characters()->AllDither().PlayAsync(true, token);
//     ...
//     co_await VelinManager::Objects()->Characters()->AllDither().EndAsync(true, token);
//
// With `isWaitDither` the tasks last as long as the fade, unless there is nobody to fade.
#pragma once

#include "host/frame/Task.h"

namespace Fennic::Velin {

class CharaAllDitherController {
public:
    /// Hides all characters that are spawned.
    Host::Task<> PlayAsync(bool isWaitDither, Host::CancellationToken token = {});
    void Play() { PlayAsync(false).Forget(); }

    /// Shows all that are spawned by now, also those that came meanwhile. Does nothing unless they were hidden before.
    Host::Task<> EndAsync(bool isWaitDither, Host::CancellationToken token = {});
    void End() { EndAsync(false).Forget(); }

private:
    bool m_isHiding = false;
};

}  // namespace Fennic::Velin
