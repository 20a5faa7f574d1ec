/*
 * Runs the button and its window as two linked state machines. `OnFrame` advances the fade, turns
 * both parts to the player and then settles the locks, which decide whether the button is dimmed
 * and can be touched. A full gauge opens the window; a lock, the end of the sequence or the fading
 * of the button closes it. Each window animation takes its token from `NextWindowAnimation`, so a
 * new one replaces the one before, and a close that is cut short still raises its finish event.
 */
#include "game/devices/props/holo_viewer/HoloViewerPanel.h"

#include "game/devices/props/holo_viewer/HoloReticle.h"
#include "game/devices/props/holo_viewer/Viewer.h"
#include "game/devices/scene/gauges/TweenFillableIndicator.h"
#include "game/interaction/object/GameState.h"
#include "host/animation/states/StateAnimator.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"
#include "host/panel/PanelGroup.h"
#include "host/picture/visuals/LineVisual.h"
#include "host/picture/visuals/SortGroup.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Solvane::SphereHoloViewer {
namespace {

using EnumExtension_LockType::HasFlagBitNonAlloc;

constexpr float LockedAlpha = 0.5f;

/// The share of a fade that this frame covers. A fade without a duration is over at once.
float FadeStep(float seconds) {
    // At 0.02 seconds per frame, a fade of 0.5 seconds moves by 0.04 each frame. The infinite step
    // never stays in `m_baseAlpha`, because the end of the fade sets it to exactly 0 or 1.
    return seconds > 0.0001f ? Host::Clock::FrameTime() / seconds : std::numeric_limits<float>::infinity();
}

/// The level direction from a part to the player's head. None without a player.
std::optional<glm::vec3> ToPlayer(const Host::Transform& part) {
    return Viewer::HeadPosition().transform([&](const glm::vec3& head) {
        return Host::Normalised(Host::ProjectOnPlane(head - part.Position(), Host::Axis::Up));
    });
}

}  // namespace

void HoloViewerPanel::OnCreated() {
    // The layers have to be saved before the first `OnFrame`, which overwrites them with the
    // disabled mask.
    m_defaultMask = m_interactable->GetInteractionLayers();
    ForceDisableIndicator();
}

// ---- Each frame ----

void HoloViewerPanel::OnFrame() {
    UpdateFade();
    TurnToPlayer(m_canvasParent, m_lookAtTween);
    TurnToPlayer(m_subWindowParent, m_subPanelLookAtTween);
    UpdateLocks();

    // Taking the locks also clears them, so whoever wants a lock to last must set it again for
    // each frame. `UpdateLocks` has to come first, because it adds the panel's own locks.
    const LockType locks = std::exchange(CurrentLockType, LockType::None);
    // A running sequence alone blocks touch but does not dim the button. Together with an open
    // window it does both.
    const bool isDimmed = locks != LockType::None && locks != LockType::SequencePlaying;
    m_canvasGroup->SetAlpha(m_baseAlpha * (isDimmed ? LockedAlpha : 1));
    const bool isTouchable = m_state == FadeState::Opened && locks == LockType::None;
    m_interactable->SetInteractionLayers(isTouchable ? m_defaultMask : m_disabledMask);
}

void HoloViewerPanel::UpdateFade() {
    // A fade that is reversed goes on from the current alpha: closing at 0.4 with a fade time of
    // 0.5 seconds takes about 0.2 seconds.
    if (m_state == FadeState::Closing) {
        m_baseAlpha -= FadeStep(m_closeFadeTime);
        if (m_baseAlpha < 0) {
            ForceDisableIndicator();
        }
    } else if (m_state == FadeState::Opening) {
        m_baseAlpha += FadeStep(m_openFadeTime);
        if (m_baseAlpha >= 1) {
            ForceEnableIndicator();
        }
    }
}

void HoloViewerPanel::TurnToPlayer(const Host::Ref<Host::Transform>& part, LookAtBlender& turn) const {
    // A new turn begins only when the last one is complete, so a moving player is followed in
    // successive turns, each aimed at where he was when it began.
    if (const auto direction = part && turn.Complete() ? ToPlayer(*part) : std::nullopt) {
        turn.LookAtTarget(part, *direction, m_lookAtTime);
    }
    turn.Update();
}

