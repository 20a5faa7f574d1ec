// A toggle that the player switches on and off. In a group, switching one on switches the others off:
//
//     m_tabs[1]->SetOn(true);                         // switches the other tabs off
//     m_tabs[1]->SetOn(false);                        // ignored: one toggle of the group stays on
#pragma once

#include "host/objects/AuthoredEvent.h"
#include "host/panel/Widget.h"
#include "host/streams/Stream.h"

#include <vector>

namespace Host {

class SceneObject;
class Toggle;

class ToggleGroup : public Component {
    HOST_TYPE(ToggleGroup, Component, HOST_FIELD(m_allowsAllOff))

public:
    /// Whether the last active toggle can be switched off. Off by default.
    bool AllowsAllOff() const { return m_allowsAllOff; }
    void SetAllowsAllOff(bool isAllowed) { m_allowsAllOff = isAllowed; }

private:
    friend class Toggle;

    bool m_allowsAllOff = false;
    std::vector<Ref<Toggle>> m_toggles;
};

class Toggle : public Widget, public PointerClickReceiver {
    HOST_TYPE(Toggle, Widget, HOST_FIELD(m_isOn), HOST_FIELD(m_group), HOST_FIELD(m_mark), HOST_FIELD(m_onChanged),
              HOST_OPERATION(SetOn))

public:
    bool IsOn() const { return m_isOn; }
    void SetOn(bool isOn);

    /// The same as `SetOn`, but publishes no change, neither here nor for other toggles of the group.
    void SetOnSilently(bool isOn);

    /// Publishes the new state, only if it really changes.
    Observable<bool> ChangedAsObservable() { return m_onChanged.AsObservable(); }

    const Ref<ToggleGroup>& Group() const { return m_group; }
    void SetGroup(Ref<ToggleGroup> group);

    void Show() override;

protected:
    void OnCreated() override;
    void OnPointerClick(PointerRecord& record) override;

private:
    /// Switches this toggle, and others of its group if needed. Returns those that have changed, this one last.
    std::vector<Ref<Toggle>> Switch(bool isOn);

    /// The other toggles of the group that are on.
    std::vector<Ref<Toggle>> OthersOn() const;
    void Join();
    void Leave();

    bool m_isOn = false;
    Ref<ToggleGroup> m_group;
    Ref<SceneObject> m_mark;  // active while the toggle is on
    AuthoredEvent<bool> m_onChanged;
};

}  // namespace Host
