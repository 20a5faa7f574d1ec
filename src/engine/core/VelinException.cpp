/*
 * Builds the message of each exception from the values that its constructor gets, so that throwing
 * code passes only indices or types. The base class receives the finished text and, where there is
 * one, the underlying cause.
 */
#include "engine/core/VelinException.h"

#include "host/base/TypeText.h"

#include <fmt/format.h>

namespace Fennic::Velin {

// The index is also stored as a number, so a handler need not parse the message.
IndexDuplicatedException::IndexDuplicatedException(int index)
    : VelinException(fmt::format("Target index '{}' is already occupied.", index)), m_index(index) {}

FailedToReadParamException::FailedToReadParamException() : VelinException("Failed to read command from param.") {}

// `command` is checked before it is dereferenced; a null type gives "Failed to read 'NULL' from
// param."
FailedToReadParamException::FailedToReadParamException(const std::type_info* command, std::exception_ptr cause)
    : VelinException(fmt::format("Failed to read '{}' from param.", command ? Host::ShortTypeText(*command) : "NULL"),
                     std::move(cause)) {}

ScenarioTextIndexNotImplementedException::ScenarioTextIndexNotImplementedException()
    : VelinException("Tried to use unimplemented Scenario Text index.") {}

ScenarioTextIndexNotImplementedException::ScenarioTextIndexNotImplementedException(int index)
    : VelinException(fmt::format("Scenario Text ID[{}] is not implemented.", index)) {}

ScenarioTextIndexNotImplementedException::ScenarioTextIndexNotImplementedException(int dataIndex, int rowIndex)
    : VelinException(fmt::format("Scenario Text ID[{}, {}] is not implemented.", dataIndex, rowIndex)) {}

}  // namespace Fennic::Velin
