/*
 * Reports a reference left unset: the component is disabled, then an exception names its type and
 * field.
 */
#include "foundation/core/Required.h"

#include "host/base/Errors.h"
#include "host/objects/types/TypeRegistry.h"

#include <fmt/format.h>

namespace Fennic {

std::string NotSetText(std::string_view field) {
    return fmt::format("{0}が指定されていません ({0} is not set)", field);
}

void FailForMissing(Host::Component& owner, const void* field) {
    owner.SetEnabled(false);
    const Host::Type& type = *Host::Types().Find(typeid(owner));
    std::string_view name;
    // Only the field's address is known, so it is compared with the address of each field in the
    // complete object. Without a match the name stays empty.
    type.ForEachField(dynamic_cast<void*>(&owner), [&](const Host::Field& each, void* object) {
        name = each.In(object) == field ? each.name : name;
    });
    throw Host::EmptyReferenceException(
        fmt::format("{0}の{1}が指定されていません ({1} of {0} is not set)", type.Name(), name));
}

}  // namespace Fennic
