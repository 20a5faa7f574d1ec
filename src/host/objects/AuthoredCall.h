// One operation of one object, as content lists it in events, animations and timelines.
#pragma once

#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

#include <cstddef>
#include <memory>

namespace Host {

class AuthoredCall {
public:
    /// `argument` belongs to the operation's parameter; without one, the operation takes what is passed, or nothing.
    AuthoredCall(Object& target, const Type::Callable& operation, std::shared_ptr<const void> argument = {});

    /// Does nothing once the target has ended.
    void Run(const void* const* passed) const;

    /// The same for a copy of the target's surroundings.
    AuthoredCall CopiedWith(const CopyLinks& links) const;

private:
    Ref<Object> m_target;
    const Operation* m_operation;
    std::ptrdiff_t m_offset;  // from the target to the part of it that lists the operation
    std::shared_ptr<const void> m_argument;
};

}  // namespace Host
