/*
 * Builds the messages of the exceptions and turns a stored exception into text for the log. Class
 * names come from the object's type at run time, so a derived class is named correctly without
 * overriding anything. `Describe` follows the chain of causes down to its end.
 */
#include "host/base/Errors.h"

#include "host/base/TypeText.h"

#include <fmt/format.h>

namespace Host {

Exception::Exception(std::string message, std::exception_ptr cause)
    : m_message(std::move(message)), m_cause(std::move(cause)) {}

const char* Exception::what() const noexcept {
    return m_message.c_str();
}

std::string Exception::TypeName() const {
    // Qualified, because the member of the same name hides the free function here.
    return Host::TypeName(*this);
}

std::string TypeName(const std::exception& exception) {
    return ShortTypeText(typeid(exception));
}

std::string Describe(const std::exception_ptr& exception) {
    if (!exception) {
        return {};
    }
    try {
        // A `std::exception_ptr` gives access to its exception only by being thrown. The handler
        // for `Exception` must stand before the one for `std::exception`, its base, or the causes
        // would be lost.
        std::rethrow_exception(exception);
    } catch (const Exception& failure) {
        const std::string text = fmt::format("{}: {}", failure.TypeName(), failure.Message());
        // Each cause is nested in the text of what it led to: `A: x (caused by B: y (caused by C:
        // z))`.
        return failure.Cause() ? fmt::format("{} (caused by {})", text, Describe(failure.Cause())) : text;
    } catch (const std::exception& failure) {
        return fmt::format("{}: {}", TypeName(failure), failure.what());
    } catch (...) {
        return "unknown exception";
    }
}

ArgumentException::ArgumentException(std::string message, std::string parameter)
    : Exception(std::move(message)), m_parameter(std::move(parameter)) {}

// `parameter` is copied and not moved, since the order in which the two arguments are evaluated is
// not fixed and the message needs the name as well.
EmptyArgumentException::EmptyArgumentException(std::string parameter)
    : ArgumentException(fmt::format("'{}' must not be empty.", parameter), parameter) {}

EmptyArgumentException::EmptyArgumentException(std::string parameter, std::string message)
    : ArgumentException(std::move(message), std::move(parameter)) {}

ArgumentOutOfRangeException::ArgumentOutOfRangeException(std::string parameter)
    : ArgumentException(fmt::format("'{}' is out of range.", parameter), parameter) {}

ArgumentOutOfRangeException::ArgumentOutOfRangeException(std::string parameter, std::int64_t value)
    : ArgumentException(fmt::format("'{}' is out of range: {}", parameter, value), parameter),
      m_value(std::to_string(value)) {}

ArgumentOutOfRangeException::ArgumentOutOfRangeException(std::string parameter, std::string value, std::string message)
    : ArgumentException(std::move(message), std::move(parameter)), m_value(std::move(value)) {}

IndexOutOfRangeException::IndexOutOfRangeException(std::string message) : Exception(std::move(message)) {}

// The base is initialised before `m_name`, so the message is complete when `name` is moved from.
DisposedException::DisposedException(std::string name)
    : InvalidOperationException(fmt::format("'{}' is used after its disposal.", name)), m_name(std::move(name)) {}

NoElementsException::NoElementsException(std::string message) : InvalidOperationException(std::move(message)) {}

SerializationException::SerializationException(std::string message, std::string type, std::exception_ptr cause)
    : Exception(std::move(message), std::move(cause)), m_type(std::move(type)) {}

CancelledException::CancelledException(std::string message) : Exception(std::move(message)) {}

}  // namespace Host
