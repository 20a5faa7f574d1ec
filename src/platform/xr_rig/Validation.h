// Tells authors of a rig what is wrong with it, when it is created. The first check that fails throws.
#pragma once

#include "host/base/Errors.h"
#include "host/objects/Transform.h"
#include "host/objects/types/Enum.h"

namespace Fennic::Platform {

class PoseCacheException : public Host::Exception {
public:
    using Exception::Exception;
};

namespace Validation {

/// Named in the messages.
HOST_ENUM(Property, Head, LeftHandGrip, RightHandGrip)

using Target = Host::Ref<Host::Transform>;

/// It is there, and has a parent; or also a parent above that.
void ValidateLevel(const Target& target, Property property);
void ValidateTwoLevel(const Target& target, Property property);

/// Its parent is the head's parent; or the one above is.
void ValidateParent(const Target& target, const Target& headParent, Property property);
void ValidateTwoLevelParent(const Target& target, const Target& headPP, Property property);

/// It is not scaled; or neither is its parent.
void ValidateScale(const Target& target, Property property);
void ValidateTwoLevelScale(const Target& target, Property property);

/// Throws `EmptyReferenceException` with the name of a field that is not set: '"_head" is null'.
void ValidateSet(const Target& field, std::string_view name);

}  // namespace Validation
}  // namespace Fennic::Platform
