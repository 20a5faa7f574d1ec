// The exceptions of host and game. Everything that goes wrong is thrown as one of these, or as a class derived from
// one:
//
//     throw Host::ArgumentOutOfRangeException("index", index);
//
// `what()` is the message alone; `TypeName()` is the class, for logs and for texts that name it.
#pragma once

#include <cstdint>
#include <exception>
#include <stdexcept>
#include <string>
#include <string_view>

namespace Host {

class Exception : public std::exception {
public:
    explicit Exception(std::string message, std::exception_ptr cause = {});

    const char* what() const noexcept override;
    const std::string& Message() const { return m_message; }

    /// The exception that led to this one; empty if there was none.
    const std::exception_ptr& Cause() const { return m_cause; }

    /// The name of the class without its namespaces: "ArgumentException".
    std::string TypeName() const;

private:
    std::string m_message;
    std::exception_ptr m_cause;
};

/// Returns the class name of any exception without its namespaces, including those of the standard library.
std::string TypeName(const std::exception& exception);

/// Returns "TypeName: message" for an exception, followed by its causes. For logs.
std::string Describe(const std::exception_ptr& exception);

/// A function was given an argument that it cannot work with.
class ArgumentException : public Exception {
public:
    explicit ArgumentException(std::string message, std::string parameter = {});
    const std::string& Parameter() const { return m_parameter; }

private:
    std::string m_parameter;
};

class EmptyArgumentException : public ArgumentException {
public:
    explicit EmptyArgumentException(std::string parameter);
    EmptyArgumentException(std::string parameter, std::string message);
};

class ArgumentOutOfRangeException : public ArgumentException {
public:
    explicit ArgumentOutOfRangeException(std::string parameter);
    ArgumentOutOfRangeException(std::string parameter, std::int64_t value);
    ArgumentOutOfRangeException(std::string parameter, std::string value, std::string message);

    /// The refused value as text; empty when none was given.
    const std::string& Value() const { return m_value; }

private:
    std::string m_value;
};

class IndexOutOfRangeException : public Exception {
public:
    explicit IndexOutOfRangeException(std::string message = "The index lies outside the list.");
};

class MissingKeyException : public Exception {
public:
    using Exception::Exception;
};

class DuplicateKeyException : public Exception {
public:
    using Exception::Exception;
};

/// The object is in a state in which the operation is not possible.
class InvalidOperationException : public Exception {
public:
    using Exception::Exception;
};

class DisposedException : public InvalidOperationException {
public:
    explicit DisposedException(std::string name);
    const std::string& Name() const { return m_name; }

private:
    std::string m_name;
};

class NoElementsException : public InvalidOperationException {
public:
    explicit NoElementsException(std::string message = "The sequence holds no elements.");
};

/// An object is not of the class that is needed.
class InvalidCastException : public Exception {
public:
    using Exception::Exception;
};

class NotImplementedException : public Exception {
public:
    using Exception::Exception;
};

/// An empty `Ref` was followed, or one whose object is destroyed.
class EmptyReferenceException : public Exception {
public:
    using Exception::Exception;
};

class MissingComponentException : public Exception {
public:
    using Exception::Exception;
};

class FormatException : public Exception {
public:
    using Exception::Exception;
};

/// A record could not be written to or read from bytes.
class SerializationException : public Exception {
public:
    explicit SerializationException(std::string message, std::string type = {}, std::exception_ptr cause = {});

    /// The record's type; empty when it is not known.
    const std::string& Type() const { return m_type; }

private:
    std::string m_type;
};

class TimeoutException : public Exception {
public:
    using Exception::Exception;
};

/// A wait or task ended because its token was cancelled. To find out which token, check those that you know.
class CancelledException : public Exception {
public:
    explicit CancelledException(std::string message = "The operation was cancelled.");
};
class FileException : public Exception {
public:
    using Exception::Exception;
};

class MissingFileException : public FileException {
public:
    using FileException::FileException;
};

class MissingFolderException : public FileException {
public:
    using FileException::FileException;
};

}  // namespace Host
