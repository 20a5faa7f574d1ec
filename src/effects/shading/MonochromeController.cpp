#include "effects/shading/MonochromeController.h"

#include "engine/rendering/ShaderGlobalProperty.h"
#include "foundation/data/ColorDefine.h"

#include <algorithm>
#include <functional>

namespace Fennic {
namespace {

void SwitchOff() {
    ShaderGlobalProperty::SetMonochromeColor(ColorDefine::White);
    ShaderGlobalProperty::SetMonochromeValue(0);
}

}  // namespace

void MonochromeController::Handle::Dispose() {
    if (m_controller) {
        m_controller->Release(*this);
    }
}

std::shared_ptr<MonochromeController::Handle> MonochromeController::CreateHandle(MonochromeMode mode,
                                                                                 const Host::Color& color,
                                                                                 float intensity) {
    const auto firstLower = std::ranges::upper_bound(m_SortedList, mode, std::greater(), &Handle::Mode);
    return *m_SortedList.insert(firstLower, std::make_shared<Handle>(this, mode, color, intensity));
}

std::shared_ptr<MonochromeController::Handle> MonochromeController::Find(MonochromeMode mode) const {
    const auto found = std::ranges::find(m_SortedList, mode, &Handle::Mode);
    return found == m_SortedList.end() ? nullptr : *found;
}

void MonochromeController::Release(const Handle& handle) {
    std::erase_if(m_SortedList, [released = &handle](const auto& each) { return each.get() == released; });
    if (m_SortedList.empty()) {
        SwitchOff();
    }
}

void MonochromeController::OnLateFrame() {
    if (m_SortedList.empty()) {
        return;
    }
    const Handle& top = *m_SortedList.front();
    ShaderGlobalProperty::SetMonochromeColor(top.Color);
    ShaderGlobalProperty::SetMonochromeValue(top.Intensity);
    ShaderGlobalProperty::SetMonochromeWeight(GlayScale);
}

// Nobody could switch the filter off afterwards.
void MonochromeController::OnDestroyed() {
    if (!m_SortedList.empty()) {
        SwitchOff();
    }
}

}  // namespace Fennic
