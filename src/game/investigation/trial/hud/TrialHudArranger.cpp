/*
 * Keeps a list of transforms and sets their local heights in one pass, in the order in which they
 * were added.
 */
#include "game/investigation/trial/hud/TrialHudArranger.h"

#include <algorithm>

namespace Fennic::Velin::Props::Inspection {

void TrialHudArranger::AddHud(const Host::Ref<Host::Transform>& transform) {
    if (std::ranges::count(m_guideHUD, transform) == 0) {
        m_guideHUD.push_back(transform);
    }
}

// With 1 for a board and 3 for the active one, and the second of three boards active, the boards
// get 0, -3 and -6 and the container 3, so the gap is 3 on both sides.
void TrialHudArranger::UpdateHudPosition(int activeIndex) {
    m_hudContainer->SetLocalPosition({});
    float depth = 0;
    for (int i = 0; i < std::ssize(m_guideHUD); ++i) {
        if (i == activeIndex) {
            depth += m_activeSpaceHeight - m_disableSpaceHeight;
            m_hudContainer->SetLocalPosition({0, depth, 0});
        }
        m_guideHUD[i]->SetLocalPosition({0, -depth, 0});
        depth += i == activeIndex ? m_activeSpaceHeight : m_disableSpaceHeight;
    }
}

}  // namespace Fennic::Velin::Props::Inspection
