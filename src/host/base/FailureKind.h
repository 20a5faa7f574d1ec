// Checks the type of a stored exception:
//
//     if (!Host::IsFailure<Host::CancelledException>(failure)) { ... }
#pragma once

#include <exception>

namespace Host {

/// Whether `failure` is of this type. False for an empty one.
template <class Kind>
bool IsFailure(const std::exception_ptr& failure) {
    if (!failure) {
        return false;
    }
    try {
        std::rethrow_exception(failure);
    } catch (const Kind&) {
        return true;
    } catch (...) {  // of another kind: the answer is no
        return false;
    }
}

}  // namespace Host
