/*
 * Names the scene object made for a singleton component after the component's full type.
 */
#include "foundation/core/SingletonComponent.h"

#include "host/base/TypeText.h"

#include <fmt/format.h>

namespace Fennic {

std::string NameOfSingletonObject(const std::type_info& type) {
    return fmt::format("Singleton [{}]", Host::FullTypeText(type));
}

}  // namespace Fennic
