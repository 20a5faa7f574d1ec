/*
 * Builds the error for an abstract service that is requested before a concrete object exists.
 */
#include "foundation/core/Singleton.h"

#include "host/base/TypeText.h"

#include <fmt/format.h>

namespace Fennic {

void ThrowMissingSingleton(const std::type_info& type) {
    throw Host::InvalidOperationException(
        fmt::format("Nobody has constructed the instance of {}, which is abstract.", Host::FullTypeText(type)));
}

}  // namespace Fennic
