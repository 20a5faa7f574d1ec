/*
 * Plays two particle fades on a shared base. Entering a mode builds the point generator and an
 * inactive copy of the effect. A request then either warms the effect up or runs a fade, which
 * sends points of the body to the effect each frame while it raises the entity's alpha or moves
 * the dissolve value. Warm-ups and fades have a run slot each, and leaving, resetting and
 * destroying all release everything through `OnDispose`.
 */
#include "engine/entities/looks/AddonRendererParticleFadeComponents.h"

#include "engine/characters/CharaAnimController.h"
#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "engine/entities/looks/DataMaterialRendererParticleFade.h"
#include "engine/rendering/PointCacheGenerator.h"
#include "foundation/data/ColorDefine.h"
#include "host/base/Errors.h"
#include "host/base/Log.h"
#include "host/base/Math.h"
#include "host/frame/EachFrameFor.h"
#include "host/frame/Waits.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"
#include "host/picture/particles/PointEffect.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

namespace Fennic::Velin {
namespace {

// The fade-in, in shares of its duration. The body begins to show after three quarters of the particles' first stage.
constexpr float BeginLifeShare = 0.55f;
// The two shares add up to 1, so the first two particle stages fill the duration: a fade of 2
// seconds gives them 1.1 and 0.9 seconds.
constexpr float MiddleLifeShare = 1 - BeginLifeShare;
// This is 0.4125, so in a fade of 2 seconds the body begins to show after 0.825 seconds.
constexpr float GatheringShare = 0.75f * BeginLifeShare;
constexpr float EndLifeSeconds = 60;

/// How far a fade-out goes past its end value, so that no edge of the body stays.
constexpr float DissolveOvershoot = 0.4f;

}  // namespace

// ---- What both fades share ----

BaseAddonRendererParticleFadeComponent::BaseAddonRendererParticleFadeComponent() = default;
// Defined here because the header only declares `PointCacheGenerator`, and `unique_ptr` needs the
// complete type to delete it.
BaseAddonRendererParticleFadeComponent::~BaseAddonRendererParticleFadeComponent() = default;

void BaseAddonRendererParticleFadeComponent::InitializeFade(
    const Host::Ref<BaseDataMaterialRendererParticleFade>& data) {
    // With `m_fadeData` or the root bone empty, `OnEnter` builds no generator, and
    // `PlayTransitionEffect` then ignores each request.
    if (!data) {
        return;
    }
    m_fadeData = data;
    m_PropNameDisolveParam = Host::PropertyId(data->DisolveValueName());
    m_PropNameAddColor = Host::PropertyId(data->AddColorName());
    if (const auto animation = Owner().Self()->Get<CharaAnimController>()) {
        m_RootBone = animation->RootBoneTransform;
    }
}

void BaseAddonRendererParticleFadeComponent::OnEnter(bool autoSwapMaterialMode) {
    BaseAddonRendererComponent::OnEnter(autoSwapMaterialMode);
    if (!m_fadeData || !m_RootBone) {
        return;
    }
    SetDissolve(0);  // the last fade may have left nothing of the body, or its light on it
    SetAddColor(ColorDefine::Black);
    try {
        m_PointCacheGenerator = std::make_unique<PointCacheGenerator>(m_RootBone, m_fadeData->GetPointCacheAsset(),
                                                                      m_fadeData->PointCacheGenShader());
        SetEnableKeyword(true);
        CreateEffect();
    } catch (...) {
        Host::Log::Exception(std::current_exception(), &Owner());
        throw;
    }
}

void BaseAddonRendererParticleFadeComponent::CreateEffect() {
    const auto& original = m_fadeData->EffectAsset();
    // A missing effect is allowed: a fade-in is then ignored, and a fade-out can only burst.
    if (!original) {
        return;
    }
    const auto effect = original->Get<Host::PointEffect>();
    if (!effect) {
        throw Host::MissingComponentException(
            fmt::format("The effect \"{}\" has no PointEffect on its root.", original->ObjectName()));
    }
    m_effect = Host::Clone(effect, Owner().Place());
    m_effect->Self()->SetActive(false);
}

void BaseAddonRendererParticleFadeComponent::OnExit(bool autoSwapMaterialMode) {
    BaseAddonRendererComponent::OnExit(autoSwapMaterialMode);
    OnDispose();
}

void BaseAddonRendererParticleFadeComponent::OnEntityReset() {
    Controller().ChangeToDefaultComponent();
    // Still current means that no switch took place and `OnExit` did not run, so the mode is torn
    // down and set up again by hand.
    if (Controller().CurrentComponent() == this) {
        OnDispose();
        OnEnter(false);
    }
}

void BaseAddonRendererParticleFadeComponent::OnDispose() {
    OnFadesEnding();
    // Both runs end before the effect is released, since their coroutines use `m_effect` when they
    // resume.
    m_warmingUp.Cancel();
    m_fading.Cancel();
    // Members are emptied as they are released, so a second call, such as a destruction after an
    // exit, finds nothing left to do.
    if (const auto generator = std::exchange(m_PointCacheGenerator, nullptr)) {
        SetEnableKeyword(false);
        generator->Dispose();
    }
    if (const auto effect = std::exchange(m_effect, nullptr)) {
        Host::Destroy(effect->Self());
    }
}

void BaseAddonRendererParticleFadeComponent::PlayTransitionEffect(const Param& param) {
    // A warm-up takes its slot here, but a fade takes one only after its own checks. An ignored
    // request therefore leaves a running fade alone.
    if (m_PointCacheGenerator) {
        (param.Duration <= 0 ? Prepare(m_warmingUp.Start(Owner().Lifetime()).Token()) : FadeAsync(param)).Forget();
    }
}

Host::CancellationToken BaseAddonRendererParticleFadeComponent::StartFade() {
    // A warm-up still waiting for its frame would otherwise stop and restart the effect in the
    // middle of the new fade.
    m_warmingUp.Cancel();
    return m_fading.Start(Owner().Lifetime()).Token();
}

void BaseAddonRendererParticleFadeComponent::SetEnableKeyword(bool isEnable) const {
    for (const auto& material : Owner().ManagedMaterials()) {
        material->SetKeyword("_PARTICLE_FADE_ENABLED", isEnable);
    }
}

void BaseAddonRendererParticleFadeComponent::StartEffect() const {
    m_effect->Self()->SetActive(true);
    m_effect->SetTexture(m_fadeData->EffectPositionTexName(), m_PointCacheGenerator->GetTexture());
    m_effect->Play();
}

void BaseAddonRendererParticleFadeComponent::Dispatch(float min, float max) const {
    // Read on each call, so that the points stay right when the effect moves during a fade.
    const glm::mat4 worldToEffect = m_effect->Place()->WorldToLocal();
    m_PointCacheGenerator->Dispatch(min, max, worldToEffect);
}

Host::Task<> BaseAddonRendererParticleFadeComponent::EndWarmUpAsync(Token token) const {
    // If this wait is cancelled, the effect is left as it is for the fade or the disposal that
    // cancelled it.
    co_await Host::NextFrame(token);
    m_effect->Stop();
    m_effect->Restart();
}

Host::Task<> BaseAddonRendererParticleFadeComponent::EndEffectAsync(Token token) const {
    m_effect->Stop();
    // The fade keeps its slot while the last particles live. A new fade in that time cancels the
    // wait, and the effect is not switched off under it.
    while (m_effect->AliveCount() > 0) {
        co_await Host::NextFrame(token);
    }
    m_effect->Self()->SetActive(false);
}

// ---- The fade-in ----

void AddonRendererParticleFadeInComponent::OnInitialize() {
    m_Data = ComponentData().As<DataMaterialRendererParticleFadeIn>();
    InitializeFade(m_Data);
}

Host::Task<> AddonRendererParticleFadeInComponent::Prepare(Token token) {
    // The body stays dissolved after the warm-up, until `FadeAsync` sets the value back to 0.
    SetDissolve(1);
    SetLifetimes(0.1f, 0.1f, 1);
    StartEffect();
    Dispatch(0, 1);
    co_await EndWarmUpAsync(token);
}

Host::Task<> AddonRendererParticleFadeInComponent::FadeAsync(Param param) {
    if (param.StartValue >= param.EndValue || !Effect()) {
        co_return;
    }
    const Token token = StartFade();
    // Kept from here until the alpha has arrived, so that `OnFadesEnding` knows which opacity to
    // give the entity if the mode is left.
    m_alphaGoal = param.EndValue;
    SetEntityAlpha(param.StartValue);
    SetDissolve(0);
    SetAddColor(Host::ToLinear(m_Data->AddColor()));
    SetLifetimes(BeginLifeShare * param.Duration, MiddleLifeShare * param.Duration, EndLifeSeconds);
    StartEffect();

    const auto gather = [&](float progress) {
        Dispatch(0, 1);
        // Progress is rescaled from 0.4125..1 to 0..1. In a fade from 0 to 1, progress 0.70625
        // gives an alpha of 0.5.
        if (progress >= GatheringShare) {
            const float shown = Host::InverseLerp(GatheringShare, 1, progress);
            SetEntityAlpha(Host::Lerp(param.StartValue, param.EndValue, shown));
        }
    };
    co_await Host::EachFrameFor(param.Duration, gather, token);

    // Cleared before the wait for the last particles, as the alpha has arrived and leaving the
    // mode now must not set it again.
    m_alphaGoal.reset();
    SetAddColor(ColorDefine::Black);
    co_await EndEffectAsync(token);
}

// When a fade-in is broken off, the entity gets its final opacity at once. Otherwise it would stay invisible.
void AddonRendererParticleFadeInComponent::OnFadesEnding() {
    // Taken out so that it is applied once. The entity is checked because this also runs while it
    // is being destroyed.
    if (const auto goal = std::exchange(m_alphaGoal, std::nullopt); goal && Owner().HasEntity()) {
        Owner().Entity()->SetMaxAlpha(*goal);
    }
}

void AddonRendererParticleFadeInComponent::SetLifetimes(float begin, float middle, float end) const {
    Effect()->SetFloat(m_Data->FadeInEffectBeginLifeTime(), begin);
    Effect()->SetFloat(m_Data->FadeInEffectMiddleLifeTime(), middle);
    Effect()->SetFloat(m_Data->FadeInEffectEndLifeTime(), end);
}

void AddonRendererParticleFadeInComponent::SetEntityAlpha(float alpha) const {
    Owner().Entity()->SetLocalAlpha(alpha);
    Owner().Entity()->SetMaxAlpha(alpha);
}

// ---- The fade-out ----

void AddonRendererParticleFadeOutComponent::OnInitialize() {
    m_Data = ComponentData().As<DataMaterialRendererParticleFadeOut>();
    InitializeFade(m_Data);
    if (m_Data) {
        m_PropNameDisolveEdgeColor = Host::PropertyId(m_Data->DisolveEdgeColorName());
    }
}

Host::Task<> AddonRendererParticleFadeOutComponent::Prepare(Token token) {
    if (!Effect()) {
        co_return;
    }
    StartEffect();
    // Both limits are equal, so the warm-up sends a band without width.
    Dispatch(m_Data->DisolveRange() / 2, m_Data->DisolveRange() / 2);
    co_await EndWarmUpAsync(token);
    Effect()->Self()->SetActive(false);
}

// A burst needs no effect, and a dissolve does.
bool AddonRendererParticleFadeOutComponent::CanFade() const {
    using enum DataMaterialRendererParticleFadeOut::Modes;
    return m_Data->Mode() == Burst || (m_Data->Mode() == Disolve && Effect());
}

Host::Task<> AddonRendererParticleFadeOutComponent::FadeAsync(Param param) {
    // The start value serves only for this check, since the dissolve follows the data's curve.
    // Equal values pass here, unlike in the fade-in.
    if (param.StartValue < param.EndValue || !CanFade()) {
        co_return;
    }
    const Token token = StartFade();
    if (Effect()) {
        StartEffect();
    }
    co_await Host::EachFrameFor(
        param.Duration, [&](float progress) { ShowDissolve(progress * param.Duration, progress); }, token);
    // Set wherever the curve ended: an end value of 0 gives 1.4, and 0.25 gives 1.15. It stays in
    // place while the last particles die.
    SetDissolve(1 - std::clamp(param.EndValue, 0.0f, 1.0f) + DissolveOvershoot);
    if (Effect()) {
        co_await EndEffectAsync(token);
    }
}

void AddonRendererParticleFadeOutComponent::ShowDissolve(float seconds, float progress) const {
    // The curve is read in seconds and the gradients in shares of the duration: a quarter into a
    // fade of 2 seconds, that is 0.5 and 0.25.
    const float value = m_Data->ProcessCurve().Evaluate(seconds);
    SetDissolve(value);
    if (m_Data->Mode() == DataMaterialRendererParticleFadeOut::Modes::Burst) {
        SetAddColor(m_Data->BurstAddColorGradient().Evaluate(progress));
    } else {
        SetParamColor(m_PropNameDisolveEdgeColor, m_Data->FadeOutEdgeColor().Evaluate(progress));
    }
    if (Effect()) {
        // The band is centred on the dissolve edge, so particles start where the body is
        // vanishing: value 0.5 and range 0.2 give 0.4 to 0.6.
        Dispatch(value - m_Data->DisolveRange() / 2, value + m_Data->DisolveRange() / 2);
    }
}

}  // namespace Fennic::Velin
