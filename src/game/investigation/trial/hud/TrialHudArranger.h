// Lays boards out in a column that runs downwards. The active board gets more room, and the column moves so that this
// board stands at the origin of the container's parent.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Transform.h"

#include <vector>

namespace Fennic::Velin::Props::Inspection {

class TrialHudArranger final : public Host::Component {
    HOST_TYPE(TrialHudArranger, Host::Component, HOST_FIELD(m_hudContainer), HOST_FIELD(m_disableSpaceHeight),
              HOST_FIELD(m_activeSpaceHeight), HOST_FIELD(m_guideHUD))

public:
    /// Appends a child of the container to the column, unless it is in it already.
    void AddHud(const Host::Ref<Host::Transform>& transform);

    /// An index without a board, such as -1, spaces all boards evenly from the origin on.
    void UpdateHudPosition(int activeIndex);

private:
    Host::Ref<Host::Transform> m_hudContainer;
    float m_disableSpaceHeight = 0;  // metres of the column for each board
    float m_activeSpaceHeight = 0;   // and for the active one
    std::vector<Host::Ref<Host::Transform>> m_guideHUD;
};

}  // namespace Fennic::Velin::Props::Inspection
