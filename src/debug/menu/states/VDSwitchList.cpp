/*
 * Builds a toggle for each switch in the database and keeps it and the stored switch equal in both
 * directions. The list copies the template and sets index and scope; the toggle binds itself
 * later, when initialization is requested. From then on a change in the store ends in ShowStored
 * and a flip ends in Write, and both work on the store picked by TargetType.
 */
#include "debug/menu/states/VDSwitchList.h"

#include "engine/core/data/DataVelin.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/investigation/DataSubject.h"
#include "engine/player/examine/InteractionExamineController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "engine/state/VelinStateController.h"
#include "host/frame/Waits.h"
#include "host/panel/PanelRect.h"
#include "host/panel/Toggle.h"

#include <fmt/format.h>

namespace Fennic::Velin::VelinDebug {

// ---- One switch ----

void VDSwitchToggleButton::OnStarted() {
    VelinManager::InitializeRequestedAsObservable().Subscribe([this] { Bind(); }).AddTo(this);
}

void VDSwitchToggleButton::Bind() {
    m_isBound = true;
    // Done before the subscription to the toggle below, so the template's initial state is not
    // taken for a flip and written to the store.
    ShowStored();

    const auto& states = VelinManager::States();
    (TargetType == SwitchType::File ? states->FileSwitchAsObservable() : states->GlobalSwitchAsObservable())
        .Where([this](SwitchChange change) { return change.Index == Index(); })
        .AsUnit()
        .Merge(VelinManager::InitializeCompletedAsObservable())
        .Subscribe([this] { ShowStored(); })
        .AddTo(this);
    ToggleComponent()->ChangedAsObservable().Subscribe([this](bool isOn) { Write(isOn); }).AddTo(this);
}

bool VDSwitchToggleButton::Stored() const {
    const auto& states = VelinManager::States();
    return TargetType == SwitchType::File ? states->GetFileSwitch(Index()) : states->GetGlobalSwitch(Index());
}

void VDSwitchToggleButton::ShowStored() {
    // OnEnabled may call this before Bind has run, when the store is not to be read yet.
    if (m_isBound) {
        ToggleComponent()->SetOn(Stored());
    }
}

void VDSwitchToggleButton::Write(bool flag) const {
    // Ends the circle: SetOn in ShowStored may report a change, which arrives here with the value
    // already stored and is dropped.
    if (flag != Stored()) {
        const auto& states = VelinManager::States();
        TargetType == SwitchType::File ? states->SetFileSwitch(Index(), flag) : states->SetGlobalSwitch(Index(), flag);
    }
}

// ---- The list ----

Host::Task<> VDSwitchList::MakeInstancesAsync() {
    co_await VelinManager::InitializeCompletedAsObservable().FirstAsync(Lifetime());
    GroupTabs tabs({_prefabNumberTab, _prefabList, _rectTabs, _rectListContents, _toggleGroupTab, _groupDivision});

    const auto& database = VelinManager::Database();
    const auto switches = (_type == SwitchType::File ? database->FileSwitches : database->GlobalSwitches)->Params;
    const auto addSwitch = [&](std::size_t row) {
        CreateToggle(tabs, switches[row]->Index, switches[row]->DisplayName);
    };
    co_await BuildListAsync(switches.size(), BudgetMilliseconds, addSwitch, Lifetime());
    if (_type != SwitchType::File) {
        co_return;
    }

    co_await Host::NextFrame(Lifetime());
    // Subjects go into the same tabs as the switches, numbered by the index under which their
    // obtained state is saved.
    const auto subjects = VelinManager::Interaction()->Examine()->Subject()->Data;
    const auto addSubject = [&](std::size_t row) {
        CreateToggle(tabs, subjects[row]->ObtainSaveIndex, subjects[row]->Id);
    };
    co_await BuildListAsync(subjects.size(), BudgetMilliseconds, addSubject, Lifetime());
}

void VDSwitchList::CreateToggle(GroupTabs& tabs, int index, std::string_view name) const {
    const auto entry = AddEntry(_prefabToggleButton, tabs.ListFor(index), index);
    entry->SetIndex(index);
    entry->TargetType = _type;
    entry->SetLabelText(fmt::format("{}: {}", index, name));
}

}  // namespace Fennic::Velin::VelinDebug
