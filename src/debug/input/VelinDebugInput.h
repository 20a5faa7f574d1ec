// The keys of developers, as three maps of actions. `DebugInputResolver` gives them their effects.
//
//     VelinDebugInput input;
//     input.Asset().Enable();
//     input.DebugMain.Recenter->PerformedAsObservable().Subscribe([this] { Recenter(); }).AddTo(this);
//
// In place of single streams, one listener can take all that happens in a map: `input.DebugMain.SetCallbacks(this)`.
#pragma once

#include "host/input/ActionSheet.h"
#include "host/objects/Ref.h"

namespace Fennic::Velin::VelinDebug {

// ---- Listeners. Each method is called when its action starts, is performed, or is cancelled ----

class IDebugMainActions {
public:
    virtual ~IDebugMainActions() = default;
    virtual void OnDebugScreen(const Host::ActionEvent& context) = 0;
    virtual void OnRecenter(const Host::ActionEvent& context) = 0;
    virtual void OnForceTitle(const Host::ActionEvent& context) = 0;
};

class IDebugSequenceActions {
public:
    virtual ~IDebugSequenceActions() = default;
    virtual void OnMainAction(const Host::ActionEvent& context) = 0;
    virtual void OnHardSkip(const Host::ActionEvent& context) = 0;
    virtual void OnFastForward(const Host::ActionEvent& context) = 0;
    virtual void OnSkipOneWait(const Host::ActionEvent& context) = 0;
};

class IDebugInteractionActions {
public:
    virtual ~IDebugInteractionActions() = default;
    virtual void OnSelect0(const Host::ActionEvent& context) = 0;
    virtual void OnSelect1(const Host::ActionEvent& context) = 0;
    virtual void OnSelect2(const Host::ActionEvent& context) = 0;
    virtual void OnSelect3(const Host::ActionEvent& context) = 0;
    virtual void OnSelect4(const Host::ActionEvent& context) = 0;
    virtual void OnSelect5(const Host::ActionEvent& context) = 0;
    virtual void OnSelect6(const Host::ActionEvent& context) = 0;
    virtual void OnSelect7(const Host::ActionEvent& context) = 0;
    virtual void OnSelect8(const Host::ActionEvent& context) = 0;
    virtual void OnSelect9(const Host::ActionEvent& context) = 0;
};

/// One action map, with an optional listener for all its actions.
template <class IListener>
class DebugActions {
public:
    explicit DebugActions(std::shared_ptr<Host::ActionMap> map) : m_map(std::move(map)) {}

    /// The map itself. It switches these actions on and off without touching the other maps.
    Host::ActionMap& Get() const { return *m_map; }

    /// Replaces the listener; an empty one removes it. A destroyed listener is no longer called.
    void SetCallbacks(const Host::Ref<IListener>& instance) {
        m_listening.Clear();
        if (!instance) {
            return;
        }
        for (const auto& [action, method] : m_methods) {
            action->StartedAsObservable()
                .Merge(action->PerformedAsObservable(), action->CancelledAsObservable())
                .Where([instance] { return static_cast<bool>(instance); })
                .Subscribe([instance, method](const Host::ActionEvent& context) { ((*instance).*method)(context); })
                .AddTo(m_listening);
        }
    }

protected:
    using Listener = IListener;
    using Method = void (IListener::*)(const Host::ActionEvent&);

    /// Returns the action with this name, and stores the listener's method for it.
    Host::InputActionPtr Find(std::string_view name, Method method) {
        return m_methods.emplace_back(m_map->FindAction(name, true), method).first;
    }

private:
    std::shared_ptr<Host::ActionMap> m_map;
    std::vector<std::pair<Host::InputActionPtr, Method>> m_methods;
    Host::SubscriptionGroup m_listening;
};

class VelinDebugInput {
public:
    VelinDebugInput();

    /// The sheet with all three maps.
    Host::ActionSheet& Asset() const { return *m_asset; }

    const Host::ControlScheme& KeyboardMouseScheme() const { return m_asset->Schemes().front(); }

    struct DebugMainActions : DebugActions<IDebugMainActions> {
        using DebugActions::DebugActions;
        const Host::InputActionPtr DebugScreen = Find("DebugScreen", &Listener::OnDebugScreen);
        const Host::InputActionPtr Recenter = Find("Recenter", &Listener::OnRecenter);
        const Host::InputActionPtr ForceTitle = Find("ForceTitle", &Listener::OnForceTitle);
    };

    struct DebugSequenceActions : DebugActions<IDebugSequenceActions> {
        using DebugActions::DebugActions;
        const Host::InputActionPtr MainAction = Find("MainAction", &Listener::OnMainAction);
        const Host::InputActionPtr HardSkip = Find("HardSkip", &Listener::OnHardSkip);
        const Host::InputActionPtr FastForward = Find("FastForward", &Listener::OnFastForward);
        const Host::InputActionPtr SkipOneWait = Find("SkipOneWait", &Listener::OnSkipOneWait);
    };

    /// The map lists these actions in the order of their digits.
    struct DebugInteractionActions : DebugActions<IDebugInteractionActions> {
        using DebugActions::DebugActions;
        const Host::InputActionPtr Select0 = Find("Select0", &Listener::OnSelect0);
        const Host::InputActionPtr Select1 = Find("Select1", &Listener::OnSelect1);
        const Host::InputActionPtr Select2 = Find("Select2", &Listener::OnSelect2);
        const Host::InputActionPtr Select3 = Find("Select3", &Listener::OnSelect3);
        const Host::InputActionPtr Select4 = Find("Select4", &Listener::OnSelect4);
        const Host::InputActionPtr Select5 = Find("Select5", &Listener::OnSelect5);
        const Host::InputActionPtr Select6 = Find("Select6", &Listener::OnSelect6);
        const Host::InputActionPtr Select7 = Find("Select7", &Listener::OnSelect7);
        const Host::InputActionPtr Select8 = Find("Select8", &Listener::OnSelect8);
        const Host::InputActionPtr Select9 = Find("Select9", &Listener::OnSelect9);
    };

private:
    std::shared_ptr<Host::ActionSheet> m_asset;

public:
    DebugMainActions DebugMain;
    DebugSequenceActions DebugSequence;
    DebugInteractionActions DebugInteraction;
};

}  // namespace Fennic::Velin::VelinDebug
