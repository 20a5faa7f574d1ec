/*
 * Feeds a point effect from a generator's position texture while the model's material changes in
 * step. The base class builds the generator on enabling and disposes of it on disabling, so
 * `Dispatch` needs an enabled component. `PointCacheTest` sets everything from its rate in each
 * frame; `ParticleFadeInTest` runs a task that calls `Begin` once, then `Show` as time passes.
 */
#include "effects/particles/PointCacheTest.h"

#include "engine/rendering/GraphicsDefine.h"
#include "engine/rendering/ShaderGlobalProperty.h"
#include "host/base/Math.h"
#include "host/frame/EachFrameFor.h"
#include "host/objects/SceneObject.h"
#include "host/picture/particles/PointEffect.h"

namespace Fennic {

void BasePointCacheTest::OnEnabled() {
    m_Generator.emplace(m_RootBone, m_Asset, m_Shader);
    m_Effect->SetTexture("PositionTex", m_Generator->GetTexture());
}

void BasePointCacheTest::OnDisabled() {
    m_Generator->Dispose();
}

void BasePointCacheTest::Dispatch(float min, float max) {
    m_Generator->Dispatch(min, max, m_Effect->Place()->WorldToLocal());
}

// ---- Dissolving ----

void PointCacheTest::OnEnabled() {
    // The base goes first, so that the effect has its position texture before it plays.
    BasePointCacheTest::OnEnabled();
    m_Effect->Play();
}

void PointCacheTest::OnFrame() {
    const float rate = Host::Clamp(m_Rate, 0, 1);
    // The band follows the unclamped rate: at 0.5 with a range of 0.025, it runs from 0.475 to
    // 0.525.
    Dispatch(m_Rate - m_Range, m_Rate + m_Range);
    m_Effect->SetFloat("AnimationRate", rate);
    m_Material->SetFloat("_DisolveParam", m_Rate);
    m_Material->SetColor("_DisolveEdgeColor", Lerp(m_EdgeColor, m_EdgeColor2, m_ColorAnimationCurve.Evaluate(rate)));
}

// ---- Gathering ----

void ParticleFadeInTest::OnFrame() {
    // Clearing the flag as it is read makes one request start one fade-in, not one in each frame.
    if (std::exchange(m_IsExec, false)) {
        FadeInAsync().Forget();
    }
}

Host::Task<> ParticleFadeInTest::FadeInAsync() {
    const auto run = m_fadingIn.Start(Lifetime());
    // For a duration of 2, `life` is 1.1, `middleLife` 0.9 and `total` 2, and the model begins to
    // appear at 0.825 seconds.
    const float life = 0.55f * m_Duration;
    const float middleLife = 0.45f * m_Duration;
    const float total = middleLife + life;
    const float start = 0.75f * life;
    Begin(life, middleLife);
    const auto gather = [&](float progress) {
        if (const float time = progress * total; time >= start) {
            Dispatch(0, 1);
            const float alpha = m_Ease.Evaluate(time - start, total - start);
            Show(alpha, m_AddGradient.Evaluate(alpha));
        }
    };
    co_await Host::EachFrameFor(total, gather, run.Token());
    // Sets the end state outright, whatever the ease and the gradient gave last.
    Show(GraphicsDefine::MAX_DITHER_ALPHA, ColorDefine::Black);
    m_Effect->Stop();
}

void ParticleFadeInTest::Begin(float life, float middleLife) {
    m_Material->SetKeyword(ShaderGlobalProperty::KEYWORD_PARTICLE_FADE, true);
    m_Material->SetKeyword(GraphicsDefine::KEYWORD_ENABLE_DITHER_ALPHA, true);
    // Converted here because the gradient that takes over later already holds linear colours.
    Show(GraphicsDefine::MIN_DITHER_ALPHA, ToLinear(m_AddColor));

    m_Effect->Self()->SetActive(true);
    m_Effect->SetTexture("PositionTex", m_Generator->GetTexture());
    m_Effect->SetFloat("LifeTIme", life);
    m_Effect->SetFloat("MiddleLifeTime", middleLife);
    m_Effect->SetFloat("EndLifeTime", 60);
    m_Effect->Restart();
    m_Effect->Play();
}

void ParticleFadeInTest::Show(float alpha, const Host::Color& addColor) {
    m_Material->SetFloat(GraphicsDefine::PARAM_DITHER_ALPHA, alpha);
    m_Material->SetColor("_ParticleFadeAddColor", addColor);
}

}  // namespace Fennic
