/*
 * Finds the list of entered elements on its own scene object once, at creation, and reads it again
 * at each redraw.
 */
#include "game/devices/puzzle/checks/PuzzleTextNumberPanel.h"

#include "game/devices/puzzle/checks/PuzzleUIException.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"

namespace Fennic::Solvane::Puzzle {

void PuzzleTextNumberPanel::OnCreated() {
    m_elementListHolder = Self()->Get<IPuzzleElementListHolder>();
    if (!m_elementListHolder) {
        throw PuzzleUIException("Not found \"IHolder<IReadOnlyList<IPuzzleElement>>\" in " + ObjectName());
    }
}

void PuzzleTextNumberPanel::Redraw() {
    std::string digits;
    // Numbers are joined without a separator: 1 and 12 show as "112". An empty list clears the
    // text.
    for (const auto& element : m_elementListHolder->Value()) {
        digits += std::to_string(element->Number());
    }
    m_text->SetText(std::move(digits));
}

}  // namespace Fennic::Solvane::Puzzle
