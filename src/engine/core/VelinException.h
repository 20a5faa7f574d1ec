// The exceptions of the scenario engine. Those about entities are in EntityException.h.
#pragma once

#include "host/base/Errors.h"

#include <typeinfo>

namespace Fennic::Velin {

class VelinException : public Host::Exception {
public:
    explicit VelinException(std::string message = {}, std::exception_ptr cause = {})
        : Exception(std::move(message), std::move(cause)) {}
};

/// Thrown when something is started again while it is still running.
class DuplicatedOperationException : public VelinException {
public:
    using VelinException::VelinException;
};

/// An object of the engine could not be loaded, or is of another kind than expected.
class FailedToLoadVelinObjectException : public VelinException {
public:
    using VelinException::VelinException;
};

class IndexDuplicatedException : public VelinException {
public:
    explicit IndexDuplicatedException(int index);
    int Index() const { return m_index; }

private:
    int m_index;
};

class FailedToReadParamException : public VelinException {
public:
    FailedToReadParamException();

    /// `command` is the type of the command; null when there was none.
    explicit FailedToReadParamException(const std::type_info* command, std::exception_ptr cause = {});
};

class ScenarioTextIndexNotImplementedException : public VelinException {
public:
    ScenarioTextIndexNotImplementedException();
    explicit ScenarioTextIndexNotImplementedException(int index);
    ScenarioTextIndexNotImplementedException(int dataIndex, int rowIndex);
};

}  // namespace Fennic::Velin
