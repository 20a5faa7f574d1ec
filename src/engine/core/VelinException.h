// The root of all failures of the scenario engine.
#pragma once

#include "host/base/Errors.h"

namespace Fennic::Velin {

class VelinException : public Host::Exception {
public:
    explicit VelinException(std::string message = {}, std::exception_ptr cause = {})
        : Exception(std::move(message), std::move(cause)) {}
};

/// Something was started again while it still runs.
class DuplicatedOperationException : public VelinException {
public:
    using VelinException::VelinException;
};

}  // namespace Fennic::Velin
