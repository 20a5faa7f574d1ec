/*
 * Subscribes to the keys at creation, so that the start of a hover disables the rest of the list
 * and the end of a key's last hover enables the whole list again.
 */
#include "game/devices/puzzle/stages/PuzzleSafeInteractionManager.h"

namespace Fennic::Solvane::Puzzle::Safe {

void PuzzleSafeInteractionManager::OnCreated() {
    for (const Key& key : m_pushInteractables) {
        key->HoverEntered()
            .AsObservable()
            .Where([key] { return key->IsActiveAndEnabled(); })
            .Subscribe([this, key] { DisableInteractabilityExcept(key); })
            .AddTo(this);
        // Waits for the last exit: with two fingers on a key, the others stay disabled until both
        // have left.
        key->LastHoverExited().Add([this] { EnableInteractabilityAll(); }).AddTo(this);
    }
}

void PuzzleSafeInteractionManager::DisableInteractabilityExcept(const Key& interactable) {
    for (const Key& key : m_pushInteractables) {
        if (key && key != interactable) {
            key->SetEnabled(false);
        }
    }
}

void PuzzleSafeInteractionManager::EnableInteractabilityAll() {
    for (const Key& key : m_pushInteractables) {
        if (key) {
            key->SetEnabled(true);
        }
    }
}

}  // namespace Fennic::Solvane::Puzzle::Safe
