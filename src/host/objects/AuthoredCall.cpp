#include "host/objects/AuthoredCall.h"

#include "host/objects/types/ValueType.h"

namespace Host {

AuthoredCall::AuthoredCall(Object& target, const Type::Callable& operation, std::shared_ptr<const void> argument)
    : m_target(&target),
      m_operation(operation.operation),
      m_offset(static_cast<char*>(operation.object) - reinterpret_cast<char*>(&target)),
      m_argument(std::move(argument)) {}

void AuthoredCall::Run(const void* const* passed) const {
    Object* const target = m_target.Get();
    if (!target) {
        return;
    }
    const Pin pin = PinOf(*target);
    const void* const fixed[] = {m_argument.get()};
    m_operation->call(reinterpret_cast<char*>(target) + m_offset, m_argument ? fixed : passed);
}

AuthoredCall AuthoredCall::CopiedWith(const CopyLinks& links) const {
    AuthoredCall copy = *this;
    if (m_target) {
        copy.m_target = links.Follow(m_target.Get());
    }
    if (m_argument) {
        const ValueType& type = *m_operation->parameters[0];
        const auto argument = type.Create();
        type.Copy(m_argument.get(), argument.get(), &links);
        copy.m_argument = argument;
    }
    return copy;
}

}  // namespace Host
