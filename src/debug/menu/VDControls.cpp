/*
 * Adapts panel widgets for the debug panels: label calls go straight to the text widget, and
 * widget events become streams. The indexed streams wrap the plain ones and add the entry's index.
 */
#include "debug/menu/VDControls.h"

#include "host/panel/Button.h"
#include "host/panel/TextVisual.h"
#include "host/panel/Toggle.h"

namespace Fennic::Velin::VelinDebug {

Host::Observable<bool> ValueAsObservable(const Host::Ref<Host::Toggle>& toggle) {
    return Host::Observable<bool>::Create([toggle](const Host::Emitter<bool>& emitter) {
        // The state is read here, for each subscriber, and not when the stream is made, so a late
        // subscriber starts with the toggle's present state.
        return toggle->ChangedAsObservable().StartWith(toggle->IsOn()).Subscribe([emitter](bool isOn) {
            emitter.Publish(isOn);
        });
    });
}

// Unlike `ValueAsObservable`, this puts no current state in front, so a toggle that is on already
// gives nothing at first.
Host::Observable<Host::Unit> TurnedOnAsObservable(const Host::Ref<Host::Toggle>& toggle) {
    return toggle->ChangedAsObservable().Where([](bool isOn) { return isOn; }).AsUnit();
}

const std::string& BaseVDControl::LabelText() const {
    return _textLabel->Text();
}

void BaseVDControl::SetLabelText(std::string text) {
    _textLabel->SetText(std::move(text));
}

const Host::Color& BaseVDControl::LabelColor() const {
    return _textLabel->GetColor();
}

void BaseVDControl::SetLabelColor(const Host::Color& color) {
    _textLabel->SetColor(color);
}

Host::Observable<Host::Unit> BaseVDButton::OnClickAsObservable() const {
    return _button->ClickedAsObservable();
}

Host::Observable<int> BaseVDButtonIndexed::OnClickIndexedAsObservable() const {
    // The index is read through `this` at each click, so a later `SetIndex` still counts. The
    // stream must therefore end with the component.
    return OnClickAsObservable().Select([this] { return _index; }).TakeUntilDestroyed(this);
}

Host::Observable<std::pair<int, bool>> BaseVDToggleButtonIndexed::OnValueChangedIndexedAsObservable() const {
    return OnValueChangedAsObservable()
        .Select([this](bool isOn) { return std::pair(_index, isOn); })
        .TakeUntilDestroyed(this);
}

}  // namespace Fennic::Velin::VelinDebug
