// The developers' tools: a debug screen in the headset (menu/), debug keys (input/), and an overlay with the log and
// the frame rate (overlay/). They can skip puzzles and edit saved values, so no scene of the story contains them: only
// the option --debug adds them, as a copy of the template "Debug/Tools". Begin with menu/DebugScreenManager.h.
#pragma once

#include "host/frame/Task.h"

namespace Fennic::Solvane {

/// Waits until the permanent scene is loaded, and copies the tools into it.
Host::Task<> OpenDebugToolsAsync();

}  // namespace Fennic::Solvane
