// A list of the debug screen with one button for each declared variable of a scope. A button shows its variable's
// value, and writes a new one when it is asked to:
//
//     list->ButtonClickedAsObservable().Subscribe([](const auto& button) { button->RequestValueChange(3); }).AddTo(this);
#pragma once

#include "debug/menu/VDLists.h"

namespace Fennic::Velin::VelinDebug {

HOST_ENUM(VariableType, Global, File)

/// The button of the variable `Index()`. It binds itself when it starts, so set index and scope right after the copy.
class VDVariableIndexButton final : public BaseVDButtonIndexed {
    HOST_TYPE(VDVariableIndexButton, BaseVDButtonIndexed, HOST_FIELD(_textNumber), HOST_FIELD(TargetType),
              HOST_OPERATION(RequestValueChange))

public:
    /// The value that was last read from the store. The stream publishes it at once, and then on each change.
    int VariableValue() const { return m_value.Value(); }
    Host::Observable<int> VariableValueAsObservable() const { return m_value; }

    /// The text that shows the value.
    const std::string& LabelNumber() const;
    void SetLabelNumber(std::string text);

    /// Writes the variable, unless it has this value already. Does nothing before the button has bound itself.
    void RequestValueChange(int value);

    VariableType TargetType = VariableType::Global;

protected:
    void OnStarted() override;

    /// Reads the variable again, because the store does not announce what a loaded or a new game changes.
    void OnEnabled() override { ShowStored(); }

private:
    void Bind();
    int Stored() const;
    void ShowStored();

    Host::Ref<Host::TextVisual> _textNumber;

    Host::ReactiveValue<int> m_value;
    bool m_isBound = false;
};

class VDVariableList final : public Host::Component {
    HOST_TYPE(VDVariableList, Host::Component, HOST_FIELD(_prefabButton), HOST_FIELD(_rectListContents),
              HOST_FIELD(_type))

public:
    using VariableType = VelinDebug::VariableType;

    Host::Observable<Host::Ref<VDVariableIndexButton>> ButtonClickedAsObservable() const { return m_buttonClicked; }

protected:
    void OnCreated() override { MakeInstancesAsync().Forget(); }

private:
    Host::Task<> MakeInstancesAsync();
    void CreateButton(int index, std::string_view name);

    Host::Ref<VDVariableIndexButton> _prefabButton;
    Host::Ref<Host::PanelRect> _rectListContents;  // the parent of the buttons
    VariableType _type = VariableType::Global;

    Host::Subject<Host::Ref<VDVariableIndexButton>> m_buttonClicked;
};

}  // namespace Fennic::Velin::VelinDebug
