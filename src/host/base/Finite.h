// Tells values that can be used from those that are not a number, or infinite. One such place or speed would reach all
// that it touches, up to the floor, so setters refuse it:
//
//     if (velocity != m_velocity && CanTake(velocity, *this)) {
#pragma once

#include "host/base/Log.h"

#include <cmath>

namespace Host {

/// For vectors and rotations.
template <class Value>
bool IsFinite(const Value& value) {
    for (int i = 0; i < value.length(); ++i) {
        if (!std::isfinite(value[i])) {
            return false;
        }
    }
    return true;
}

/// Also logs a value that is not finite, with the object that it was meant for. The caller keeps the old one.
template <class Value>
bool CanTake(const Value& value, const Object& object, const Log::Place& place = Log::Place::current()) {
    const bool isFinite = IsFinite(value);
    if (!isFinite) {
        Log::Error("It was given a value that is not a number, and keeps the old one.", &object, place);
    }
    return isFinite;
}

}  // namespace Host
