// The render modes in which a character gathers from particles, or dissolves into them:
//
//     look->ChangeComponent(ObjectRenderMode::ParticleFadeOut);
//     look->PlayTransitionEffect({.Duration = 2, .StartValue = 1, .EndValue = 0});
//
// Both need their data, and a `CharaAnimController` with a root bone beside the addon; otherwise they do nothing. The
// dissolve follows each shape's texture coordinate, from below. A request without a duration only warms the effect up
// for one frame. A later fade replaces an earlier one, and all end when the mode is left.
#pragma once

#include "engine/entities/looks/BaseAddonRendererComponent.h"
#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"

#include <memory>
#include <optional>

namespace Host {
class PointEffect;
class Transform;
}  // namespace Host

namespace Fennic {
class PointCacheGenerator;
}

namespace Fennic::Velin {

class BaseDataMaterialRendererParticleFade;
class DataMaterialRendererParticleFadeIn;
class DataMaterialRendererParticleFadeOut;

class BaseAddonRendererParticleFadeComponent : public BaseAddonRendererComponent {
public:
    ~BaseAddonRendererParticleFadeComponent() override;

    /// Creates the point texture and the effect in advance, so that a fade can start without delay. A failure is logged
    /// and rethrown.
    void OnEnter(bool autoSwapMaterialMode) final;
    void OnExit(bool autoSwapMaterialMode) final;
    void OnEntityDestroy() final { OnDispose(); }

    /// Shows the whole body again, in the addon's default mode if it offers that.
    void OnEntityReset() final;

    /// Starts a fade. Does nothing unless the mode is active and its setup has succeeded.
    void PlayTransitionEffect(const ParamRendererComponentTransitionEffect& param) final;

    /// Cancels the running fades, switches the dissolve off, and destroys the point texture and the effect.
    void OnDispose();

protected:
    using Param = ParamRendererComponentTransitionEffect;
    using Token = Host::CancellationToken;

    BaseAddonRendererParticleFadeComponent();

    /// Call this from `OnInitialize`. With empty `data` the mode does nothing.
    void InitializeFade(const Host::Ref<BaseDataMaterialRendererParticleFade>& data);

    /// Handles a request without a duration, which only warms the effect up.
    virtual Host::Task<> Prepare(Token token) = 0;

    /// Plays the fade of any other request.
    virtual Host::Task<> FadeAsync(Param param) = 0;

    /// Called before the running fades are cancelled.
    virtual void OnFadesEnding() {}

    /// Starts a fade in place of the one before it, or of a warm-up. Returns the token of the new one.
    Token StartFade();

    // ---- The body ----

    void SetDissolve(float value) const { SetParamFloat(m_PropNameDisolveParam, value); }
    void SetAddColor(const Host::Color& color) const { SetParamColor(m_PropNameAddColor, color); }

    // ---- The effect. These throw if it does not exist ----

    const Host::Ref<Host::PointEffect>& Effect() const { return m_effect; }

    /// Activates the effect, and starts to emit particles.
    void StartEffect() const;

    /// Makes the particles start from those points of the body's current pose that dissolve between `min` and `max`.
    void Dispatch(float min, float max) const;

    /// Ends the effect and its particles after one frame.
    Host::Task<> EndWarmUpAsync(Token token) const;

    /// Stops the effect, and deactivates it when its last particle is gone.
    Host::Task<> EndEffectAsync(Token token) const;

private:
    void SetEnableKeyword(bool isEnable) const;
    void CreateEffect();

    Host::Ref<BaseDataMaterialRendererParticleFade> m_fadeData;
    Host::Ref<Host::Transform> m_RootBone;
    int m_PropNameDisolveParam = 0;
    int m_PropNameAddColor = 0;

    Host::RunSlot m_warmingUp;
    Host::RunSlot m_fading;

    // Set while the mode is active.
    std::unique_ptr<PointCacheGenerator> m_PointCacheGenerator;
    Host::Ref<Host::PointEffect> m_effect;
};

/// `ParticleFadeIn`: particles gather for the first two fifths of the duration, then the entity's alpha rises from the
/// start value to the end value. A request whose end value is not above its start value is ignored. If the mode is left
/// during a fade, the entity's own fade continues to the end value.
class AddonRendererParticleFadeInComponent final : public BaseAddonRendererParticleFadeComponent {
protected:
    void OnInitialize() override;
    Host::Task<> Prepare(Token token) override;
    Host::Task<> FadeAsync(Param param) override;
    void OnFadesEnding() override;

private:
    void SetLifetimes(float begin, float middle, float end) const;
    void SetEntityAlpha(float alpha) const;

    Host::Ref<DataMaterialRendererParticleFadeIn> m_Data;
    std::optional<float> m_alphaGoal;  // set until the fade has reached it
};

/// `ParticleFadeOut`: the body dissolves along the data's curve, while the entity's alpha does not change. The body is
/// whole again when the mode is left. A request whose end value is above its start value is ignored.
class AddonRendererParticleFadeOutComponent final : public BaseAddonRendererParticleFadeComponent {
protected:
    void OnInitialize() override;
    Host::Task<> Prepare(Token token) override;
    Host::Task<> FadeAsync(Param param) override;

private:
    bool CanFade() const;
    void ShowDissolve(float seconds, float progress) const;

    Host::Ref<DataMaterialRendererParticleFadeOut> m_Data;
    int m_PropNameDisolveEdgeColor = 0;
};

}  // namespace Fennic::Velin
