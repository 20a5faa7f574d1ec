#include "effects/scenes/AdvTownDreamController.h"

#include "effects/particles/ParticleEmittor.h"
#include "effects/particles/ParticleEmittorManager.h"
#include "engine/scenes/descriptors/SceneDescriptorBackground.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic::Velin {
namespace {

/// A dream may be loaded beside the place that it mirrors, so the descriptor of its own scene is preferred.
Host::Ref<SceneDescriptorBackground> FindBackground(const Host::Scene& scene) {
    for (const auto& each : Host::SceneObject::FindAll<SceneDescriptorBackground>(Host::Inactive::Include)) {
        if (each->Self()->InScene() == scene) {
            return each;
        }
    }
    return Host::SceneObject::FindFirst<SceneDescriptorBackground>();
}

}  // namespace

// ---- The base ----

void AdvTownDreamControllerBase::OnCreated() {
    if (!m_instance) {
        m_instance = this;
    }
}

Host::Task<> AdvTownDreamControllerBase::ChangeSkyColor(Modes, Host::Curve, Host::CancellationToken) {
    return {};
}

Host::Task<> AdvTownDreamControllerBase::ChangeBubbleColor(Modes, Host::Curve, Host::CancellationToken) {
    return {};
}

// ---- The controller of a scene ----

const AdvTownDreamController::StateParams& AdvTownDreamController::Params::Of(Modes mode) const {
    switch (mode) {
        case Modes::Caution:
            return Caution;
        case Modes::Warning:
            return Warning;
        case Modes::Collapse:
            return Collapse;
        default:
            return Normal;
    }
}

void AdvTownDreamController::OnCreated() {
    AdvTownDreamControllerBase::OnCreated();
    m_backGround = FindBackground(Self()->InScene());
}

Host::Task<> AdvTownDreamController::ChangeSkyColor(Modes mode, Host::Curve curve, Host::CancellationToken token) {
    return ChangeAsync(&AdvTownDreamController::m_currentSkyMode, &AdvTownDreamController::PaintSky, mode,
                       std::move(curve), token);
}

Host::Task<> AdvTownDreamController::ChangeBubbleColor(Modes mode, Host::Curve curve, Host::CancellationToken token) {
    return ChangeAsync(&AdvTownDreamController::m_currentBubbleMode, &AdvTownDreamController::PaintBubbles, mode,
                       std::move(curve), token);
}

Host::Task<> AdvTownDreamController::ChangeAsync(Modes AdvTownDreamController::* shown, Painter paint, Modes mode,
                                                 Host::Curve curve, Host::CancellationToken token) {
    const auto running = Host::CancellationSource::Linked(token, Lifetime());
    const auto duration = static_cast<float>(curve.KeyCount());
    if (mode == this->*shown) {
        co_await Host::Delay(duration, running.Token());
    } else {
        const StateParams from = m_params.Of(this->*shown);
        const StateParams to = m_params.Of(mode);
        for (float timer = 0; timer < duration;) {
            (this->*paint)(from, to, curve(curve(timer / duration)));  // authored curves count on being applied twice
            timer += Host::Clock::FrameTime();
            co_await Host::NextFrame(running.Token());
        }
        (this->*paint)(from, to, 1);
    }
    this->*shown = mode;
}

void AdvTownDreamController::PaintSky(const StateParams& from, const StateParams& to, float rate) const {
    static const int SubMapColorId = Host::PropertyId("_SubMapColor");
    const auto& sky = m_references.SkyRenderer;
    if (const auto material = sky ? sky->OwnMaterial() : nullptr) {
        const float alpha = Host::Lerp(from.SkyColorAlpha, to.SkyColorAlpha, rate);
        material->SetColor(SubMapColorId, material->GetColor(SubMapColorId).WithAlpha(alpha));
    }
}

void AdvTownDreamController::PaintBubbles(const StateParams& from, const StateParams& to, float rate) const {
    if (!m_references.ParticleEmitterManager) {
        return;
    }
    for (const Host::Ref<ParticleEmittor>& emitter : m_references.ParticleEmitterManager->Emitters()) {
        if (emitter) {
            emitter->SetColor(Host::Lerp(from.BubbleTopColor, to.BubbleTopColor, rate),
                              Host::Lerp(from.BubbleBottomColor, to.BubbleBottomColor, rate));
        }
    }
}

void AdvTownDreamController::StartChangeFogColor() {
    if (m_backGround) {
        m_backGround->BlendStartFog();
    }
}

void AdvTownDreamController::ChangeFogColor(const DepthFogSetting& depth, const HightFogSetting& height, float rate) {
    if (m_backGround) {
        m_backGround->BlendFog(depth, height, rate);
    }
}

}  // namespace Fennic::Velin
