// A call of one operation on one object, as content lists it in events, animations and timelines.
#pragma once

#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

#include <cstddef>
#include <memory>

namespace Host {

class AuthoredCall {
public:
    /// `argument` is a fixed argument for the operation. Without one, the operation receives what is passed to `Run`,
    /// if it has a parameter.
    AuthoredCall(Object& target, const Type::Callable& operation, std::shared_ptr<const void> argument = {});

    /// Calls the operation. Does nothing once the target is destroyed.
    void Run(const void* const* passed) const;

    /// Returns the call for a copied object: if its target was copied too, the call goes to the copy.
    AuthoredCall CopiedWith(const CopyLinks& links) const;

private:
    Ref<Object> m_target;
    const Operation* m_operation;
    std::ptrdiff_t m_offset;  // from the target to the part of it that lists the operation
    std::shared_ptr<const void> m_argument;
};

}  // namespace Host
