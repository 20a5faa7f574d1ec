// Wraps the player in a thin fog, and lifts it again. On request the characters fade out meanwhile, and voices lose
// their position, as in a memory:
//
//     co_await CommandProcessorFog::ProcessStartAsync(*this, token);
//
// The characters go before the fog closes, and come back after it has opened. A skip, whenever it begins, leaves the
// scene as the whole step would have.
#pragma once

#include "host/base/Color.h"
#include "host/frame/Task.h"

namespace Fennic::Velin {

/// The fog parameters that a command provides.
class ICommandProcessorFog {
public:
    /// Whether the effect begins. Otherwise it ends.
    virtual bool FogIsFogStart() const = 0;
    virtual void SetFogIsFogStart(bool isStart) = 0;

    /// The seconds in which the fog closes or opens, and whether the sequence waits for that.
    virtual float FogDuration() const = 0;
    virtual void SetFogDuration(float seconds) = 0;
    virtual bool FogIsWaitUntilFogEnd() const = 0;
    virtual void SetFogIsWaitUntilFogEnd(bool isWait) = 0;

    /// How far one sees in the closed fog, in metres.
    virtual float FogTargetDistance() const = 0;
    virtual void SetFogTargetDistance(float distance) = 0;

    virtual Host::Color FogTargetColor() const = 0;
    virtual void SetFogTargetColor(const Host::Color& color) = 0;

    /// Whether all characters fade out or back in, and whether the sequence waits for that.
    virtual bool FogIsDither() const = 0;
    virtual void SetFogIsDither(bool isDither) = 0;
    virtual bool FogIsWaitDither() const = 0;
    virtual void SetFogIsWaitDither(bool isWait) = 0;

    /// Whether voices play without a position from the start of the effect to its end.
    virtual bool FogForce2DVoice() const = 0;
    virtual void SetFogForce2DVoice(bool isFlat) = 0;

protected:
    ~ICommandProcessorFog() = default;
};

namespace CommandProcessorFog {

/// Starts the effect. `command` has to outlive the task. Steps that are not waited for continue without it, and report
/// a failure as a failure of the game.
Host::Task<> ProcessStartAsync(const ICommandProcessorFog& command, Host::CancellationToken token);

/// Ends the effect. Like the start, it needs `command` to outlive the task. It is harmless when no effect has started.
Host::Task<> ProcessEndAsync(const ICommandProcessorFog& command, Host::CancellationToken token);

}  // namespace CommandProcessorFog
}  // namespace Fennic::Velin
