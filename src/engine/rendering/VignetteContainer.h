// Darkens the edge of the player's view. There are three vignettes, each in its own volume. Callers reserve a mode, and
// the highest reserved mode decides which vignettes are shown:
//
//     const auto& vignettes = VelinManager::VignetteContainer();
//     vignettes->ReserveVignetteMode(VignetteMode::InGame, this);
//     vignettes->UpdateVignetteMaxStrength(0.6f, VignetteElement::InGame);
//     co_await vignettes->StartVignetteAsync(0.6f, 0.5f, 0.3f, VignetteElement::InGame, token);
//     vignettes->EndVignette(0.5f, 0.3f, VignetteElement::InGame);
//
// When the last reservation ends, the vignettes of its mode stay switched on. So a fade that runs by itself needs its
// mode only in the call that begins it:
//
//     const ReserveScope mode(vignettes->CreateReserveTokenVignetteMode(VignetteMode::Locomotion));
//     vignettes->StartVignette(0.6f, 0.5f, 0.3f, VignetteElement::Locomotion, token);
//
// In a mode that shows both, the comfort vignette takes the place of the story's while the player moves, unless that is
// the stronger one.
//
// The container activates and deactivates the objects of the volumes, so each volume needs its own object.
#pragma once

#include "foundation/core/ReservePriorityList.h"
#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/picture/ScreenVolume.h"

#include <array>
#include <memory>

namespace Fennic::Velin {

class VignetteParameterData;
struct VignetteParam;

/// The three vignettes: for comfort while the player moves, for the story, and for the preview in the options.
HOST_ENUM(VignetteElement, Locomotion, InGame, Preview)

/// The modes in ascending order: the highest reserved mode applies.
HOST_ENUM(VignetteMode, Locomotion, InGame, Stealth, Preview, Max)

class VignetteContainer final : public Host::Component {
    HOST_TYPE(VignetteContainer, Host::Component, HOST_FIELD(m_locomotionVignetteVolume),
              HOST_FIELD(m_inGameVignetteVolume), HOST_FIELD(m_previewVignetteVolume),
              HOST_FIELD(m_vignetteParameterData))

    using Token = Host::CancellationToken;

public:
    /// Returns the vignettes of the running engine. Empty if there are none, or no engine.
    static Host::Ref<VignetteContainer> Find();

    const Host::Ref<Host::ScreenVolume>& LocomotionVignetteVolume() const { return m_locomotionVignetteVolume; }
    const Host::Ref<Host::ScreenVolume>& InGameVignetteVolume() const { return m_inGameVignetteVolume; }

    /// The vignette effects in those volumes. Null if a volume has none.
    const std::shared_ptr<Host::Vignette>& LocomotionVignette() const;
    const std::shared_ptr<Host::Vignette>& InGameVignette() const;

    // ---- Modes ----

    /// Reserves a mode for the owner `obj`, in place of its earlier one. Does nothing if `obj` is empty.
    void ReserveVignetteMode(VignetteMode mode, const Host::Identity& obj);
    void DisposeVignetteMode(const Host::Identity& obj);

    /// Reserves a mode until the returned token is disposed of. Dropping the pointer is not enough.
    std::shared_ptr<ReserveContainer::ScopeToken> CreateReserveTokenVignetteMode(VignetteMode mode);

    // ---- One vignette. An unknown element throws `ArgumentOutOfRangeException` ----

    /// Limits the strength from which `EndVignette` fades out. The default 0 makes `EndVignette` end the vignette
    /// immediately.
    void UpdateVignetteMaxStrength(float newMaxStrength, VignetteElement element);

    /// Sets the look. The colour is sRGB; `smoothness` runs from 0.01 (a hard edge) to 1.
    void OverrideVignetteSetting(Host::Vignette::ColorModes colorModes, const Host::Color& color, float smoothness,
                                 bool isRounded, VignetteElement element);

    /// Fades from the current strength to `endValue` (0 to 1) over `duration` seconds, or immediately for 0. Does
    /// nothing while the current mode does not show this vignette. The next fade of the same vignette cancels this one.
    void StartVignette(float endValue, float duration, float smoothness, VignetteElement element, Token token = {});
    Host::Task<> StartVignetteAsync(float endValue, float duration, float smoothness, VignetteElement element,
                                    Token token = {});

    /// Fades to 0 in the same way, from the current strength or from the maximum strength if that is lower.
    void EndVignette(float duration, float smoothness, VignetteElement element, Token token = {});
    Host::Task<> EndVignetteAsync(float duration, float smoothness, VignetteElement element, Token token = {});

private:
    static constexpr float MIN_VIGNETTE_DURATION = 0.01f;
    static constexpr float MIN_VIGNETTE_STRENGTH = 0;

    /// The state of one vignette.
    struct Element {
        void Show(float newStrength, float smoothness);

        Host::Ref<Host::ScreenVolume> volume;
        std::shared_ptr<Host::Vignette> effect;
        bool isUsed = false;  // the current mode shows it
        float weight = 0;     // of the volume, in the current mode
        float strength = 0;
        float maxStrength = 0;
        Host::RunSlot fading;
    };

    void OnCreated() override;
    void OnFrame() override;
    void SetUp(VignetteElement element, const Host::Ref<Host::ScreenVolume>& volume);
    Element& StateOf(VignetteElement element);

    void OnModeChanged(VignetteMode mode);
    const VignetteParam* ParamOf(VignetteMode mode) const;

    Host::Task<> FadeInAsync(Element& element, float endValue, float duration, float smoothness, Token token);
    Host::Task<> FadeOutAsync(Element& element, float duration, float smoothness, Token token);
    Host::Task<> FadeAsync(Element& element, float begin, float end, float duration, float smoothness, Token token);

    Host::Ref<Host::ScreenVolume> m_locomotionVignetteVolume;
    Host::Ref<Host::ScreenVolume> m_inGameVignetteVolume;
    Host::Ref<Host::ScreenVolume> m_previewVignetteVolume;
    Host::Ref<VignetteParameterData> m_vignetteParameterData;

    ReservePriorityList m_reserveVignetteMode{static_cast<int>(VignetteMode::Max)};
    std::array<Element, 3> m_elements;  // by `VignetteElement`
};

}  // namespace Fennic::Velin
