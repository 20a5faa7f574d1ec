/*
 * Builds a button for each variable in the database; each button mirrors its variable and writes
 * it on request. Store changes for its index, and completed initializations, lead to ShowStored,
 * which refreshes the label and m_value. RequestValueChange goes the other way, and the clicks of
 * all buttons come out of the list's one stream.
 */
#include "debug/menu/states/VDVariableList.h"

#include "engine/core/data/DataVelin.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"
#include "host/panel/PanelRect.h"
#include "host/panel/TextVisual.h"

#include <fmt/format.h>

namespace Fennic::Velin::VelinDebug {

// ---- One variable ----

const std::string& VDVariableIndexButton::LabelNumber() const {
    return _textNumber->Text();
}

void VDVariableIndexButton::SetLabelNumber(std::string text) {
    _textNumber->SetText(std::move(text));
}

void VDVariableIndexButton::OnStarted() {
    VelinManager::InitializeRequestedAsObservable().Subscribe([this] { Bind(); }).AddTo(this);
}

void VDVariableIndexButton::Bind() {
    m_isBound = true;
    ShowStored();

    // A completed initialization carries no index, so it is merged in after the filter and
    // refreshes the button in any case.
    const auto& states = VelinManager::States();
    (TargetType == VariableType::File ? states->FileVariableAsObservable() : states->GlobalVariableAsObservable())
        .Where([this](VariableChange change) { return change.Index == Index(); })
        .AsUnit()
        .Merge(VelinManager::InitializeCompletedAsObservable())
        .Subscribe([this] { ShowStored(); })
        .AddTo(this);
}

int VDVariableIndexButton::Stored() const {
    const auto& states = VelinManager::States();
    return TargetType == VariableType::File ? states->GetFileVariable(Index()) : states->GetGlobalVariable(Index());
}

void VDVariableIndexButton::ShowStored() {
    if (m_isBound) {
        // The label is set first, so whoever follows m_value finds the new text already in place.
        SetLabelNumber(std::to_string(Stored()));
        m_value.Set(Stored());
    }
}

void VDVariableIndexButton::RequestValueChange(int value) {
    if (m_isBound && value != Stored()) {
        const auto& states = VelinManager::States();
        TargetType == VariableType::File ? states->SetFileVariable(Index(), value)
                                         : states->SetGlobalVariable(Index(), value);
    }
    // Also runs when nothing was written, so a bound button matches the store afterwards: with 5
    // stored, a request for 5 writes nothing and shows 5.
    ShowStored();
}

// ---- The list ----

Host::Task<> VDVariableList::MakeInstancesAsync() {
    constexpr double BudgetMilliseconds = 1;
    co_await VelinManager::InitializeCompletedAsObservable().FirstAsync(Lifetime());

    const auto& database = VelinManager::Database();
    const auto variables = (_type == VariableType::File ? database->FileVariables : database->GlobalVariables)->Params;
    const auto add = [&](std::size_t row) { CreateButton(variables[row]->Index, variables[row]->DisplayName); };
    co_await BuildListAsync(variables.size(), BudgetMilliseconds, add, Lifetime());
}

void VDVariableList::CreateButton(int index, std::string_view name) {
    const auto button = AddEntry(_prefabButton, _rectListContents, index);
    // Bind filters and reads by index and scope, and must not run with those of the template.
    button->SetIndex(index);
    button->TargetType = _type;
    button->SetLabelText(fmt::format("{}: {}", index, name));
    button->OnClickAsObservable().Subscribe([this, button] { m_buttonClicked.Publish(button); }).AddTo(this);
}

}  // namespace Fennic::Velin::VelinDebug
