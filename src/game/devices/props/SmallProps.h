// Small components that animate props and places: particles on the surface of a thing, a barrier that opens, an
// exemption from the monochrome effect, a pod that glows by its animation, and a display that unfolds in the hand.
#pragma once

#include "engine/core/values/ParamConditions.h"
#include "host/base/Color.h"
#include "host/interaction/Interactable.h"
#include "host/tweens/Ease.h"

namespace Host {
class Particles;
class StateAnimator;
class Visual;
}  // namespace Host

namespace Fennic::Velin {

class EntityAddonInteractable;
class EntityPropAnimationAddon;

/// Only stores a reference to an entity's interaction addon. It has no effect.
class ObjExamineTriggerSwapper final : public Host::Component {
    HOST_TYPE(ObjExamineTriggerSwapper, Host::Component, HOST_FIELD(addon))

private:
    Host::Ref<EntityAddonInteractable> addon;
};

}  // namespace Fennic::Velin

namespace Fennic {

/// Keeps some renderers in colour under the monochrome effect while it is enabled. It changes their shared materials,
/// so all other renderers with these materials keep their colour too.
class MonochromeParam final : public Host::Component {
    HOST_TYPE(MonochromeParam, Host::Component, HOST_FIELD(m_Renderers), HOST_FIELD(m_MonochromeDisableRate),
              HOST_OPERATION(Set), HOST_OPERATION(Apply), HOST_OPERATION(ResetParams))

public:
    void Set(bool isMonochromeEnable);
    void Apply() { Set(false); }
    void ResetParams() { Set(true); }

protected:
    void OnEnabled() override { Apply(); }
    void OnDisabled() override { ResetParams(); }

private:
    std::vector<Host::Ref<Host::Visual>> m_Renderers;
    float m_MonochromeDisableRate = 0;  // how much of the effect remains, from 0 to 1
};

/// Makes a pod glow in a colour that depends on the clip that its prop plays. It changes shared materials.
class PodController final : public Host::Component {
    HOST_TYPE(PodController, Host::Component, HOST_FIELD(m_TargetObjectKey), HOST_FIELD(m_Renderers),
              HOST_FIELD(m_ColorParams))

public:
    struct ColorParam {
        HOST_TYPE(ColorParam, void, HOST_FIELD(AnimationIndex), HOST_FIELD(Emission))

    public:
        int AnimationIndex = 0;
        Host::Color Emission;
    };

    /// Returns the first entry for that clip, or null.
    const ColorParam* FindParam(int index) const;
    /// Applies the entry's colour. Null leaves the colour unchanged.
    void SetParam(const ColorParam* param) const;
    /// Follows the first animation addon at or below the component.
    void OnRegister(const Host::Ref<Host::Component>& component);

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    std::string m_TargetObjectKey;  // the key of the `ReferencedComponent` on the prop
    std::vector<Host::Ref<Host::Visual>> m_Renderers;
    std::vector<ColorParam> m_ColorParams;

    Host::Ref<Velin::EntityPropAnimationAddon> m_AnimationAddon;
    int m_PrevIndex = -1;
};

}  // namespace Fennic

namespace Fennic::Solvane {

/// Emits particles from the surface of a thing, and stops while it is held. Make the particles children of the thing:
/// they keep their authored size, however it is scaled.
class ZaruParticle final : public Host::Component {
    HOST_TYPE(ZaruParticle, Host::Component, HOST_FIELD(m_Interactable), HOST_FIELD(m_Renderer),
              HOST_FIELD(m_ParticleSystem), HOST_FIELD(m_ActiveSwitch), HOST_OPERATION(Initialuze),
              HOST_OPERATION(TrySetActive), HOST_OPERATION(OnSelectEntered), HOST_OPERATION(OnSelectExited))

public:
    /// Makes the particles emit from `m_Renderer`, if that is a mesh, a skin or a sprite.
    void Initialuze();
    /// Plays or stops the particles. Does nothing if they are in that state already.
    void TrySetActive(bool isActive);
    void UpdateScale(const Host::Ref<Host::Particles>& particle);

    void OnSelectEntered(const Host::SelectEnterArgs&) { m_IsSelected = true; }
    void OnSelectExited(const Host::SelectExitArgs&) { m_IsSelected = false; }

protected:
    void OnCreated() override { Initialuze(); }
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override { m_listening.Clear(); }

private:
    Host::Ref<Host::Interactable> m_Interactable;
    Host::Ref<Host::Visual> m_Renderer;
    Host::Ref<Host::Particles> m_ParticleSystem;
    Host::Ref<Host::SceneObject> m_ActiveSwitch;  // the particles play only while this object is active

    bool m_IsSelected = false;
    std::optional<glm::vec3> m_authoredSize;  // metres
    Host::SubscriptionGroup m_listening;
};

/// A barrier that shows whether the player may pass. It only drives the animator on its own object, whose chart needs
/// the two states and the parameter below. The animator's clips have to switch whatever stops the player.
class KeepOutController final : public Host::Component {
    HOST_TYPE(KeepOutController, Host::Component, HOST_FIELD(m_keepoutType), HOST_FIELD(m_condition),
              HOST_FIELD(m_forceInside), HOST_FIELD(m_checkFieldSize))

public:
    HOST_INNER_ENUM(KeepOutType,
                    ForceKeepOut,  // the player may never pass
                    Conditional)   // the player may pass while he is near and the condition holds

    static constexpr std::string_view ACCEPTED = "Accepted";
    static constexpr std::string_view STATIC_KEEPOUT = "Keepout_Ver2_On_Loop";
    static constexpr std::string_view STATIC_ACCEPT = "Keepout_Ver2_Accept_Loop";

    /// Whether the player counted as near in the last frame.
    bool IsInside() const { return m_inSideState || m_forceInside; }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

private:
    bool IsAccepted() const { return IsInside() && m_condition.CalculateConditions(nullptr); }

    KeepOutType m_keepoutType = KeepOutType::ForceKeepOut;
    Velin::ParamConditionsNestable m_condition;
    bool m_forceInside = false;  // the player counts as near wherever he is
    float m_checkFieldSize = 7;  // distance in metres below which the player is near

    Host::Ref<Host::StateAnimator> m_animator;
    Host::Ref<Host::Transform> m_checkTarget;
    bool m_inSideState = false;
};

/// A small display that unfolds vertically while a thing is held, and disappears when the thing is let go.
class HeadPhoneHoloMonitor final : public Host::Component {
    HOST_TYPE(HeadPhoneHoloMonitor, Host::Component, HOST_FIELD(InteractableObject), HOST_FIELD(TargetObject),
              HOST_FIELD(BaseScale), HOST_FIELD(TimerRate), HOST_FIELD(OpenEase), HOST_FIELD(CloseEase),
              HOST_OPERATION(SetUIScale))

public:
    /// Sets how far the display is unfolded, from 0 to 1, before easing. 0 switches it off.
    void SetUIScale(float scaleY);

    Host::Ref<Host::Interactable> InteractableObject;
    Host::Ref<Host::SceneObject> TargetObject;  // the display
    float BaseScale = 0.05f;                    // the scale of the open display
    float TimerRate = 5;                        // the display opens in 1 / `TimerRate` seconds
    Host::Ease OpenEase = Host::Ease::OutCubic;
    Host::Ease CloseEase = Host::Ease::InCubic;

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    Host::Ease m_currentEase = Host::Ease::Unset;
    float m_timer = 0;  // from 0 to 1
};

}  // namespace Fennic::Solvane
