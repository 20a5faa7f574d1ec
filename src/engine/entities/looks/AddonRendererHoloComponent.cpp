/*
 * Draws the entity with the hologram material and drives its intensity from an endless coroutine.
 * `m_mode` holds the requested behaviour and outlives a stopped loop, while `m_glitches` is set
 * only while the loop runs and is the handle that ends it. Entering starts the loop with the
 * stored mode, leaving cancels it, and the owner's alpha moves it between timed and constant
 * glitches.
 */
#include "engine/entities/looks/AddonRendererHoloComponent.h"

#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "engine/entities/looks/DataMaterialRenderer.h"
#include "engine/rendering/GraphicsDefine.h"
#include "host/base/Errors.h"
#include "host/base/Random.h"
#include "host/frame/Waits.h"
#include "host/picture/materials/Material.h"

#include <utility>

namespace Fennic::Velin {

// ---- The render mode ----

void AddonRendererHoloComponent::OnInitialize() {
    // Data of another type gives an empty reference. No material is set up then, so the glitch
    // loop never starts and never reads `m_data`.
    m_data = ComponentData().As<DataMaterialRendererHolo>();
    if (!m_data) {
        return;
    }
    SetupAdditionalMaterials(m_data);
    m_mode = m_data->IsGlitchOnStart() ? Mode::Timed : Mode::None;
    m_propertyIntensityFieldName = Host::PropertyId(m_data->IntensityFieldName());
    Owner()
        .ThrottledAlphaAsObservable()
        .Subscribe([this](float alpha) { CheckConstantGlitchEnd(alpha); })
        .AddTo(&Owner());
}

bool AddonRendererHoloComponent::IsActive() const {
    return Controller().CurrentComponent() == this;
}

void AddonRendererHoloComponent::OnEnter(bool autoSwapMaterialMode) {
    BaseAddonRendererComponent::OnEnter(autoSwapMaterialMode);
    // The controller must name this component as current before it calls `OnEnter`, or the
    // `IsActive` check keeps the glitches from starting.
    SetupGlitchMode(m_mode);
}

void AddonRendererHoloComponent::OnExit(bool autoSwapMaterialMode) {
    StopGlitches();
    m_mode = Mode::Timed;
    BaseAddonRendererComponent::OnExit(autoSwapMaterialMode);
}

void AddonRendererHoloComponent::OnEntityReset() {
    // Stopped here because the switch below does nothing if this mode is itself the default, and
    // `OnExit` would not run.
    SetupGlitchMode(Mode::None);
    Controller().ChangeToDefaultComponent();
}

void AddonRendererHoloComponent::SetOutline(const Host::Color& color, float /*width*/) {
    SetParamColor(Host::PropertyId(GraphicsDefine::PARAM_OUTLINE_COLOR), color);
}

// ---- Glitches ----

void AddonRendererHoloComponent::CheckConstantGlitchEnd(float alpha) {
    if (!IsActive() || IsNoGlitch()) {
        return;
    }
    // For example, alpha going 1, 0.5, 0 starts constant glitches at 0.5 and returns to timed ones
    // at 0.
    if (const bool isFading = alpha > 0 && alpha < 1; !isFading) {
        m_mode = Mode::Timed;  // the loop finishes the glitch under way
    } else if (IsPlayTimedGlitch()) {
        SetupGlitchMode(Mode::Constant);
    }
}

Host::Task<> AddonRendererHoloComponent::ChangeGlitchAsync(Mode mode) {
    // The same mode is passed over only while the loop runs. A mode stored while inactive can
    // therefore still start when `OnEnter` asks for it again.
    if (std::exchange(m_mode, mode) == mode && m_glitches) {
        co_return;
    }
    StopGlitches();
    if (IsNoGlitch() || !IsActive() || !FirstMaterial()) {
        co_return;
    }
    m_glitches = Host::CancellationSource::Linked(Owner().Lifetime());
    try {
        co_await RunGlitchesAsync(m_glitches->Token());
    } catch (const Host::CancelledException&) {
        // That is how the loop ends. This component may be gone by now.
    }
}

Host::Task<> AddonRendererHoloComponent::RunGlitchesAsync(Host::CancellationToken token) {
    using Host::Random;
    while (true) {
        // The chance is drawn once a pass in timed mode: at 0.25, about one pass in four glitches
        // and the others only pause.
        if (IsPlayConstantGlitch() || Random::Float(0, 1) <= m_data->GlitchChance()) {
            SetIntensity(Random::Float(m_data->MinIntensity(), m_data->MaxIntensity()));
            co_await Host::Delay(Random::Float(m_data->MinDuration(), m_data->MaxDuration()), token);
        }
        // Read again because the mode can change during the wait. Constant glitches skip the reset
        // to 0 and go straight to the next intensity.
        if (!IsPlayConstantGlitch()) {
            SetIntensity(0);
            co_await Host::Delay(WaitDurationAfterGlitchEnd, token);
        }
    }
}

void AddonRendererHoloComponent::StopGlitches() {
    // The intensity is cleared after the cancel, as a glitch that is cut short leaves its last
    // value. The material exists here, because `m_glitches` is set only after that check.
    if (const auto glitches = std::exchange(m_glitches, std::nullopt)) {
        glitches->Cancel();
        SetIntensity(0);
    }
}

void AddonRendererHoloComponent::SetIntensity(float intensity) const {
    FirstMaterial()->SetFloat(m_propertyIntensityFieldName, intensity);
}

}  // namespace Fennic::Velin
