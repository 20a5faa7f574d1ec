/*
 * Blends a dream scene's sky and bubbles between the looks of its levels, and hands fog changes on
 * to a background descriptor found at creation. Sky and bubbles each have their own `Part`, with a
 * run slot and the look painted last, so both can change at once without replacing one another.
 * `ChangeAsync` serves both and paints through the part's member pointer. Fog needs
 * `StartChangeFogColor` before the `ChangeFogColor` calls that blend from it.
 */
#include "effects/scenes/AdvTownDreamController.h"

#include "effects/particles/ParticleEmittor.h"
#include "effects/particles/ParticleEmittorManager.h"
#include "engine/scenes/descriptors/SceneDescriptorBackground.h"
#include "host/base/Math.h"
#include "host/frame/EachFrameFor.h"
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
    // Falls back to a descriptor of another scene. This too may find none, so the fog methods
    // check for it.
    return Host::SceneObject::FindFirst<SceneDescriptorBackground>();
}

}  // namespace

// ---- The base ----

void AdvTownDreamControllerBase::OnCreated() {
    // A later controller does not displace the first. Once that is destroyed, the next one to be
    // created takes its place.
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
    return ChangeAsync(m_sky, mode, std::move(curve), token);
}

Host::Task<> AdvTownDreamController::ChangeBubbleColor(Modes mode, Host::Curve curve, Host::CancellationToken token) {
    return ChangeAsync(m_bubbles, mode, std::move(curve), token);
}

Host::Task<> AdvTownDreamController::ChangeAsync(Part& part, Modes mode, Host::Curve curve,
                                                 Host::CancellationToken token) {
    // Ends the run when the caller cancels or the controller is destroyed, since each step writes
    // to members through `part`.
    const auto running = Host::CancellationSource::Linked(token, Lifetime());
    const auto change = part.changing.Start(running.Token());
    // The mode is empty during a blend, so asking again for a level that is only half reached
    // starts a new blend from the present look.
    const bool isShown = part.mode == mode;
    // A copy, because `show` overwrites `part.look` in its steps. Before the first paint there is
    // no look, and `Normal` stands in.
    const StateParams from = part.look.value_or(m_params.Of(Modes::Normal));
    const StateParams to = m_params.Of(mode);
    const auto show = [&](float progress) {
        if (isShown) {
            return;
        }
        // The last step bypasses the curve, so the target is met exactly wherever the curve ends.
        // Before that, a curve that squares turns progress 0.5 into 0.25 and then 0.0625, and an
        // alpha going from 0 to 0.8 is painted as 0.05.
        const float rate = progress < 1 ? curve(curve(progress)) : 1;  // authored curves count on being applied twice
        part.mode = progress < 1 ? std::nullopt : std::optional(mode);
        part.look = StateParams{Host::Lerp(from.BubbleTopColor, to.BubbleTopColor, rate),
                                Host::Lerp(from.BubbleBottomColor, to.BubbleBottomColor, rate),
                                Host::Lerp(from.SkyColorAlpha, to.SkyColorAlpha, rate)};
        (this->*part.paint)(*part.look);
    };
    co_await Host::EachFrameFor(static_cast<float>(curve.KeyCount()), change.WhileNewest(show), running.Token());
}

void AdvTownDreamController::PaintSky(const StateParams& look) const {
    static const int SubMapColorId = Host::PropertyId("_SubMapColor");
    const auto& sky = m_references.SkyRenderer;
    if (const auto material = sky ? sky->OwnMaterial() : nullptr) {
        // Replaces just the alpha, and keeps the colour that the material has.
        material->SetColor(SubMapColorId, material->GetColor(SubMapColorId).WithAlpha(look.SkyColorAlpha));
    }
}

void AdvTownDreamController::PaintBubbles(const StateParams& look) const {
    if (!m_references.ParticleEmitterManager) {
        return;
    }
    for (const Host::Ref<ParticleEmittor>& emitter : m_references.ParticleEmitterManager->Emitters()) {
        if (emitter) {
            emitter->SetColor(look.BubbleTopColor, look.BubbleBottomColor);
        }
    }
}

void AdvTownDreamController::StartChangeFogColor() {
    if (m_backGround && Self()->IsActiveInHierarchy()) {
        m_backGround->BlendStartFog();
    }
}

void AdvTownDreamController::ChangeFogColor(const DepthFogSetting& depth, const HightFogSetting& height, float rate) {
    if (m_backGround &&
        Self()->IsActiveInHierarchy()) {  // the player may have left the dream, and the fog belongs to where he is
        m_backGround->BlendFog(depth, height, rate);
    }
}

}  // namespace Fennic::Velin