void HoloViewerPanel::UpdateLocks() {
    const bool isSequencePlaying = InteractableObject::GameState::IsNormalSequencePlaying();
    // This comes before the window's own lock is added, so a window that closes here no longer
    // locks the button in this frame. A window opened without a sequence is closed here at the
    // next frame.
    if (m_openedSubWindow && (!isSequencePlaying || HasFlagBitNonAlloc(CurrentLockType, LockType::BackDisable) ||
                              HasFlagBitNonAlloc(CurrentLockType, LockType::GrabDisable))) {
        HideSubWindow();
    }
    if (m_openedSubWindow) {
        CurrentLockType |= LockType::OpenedSubWindow;
    }
    if (isSequencePlaying) {
        CurrentLockType |= LockType::SequencePlaying;
    }
}

// ---- The button ----

void HoloViewerPanel::EnableIndicator() {
    if (m_state == FadeState::Opened || m_state == FadeState::Opening) {
        return;
    }
    ClearGauge();
    // The canvas has to face the player before it becomes visible, or it would be seen turning
    // while it fades in.
    ForceLookAt();
    m_state = FadeState::Opening;
    OnShowHandPanelEvent.Invoke();
}

void HoloViewerPanel::DisableIndicator() {
    if (m_state == FadeState::Closed || m_state == FadeState::Closing) {
        return;
    }
    // If the fade ends before the window's closing animation, `ForceDisableIndicator` cuts that
    // animation short.
    HideSubWindow();
    m_state = FadeState::Closing;
    OnHideHandPanelEvent.Invoke();
}

void HoloViewerPanel::ForceEnableIndicator() {
    m_state = FadeState::Opened;
    m_baseAlpha = 1;
}

void HoloViewerPanel::ForceDisableIndicator() {
    m_state = FadeState::Closed;
    m_baseAlpha = 0;
    ForceHideSubWindow();
    // Needed although hiding the window clears the gauge too, because without a window animator
    // `ForceHideSubWindow` returns before it gets there.
    ClearGauge();
}

void HoloViewerPanel::ForceLookAt() {
    // A turn still under way would overwrite the rotation set below at its next update.
    m_lookAtTween.ForceFinish();
    if (const auto direction = ToPlayer(*m_canvasParent)) {
        m_canvasParent->SetRotation(Host::LookRotation(*direction));
    }
}

// ---- The gauge ----

void HoloViewerPanel::ClearGauge() const {
    if (m_indicator) {
        m_indicator->ResetCompletion();
        m_indicator->Cancel();
    }
}

void HoloViewerPanel::OnUpdatePanel(float rate) {
    // The hand follows the gauge only in "Idle". Once the animator has moved on, playing "Idle"
    // again would pull it back.
    if (m_panelHandAnimator->Current().Is("Idle")) {
        m_panelHandAnimator->Play("Idle", 0, rate);
    }
}

void HoloViewerPanel::OnCompletePanel() {
    ShowSubWindow();
    m_panelHandAnimator->Set("CompleteFlag", true);
}

void HoloViewerPanel::OnCancelPanel() {
    m_panelHandAnimator->Set("CompleteFlag", false);
}

// ---- The window ----

void HoloViewerPanel::SetSubWindowSprite(const Host::Ref<Host::Sprite>& sprite,
                                         std::span<const Host::Ref<Host::SceneObject>> children) {
    if (!m_subWindowSprite) {
        return;
    }
    m_subWindowSprite->SetSprite(sprite);
    if (Host::SceneObject& window = *m_subWindowSprite->Self(); !window.Get<Host::SortGroup>()) {
        window.Add<Host::SortGroup>();
    }
    // The copies hang below one object, so the previous set goes away with a single destruction.
    Host::Destroy(m_subWindowChilds);
    m_subWindowChilds = Host::SceneObject::Create("SubWindowChild", m_subWindowSprite->Place());
    for (const auto& child : children) {
        Host::Clone(child, m_subWindowChilds->Place());
    }
    // `DisplayWindowAsync` switches the copies on when the opening animation ends, so set them
    // before that.
    SetExtrasActive(false);
}

