/*
 * Requests that all spawned characters hide or show, and remembers in `m_isHiding` whether there
 * is a hiding to undo.
 */
#include "engine/characters/CharaAllDitherController.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/VelinObjectController.h"
#include "host/frame/Waits.h"

#include <utility>

namespace Fennic::Velin {
namespace {

// No coroutine, so the requests are made within the call and only the wait is left to the task.
// The wait is a fixed time and does not watch the characters.
Host::Task<> ShowAllAsync(bool isShown, bool isWaitDither, const Host::CancellationToken& token) {
    const auto characters = VelinManager::Objects()->GetSpawnedChara();
    for (const auto& character : characters) {
        character->SetIsShowRequested(isShown);
    }
    return isWaitDither && !characters.empty() ? Host::Delay(BaseEntity::DEFAULT_EASING_DURATION, token)
                                               : Host::Task<>();
}

}  // namespace

Host::Task<> CharaAllDitherController::PlayAsync(bool isWaitDither, Host::CancellationToken token) {
    m_isHiding = true;
    return ShowAllAsync(false, isWaitDither, token);
}

Host::Task<> CharaAllDitherController::EndAsync(bool isWaitDither, Host::CancellationToken token) {
    // The exchange clears the flag, so a second call in a row changes nothing.
    return std::exchange(m_isHiding, false) ? ShowAllAsync(true, isWaitDither, token) : Host::Task<>();
}

}  // namespace Fennic::Velin
