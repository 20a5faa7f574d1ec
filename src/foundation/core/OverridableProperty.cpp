/*
 * Builds the priority error outside the class template, so the template's header can do without
 * fmt.
 */
#include "foundation/core/OverridableProperty.h"

#include "host/base/Errors.h"

#include <fmt/format.h>

namespace Fennic {

void ThrowOverridePriority(int priority) {
    throw Host::ArgumentOutOfRangeException(
        "priority", std::to_string(priority),
        fmt::format("Override priority must be 0 or greater (priority: {})", priority));
}

}  // namespace Fennic
