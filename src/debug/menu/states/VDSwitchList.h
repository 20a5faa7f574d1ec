// A panel of the debug screen with one toggle for each declared switch of a scope, under numbered tabs. A toggle shows
// its switch, and writes it when it is flipped. The panel saves nothing, but the next auto-save keeps what it wrote.
//
// The list of file switches also has the switch that marks each subject of the investigation as obtained.
#pragma once

#include "debug/menu/VDLists.h"

namespace Fennic::Velin::VelinDebug {

HOST_ENUM(SwitchType, Global, File)

/// The toggle of the switch `Index()`. It binds itself when it starts, so set index and scope right after the copy.
class VDSwitchToggleButton final : public BaseVDToggleButtonIndexed {
    HOST_TYPE(VDSwitchToggleButton, BaseVDToggleButtonIndexed, HOST_FIELD(TargetType))

public:
    SwitchType TargetType = SwitchType::Global;

protected:
    void OnStarted() override;

    /// Reads the switch again, because the store does not announce what a loaded or a new game changes.
    void OnEnabled() override { ShowStored(); }

private:
    void Bind();
    bool Stored() const;
    void ShowStored();
    void Write(bool flag) const;

    bool m_isBound = false;
};

class VDSwitchList final : public Host::Component {
    HOST_TYPE(VDSwitchList, Host::Component, HOST_FIELD(_prefabNumberTab), HOST_FIELD(_prefabList),
              HOST_FIELD(_prefabToggleButton), HOST_FIELD(_rectTabs), HOST_FIELD(_toggleGroupTab),
              HOST_FIELD(_rectListContents), HOST_FIELD(_type), HOST_FIELD(_groupDivision))

public:
    using SwitchType = VelinDebug::SwitchType;

    /// How much of a frame the building of the list may take.
    static constexpr double BudgetMilliseconds = 2;

protected:
    void OnCreated() override { MakeInstancesAsync().Forget(); }

private:
    Host::Task<> MakeInstancesAsync();
    void CreateToggle(GroupTabs& tabs, int index, std::string_view name) const;

    Host::Ref<VDSequenceNumberTab> _prefabNumberTab;
    Host::Ref<Host::PanelRect> _prefabList;  // holds the toggles of one group
    Host::Ref<VDSwitchToggleButton> _prefabToggleButton;
    Host::Ref<Host::PanelRect> _rectTabs;  // the parent of the tabs
    Host::Ref<Host::ToggleGroup> _toggleGroupTab;
    Host::Ref<Host::PanelRect> _rectListContents;  // the parent of the groups' lists
    SwitchType _type = SwitchType::Global;
    int _groupDivision = 1000;  // switch indexes under one tab
};

}  // namespace Fennic::Velin::VelinDebug
