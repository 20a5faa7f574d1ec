#include "debug/menu/DebugScreenManager.h"

#include "debug/menu/VDControls.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/state/StorylineController.h"
#include "engine/text/windows/TextMessageController.h"
#include "host/frame/Waits.h"
#include "host/panel/Panel.h"
#include "host/panel/Toggle.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Velin::VelinDebug {
namespace {

/// Empty unless the engine is ready.
Host::Ref<TextMessageController> StoryText() {
    return VelinManager::IsExistAndInitialized() ? VelinManager::TextMessage() : nullptr;
}

}  // namespace

// ---- Tabs ----

void DebugScreenManager::OnAwakeSingleton() {
    for (std::size_t index = 0; index < _toggleTabs.size(); ++index) {
        TurnedOnAsObservable(_toggleTabs[index]).Subscribe([this, index] { SelectTab(index); }).AddTo(this);
        _toggleTabs[index]->SetGroup(_tabToggleGroup);
    }
    _tabToggleGroup->SetAllowsAllOff(true);
    ShowFirstTabAsync().Forget();
}

// In the frame before, the panels of all tabs are created and started.
Host::Task<> DebugScreenManager::ShowFirstTabAsync() {
    co_await Host::NextFrame(Lifetime());
    SetVisible(IsOpened());
    _toggleTabs.at(0)->SetOn(true);
    SelectTab(0);
    _tabToggleGroup->SetAllowsAllOff(false);
}

void DebugScreenManager::SelectTab(std::size_t index) {
    for (std::size_t tab = 0; tab < _tabObjects.size(); ++tab) {
        if (_tabObjects[tab]) {
            _tabObjects[tab]->SetActive(tab == index);
        }
    }
}

void DebugScreenManager::CloseAllTab() {
    for (const auto& toggle : _toggleTabs) {
        toggle->SetOn(false);
    }
}

// ---- Opening and closing ----

void DebugScreenManager::SetMenuActive(bool isActive) {
    if (isActive == IsOpened()) {
        return;
    }
    SetTrackersReserved(isActive);
    SetVisible(isActive);
    isActive ? HoldText() : ReleaseText();
    _reactiveIsOpened.Set(isActive);  // last, so that a listener may open or close the screen again
}

void DebugScreenManager::SetVisible(bool flag) {
    if (_baseObject && _canvas) {  // they may be destroyed before the screen is
        _baseObject->SetActive(flag);
        _canvas->SetEnabled(flag);
    }
}

void DebugScreenManager::SetTrackersReserved(bool isReserved) {
    using namespace Platform::VRDefine;
    const auto trackers = Platform::VRPlatformManager::Trackers();
    if (!trackers) {
        return;
    }
    if (isReserved) {
        trackers->AddTrackingPermission(this, HandDeviceTrackingPermission::Any);
        trackers->ReserveLaserVisibleState(LaserVisibleState::AlwaysShow, this);
    } else {
        trackers->RemoveTrackingPermission(this);
        trackers->DisposeLaserVisibleState(this);
    }
}

// The end of a node clears both locks. They are then taken anew, or closing would bring back those of the old node.
void DebugScreenManager::HoldText() {
    const auto text = StoryText();
    if (!text) {
        return;
    }
    const auto takeLocks = [this, text] {
        _wasProhibitInput = text->IsProhibitPlayerInput();
        _wasProhibitAutoInput = text->IsRefuseAutoForwardOnProhibitInput();
        text->SetIsProhibitPlayerInput(true);
        text->SetIsRefuseAutoForwardOnProhibitInput(true);
    };
    takeLocks();
    m_storyResets = VelinManager::Storyline()->OnResetTemporaryChangesRequestedAsObservable().Subscribe(takeLocks);
}

void DebugScreenManager::ReleaseText() {
    m_storyResets.End();
    if (const auto text = StoryText()) {
        text->SetIsProhibitPlayerInput(_wasProhibitInput);
        text->SetIsRefuseAutoForwardOnProhibitInput(_wasProhibitAutoInput);
    }
}

}  // namespace Fennic::Velin::VelinDebug
