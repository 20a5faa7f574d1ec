// The debug screen's editor of variables. Tabs choose one of several lists, and a click on a variable hands it to the
// edit panel, where each decimal digit has a button to step it up and one to step it down.
//
// The panel saves nothing, but the next auto-save keeps what it wrote.
#pragma once

#include "debug/menu/states/VDVariableList.h"

namespace Host {
class PanelGroup;
}

namespace Fennic::Velin::VelinDebug {

/// One digit, or the sign, with its two buttons.
class VDVariableEditNumber final : public Host::Component {
    HOST_TYPE(VDVariableEditNumber, Host::Component, HOST_FIELD(_buttonMinus), HOST_FIELD(_buttonPlus),
              HOST_FIELD(_textNumber))

public:
    const std::string& LabelNumber() const;
    void SetLabelNumber(std::string text);

    Host::Observable<Host::Unit> OnClickMinusAsObservable() const;
    Host::Observable<Host::Unit> OnClickPlusAsObservable() const;

    int Index = 0;  // the digit's power of ten; the edit panel sets it

private:
    Host::Ref<Host::Button> _buttonMinus;
    Host::Ref<Host::Button> _buttonPlus;
    Host::Ref<Host::TextVisual> _textNumber;
};

/// A step changes one digit and wraps round between 9 and 0; the other digits and the sign stay. At 0 the sign can be
/// chosen freely, which is the way to a negative value. A value that an `int` cannot hold is not written.
class VDVariableEditPanel final : public Host::Component {
    HOST_TYPE(VDVariableEditPanel, Host::Component, HOST_FIELD(_group), HOST_FIELD(_textName), HOST_FIELD(_plusminus),
              HOST_FIELD(_numbers), HOST_OPERATION(ClearTarget))

public:
    /// Shows this variable from now on, also while its list is hidden.
    void SetTarget(const Host::Ref<VDVariableIndexButton>& button);
    void ClearTarget();

protected:
    void OnCreated() override;

private:
    std::int64_t Value() const;
    void StepDigit(int position, int step);
    void SetSign(bool isMinus);
    void Request(std::int64_t value);
    void Redraw();

    Host::Ref<Host::PanelGroup> _group;  // interactable only while there is a target
    Host::Ref<Host::TextVisual> _textName;
    Host::Ref<VDVariableEditNumber> _plusminus;
    std::vector<Host::Ref<VDVariableEditNumber>> _numbers;  // the ones first; higher digits than these are not shown

    Host::Ref<VDVariableIndexButton> _targetToEdit;
    Host::Subscription m_following;  // the target's value
    bool _lastIsMinus = false;       // the sign, which the value alone does not tell at 0
};

class VDVariablePanel final : public Host::Component {
    HOST_TYPE(VDVariablePanel, Host::Component, HOST_FIELD(_tabs), HOST_FIELD(_variableLists), HOST_FIELD(_editPanel))

protected:
    void OnStarted() override;

private:
    void ShowList(std::size_t index);

    std::vector<Host::Ref<Host::Toggle>> _tabs;
    std::vector<Host::Ref<VDVariableList>> _variableLists;  // in the order of the tabs
    Host::Ref<VDVariableEditPanel> _editPanel;
};

}  // namespace Fennic::Velin::VelinDebug
