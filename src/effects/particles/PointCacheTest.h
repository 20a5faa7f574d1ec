// Lets an artist try a point cache on a model without making an entity of it: one component dissolves the model, the
// other gathers it from particles. The scene "ShowroomLight" has an example.
//
// Both write to the material that they are given, so the model should not share it with others.
#pragma once

#include "engine/rendering/PointCacheGenerator.h"
#include "foundation/animation/FNEase.h"
#include "host/animation/clips/Curve.h"
#include "host/animation/clips/Gradient.h"
#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"

#include <optional>

namespace Host {
class ClipPlayer;
class Material;
class PointEffect;
}  // namespace Host

namespace Fennic {

/// Keeps a generator while it is enabled, and hands its texture to the effect.
class BasePointCacheTest : public Host::Component {
    HOST_TYPE(BasePointCacheTest, Host::Component, HOST_FIELD(m_Effect), HOST_FIELD(m_Shader), HOST_FIELD(m_RootBone),
              HOST_FIELD(m_Asset), HOST_FIELD(m_Material))

protected:
    void OnEnabled() override;
    void OnDisabled() override;

    /// Lets the points from `min` to `max` spawn particles, where they are now.
    void Dispatch(float min, float max);

    Host::Ref<Host::PointEffect> m_Effect;
    Host::Ref<Host::Material> m_Material;
    std::optional<PointCacheGenerator> m_Generator;  // created when the component is first enabled

private:
    Host::Ref<Host::Kernel> m_Shader;
    Host::Ref<Host::Transform> m_RootBone;
    Host::Ref<PointCacheAsset> m_Asset;
};

/// Dissolves the model up to `m_Rate`, which a clip animates, with particles along the edge. The material needs the
/// keyword "_PARTICLE_FADE_ENABLED".
class PointCacheTest final : public BasePointCacheTest {
    HOST_TYPE(PointCacheTest, BasePointCacheTest, HOST_FIELD(m_Rate), HOST_FIELD(m_Range), HOST_FIELD(m_EdgeColor),
              HOST_FIELD(m_EdgeColor2), HOST_FIELD(m_ColorAnimationCurve), HOST_FIELD(m_Animator))

private:
    void OnEnabled() override;
    void OnFrame() override;

    float m_Rate = 1;        // from 0 (whole) to 1 (dissolved)
    float m_Range = 0.025f;  // points this far below and above the rate spawn particles
    Host::Color m_EdgeColor{1, 1, 1};
    Host::Color m_EdgeColor2{1, 1, 1};
    Host::Curve m_ColorAnimationCurve;  // over the rate: 0 gives the first edge colour, 1 the second
    Host::Ref<Host::ClipPlayer> m_Animator;
};

/// Hides the model and lets it appear among particles, each time `m_IsExec` is set.
class ParticleFadeInTest final : public BasePointCacheTest {
    HOST_TYPE(ParticleFadeInTest, BasePointCacheTest, HOST_FIELD(m_IsExec), HOST_FIELD(m_Duration),
              HOST_FIELD(m_AddColor), HOST_FIELD(m_AddGradient), HOST_FIELD(m_Ease), HOST_OPERATION(SetIsExec))

public:
    /// True starts a fade-in in the next frame, in place of one that still runs.
    void SetIsExec(bool isExec) { m_IsExec = isExec; }

private:
    void OnFrame() override;

    Host::Task<> FadeInAsync();
    void Begin(float life, float middleLife);
    void Show(float alpha, const Host::Color& addColor);

    bool m_IsExec = false;
    float m_Duration = 2;          // in seconds; the model stays hidden for the first two fifths
    Host::Color m_AddColor;        // the glow of the model until it begins to appear
    Host::Gradient m_AddGradient;  // its glow in linear light, over its opacity
    FNEase m_Ease;                 // how its opacity rises

    Host::RunSlot m_fadingIn;
};

}  // namespace Fennic
