// A switch that the player turns on and off. In a group, turning one on turns the others off:
//
//     m_tabs[1]->SetOn(true);                         // the other tabs go off
//     m_tabs[1]->SetOn(false);                        // refused: one of them is always on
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
    /// May the last one be turned off?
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

    /// Nobody hears of it, not even when others in its group go off.
    void SetOnSilently(bool isOn);

    /// The new state, when it has really changed.
    Observable<bool> ChangedAsObservable() { return m_onChanged.AsObservable(); }

    const Ref<ToggleGroup>& Group() const { return m_group; }
    void SetGroup(Ref<ToggleGroup> group);

    void Show() override;

protected:
    void OnCreated() override;
    void OnPointerClick(PointerRecord& record) override;

private:
    /// Gives those that have changed, itself last.
    std::vector<Ref<Toggle>> Switch(bool isOn);

    /// Of its group, without itself.
    std::vector<Ref<Toggle>> OthersOn() const;
    void Join();
    void Leave();

    bool m_isOn = false;
    Ref<ToggleGroup> m_group;
    Ref<SceneObject> m_mark;  // seen while it is on
    AuthoredEvent<bool> m_onChanged;
};

}  // namespace Host
