// Shows the name and status of the current area on the visor for three seconds, or until the info menu or the system
// menu opens. Both come from the `ExtendedDreamTable`. A status whose translation is empty is left out. A scene calls
// it, for instance when it is ready:
//
//     "m_eventOnReady": [ { "to": "Permanent#areaName", "call": "Display" } ]
#pragma once

#include "host/objects/Component.h"
#include "host/tweens/Tween.h"

#include <string>

namespace Host {
class PanelImage;
class TextVisual;
}  // namespace Host

namespace Fennic::Solvane::Visor {

class ExtendedDreamTable;
enum class AreaPanel;

/// One panel of the display: a text on an image.
class AreaNameChanger final : public Host::Component {
    HOST_TYPE(AreaNameChanger, Host::Component, HOST_FIELD(_areaNameText), HOST_FIELD(_image), HOST_OPERATION(Change))

public:
    const Host::Ref<Host::TextVisual>& AreaNameText() const { return _areaNameText; }
    const Host::Ref<Host::PanelImage>& Image() const { return _image; }

    void Change(const std::string& areaName);

private:
    Host::Ref<Host::TextVisual> _areaNameText;
    Host::Ref<Host::PanelImage> _image;
};

class AreaNameDisplayer final : public Host::Component {
    HOST_TYPE(AreaNameDisplayer, Host::Component, HOST_FIELD(_realUI), HOST_FIELD(_extendedDreamUI),
              HOST_FIELD(_arOfficeUI), HOST_FIELD(_memoryDiveUI), HOST_FIELD(m_stringTable), HOST_OPERATION(Display))

    using Panel = Host::Ref<AreaNameChanger>;

public:
    /// Shows the area's name on the panel for its status, from the start. If the scene has no entry in the table, hides
    /// all panels.
    void Display();

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    std::string Translated(const std::string& text) const;
    const Panel& PanelOf(AreaPanel panel) const;
    void FadeInAndOut(const AreaNameChanger& panel);

    Panel _realUI;
    Panel _extendedDreamUI;
    Panel _arOfficeUI;
    Panel _memoryDiveUI;
    std::string m_stringTable;  // the table of the translations; if empty, the texts are shown as they are

    Host::Ref<ExtendedDreamTable> _table;
    Host::Tween _sequence;
};

}  // namespace Fennic::Solvane::Visor
