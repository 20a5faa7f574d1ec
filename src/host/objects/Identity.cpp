#include "host/objects/Identity.h"

#include "host/base/TypeText.h"

#include <fmt/format.h>

namespace Host {

Identity::Identity(const RefBase& ref) : m_key(ref.Key()) {
    if (!m_key) {
        return;
    }
    if (ref.m_life->object) {
        m_life = ref.m_life;
    } else {
        const auto& life = static_cast<const RecordLife&>(*ref.m_life);
        m_record = life.record;
        m_recordType = life.type;
    }
}

CancellationToken Identity::Lifetime() const {
    return m_life && !m_life->isOver ? m_life->object->Lifetime() : CancellationToken();
}

std::string Identity::ToText() const {
    if (m_life && !m_life->isOver) {
        const Object& object = *m_life->object;
        return fmt::format("{} ({})", object.ObjectName(), ShortTypeText(typeid(object)));
    }
    return m_record.expired() ? "null" : ShortTypeText(*m_recordType);
}

bool operator==(const Identity& one, const Identity& other) {
    // A record's address can be given again while its count is still held, so the count has to be the same, too.
    return one.m_key == other.m_key && !one.m_record.owner_before(other.m_record) &&
           !other.m_record.owner_before(one.m_record);
}

}  // namespace Host
