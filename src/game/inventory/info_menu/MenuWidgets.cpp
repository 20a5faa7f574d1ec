/*
 * Carries the turning of a dial to the scroll areas as messages, so neither side holds a reference
 * to the other. Each area moves by the published share of a turn, and each late frame fits its
 * content to the text. A separate part switches an icon on and off.
 */
#include "game/inventory/info_menu/MenuWidgets.h"

#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"
#include "host/panel/PanelRect.h"
#include "host/panel/ScrollArea.h"
#include "host/panel/TextVisual.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic::Solvane::UI::InfoMenu {

void CircularScrollController::PublishRotation(int currentRotation) {
    constexpr float FullTurn = 360;
    const auto degrees = static_cast<float>(currentRotation);
    // The exchange stores the new count and yields the old one. From 0 to 90 this gives -0.25,
    // published as 0.25 when `isClockwisePositive` is false, which moves an area from 1 to 0.75.
    const float turns = (std::exchange(m_currentRotation, degrees) - degrees) / FullTurn;
    m_scrollSignalPublisher->Publish({isClockwisePositive ? turns : -turns});
}

void VerticalScroller::OnCreated() {
    m_scrollRect = Self()->Get<Host::ScrollArea>();
    m_scrollSignalSubscriber->AsObservable()
        .Where([this] { return IsActiveAndEnabled(); })
        .Subscribe([this](DeltaSignal signal) { ScrollVertical(signal.Delta).Forget(); })
        .AddTo(this);
}

void VerticalScroller::OnEnabled() {
    m_scrollRect->SetPosition(1);
}

void VerticalScroller::OnLateFrame() {
    if (!m_text) {
        return;
    }
    const float height = m_text->LocalBounds().Size().y;
    Host::PanelRect& content = *m_scrollRect->Content();
    content.SetSize({content.Size().x, height});
    if (m_dial) {
        m_dial->SetActive(height > Self()->Get<Host::PanelRect>()->Size().y);
    }
}

Host::Task<> VerticalScroller::ScrollVertical(float delta) {
    co_await Host::NextFrame(Lifetime());
    // The position is read after the wait, so two signals from one frame add up.
    m_scrollRect->SetPosition(std::clamp(m_scrollRect->Position() - delta, 0.0f, 1.0f));
}

void NotificationIconDisplayer::ActivateNotificationIcon(bool isLatestInfoChecked) {
    m_notificationIcon->Self()->SetActive(!isLatestInfoChecked);
}

}  // namespace Fennic::Solvane::UI::InfoMenu
