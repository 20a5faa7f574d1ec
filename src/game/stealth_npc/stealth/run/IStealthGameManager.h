// The interface through which guards and stages follow the stealth run. The scene's `StealthGameManagerInstaller` binds
// it.
#pragma once

#include "host/objects/types/Enum.h"
#include "host/streams/Stream.h"

namespace Fennic::Solvane::Stealth {

/// How the last run has ended. Content gets the number.
HOST_ENUM(ResultType, NotCompleted, Failed, Success)

class IStealthGameManager {
public:
    virtual ~IStealthGameManager() = default;

    virtual Host::Observable<Host::Unit> OnStartStealthAsObservable() = 0;
    virtual Host::Observable<ResultType> OnEndStealthAsObservable() = 0;
    virtual bool IsInProgress() const = 0;
};

}  // namespace Fennic::Solvane::Stealth
