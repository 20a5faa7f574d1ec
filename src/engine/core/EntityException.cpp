/*
 * Builds the message for an entity that lacks an expected addon.
 */
#include "engine/core/EntityException.h"

#include "host/base/TypeText.h"
#include "host/objects/SceneObject.h"

#include <fmt/format.h>

namespace Fennic::Velin {

// The entity must be set, since its object's name is read for the message before the base class is
// constructed.
EntityAddonNotExistedException::EntityAddonNotExistedException(const Host::Ref<Host::Component>& entity,
                                                               const std::type_info& expectedType)
    : EntityException(entity, fmt::format("Entity '{}' doesn't have Addon '{}'.", entity->Self()->ObjectName(),
                                          Host::ShortTypeText(expectedType))),
      m_expectedType(&expectedType) {}

}  // namespace Fennic::Velin
