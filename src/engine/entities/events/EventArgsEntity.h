// The argument of an entity event: the entity to which it happened, a number, and for custom events a name.
//
//     "Events": [ { "to": "#answer", "call": "PlayWithEventArgsEntityInt1", "pass": true } ]
#pragma once

#include "host/objects/AuthoredEvent.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

#include <optional>
#include <string>

namespace Fennic::Velin {

class BaseEntity;

class EventArgsEntity {
    HOST_TYPE(EventArgsEntity, void, HOST_FIELD(m_sourceEntity), HOST_FIELD(m_argInt), HOST_FIELD(m_argString))

public:
    EventArgsEntity() = default;
    explicit EventArgsEntity(Host::Ref<BaseEntity> sourceEntity, int argInt = 0,
                             std::optional<std::string> argString = {})
        : m_sourceEntity(std::move(sourceEntity)), m_argInt(argInt), m_argString(std::move(argString)) {}

    const Host::Ref<BaseEntity>& SourceEntity() const { return m_sourceEntity; }

    /// The hand of a click, a grab or a release, as the number of its `HandType`; the value of a custom event; else 0.
    int ArgInt() const { return m_argInt; }

    /// The name of a custom event. Absent for the other kinds.
    const std::optional<std::string>& ArgString() const { return m_argString; }

    /// Returns a text such as "EAE(Bell,3,Ring)".
    std::string ToString() const;

private:
    Host::Ref<BaseEntity> m_sourceEntity;
    int m_argInt = 0;
    std::optional<std::string> m_argString;
};

using AuthoredEventEntity = Host::AuthoredEvent<EventArgsEntity>;

}  // namespace Fennic::Velin
