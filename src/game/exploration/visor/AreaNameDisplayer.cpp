/*
 * Picks one of four panels by the area's status, fills it with the translated texts and runs a
 * single tween that fades it in and out. That tween is the shared state: a new call of Display
 * replaces it, and an open menu kills it. Killing it also hides what it was fading, so neither
 * caller has to know which panel is up.
 */
#include "game/exploration/visor/AreaNameDisplayer.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/text/interface/BaseGameMenuController.h"
#include "game/exploration/dream/ExtendedDreamTable.h"
#include "game/exploration/visor/AlphaTween.h"
#include "host/objects/SceneObject.h"
#include "host/panel/PanelImage.h"
#include "host/panel/TextVisual.h"
#include "host/services/Localisation.h"
#include "host/tweens/Sequence.h"

namespace Fennic::Solvane::Visor {

void AreaNameChanger::Change(const std::string& areaName) {
    _areaNameText->SetText(areaName);
}

void AreaNameDisplayer::OnStarted() {
    _table = Host::SceneObject::FindFirst<ExtendedDreamTable>();
}

void AreaNameDisplayer::OnFrame() {
    using Velin::VelinManager;
    // Either controller may be absent. The check runs in each frame, so a display that starts
    // while a menu is open is cut off too.
    for (const auto& menu : {VelinManager::MainMenuController(), VelinManager::SystemMenuController()}) {
        if (menu && menu->IsOpen()) {
            _sequence.Kill();
        }
    }
}

void AreaNameDisplayer::Display() {
    for (const Panel& panel : {_realUI, _extendedDreamUI, _arOfficeUI, _memoryDiveUI}) {
        panel->Self()->SetActive(false);
    }
    // Without a table or a current entry, the panels stay hidden after the loop above.
    const auto area = _table ? _table->GetCurrent() : nullptr;
    if (!area) {
        return;
    }
    const Panel& panel = PanelOf(AreaStatusRow::Of(area->GetAreaStatus()).panel);
    panel->Self()->SetActive(true);
    const std::string name = Translated(area->AreaName());
    const std::string status = Translated(std::string(area->GetAreaStatusText()));
    // An empty status adds no line break, so the name stands alone. With the status "Closed", the
    // name "Harbour" becomes "Harbour", a line break and "Closed".
    panel->Change(status.empty() ? name : name + "\n" + status);
    FadeInAndOut(*panel);
}

std::string AreaNameDisplayer::Translated(const std::string& text) const {
    return m_stringTable.empty() ? text : Host::Localisation::Text(m_stringTable, text);
}

const Host::Ref<AreaNameChanger>& AreaNameDisplayer::PanelOf(AreaPanel panel) const {
    switch (panel) {
        case AreaPanel::ExtendedDream:
            return _extendedDreamUI;
        case AreaPanel::AROffice:
            return _arOfficeUI;
        case AreaPanel::MemoryDive:
            return _memoryDiveUI;
        // Values without a case of their own also end at the real panel.
        case AreaPanel::Real:
            break;
    }
    return _realUI;
}

void AreaNameDisplayer::FadeInAndOut(const AreaNameChanger& panel) {
    constexpr float Seconds = 1;  // of each fade, and of the time between them
    const auto& text = panel.AreaNameText();
    const auto& image = panel.Image();
    const auto hide = [text, image] {
        AlphaTween::Set(text, 0);
        AlphaTween::Set(image, 0);
    };
    // The old tween has to go first: its kill handler hides the text and image that it captured,
    // which may belong to another panel.
    _sequence.Kill();
    hide();
    // With one second per step, the panel fades in until 1 s, stands until 2 s and is gone at 3 s.
    _sequence = Host::Sequence()
                    .Append(AlphaTween::To(text, 1, Seconds))
                    .Join(AlphaTween::To(image, 1, Seconds))
                    .Interval(Seconds)
                    .Append(AlphaTween::To(text, 0, Seconds))
                    .Join(AlphaTween::To(image, 0, Seconds))
                    .OnKill(hide)
                    .LinkTo(this);
    _sequence.Play();
}

}  // namespace Fennic::Solvane::Visor
