// The render modes `Holo`, `DitherOutlineGlitch` and `HoloCrack`, which differ only in their data. The entity is drawn
// with the data's first material and glitches: now and then, and without pause while it fades.
//
//     look->GetRendererComponent<AddonRendererHoloComponent>(ObjectRenderMode::Holo)
//         ->SetupGlitchMode(AddonRendererHoloComponent::Mode::Constant);
//
// Without a `DataMaterialRendererHolo` that has a material, the mode changes nothing.
#pragma once

#include "engine/entities/looks/BaseAddonRendererComponent.h"
#include "host/frame/Task.h"

#include <optional>

namespace Fennic::Velin {

class DataMaterialRendererHolo;

class AddonRendererHoloComponent final : public BaseAddonRendererComponent {
public:
    /// When the hologram glitches: never, now and then, or without pause.
    HOST_INNER_ENUM(Mode, None, Timed, Constant)

    /// The pause after a timed glitch, in seconds, before chance decides on the next one.
    static constexpr float WaitDurationAfterGlitchEnd = 0.1f;

    bool IsNoGlitch() const { return m_mode == Mode::None; }
    bool IsPlayTimedGlitch() const { return m_mode == Mode::Timed; }
    bool IsPlayConstantGlitch() const { return m_mode == Mode::Constant; }

    /// Sets when the hologram glitches. Takes effect now or, while another render mode is active, at the next switch to
    /// this one. Leaving this render mode resets it to `Timed`, and so does the end of a fade during `Constant`.
    void SetupGlitchMode(Mode mode) { ChangeGlitchAsync(mode).Forget(); }

    /// Sets `Timed`, and completes when the glitches end. Completes immediately if they are running already or cannot
    /// run.
    Host::Task<> PlayTimedGlitch() { return ChangeGlitchAsync(Mode::Timed); }

    void OnEnter(bool autoSwapMaterialMode) override;
    void OnExit(bool autoSwapMaterialMode) override;

    /// Stops the glitches, and switches to the addon's default render mode.
    void OnEntityReset() override;

    /// Sets the colour only, and ignores `width`.
    void SetOutline(const Host::Color& color, float width) override;

protected:
    void OnInitialize() override;

private:
    bool IsActive() const;
    void CheckConstantGlitchEnd(float alpha);

    Host::Task<> ChangeGlitchAsync(Mode mode);
    Host::Task<> RunGlitchesAsync(Host::CancellationToken token);
    void StopGlitches();
    void SetIntensity(float intensity) const;

    Host::Ref<DataMaterialRendererHolo> m_data;
    Mode m_mode = Mode::Timed;
    int m_propertyIntensityFieldName = 0;
    std::optional<Host::CancellationSource> m_glitches;  // set while the glitches run
};

}  // namespace Fennic::Velin
