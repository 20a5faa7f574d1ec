// Prepares what the permanent scene needs before it is loaded: languages, save records and sound. Each is one step with
// its own error code. A step that fails does not stop the others, and all failures are reported together:
//
//     co_await m_bootInitializer->InitializeAsync();      // throws a BootInitializationException
#pragma once

#include "host/base/Errors.h"
#include "host/frame/Task.h"

#include <vector>

namespace Fennic::Solvane::BootInitialization {

/// Runs all steps. Used once, by the boot sequence.
class IBootInitializer {
public:
    virtual ~IBootInitializer() = default;
    virtual Host::Task<> InitializeAsync() = 0;
};

/// One step of the boot. The three interfaces below add nothing to it: they let the container bind each step
/// separately.
class IBootSubInitializer {
public:
    virtual ~IBootSubInitializer() = default;
    virtual Host::Task<> InitializeAsync() = 0;
};

class ILocalizationInitializer : public IBootSubInitializer {};
class IMessagePackInitializer : public IBootSubInitializer {};
class ISoundCoreInitializer : public IBootSubInitializer {};

namespace BootInitializationExceptionCode {

constexpr int MessagePack = 4011;
constexpr int SoundCore = 4021;
constexpr int Localization = 4401;

}  // namespace BootInitializationExceptionCode

/// A step that failed: its `BootInitializationExceptionCode`, and the exception that it threw.
struct BootInitializationExceptionData {
    int code = 0;
    std::exception_ptr exception;
};

/// Thrown when steps have failed. The message has one line for each of them, with its code and its failure.
class BootInitializationException : public Host::Exception {
public:
    explicit BootInitializationException(std::vector<BootInitializationExceptionData> exceptionDataList);

    /// In the order in which the steps ran.
    const std::vector<BootInitializationExceptionData>& ExceptionDataList() const { return m_exceptionDataList; }

private:
    std::vector<BootInitializationExceptionData> m_exceptionDataList;
};

}  // namespace Fennic::Solvane::BootInitialization
