// Exceptions about one entity, or about an entity that could not be found.
#pragma once

#include "engine/core/VelinException.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <string>
#include <typeinfo>
#include <utility>

namespace Fennic::Velin {

// Carries the entity along with the error, so that a handler can get at it without parsing the
// message. A cause, if given, goes to the base class.
class EntityException : public VelinException {
public:
    explicit EntityException(Host::Ref<Host::Component> entity, std::string message = {}, std::exception_ptr cause = {})
        : VelinException(std::move(message), std::move(cause)), m_entity(std::move(entity)) {}

    const Host::Ref<Host::Component>& Entity() const { return m_entity; }

private:
    Host::Ref<Host::Component> m_entity;
};

class EntityAddonNotExistedException : public EntityException {
public:
    EntityAddonNotExistedException(const Host::Ref<Host::Component>& entity, const std::type_info& expectedType);
    const std::type_info& ExpectedType() const { return *m_expectedType; }

private:
    // This is a pointer because a reference member would rule out assignment. It does not dangle,
    // as the type_info objects that typeid yields last until the program ends.
    const std::type_info* m_expectedType;
};

/// `target` describes the entity that was looked for.
class EntityTargetException : public VelinException {
public:
    explicit EntityTargetException(std::string target, std::string message = {}, std::exception_ptr cause = {})
        : VelinException(std::move(message), std::move(cause)), m_target(std::move(target)) {}

    const std::string& Target() const { return m_target; }

private:
    std::string m_target;
};

class EntityTargetNotExistException : public EntityTargetException {
public:
    // The target is copied, not moved, because it is needed twice: for the base class and in the
    // text. For "Boat" the message is "Entity Boat is not existed."
    explicit EntityTargetNotExistException(const std::string& target)
        : EntityTargetException(target, "Entity " + target + " is not existed.") {}
};

}  // namespace Fennic::Velin
