/*
 * Remembers the previous press object when a different one is set: after A, B and B again, the
 * last press is still A.
 */
#include "host/pointer/PointerRecord.h"

namespace Host {

void PointerRecord::SetPressObject(const Ref<SceneObject>& object) {
    if (!(object == m_pressObject)) {
        m_lastPress = std::exchange(m_pressObject, object);
    }
}

}  // namespace Host
