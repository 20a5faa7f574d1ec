/*
 * Passes an event to the operations listed in content first, then to the subscribers in code.
 * Either kind of listener makes `IsHeard` true.
 */
#include "host/pointer/PointerSource.h"

#include <algorithm>

namespace Host {

bool PointerSource::IsHeard(PointerKind kind) const {
    return SubjectOf(kind).HasSubscribers() || std::ranges::find(m_calls, kind, &PointerCalls::m_kind) != m_calls.end();
}

void PointerSource::Publish(PointerKind kind, PointerRecord& record) {
    for (const PointerCalls& calls : m_calls) {
        if (calls.m_kind == kind) {
            calls.m_onEvent.Invoke();
        }
    }
    // The kind serves as the index, so `Deselected`, which determines `KindCount`, must stay the
    // last one.
    m_subjects[static_cast<std::size_t>(kind)].Publish(&record);
}

}  // namespace Host
