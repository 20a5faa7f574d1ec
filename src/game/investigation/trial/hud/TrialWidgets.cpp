/*
 * Drives three small trial displays: a gauge, a counting number and a component that turns to the
 * player's head. The gauge and the number each pass gradual and immediate changes through one
 * drawing method, and end the running tween before they start or set anything, so two changes
 * never write to the same display at once. The billboard keeps no state and turns anew each late
 * frame.
 */
#include "game/investigation/trial/hud/TrialWidgets.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/TrackingSpace.h"
#include "host/objects/Transform.h"
#include "host/panel/PanelImage.h"
#include "host/panel/TextVisual.h"

namespace Fennic::Solvane::UI::Trial {
namespace {

constexpr float UsualSeconds = 0.5f;

}  // namespace

// ---- The gauge ----

void UIGauge::ChangeValue(float target, float duration, float startDelay) {
    m_change.Kill();
    // Begins at the fill that the image has, so a change that replaces another goes on from there.
    m_change = Host::Tween::To([this] { return m_fillImage->FillAmount(); }, [this](float amount) { Show(amount); },
                               target, duration)
                   .Ease(m_easeType)
                   .Delay(startDelay)
                   .LinkTo(this);
}

void UIGauge::ChangeValue(float target) {
    ChangeValue(target, UsualSeconds, 0);
}

void UIGauge::SetValue(float target) {
    m_change.Kill();
    Show(target);
}

void UIGauge::Show(float amount) {
    m_fillImage->SetFillAmount(amount);
    // With entries up to 0.3, 0.7 and 1, an amount of 0.5 takes the second and exactly 0.3 the
    // first. An amount above the last entry keeps the previous look.
    const auto look =
        std::ranges::find_if(m_colorList, [=](const ColorData& each) { return each.TargetValue >= amount; });
    if (look != m_colorList.end()) {
        m_fillImage->SetColor(look->Color);
        m_panelBoard->SetSprite(look->Board);
        m_panelIcon->SetSprite(look->Icon);
    }
}

// ---- The number ----

void UIIncrementalText::ChangeIntValue(int target, float duration, float startDelay) {
    // The target is stored at once, while the shown number lags behind. If a count from 10 to 20
    // is replaced at 15 by one to 30, the new count runs from 20.
    const int previousValue = std::exchange(m_currentValue, target);
    m_count.Kill();
    m_count =
        Host::Tween::To([previousValue] { return previousValue; }, [this](int value) { Show(value); }, target, duration)
            .Ease(Host::Ease::Linear)
            .Delay(startDelay)
            .LinkTo(this);
}

void UIIncrementalText::ChangeIntValue(int target) {
    ChangeIntValue(target, UsualSeconds, 0);
}

void UIIncrementalText::SetIntValue(int target) {
    m_count.Kill();
    m_currentValue = target;
    Show(target);
}

void UIIncrementalText::Show(int value) {
    m_sympathyText->SetText(std::to_string(value));
}

// ---- The billboard ----

void BillboardFacePlayer::OnLateFrame() {
    if (!Velin::VelinManager::IsExistAndInitialized()) {
        return;
    }
    if (Velin::VelinManager::Objects()->Player()) {
        Place()->LookAt(Velin::TrackingSpace::Head().Position(), m_up);
    }
}

}  // namespace Fennic::Solvane::UI::Trial
