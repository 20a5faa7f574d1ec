// Checks the hierarchy of a rig's objects when the rig is created. A check that fails throws an exception, which tells
// the author what is wrong.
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

/// The part of the rig that a message names.
HOST_ENUM(Property, Head, LeftHandGrip, RightHandGrip)

using Target = Host::Ref<Host::Transform>;

/// Check that the object exists and has a parent, or even two levels of parents.
void ValidateLevel(const Target& target, Property property);
void ValidateTwoLevel(const Target& target, Property property);

/// Check that the object's parent, or the parent of that parent, is the head's parent.
void ValidateParent(const Target& target, const Target& headParent, Property property);
void ValidateTwoLevelParent(const Target& target, const Target& headPP, Property property);

/// Check that the object, or also its parent, is not scaled.
void ValidateScale(const Target& target, Property property);
void ValidateTwoLevelScale(const Target& target, Property property);

/// Throws `EmptyReferenceException` with the name of a field that is not set: '"_head" is null'.
void ValidateSet(const Target& field, std::string_view name);

}  // namespace Validation
}  // namespace Fennic::Platform
