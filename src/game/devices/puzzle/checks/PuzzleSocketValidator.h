// Passes when a socket holds one of the correct pieces. The `PuzzleElementHolder` of a piece names its element.
#pragma once

#include "game/devices/puzzle/checks/IPuzzleElement.h"
#include "game/devices/puzzle/checks/PuzzleValidatorBase.h"
#include "game/interaction/sockets/HolderValueFinder.h"
#include "game/interaction/sockets/InteractionTagFilteredInteractors.h"

#include <algorithm>

namespace Fennic::Solvane::Puzzle {

class PuzzleSocketValidator final : public PuzzleValidatorBase {
    HOST_TYPE(PuzzleSocketValidator, PuzzleValidatorBase, HOST_FIELD(m_targetSocketInteractor),
              HOST_FIELD(m_targetList))

public:
    bool IsFilled() const { return m_targetSocketInteractor->HasSelection(); }

    bool Validate() override {
        const auto element = m_puzzleElementPicker.Convert(m_targetSocketInteractor->FirstSelected());
        return std::ranges::any_of(m_targetList, [&](const auto& target) { return target.Key() == element.Key(); });
    }

private:
    Host::Ref<Interaction::InteractionTagFilteredSocketInteractor> m_targetSocketInteractor;
    /// The elements of the correct pieces. An empty entry also accepts an empty socket, and a piece without an element.
    std::vector<Host::Ref<ScriptableObjectPuzzleElement>> m_targetList;

    Module::Component::HolderValuePicker<Host::Interactable, Host::Ref<IPuzzleElement>> m_puzzleElementPicker;
};

}  // namespace Fennic::Solvane::Puzzle
