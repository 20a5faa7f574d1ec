// How the debug screen, the debug keys and the log overlay get into the game. They skip puzzles and edit what is saved,
// so no scene of the story holds them: only the option --debug brings them, as a copy of the template "Debug/Tools".
#pragma once

#include "host/frame/Task.h"

namespace Fennic::Solvane {

/// Waits until the permanent scene stands, and copies the tools into it.
Host::Task<> OpenDebugToolsAsync();

}  // namespace Fennic::Solvane
