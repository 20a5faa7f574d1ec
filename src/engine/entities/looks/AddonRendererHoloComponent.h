// The render modes `Holo`, `DitherOutlineGlitch` and `HoloCrack`, which differ only in their data. The entity wears the
// data's first material and glitches: now and then, and without pause while it fades.
//
//     look->GetRendererComponent<AddonRendererHoloComponent>(ObjectRenderMode::Holo)
//         ->SetupGlitchMode(AddonRendererHoloComponent::Mode::Constant);
//
// Without a `DataMaterialRendererHolo` that has a material, the mode changes nothing.
#pragma once

#include "engine/entities/looks/BaseAddonRendererComponent.h"
#include "engine/entities/looks/MaterialCopies.h"
#include "host/frame/Task.h"

#include <optional>
#include <unordered_map>

namespace Host {
class Visual;
}

namespace Fennic::Velin {

class DataMaterialRendererHolo;

class AddonRendererHoloComponent final : public BaseAddonRendererComponent {
public:
    /// When the hologram glitches: never, now and then, or without pause.
    HOST_INNER_ENUM(Mode, None, Timed, Constant)

    /// The seconds between the end of a timed glitch and the draw for the next.
    static constexpr float WaitDurationAfterGlitchEnd = 0.1f;

    bool IsNoGlitch() const { return m_mode == Mode::None; }
    bool IsPlayTimedGlitch() const { return m_mode == Mode::Timed; }
    bool IsPlayConstantGlitch() const { return m_mode == Mode::Constant; }

    /// Takes effect at once or, while another render mode is active, at the next entry. Leaving the render mode sets
    /// `Timed` again, and so does the end of a fade during `Constant`.
    void SetupGlitchMode(Mode mode) { ChangeGlitchAsync(mode).Forget(); }

    /// Sets `Timed`, and ends when the glitches do. Ends at once when they run already, or cannot run.
    Host::Task<> PlayTimedGlitch() { return ChangeGlitchAsync(Mode::Timed); }

    void OnEnter(bool autoSwapMaterialMode) override;

    /// Gives the renderers the materials that they had before the switch to this mode.
    void OnExit(bool autoSwapMaterialMode) override;

    /// Ends the glitches, and switches to the addon's default mode.
    void OnEntityReset() override;

    /// Sets the colour only.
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
    std::optional<Host::CancellationSource> m_glitches;  // there while the loop runs
    std::unordered_map<Host::Ref<Host::Visual>, Materials> m_rendererMaterials;
};

}  // namespace Fennic::Velin
