/*
 * Looks the manager up in the roster at each call instead of storing it.
 */
#include "host/interaction/InteractionSide.h"

#include "host/interaction/InteractionManager.h"
#include "host/interaction/Roster.h"

namespace Host {

Ref<InteractionManager> InteractionSide::Manager() const {
    return Interaction::All<InteractionManager>().First();
}

}  // namespace Host
