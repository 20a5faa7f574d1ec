#include "debug/overlay/DebugUIManager.h"

#include "debug/overlay/DebugUICounterFPS.h"
#include "debug/overlay/DebugUILogScreen.h"
#include "host/objects/SceneObject.h"

namespace Fennic::DebugUI {
namespace {

template <class T>
const Host::Ref<T>& KeptOrFound(Host::Ref<T>& kept) {
    if (!kept) {
        kept = Host::SceneObject::FindFirst<T>(Host::Inactive::Include);
    }
    return kept;
}

}  // namespace

const Host::Ref<DebugUILogScreen>& DebugUIManager::LogScreen() {
    return KeptOrFound(m_logScreen);
}

const Host::Ref<DebugUICounterFPS>& DebugUIManager::FpsCounter() {
    return KeptOrFound(m_fpsCounter);
}

void DebugUIManager::DumpLogToFile() {
    if (const auto& screen = LogScreen()) {
        screen->DumpLogToFile();
    }
}

}  // namespace Fennic::DebugUI
