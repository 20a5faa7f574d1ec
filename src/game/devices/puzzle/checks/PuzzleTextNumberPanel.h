// The display of a keypad: it shows the numbers of the entered keys in a row, such as "314". Add it to the scene object
// of the `PuzzleListOrderValidator`, and call `Redraw` after each change.
#pragma once

#include "game/devices/puzzle/checks/IPuzzleElement.h"

namespace Host {
class TextVisual;
}

namespace Fennic::Solvane::Puzzle {

class PuzzleTextNumberPanel final : public Host::Component {
    HOST_TYPE(PuzzleTextNumberPanel, Host::Component, HOST_FIELD(m_text), HOST_OPERATION(Redraw))

public:
    void Redraw();

protected:
    void OnCreated() override;

private:
    Host::Ref<Host::TextVisual> m_text;

    Host::Ref<IPuzzleElementListHolder> m_elementListHolder;
};

}  // namespace Fennic::Solvane::Puzzle
