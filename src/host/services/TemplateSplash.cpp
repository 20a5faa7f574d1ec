/*
 * Shows a clone of a built-in template and destroys it after a delay. Nothing here resets m_shown:
 * the screen has finished once the destroyed clone's reference reads as null.
 */
#include "host/services/TemplateSplash.h"

#include "host/content/Assets.h"
#include "host/frame/Waits.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"

namespace Host {
namespace {

Task<> EndAsync(Ref<SceneObject> shown, double seconds) {
    // Unscaled time ends the splash even while game time stands still.
    co_await Delay(seconds, shown->Lifetime(), {.isUnscaled = true});
    Destroy(shown);
}

}  // namespace

void TemplateSplash::Begin() {
    const auto splash = Assets::BuiltIn<SceneObject>(m_key);
    if (splash && !m_shown) {
        m_shown = Clone(splash);
        EndAsync(m_shown, m_seconds).Forget();
    }
}

}  // namespace Host
