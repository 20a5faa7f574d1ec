/*
 * Edits a variable digit by digit and switches between tabs of variable lists. A click on a
 * variable's button makes it the target of the edit panel; clicks on digits and sign compute a
 * number, which Request passes to that button. The number is read back through Value, so changes
 * from elsewhere appear too. Only the sign is remembered here, because zero has none.
 */
#include "debug/menu/states/VDVariablePanel.h"

#include "host/objects/SceneObject.h"
#include "host/panel/Button.h"
#include "host/panel/PanelGroup.h"
#include "host/panel/TextVisual.h"
#include "host/panel/Toggle.h"

namespace Fennic::Velin::VelinDebug {
namespace {

/// Ten to the power of `position`. It stops growing where no `int` has a digit any more, so it cannot overflow.
std::int64_t PlaceValue(int position) {
    std::int64_t place = 1;
    // 10^9 still fits an int, so the largest result is 10^10, from position 10 on; there each int
    // has the digit 0.
    for (int power = 0; power < position && std::in_range<int>(place); ++power) {
        place *= 10;
    }
    return place;
}

}  // namespace

// ---- A digit ----

const std::string& VDVariableEditNumber::LabelNumber() const {
    return _textNumber->Text();
}

void VDVariableEditNumber::SetLabelNumber(std::string text) {
    _textNumber->SetText(std::move(text));
}

Host::Observable<Host::Unit> VDVariableEditNumber::OnClickMinusAsObservable() const {
    return _buttonMinus->ClickedAsObservable();
}

Host::Observable<Host::Unit> VDVariableEditNumber::OnClickPlusAsObservable() const {
    return _buttonPlus->ClickedAsObservable();
}

// ---- The edit panel ----

void VDVariableEditPanel::OnCreated() {
    _group->SetIsInteractable(static_cast<bool>(_targetToEdit));
    for (int position = 0; const auto& digit : _numbers) {
        digit->Index = position;
        digit->OnClickMinusAsObservable().Subscribe([this, position] { StepDigit(position, -1); }).AddTo(this);
        digit->OnClickPlusAsObservable().Subscribe([this, position] { StepDigit(position, 1); }).AddTo(this);
        ++position;
    }
    _plusminus->OnClickMinusAsObservable().Subscribe([this] { SetSign(true); }).AddTo(this);
    _plusminus->OnClickPlusAsObservable().Subscribe([this] { SetSign(false); }).AddTo(this);
}

void VDVariableEditPanel::SetTarget(const Host::Ref<VDVariableIndexButton>& button) {
    _textName->SetText(button->LabelText());
    _targetToEdit = button;
    _lastIsMinus = false;
    _group->SetIsInteractable(true);
    // The stream publishes at once and Redraw reads the target, so the target and the sign are set
    // first.
    m_following = button->VariableValueAsObservable().TakeUntilDestroyed(this).Subscribe([this] { Redraw(); });
}

void VDVariableEditPanel::ClearTarget() {
    m_following.End();
    _textName->SetText("(not selected)");
    _targetToEdit = nullptr;
    _lastIsMinus = false;
    _group->SetIsInteractable(false);
    Redraw();
}

std::int64_t VDVariableEditPanel::Value() const {
    return _targetToEdit ? _targetToEdit->VariableValue() : 0;
}

void VDVariableEditPanel::StepDigit(int position, int step) {
    if (!_targetToEdit) {
        return;
    }
    const std::int64_t place = PlaceValue(position);
    const std::int64_t digit = std::abs(Value()) / place % 10;
    // The digit wraps without a carry: 195 with a plus on position 1 has digit 9, which becomes 0,
    // and gives 195 - 90 = 105. The added 10 keeps the sum positive when a minus meets digit 0,
    // which turns to 9.
    const std::int64_t magnitude = std::abs(Value()) + ((digit + step + 10) % 10 - digit) * place;
    Request(_lastIsMinus ? -magnitude : magnitude);
}

void VDVariableEditPanel::SetSign(bool isMinus) {
    if (_targetToEdit && isMinus != _lastIsMinus) {
        _lastIsMinus = isMinus;
        // For zero this writes nothing, but the redraw shows the chosen sign, and the next digit
        // step uses it.
        Request(-Value());
    }
}

void VDVariableEditPanel::Request(std::int64_t value) {
    // A result outside int is dropped: a plus on the units of 2147483647 would give 2147483648, so
    // the old number stays.
    if (std::in_range<int>(value)) {
        _targetToEdit->RequestValueChange(static_cast<int>(value));
    }
    Redraw();
}

void VDVariableEditPanel::Redraw() {
    if (Value() != 0) {
        _lastIsMinus = Value() < 0;
    }
    _plusminus->SetLabelNumber(_lastIsMinus ? "－" : "＋");

    std::int64_t rest = std::abs(Value());
    for (const auto& digit : _numbers) {
        // 105 fills the digits from the units up with 5, 0, 1 and then blanks; the units place is
        // exempt so that zero shows as 0.
        const bool isLeadingZero = rest == 0 && digit != _numbers.front();
        digit->SetLabelNumber(isLeadingZero ? "" : std::to_string(rest % 10));
        rest /= 10;
    }
}

// ---- The tabs ----

void VDVariablePanel::OnStarted() {
    for (std::size_t index = 0; index < _tabs.size(); ++index) {
        ValueAsObservable(_tabs[index])
            .Where([](bool isOn) { return isOn; })
            .Subscribe([this, index] { ShowList(index); })
            .AddTo(this);
    }
    for (const auto& list : _variableLists) {
        list->ButtonClickedAsObservable()
            .Subscribe([this](const Host::Ref<VDVariableIndexButton>& button) { _editPanel->SetTarget(button); })
            .AddTo(this);
    }
}

void VDVariablePanel::ShowList(std::size_t index) {
    for (std::size_t list = 0; list < _variableLists.size(); ++list) {
        // Tabs and lists are paired by position; a tab without a list hides them all.
        _variableLists[list]->Self()->SetActive(list == index);
    }
}

}  // namespace Fennic::Velin::VelinDebug
