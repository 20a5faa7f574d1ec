#include "host/objects/AuthoredCall.h"

#include "host/base/Log.h"
#include "host/frame/Finally.h"
#include "host/objects/types/ValueType.h"

#include <fmt/format.h>

namespace Host {
namespace {

struct RunningCall {
    const Object* target;
    const Operation* operation;

    bool operator==(const RunningCall&) const = default;
};

/// The calls that are under way, each of which has led to the next one.
std::vector<RunningCall> s_running;

/// Whether a circle was found. Then no call runs until the first one has ended: an event that calls itself twice would
/// otherwise go on for ages.
bool s_isStopped = false;

/// Returns the last calls from where they begin to repeat, such as "Locker.Run, Lid.Open, Locker.Run".
std::string Circle() {
    const auto repeated = std::ranges::find(s_running.rbegin() + 1, s_running.rend(), s_running.back());
    std::string text;
    for (const auto& [target, operation] : std::ranges::subrange(repeated.base() - 1, s_running.end())) {
        text += fmt::format("{}{}.{}", text.empty() ? "" : ", ", target->ObjectName(), operation->name);
    }
    return text;
}

}  // namespace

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
    constexpr std::size_t Deepest = 100;  // the story's own events lead to no more than five others
    if (s_isStopped) {
        return;
    }
    const Pin pin = PinOf(*target);
    s_running.push_back({target, m_operation});
    const Finally ended([] {
        s_running.pop_back();
        s_isStopped = s_isStopped && !s_running.empty();
    });
    if (s_running.size() > Deepest) {
        s_isStopped = true;
        return Log::Error(fmt::format("An event leads back to itself, and is stopped: {}.", Circle()), target);
    }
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
