#include "host/objects/AuthoredCall.h"

#include "host/base/Log.h"
#include "host/frame/Finally.h"
#include "host/objects/types/ValueType.h"

#include <fmt/format.h>

#include <algorithm>
#include <span>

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

/// Returns the calls of the innermost circle, such as "Locker.Run, Lid.Open, Locker.Run". The deepest calls may lie
/// outside of it, as each call of the circle can make others, too.
std::string Circle() {
    std::span<const RunningCall> circle = s_running;
    for (std::size_t end = s_running.size(); end > 1; --end) {
        const auto last = s_running.begin() + static_cast<std::ptrdiff_t>(end) - 1;
        const auto before = std::find(std::reverse_iterator(last), s_running.rend(), *last);
        if (before != s_running.rend()) {
            circle = {before.base() - 1, last + 1};
            break;
        }
    }
    std::string text;
    for (const auto& [target, operation] : circle) {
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
