// The assets of the two particle fades: the points on the character's skin, the effect that starts from them, and the
// colours and shader properties of the body meanwhile.
//
//     {"$type": "DataMaterialRendererParticleFadeOut", "m_PointCacheAsset": "Showroom/FigurePoints",
//      "m_PointCacheGenShader": "Graphics/PointCacheKernel", "m_FadeOutEffectAsset": "Effects/Motes",
//      "m_ProcessCurve": [[0, 0], [2, 1]]}
#pragma once

#include "engine/entities/looks/DataMaterialRenderer.h"
#include "host/animation/clips/Curve.h"
#include "host/animation/clips/Gradient.h"

namespace Host {
class Kernel;
class SceneObject;
}  // namespace Host

namespace Fennic {
class PointCacheAsset;
}

namespace Fennic::Velin {

class BaseDataMaterialRendererParticleFade : public BaseDataMaterialRenderer {
    HOST_TYPE(BaseDataMaterialRendererParticleFade, BaseDataMaterialRenderer, HOST_FIELD(m_PointCacheAsset),
              HOST_FIELD(m_PointCacheGenShader), HOST_FIELD(m_DisolveValueName), HOST_FIELD(m_AddColorName))

public:
    const Host::Ref<PointCacheAsset>& GetPointCacheAsset() const { return m_PointCacheAsset; }
    const Host::Ref<Host::Kernel>& PointCacheGenShader() const { return m_PointCacheGenShader; }

    /// The shader property for how far the body has dissolved, and the one for the light that is added to it.
    const std::string& DisolveValueName() const { return m_DisolveValueName; }
    const std::string& AddColorName() const { return m_AddColorName; }

    /// A template with a `PointEffect` on its root; may be empty.
    virtual const Host::Ref<Host::SceneObject>& EffectAsset() const = 0;

    /// The property of the effect that receives the point texture.
    virtual const std::string& EffectPositionTexName() const = 0;

private:
    Host::Ref<PointCacheAsset> m_PointCacheAsset;
    Host::Ref<Host::Kernel> m_PointCacheGenShader;
    std::string m_DisolveValueName = "_DisolveParam";
    std::string m_AddColorName = "_ParticleFadeAddColor";
};

class DataMaterialRendererParticleFadeIn final : public BaseDataMaterialRendererParticleFade {
    HOST_TYPE(DataMaterialRendererParticleFadeIn, BaseDataMaterialRendererParticleFade, HOST_FIELD(m_AddColor),
              HOST_FIELD(m_FadeInEffectAsset), HOST_FIELD(m_FadeInEffectPositionTexName),
              HOST_FIELD(m_FadeInEffectBeginLifeTime), HOST_FIELD(m_FadeInEffectMiddleLifeTime),
              HOST_FIELD(m_FadeInEffectEndLifeTime))

public:
    const Host::Ref<Host::SceneObject>& EffectAsset() const override { return m_FadeInEffectAsset; }
    const std::string& EffectPositionTexName() const override { return FadeInEffectPositionTexName(); }
    const std::string& FadeInEffectPositionTexName() const { return m_FadeInEffectPositionTexName; }

    /// The light that is added to the body while it fades in.
    const Host::Color& AddColor() const { return m_AddColor; }

    /// The effect's properties that receive the three lifetimes of its particles.
    const std::string& FadeInEffectBeginLifeTime() const { return m_FadeInEffectBeginLifeTime; }
    const std::string& FadeInEffectMiddleLifeTime() const { return m_FadeInEffectMiddleLifeTime; }
    const std::string& FadeInEffectEndLifeTime() const { return m_FadeInEffectEndLifeTime; }

private:
    Host::Color m_AddColor;
    Host::Ref<Host::SceneObject> m_FadeInEffectAsset;
    std::string m_FadeInEffectPositionTexName = "PositionTex";
    std::string m_FadeInEffectBeginLifeTime = "LifeTIme";
    std::string m_FadeInEffectMiddleLifeTime = "MiddleLifeTime";
    std::string m_FadeInEffectEndLifeTime = "EndLifeTime";
};

class DataMaterialRendererParticleFadeOut final : public BaseDataMaterialRendererParticleFade {
    HOST_TYPE(DataMaterialRendererParticleFadeOut, BaseDataMaterialRendererParticleFade,
              HOST_FIELD(m_DisolveEdgeColorName), HOST_FIELD(m_DisolveRange), HOST_FIELD(m_BurstCharaAddColorGradient),
              HOST_FIELD(m_Mode), HOST_FIELD(m_FadeOutEffectAsset), HOST_FIELD(m_FadeOutEffectPositionTexName),
              HOST_FIELD(m_FadeOutEdgeColors), HOST_FIELD(m_ProcessCurve))

public:
    /// What glows while the body dissolves: the edge of the dissolve, or the whole body.
    HOST_INNER_ENUM(Modes, Disolve, Burst)

    const Host::Ref<Host::SceneObject>& EffectAsset() const override { return m_FadeOutEffectAsset; }
    const std::string& EffectPositionTexName() const override { return FadeOutEffectPositionTexName(); }
    const std::string& FadeOutEffectPositionTexName() const { return m_FadeOutEffectPositionTexName; }
    Modes Mode() const { return m_Mode; }

    /// How far the body has dissolved, from 0 to 1, over the *seconds* since the fade began. The default curve
    /// dissolves all of it at once.
    const Host::Curve& ProcessCurve() const { return m_ProcessCurve; }

    /// The width of the band around the current value of `ProcessCurve()` in which points emit particles.
    float DisolveRange() const { return m_DisolveRange; }

    /// The colour of the glow for each value of `Mode()`, over the fade from 0 to 1, and the shader property that
    /// receives the colour of the edge.
    const Host::Gradient& FadeOutEdgeColor() const { return m_FadeOutEdgeColors; }
    const Host::Gradient& BurstAddColorGradient() const { return m_BurstCharaAddColorGradient; }
    const std::string& DisolveEdgeColorName() const { return m_DisolveEdgeColorName; }

private:
    std::string m_DisolveEdgeColorName = "_DisolveEdgeColor";
    float m_DisolveRange = 0.05f;
    Host::Gradient m_BurstCharaAddColorGradient;
    Modes m_Mode = Modes::Disolve;
    Host::Ref<Host::SceneObject> m_FadeOutEffectAsset;
    std::string m_FadeOutEffectPositionTexName = "PositionTex";
    Host::Gradient m_FadeOutEdgeColors;
    Host::Curve m_ProcessCurve = Host::Curve::Straight(0, 1, 0, 1);
};

}  // namespace Fennic::Velin
