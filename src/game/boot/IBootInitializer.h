// What has to be ready before the permanent scene exists: languages, save records and sound. Each is one step with a
// code of its own. A step that fails does not stop the others, and all failures are reported together:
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

/// One step. The three kinds differ only in name, so that the container can tell them apart.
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

struct BootInitializationExceptionData {
    int code = 0;
    std::exception_ptr exception;
};

/// Its message has a line for each failed step, with the code and the failure.
class BootInitializationException : public Host::Exception {
public:
    explicit BootInitializationException(std::vector<BootInitializationExceptionData> exceptionDataList);

    /// In the order in which the steps ran.
    const std::vector<BootInitializationExceptionData>& ExceptionDataList() const { return m_exceptionDataList; }

private:
    std::vector<BootInitializationExceptionData> m_exceptionDataList;
};

}  // namespace Fennic::Solvane::BootInitialization
