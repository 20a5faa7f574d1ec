// A lure: an entity that fades in with a noise that guards hear, and fades out silently. The player works it by a touch
// button with a long hold. Start from the template "Stealth/SignalLamp".
//
// The entity needs a general renderer addon that copies a see-through material; the last of its copies is faded. Until
// a completed scene load has found that, the cylinder cannot be switched. Every completed load puts it back into its
// default state.
#pragma once

#include "host/animation/clips/Curve.h"
#include "host/objects/Component.h"
#include "host/tweens/Tween.h"

namespace Host {
class Material;
class Visual;
}  // namespace Host

namespace FNSound {
class FNSSource;
}

namespace Fennic::Velin {
class BaseObjectReferenceResolver;
}

namespace Fennic::Solvane::Interaction::CustomDirect {
class CustomDirectInteractable;
}

namespace Fennic::Solvane::Stealth {

class StealthSound;
class StealthTimerEvent;

/// How opacity and noise fade, side by side. Times are in seconds, and each curve eases from (0, 0) to (1, 1).
class StealthCyllinderAnimationSettings final : public Host::Object {
    HOST_TYPE(StealthCyllinderAnimationSettings, Host::Object, HOST_FIELD(ShowingNoise), HOST_FIELD(HidingNoise),
              HOST_FIELD(ShowAlphaSeconds), HOST_FIELD(ShowAlphaAnimationCurve), HOST_FIELD(ShowAlphaDelaySeconds),
              HOST_FIELD(ShowNoiseSeconds), HOST_FIELD(ShowNoiseAnimationCurve), HOST_FIELD(ShowNoiseDelaySeconds),
              HOST_FIELD(HideAlphaSeconds), HOST_FIELD(HideAlphaAnimationCurve), HOST_FIELD(HideAlphaDelaySeconds),
              HOST_FIELD(HideNoiseSeconds), HOST_FIELD(HideNoiseAnimationCurve), HOST_FIELD(HideNoiseDelaySeconds))

public:
    // The z of "_UVNoiseParam" while it is on and while it is off: the share of the surface that specks eat away.
    float ShowingNoise = 0;
    float HidingNoise = 0;

    float ShowAlphaSeconds = 0;
    Host::Curve ShowAlphaAnimationCurve = Host::Curve::Straight(0, 0, 1, 1);
    float ShowAlphaDelaySeconds = 0;
    float ShowNoiseSeconds = 0;
    Host::Curve ShowNoiseAnimationCurve = Host::Curve::Straight(0, 0, 1, 1);
    float ShowNoiseDelaySeconds = 0;

    float HideAlphaSeconds = 0;
    Host::Curve HideAlphaAnimationCurve = Host::Curve::Straight(0, 0, 1, 1);
    float HideAlphaDelaySeconds = 0;
    float HideNoiseSeconds = 0;
    Host::Curve HideNoiseAnimationCurve = Host::Curve::Straight(0, 0, 1, 1);
    float HideNoiseDelaySeconds = 0;
};

class StealthCyllinder final : public Host::Component {
    HOST_TYPE(StealthCyllinder, Host::Component, HOST_FIELD(m_defaultState), HOST_FIELD(m_operationMode),
              HOST_FIELD(m_settings), HOST_FIELD(m_resolver), HOST_FIELD(m_playSound), HOST_FIELD(m_timerEvent),
              HOST_FIELD(m_stopSound), HOST_OPERATION(Show), HOST_OPERATION(Hide), HOST_OPERATION(ShowImmediately),
              HOST_OPERATION(HideImmediately), HOST_OPERATION(ChangeState))

public:
    HOST_INNER_ENUM(Mode,
                    AutoMode,    // the player only switches it on; its timer or the scene calls `Hide`
                    ToggleMode)  // he switches it on and off

    /// Whether it is on. This changes at the start of a fade.
    bool IsOn() const { return m_isOn; }
    bool CanChangeState() const { return m_operationMode == Mode::ToggleMode || !m_isOn; }

    /// Both continue from the current state of a fade that still runs.
    void Show();
    void Hide();

    /// Switch without a fade, a sound or the timer.
    void ShowImmediately() { SwitchAtOnce(true); }
    void HideImmediately() { SwitchAtOnce(false); }

    /// Called by its button. In automatic mode this always calls `Show`, which also restarts the timer.
    void ChangeState() { m_operationMode == Mode::ToggleMode&& IsOn() ? Hide() : Show(); }

private:
    void OnCreated() override;
    void TakeMaterial();
    void SwitchAtOnce(bool isOn);
    Host::Tween FadeAlpha(float alpha, float seconds, const Host::Curve& curve, float delay) const;
    Host::Tween FadeNoise(float noise, float seconds, const Host::Curve& curve, float delay) const;
    void PlayFades(const Host::Tween& alpha, const Host::Tween& noise);

    bool m_defaultState = false;  // whether it is on by default
    Mode m_operationMode = Mode::AutoMode;
    Host::Ref<StealthCyllinderAnimationSettings> m_settings;
    Host::Ref<Velin::BaseObjectReferenceResolver> m_resolver;
    Host::Ref<StealthSound> m_playSound;
    Host::Ref<StealthTimerEvent> m_timerEvent;  // optional; leave its `m_invokeOnCancel` off
    Host::Ref<FNSound::FNSSource> m_stopSound;

    Host::Ref<Host::Material> m_material;  // belongs to the entity's addon
    Host::Tween m_tween;
    bool m_isOn = false;
};

/// Connects a touch button to a cylinder, and shows one of three faces on it.
class StealthCyllinderButton final : public Host::Component {
    HOST_TYPE(StealthCyllinderButton, Host::Component, HOST_FIELD(m_cyllinder), HOST_FIELD(m_interactable),
              HOST_FIELD(m_hoverRenderer), HOST_FIELD(m_activateRenderer), HOST_FIELD(m_normalRenderer))

private:
    void OnCreated() override;
    void OnFrame() override;

    Host::Ref<StealthCyllinder> m_cyllinder;  // without one the button does nothing
    Host::Ref<Interaction::CustomDirect::CustomDirectInteractable> m_interactable;
    Host::Ref<Host::Visual> m_hoverRenderer;     // shown while the cylinder is off and a hand is near
    Host::Ref<Host::Visual> m_activateRenderer;  // shown while the cylinder is on
    Host::Ref<Host::Visual> m_normalRenderer;
    bool m_isHovered = false;
};

}  // namespace Fennic::Solvane::Stealth
