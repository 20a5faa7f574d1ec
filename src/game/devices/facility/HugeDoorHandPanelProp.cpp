/*
 * Runs a touch gauge from the spawn until the display vanishes. Each spawn restores the display
 * and the counters, then waits for the general interaction to be in focus before it listens for
 * hands. The collider's events keep the list of touching hands, and the frame loop turns that list
 * into seconds and a fill amount. When the time is reached, the collider is switched off, the
 * interaction is ended and the display fades.
 */
#include "game/devices/facility/HugeDoorHandPanelProp.h"

#include "engine/core/hub/VelinEventHelper.h"
#include "engine/player/interaction/InteractionGeneralController.h"
#include "host/frame/Clock.h"
#include "host/panel/PanelGroup.h"
#include "host/panel/PanelImage.h"
#include "host/physics/Collider.h"
#include "host/tweens/Sequence.h"
#include "host/tweens/TransformTweens.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"

namespace Fennic::Solvane::UI {
namespace {

namespace VelinEventHelper = Velin::VelinEventHelper;

// In seconds.
constexpr float FullGaugeTime = 0.8f;
constexpr float PopTime = 0.4f;
constexpr float VanishTime = 0.3f;

}  // namespace

void HugeDoorHandPanelProp::OnSpawnBegun() {
    StartOver();
    ShowAsync(SpawnToken()).Forget();
}

void HugeDoorHandPanelProp::StartOver() {
    // Read only once, because Hide leaves the scale and alpha at 0 and a later reading would take
    // those for the authored look.
    if (!m_authoredLook) {
        m_authoredLook = {m_canvasGroup->Place()->LocalScale(), m_canvasGroup->Alpha()};
    }
    // Stopped before the look is restored, or a running animation would overwrite the values set
    // below.
    m_hiding.Kill();
    m_canvasGroup->Place()->SetLocalScale(m_authoredLook->scale);
    m_canvasGroup->SetAlpha(m_authoredLook->alpha);
    m_touchGage->SetFillAmount(0);
    m_touchingHands.clear();
    m_currentDuration = 0;
}

Host::Task<> HugeDoorHandPanelProp::ShowAsync(Host::CancellationToken token) {
    co_await Host::WaitUntil([] { return General().IsInFocus(); }, token);
    SetupTouchCollider();
    // The time has to exceed the duration, so with a duration of 0 the loop still waits for a
    // touch instead of ending at once.
    while (m_currentDuration <= std::max(m_fillTouchDuration, 0.0f)) {
        co_await Host::NextFrame(token);
        // While the game is not completely in view, the gauge neither fills nor drains.
        if (VelinEventHelper::IsViewedCompletely(Velin::SystemSceneLayerType::InGame)) {
            AdvanceGauge();
        }
    }
    m_touchPanelCollider->SetEnabled(false);
    General().ForceEnd(0);
    co_await Host::Delay(FullGaugeTime, token);
    Hide();
}

void HugeDoorHandPanelProp::SetupTouchCollider() {
    // Switched off first, so that a hand which lies there already enters anew.
    m_touchPanelCollider->SetEnabled(false);
    m_touchPanelCollider->SetEnabled(true);

    const auto counts = [](const ColliderRef& other) { return IsHand(other) && General().IsStopSequence(); };
    WhileSpawned(VelinEventHelper::WhereViewInGameCompletely(m_touchPanelCollider->EnteredAsObservable())
                     .Where(counts)
                     .Subscribe([this](const ColliderRef& hand) {
                         m_touchingHands.push_back(HandOf(hand));
                         Platform::VRPlatformManager::Platform()->Vibrate(HandOf(hand), 0.5f, 0.1f, 1);
                     }));
    WhileSpawned(m_touchPanelCollider->LeftAsObservable().Where(counts).Subscribe(
        [this](const ColliderRef& hand) { std::erase(m_touchingHands, HandOf(hand)); }));
}

void HugeDoorHandPanelProp::AdvanceGauge() {
    const float seconds = Host::Clock::FrameTime();
    m_currentDuration = std::max(m_currentDuration + (m_touchingHands.empty() ? -seconds : seconds), 0.0f);

    const auto segments = static_cast<float>(std::max(m_touchGageCount, 1));
    // The lower bound avoids 0 / 0 when the duration is 0 and nobody has touched the panel yet.
    const float progress = m_currentDuration / std::max(m_fillTouchDuration, std::numeric_limits<float>::epsilon());
    // Rounded up, so a step shows as soon as it is begun. With 1.5 s and 3 steps, 0.6 s gives 0.4
    // * 3 = 1.2, which becomes 2 and fills two thirds.
    m_touchGage->SetFillAmount(std::ceil(progress * segments) / segments);
}

void HugeDoorHandPanelProp::Hide() {
    const auto group = m_canvasGroup;
    const auto fade = Host::Tween::To([group] { return group->Alpha(); },
                                      [group](float alpha) { group->SetAlpha(alpha); }, 0, VanishTime);
    // Kept in a member so that StartOver can stop it. The display goes to scale 1 in 0.4 s, then
    // shrinks and fades together in 0.3 s.
    m_hiding = Host::Sequence()
                   .Append(Host::TweenScale(group->Place(), glm::vec3(1), PopTime).Ease(Host::Ease::OutCirc))
                   .Append(Host::TweenScale(group->Place(), glm::vec3(0), VanishTime).Ease(Host::Ease::InSine))
                   .Join(fade.Ease(Host::Ease::InSine))
                   .LinkTo(this);
    m_hiding.Play();
}

}  // namespace Fennic::Solvane::UI
