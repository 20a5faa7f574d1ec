// The buttons and toggles that the panels of the debug screen are made of. Each joins a widget with its label, and the
// indexed ones also tell which entry of a list they stand for:
//
//     const auto entry = Host::Clone(m_entryTemplate, m_list);
//     entry->SetIndex(7);
//     entry->SetLabelText("7: The door is open");
//     entry->OnClickIndexedAsObservable().Subscribe([this](int index) { Select(index); }).AddTo(this);
#pragma once

#include "host/base/Color.h"
#include "host/objects/Component.h"
#include "host/streams/Stream.h"

namespace Host {
class Button;
class TextVisual;
class Toggle;
}  // namespace Host

namespace Fennic::Velin::VelinDebug {

/// Publishes the toggle's state: at once to each new subscriber, and then on each change.
Host::Observable<bool> ValueAsObservable(const Host::Ref<Host::Toggle>& toggle);

/// Fires each time the toggle goes on.
Host::Observable<Host::Unit> TurnedOnAsObservable(const Host::Ref<Host::Toggle>& toggle);

/// The label that buttons and toggles have in common.
class BaseVDControl : public Host::Component {
    HOST_TYPE(BaseVDControl, Host::Component, HOST_FIELD(_textLabel))

public:
    const Host::Ref<Host::TextVisual>& LabelComponent() const { return _textLabel; }

    const std::string& LabelText() const;
    void SetLabelText(std::string text);

    const Host::Color& LabelColor() const;
    void SetLabelColor(const Host::Color& color);

protected:
    BaseVDControl() = default;

private:
    Host::Ref<Host::TextVisual> _textLabel;
};

// ---- Buttons ----

class BaseVDButton : public BaseVDControl {
    HOST_TYPE(BaseVDButton, BaseVDControl, HOST_FIELD(_button))

public:
    const Host::Ref<Host::Button>& ButtonComponent() const { return _button; }
    Host::Observable<Host::Unit> OnClickAsObservable() const;

protected:
    BaseVDButton() = default;

private:
    Host::Ref<Host::Button> _button;
};

class BaseVDButtonIndexed : public BaseVDButton {
    HOST_TYPE(BaseVDButtonIndexed, BaseVDButton, HOST_FIELD(_index))

public:
    int Index() const { return _index; }
    void SetIndex(int index) { _index = index; }

    /// Gives the index that the button has at the moment of each click.
    Host::Observable<int> OnClickIndexedAsObservable() const;

protected:
    BaseVDButtonIndexed() = default;

private:
    int _index = 0;
};

class VDButtonIndexed final : public BaseVDButtonIndexed {
    HOST_TYPE(VDButtonIndexed, BaseVDButtonIndexed)
};

// ---- Toggles ----

class BaseVDToggleButton : public BaseVDControl {
    HOST_TYPE(BaseVDToggleButton, BaseVDControl, HOST_FIELD(_toggle))

public:
    const Host::Ref<Host::Toggle>& ToggleComponent() const { return _toggle; }

    /// Gives the current state first, and then each change.
    Host::Observable<bool> OnValueChangedAsObservable() const { return ValueAsObservable(_toggle); }

protected:
    BaseVDToggleButton() = default;

private:
    Host::Ref<Host::Toggle> _toggle;
};

class BaseVDToggleButtonIndexed : public BaseVDToggleButton {
    HOST_TYPE(BaseVDToggleButtonIndexed, BaseVDToggleButton, HOST_FIELD(_index))

public:
    int Index() const { return _index; }
    void SetIndex(int index) { _index = index; }

    /// Gives the same states as `OnValueChangedAsObservable`, each after the index that the toggle has at that moment.
    Host::Observable<std::pair<int, bool>> OnValueChangedIndexedAsObservable() const;

protected:
    BaseVDToggleButtonIndexed() = default;

private:
    int _index = 0;
};

class VDToggleButtonIndexed final : public BaseVDToggleButtonIndexed {
    HOST_TYPE(VDToggleButtonIndexed, BaseVDToggleButtonIndexed)
};

}  // namespace Fennic::Velin::VelinDebug
