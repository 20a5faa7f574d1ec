// What the player hears and feels when he points at a control of a menu, or clicks it:
//
//     PlayHoverFeedback(m_hoverCueName, m_vibrateDuration, m_vibratePower);
//     PlayMenuCue(m_selectCueName);
#pragma once

#include <string>

namespace Fennic::Solvane {

/// What the controls of all menus use unless content says otherwise.
namespace MenuFeedback {
inline constexpr const char* HoverCue = "SE_cmn_infomenu_hover";
inline constexpr const char* SelectCue = "SE_cmn_syst_ok";
inline constexpr float TickDuration = 0.01f;  // in seconds
inline constexpr float TickPower = 0.2f;      // from 0 to 1
}  // namespace MenuFeedback

/// Plays a sound effect without a position. Does nothing while there is no sound manager.
void PlayMenuCue(const std::string& cueName);

/// Vibrates the primary hand for `duration` seconds with the amplitude `power` (0 to 1), and plays the cue.
void PlayHoverFeedback(const std::string& cueName, float duration, float power);

}  // namespace Fennic::Solvane
