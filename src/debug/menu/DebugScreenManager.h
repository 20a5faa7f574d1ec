// The debug screen: a panel with a row of tabs, and one object for each tab that holds its controls. F4 opens it.
//
//     if (DebugScreenManager::HasInstance()) {        // Instance() alone would make a screen without a layout
//         DebugScreenManager::Instance()->ToggleMenuActive();
//     }
//
// While it is open, the lasers are shown, both hands are tracked, and the line of the story waits. Author the screen
// and all its tabs active: it hides them after one frame, and a panel that was never active has not begun its list.
#pragma once

#include "foundation/core/SingletonComponent.h"
#include "host/frame/Task.h"
#include "host/streams/Stream.h"

namespace Host {
class Panel;
class Toggle;
class ToggleGroup;
}  // namespace Host

namespace Fennic::Velin::VelinDebug {

class DebugScreenManager final : public SingletonComponent<DebugScreenManager> {
    HOST_TYPE(DebugScreenManager, SingletonComponent, HOST_FIELD(_canvas), HOST_FIELD(_baseObject),
              HOST_FIELD(_tabToggleGroup), HOST_FIELD(_toggleTabs), HOST_FIELD(_tabObjects),
              HOST_OPERATION(ToggleMenuActive), HOST_OPERATION(OnMenuButton), HOST_OPERATION(SetMenuActive),
              HOST_OPERATION(CloseAllTab))

public:
    /// The usual order of the tabs. The screen itself only counts them.
    HOST_INNER_ENUM(TabType, Main, Sequence, Flag, Variable, Rendring, Record, Pause)

    bool IsOpened() const { return _reactiveIsOpened.Value(); }

    /// Publishes whether the screen is open: at once to each new subscriber, and then on each change.
    Host::Observable<bool> OpenStatusChangedAsObservable() const { return _reactiveIsOpened; }

    /// Opens or closes the screen. Does nothing when it is in that state already. Destruction closes it too.
    void SetMenuActive(bool isActive);
    void ToggleMenuActive() { SetMenuActive(!IsOpened()); }
    void OnMenuButton() { ToggleMenuActive(); }

    /// Turns off every tab's toggle, unless their group requires one to stay on.
    void CloseAllTab();

protected:
    void OnAwakeSingleton() override;
    void OnShutdownSingleton() override { SetMenuActive(false); }

private:
    Host::Task<> ShowFirstTabAsync();
    void SelectTab(std::size_t index);
    void SetVisible(bool flag);
    void SetTrackersReserved(bool isReserved);
    void HoldText();
    void ReleaseText();

    Host::Ref<Host::Panel> _canvas;            // enabled while the screen is open
    Host::Ref<Host::SceneObject> _baseObject;  // active while the screen is open
    Host::Ref<Host::ToggleGroup> _tabToggleGroup;
    std::vector<Host::Ref<Host::Toggle>> _toggleTabs;       // at least one
    std::vector<Host::Ref<Host::SceneObject>> _tabObjects;  // in the order of the toggles; an entry may be empty

    Host::ReactiveValue<bool> _reactiveIsOpened;
    bool _wasProhibitInput = false;  // the two locks of the story's text, as they were before the screen opened
    bool _wasProhibitAutoInput = false;
    Host::Subscription m_storyResets;  // exists while the screen holds the text
};

}  // namespace Fennic::Velin::VelinDebug
