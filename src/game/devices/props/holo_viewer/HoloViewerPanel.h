// The floating button of one point of the hologram: a gauge that the player fills with his hand, a line and a reticle
// that lead to the point, and a window that opens when the gauge is full. `SphereGrabController` makes one for each
// point from a template such as "HoloViewer/Button", shows it, places it and locks it.
//
// The window stays open only while a normal sequence plays, so wire the point's `OnOpen` to one. The canvas and the
// window turn their forward axes to the player: what is to be read sits on a child that is turned by 180 degrees.
#pragma once

#include "foundation/math/MoveHelper.h"
#include "game/devices/props/holo_viewer/LockType.h"
#include "host/frame/RunSlot.h"
#include "host/interaction/Interactable.h"

namespace Host {
class LineVisual;
class PanelGroup;
class Sprite;
class SpriteVisual;
class StateAnimator;
}  // namespace Host

namespace Fennic::Solvane::Indicator {
class TweenFillableIndicator;
}

namespace Fennic::Solvane::SphereHoloViewer {

class HoloReticle;

class HoloViewerPanel final : public Host::Component {
    HOST_TYPE(HoloViewerPanel, Host::Component, HOST_FIELD(m_reticle), HOST_FIELD(m_interactable),
              HOST_FIELD(m_indicator), HOST_FIELD(m_canvasGroup), HOST_FIELD(m_disabledMask),
              HOST_FIELD(m_openFadeTime), HOST_FIELD(m_closeFadeTime), HOST_FIELD(m_canvasParent),
              HOST_FIELD(m_subWindowParent), HOST_FIELD(m_subWindowAnimator), HOST_FIELD(m_subWindowSprite),
              HOST_FIELD(m_lookAtTime), HOST_FIELD(m_lineRenderer), HOST_FIELD(m_panelHandAnimator),
              HOST_FIELD(OnShowHandPanelEvent), HOST_FIELD(OnHideHandPanelEvent), HOST_FIELD(OnOpenWindowEvent),
              HOST_FIELD(OnCloseWindowEvent), HOST_FIELD(OnCloseWindowFinishEvent), HOST_OPERATION(EnableIndicator),
              HOST_OPERATION(DisableIndicator), HOST_OPERATION(ForceEnableIndicator),
              HOST_OPERATION(ForceDisableIndicator), HOST_OPERATION(ForceLookAt), HOST_OPERATION(ShowSubWindow),
              HOST_OPERATION(HideSubWindow), HOST_OPERATION(ForceHideSubWindow),
              HOST_OPERATION(SetDisableShowSubWindow), HOST_OPERATION(OnUpdatePanel), HOST_OPERATION(OnCompletePanel),
              HOST_OPERATION(OnCancelPanel), HOST_OPERATION(SetReticleActive))

public:
    using LockType = SphereHoloViewer::LockType;
    enum class FadeState { Opened, Opening, Closed, Closing };

    // ---- The button. It can be touched after it has faded in, unless a lock is set ----

    /// These fade the button in and out. They do nothing if it is in that state already, or fading towards it.
    void EnableIndicator();
    void DisableIndicator();
    /// These show and hide the button immediately, without events.
    void ForceEnableIndicator();
    void ForceDisableIndicator();
    /// Turns the canvas to the player immediately.
    void ForceLookAt();

    // ---- Called by the gauge's update, completion and cancel events ----

    void OnUpdatePanel(float rate);
    void OnCompletePanel();
    void OnCancelPanel();

    // ---- The window. Without an animator it never opens ----

    bool OpenedSubWindow() const { return m_openedSubWindow; }
    void ShowSubWindow();
    void HideSubWindow();
    void ForceHideSubWindow();
    /// Emits whenever the window is opened.
    Host::Observable<Host::Unit> OnOpenPanel() const { return m_onOpenPanel; }

    /// While this is true, the window opens with all its events but stays invisible. Setting it to false then displays
    /// the window.
    bool DisableShowSubWindow() const { return m_disableShowSubWindow; }
    void SetDisableShowSubWindow(bool isDisabled);

    /// Sets the window's picture, and copies the templates in `children`, which appear on the window once it has
    /// opened.
    void SetSubWindowSprite(const Host::Ref<Host::Sprite>& sprite,
                            std::span<const Host::Ref<Host::SceneObject>> children);

    // ---- The reticle and the line to the point, in world space ----

    void SetReticleActive(bool state);
    void SetReticlePosition(const glm::vec3& position);
    void SetLine(std::span<const glm::vec3> points);

    /// The locks of this frame. The panel's `OnFrame` applies and clears them.
    LockType CurrentLockType = LockType::None;

    Host::AuthoredEvent<> OnShowHandPanelEvent;  // raised when the button begins to fade in
    Host::AuthoredEvent<> OnHideHandPanelEvent;
    Host::AuthoredEvent<> OnOpenWindowEvent;
    Host::AuthoredEvent<> OnCloseWindowEvent;
    Host::AuthoredEvent<> OnCloseWindowFinishEvent;

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    using Token = Host::CancellationToken;

    void UpdateFade();
    void UpdateLocks();
    void TurnToPlayer(const Host::Ref<Host::Transform>& part, LookAtBlender& turn) const;
    void ClearGauge() const;

    /// Cancels the window's animation, and returns the token for the next one. A window that is closing has closed.
    Token NextWindowAnimation();
    Host::Task<> DisplayWindowAsync(Token token);
    Host::Task<> CloseWindowAsync(Token token);
    void FinishClosing();
    void SetExtrasActive(bool isActive) const;

    Host::Ref<HoloReticle> m_reticle;
    Host::Ref<Host::Interactable> m_interactable;
    Host::Ref<Indicator::TweenFillableIndicator> m_indicator;
    Host::Ref<Host::PanelGroup> m_canvasGroup;
    Host::InteractionLayers m_disabledMask;  // the interactable's layers while it may not be touched
    float m_openFadeTime = 0.5f;             // seconds
    float m_closeFadeTime = 0.5f;
    Host::Ref<Host::Transform> m_canvasParent;
    Host::Ref<Host::Transform> m_subWindowParent;
    Host::Ref<Host::StateAnimator> m_subWindowAnimator;  // with the states "Open", "Close" and "Closed"
    Host::Ref<Host::SpriteVisual> m_subWindowSprite;
    float m_lookAtTime = 0.15f;  // seconds of each turn to the player
    Host::Ref<Host::LineVisual> m_lineRenderer;
    Host::Ref<Host::StateAnimator> m_panelHandAnimator;  // with the state "Idle" and the parameter "CompleteFlag"

    Host::InteractionLayers m_defaultMask;
    FadeState m_state = FadeState::Closed;
    float m_baseAlpha = 0;  // the button's alpha before a lock dims it
    LookAtBlender m_lookAtTween;
    LookAtBlender m_subPanelLookAtTween;

    bool m_openedSubWindow = false;
    bool m_isClosing = false;       // from `OnCloseWindowEvent` to `OnCloseWindowFinishEvent`
    bool m_subWindowShown = false;  // whether the window has been displayed at least once
    bool m_disableShowSubWindow = false;
    Host::Ref<Host::SceneObject> m_subWindowChilds;
    Host::RunSlot m_windowAnimation;
    Host::Subject<Host::Unit> m_onOpenPanel;
};

}  // namespace Fennic::Solvane::SphereHoloViewer
