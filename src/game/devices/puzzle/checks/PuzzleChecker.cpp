/*
 * Runs a check by asking the subclass whether the puzzle is solved, then raises one outcome event.
 * Two flags shape this: one blocks checks started from inside a listener, the other ends checking
 * after a success.
 */
#include "game/devices/puzzle/checks/PuzzleChecker.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"
#include "game/devices/puzzle/checks/PuzzleSocketValidator.h"
#include "host/frame/Finally.h"

namespace Fennic::Solvane::Puzzle {
namespace {

using Velin::VelinManager;

bool IsSceneReady() {
    const auto scene =
        VelinManager::IsExistAndInitialized() ? VelinManager::Scenes()->GetCurrentManagedScene() : nullptr;
    return scene && scene->Descriptor() && scene->Descriptor()->InitializeState() == Velin::ProcessStateType::Ready;
}

}  // namespace

void BasePuzzleChecker::Check() {
    if (m_isCleared || m_isChecking || !IsSceneReady()) {
        return;
    }
    const Host::Pin pin = Host::PinOf(*this);  // a listener may destroy the checker
    m_isChecking = true;
    // Runs even if a listener throws. It is declared after the pin, so the flag is reset before
    // the pin lets go of the checker.
    const Host::Finally done([this] { m_isChecking = false; });
    if (IsSolved()) {
        InvokeSuccessEvent();
        m_isCleared = true;
    } else {
        ReportFailure();
    }
}

bool PuzzleSocketAllChecker::Validate(bool& isFilled) const {
    const auto& sockets = m_puzzleValidators;
    // `all_of` is true for an empty list, hence the separate test for having sockets.
    isFilled = !sockets.empty() && std::ranges::all_of(sockets, [](const auto& each) { return each->IsFilled(); });
    return !sockets.empty() && std::ranges::all_of(sockets, [](const auto& each) { return each->Validate(); });
}

}  // namespace Fennic::Solvane::Puzzle
