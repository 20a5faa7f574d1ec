/*
 * Keeps the requests for a monochrome picture sorted by mode and writes the first one to the
 * global shader values late in each frame. Before overwriting them, it compares them with what it
 * wrote last and keeps those that differ as the scene's own. When the last handle goes, or the
 * component is destroyed, the scene's values are written back.
 */
#include "effects/shading/MonochromeController.h"

#include "engine/rendering/ShaderGlobalProperty.h"
#include "foundation/data/ColorDefine.h"
#include "host/picture/materials/ShaderValues.h"

#include <algorithm>
#include <functional>

namespace Fennic {

MonochromeController::Filter MonochromeController::Filter::Current() {
    using namespace ShaderGlobalProperty;
    const Host::ShaderValues& globals = Host::ShaderGlobals();
    // White stands in for a colour that the globals do not have, so that giving the filter back
    // later does not tint the picture.
    return {.color = globals.Find(GLOBAL_MONOCHROME_COLOR_ID) ? globals.GetColor(GLOBAL_MONOCHROME_COLOR_ID)
                                                              : ColorDefine::White,
            .intensity = globals.GetFloat(GLOBAL_MONOCHROME_ID),
            .weight = globals.GetVector(GLOBAL_MONOCHROME_WEIGHT_ID)};
}

void MonochromeController::Filter::Show() const {
    ShaderGlobalProperty::SetMonochromeColor(color);
    ShaderGlobalProperty::SetMonochromeValue(intensity);
    ShaderGlobalProperty::SetMonochromeWeight(weight);
}

void MonochromeController::Handle::Dispose() {
    if (m_controller) {
        m_controller->Release(*this);
    }
}

std::shared_ptr<MonochromeController::Handle> MonochromeController::CreateHandle(MonochromeMode mode,
                                                                                 const Host::Color& color,
                                                                                 float intensity) {
    // The list descends, so the upper bound with std::greater is the first handle of a lower mode.
    // In a list of modes 3, 2, 1, another 2 goes in just before the 1, behind its equal.
    const auto firstLower = std::ranges::upper_bound(m_SortedList, mode, std::greater(), &Handle::Mode);
    return *m_SortedList.insert(firstLower, std::make_shared<Handle>(this, mode, color, intensity));
}

std::shared_ptr<MonochromeController::Handle> MonochromeController::Find(MonochromeMode mode) const {
    const auto found = std::ranges::find(m_SortedList, mode, &Handle::Mode);
    return found == m_SortedList.end() ? nullptr : *found;
}

void MonochromeController::SetStrengthOfScene(float strength) {
    ShaderGlobalProperty::SetMonochromeValue(strength);
    if (s_Instance) {
        s_Instance->m_filterOfScene.intensity = strength;
    }
}

void MonochromeController::Release(const Handle& handle) {
    // Compares addresses, because several handles may share a mode. A handle that was released
    // before matches nothing.
    std::erase_if(m_SortedList, [released = &handle](const auto& each) { return each.get() == released; });
    if (m_SortedList.empty()) {
        GiveBack();
    }
}

void MonochromeController::OnLateFrame() {
    if (m_SortedList.empty()) {
        return;
    }
    // Has to come before Show(), which overwrites the values that the scene may have written.
    NoteFilterOfScene();
    const Handle& top = *m_SortedList.front();
    m_shown = Filter{top.Color, top.Intensity, GlayScale};
    m_shown->Show();
}

/// Only values that the scene has changed since the last frame are its own. The others are still those of a handle.
void MonochromeController::NoteFilterOfScene() {
    const Filter current = Filter::Current();
    const auto note = [&](auto Filter::* value) {
        // If 0.8 was shown and the shaders now hold 0.3, then 0.3 is the scene's. While m_shown is
        // empty, all three values are taken.
        if (!m_shown || current.*value != (*m_shown).*value) {
            m_filterOfScene.*value = current.*value;
        }
    };
    note(&Filter::color);
    note(&Filter::intensity);
    note(&Filter::weight);
}

void MonochromeController::GiveBack() {
    if (m_shown) {
        // Catches what the scene wrote after the last late frame. The reset below makes a second
        // call do nothing, and lets the next request note all values afresh.
        NoteFilterOfScene();
        m_filterOfScene.Show();
        m_shown.reset();
    }
}

}  // namespace Fennic
