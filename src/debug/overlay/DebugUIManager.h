// Finds the log screen and the frame-rate counter in whichever scene they are:
//
//     DebugUIManager::Instance().DumpLogToFile();
#pragma once

#include "foundation/core/Singleton.h"
#include "host/objects/Ref.h"

namespace Fennic::DebugUI {

class DebugUICounterFPS;
class DebugUILogScreen;

class DebugUIManager final : public Singleton<DebugUIManager> {
public:
    /// Each returns the first such component in the loaded scenes, active or not. Empty in a run without the debug
    /// tools.
    const Host::Ref<DebugUILogScreen>& LogScreen();
    const Host::Ref<DebugUICounterFPS>& FpsCounter();

    /// Does nothing without a log screen.
    void DumpLogToFile();

private:
    Host::Ref<DebugUILogScreen> m_logScreen;
    Host::Ref<DebugUICounterFPS> m_fpsCounter;
};

}  // namespace Fennic::DebugUI
