/*
 * The first displayer claims the static slot, and a later one destroys itself while it is taken.
 */
#include "engine/text/interface/BaseNotificationDisplayer.h"

#include "host/objects/Destruction.h"

namespace Fennic::Velin {

void BaseNotificationDisplayer::OnCreated() {
    if (m_instance) {
        Host::Destroy(this);
    } else {
        m_instance = this;
    }
}

}  // namespace Fennic::Velin