void HoloViewerPanel::ShowSubWindow() {
    if (!m_subWindowAnimator) {
        return;
    }
    // The flag is set first, so a handler that calls this again cannot open the window twice.
    // Without a picture, or while display is disabled, the window counts as open but nothing is
    // animated.
    if (!std::exchange(m_openedSubWindow, true)) {
        if (m_subWindowSprite && m_subWindowSprite->GetSprite() && !m_disableShowSubWindow) {
            DisplayWindowAsync(NextWindowAnimation()).Forget();
        }
        OnOpenWindowEvent.Invoke();
    }
    // This part runs on every call, so a call while the window is open restarts the reticle's fade
    // and publishes again.
    if (m_reticle) {
        m_reticle->SetReadFlag(true, false);
    }
    m_onOpenPanel.Publish();
}

void HoloViewerPanel::HideSubWindow() {
    if (!m_subWindowAnimator) {
        return;
    }
    // The gauge is emptied even if the window was not open.
    ClearGauge();
    if (std::exchange(m_openedSubWindow, false)) {
        CloseWindowAsync(NextWindowAnimation()).Forget();
    }
}

void HoloViewerPanel::ForceHideSubWindow() {
    if (!m_subWindowAnimator) {
        return;
    }
    // The token is not needed, only the cancellation: an opening or closing animation must not go
    // on over "Closed". A window that was open but not yet closing raises no close events here.
    NextWindowAnimation();
    SetExtrasActive(false);
    m_subWindowAnimator->Play("Closed");
    m_openedSubWindow = false;
    ClearGauge();
}

void HoloViewerPanel::SetDisableShowSubWindow(bool isDisabled) {
    // True only for the change from disabled to enabled, so repeating the same value does nothing.
    const bool isReleased = std::exchange(m_disableShowSubWindow, isDisabled) && !isDisabled;
    if (isReleased && m_openedSubWindow && !m_subWindowShown) {
        DisplayWindowAsync(NextWindowAnimation()).Forget();
    }
}

HoloViewerPanel::Token HoloViewerPanel::NextWindowAnimation() {
    const Token next = m_windowAnimation.Start(Lifetime()).Token();
    // The cancelled close may not reach its own call, so its finish event is raised here. A
    // handler that starts another window animation thereby cancels `next`.
    FinishClosing();
    return next;
}

Host::Task<> HoloViewerPanel::DisplayWindowAsync(Token token) {
    m_subWindowShown = true;
    co_await m_subWindowAnimator->PlayToEndAsync("Open", {.time = 0, .token = token});
    SetExtrasActive(true);
}

Host::Task<> HoloViewerPanel::CloseWindowAsync(Token token) {
    m_isClosing = true;
    // The extras vanish before the animation, while on opening they appear after it.
    SetExtrasActive(false);
    const Host::Task<> closing =
        m_subWindowShown ? m_subWindowAnimator->PlayToEndAsync("Close", {.time = 0, .token = token}) : Host::Task<>();
    OnCloseWindowEvent.Invoke();
    co_await closing;
    FinishClosing();
}

void HoloViewerPanel::FinishClosing() {
    // Clearing the flag as it is tested keeps the event to one per close, whether the animation
    // ends or is replaced.
    if (std::exchange(m_isClosing, false)) {
        OnCloseWindowFinishEvent.Invoke();
    }
}

void HoloViewerPanel::SetExtrasActive(bool isActive) const {
    if (m_subWindowChilds) {
        m_subWindowChilds->SetActive(isActive);
    }
}

// ---- The way to the point ----

void HoloViewerPanel::SetReticleActive(bool state) {
    if (m_reticle) {
        m_reticle->Self()->SetActive(state);
    }
    if (m_lineRenderer) {
        m_lineRenderer->Self()->SetActive(state);
    }
}

void HoloViewerPanel::SetReticlePosition(const glm::vec3& position) {
    if (m_reticle) {
        m_reticle->SetPosition(position);
    }
}

void HoloViewerPanel::SetLine(std::span<const glm::vec3> points) {
    if (!m_lineRenderer) {
        return;
    }
    // The count is set first so that every index below exists. An empty span leaves a line without
    // points.
    m_lineRenderer->SetPointCount(static_cast<int>(points.size()));
    for (int index = 0; index < std::ssize(points); ++index) {
        m_lineRenderer->SetPoint(index, points[index]);
    }
}

}  // namespace Fennic::Solvane::SphereHoloViewer
