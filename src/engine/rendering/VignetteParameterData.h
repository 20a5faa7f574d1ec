// Sets for each vignette mode which of the three vignettes are shown, and how strongly. See VignetteContainer.h.
//
//     { "m_locomotionVignetteParam": { "m_useLocomotionVignette": true, "m_locomotionVignetteWeight": 1 } }
#pragma once

#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

namespace Fennic::Velin {

/// The set-up of one mode. Weights are those of the vignettes' volumes, from 0 to 1.
struct VignetteParam {
    // The member names listed here are also the keys in the data, so renaming a member changes the
    // format of the content.
    HOST_TYPE(VignetteParam, void, HOST_FIELD(m_useLocomotionVignette), HOST_FIELD(m_locomotionVignetteWeight),
              HOST_FIELD(m_useInGameVignette), HOST_FIELD(m_inGameVignetteWeight), HOST_FIELD(m_usePreviewVignette),
              HOST_FIELD(m_previewVignetteWeight))

    bool UseLocomotionVignette() const { return m_useLocomotionVignette; }
    float LocomotionVignetteWeight() const { return m_locomotionVignetteWeight; }
    bool UseInGameVignette() const { return m_useInGameVignette; }
    // This is the full weight, which `VignetteContainer::OnFrame` may lower while the comfort
    // vignette opens. With 0.8 here and the comfort vignette a quarter open, the volume gets 0.6.
    float InGameVignetteWeight() const { return m_inGameVignetteWeight; }
    bool UsePreviewVignette() const { return m_usePreviewVignette; }
    float PreviewVignetteWeight() const { return m_previewVignetteWeight; }

private:
    // By default a mode shows nothing. Flag and weight are separate: the flag activates the
    // volume's object and the weight goes to the volume, so a flag whose weight is left at 0 still
    // shows nothing.
    bool m_useLocomotionVignette = false;
    float m_locomotionVignetteWeight = 0;
    bool m_useInGameVignette = false;
    float m_inGameVignetteWeight = 0;
    bool m_usePreviewVignette = false;
    float m_previewVignetteWeight = 0;
};

// Holds one set-up for each mode from `Locomotion` to `Preview`. `VignetteContainer` picks it by
// mode and copies its values when the mode changes, so a later edit waits for the next change.
class VignetteParameterData final : public Host::Object {
    HOST_TYPE(VignetteParameterData, Host::Object, HOST_FIELD(m_stealthVignetteParam),
              HOST_FIELD(m_locomotionVignetteParam), HOST_FIELD(m_inGameVignetteParam),
              HOST_FIELD(m_previewVignetteParam))

public:
    const VignetteParam& StealthVignetteParam() const { return m_stealthVignetteParam; }
    const VignetteParam& LocomotionVignetteParam() const { return m_locomotionVignetteParam; }
    const VignetteParam& InGameVignetteParam() const { return m_inGameVignetteParam; }
    const VignetteParam& PreviewVignetteParam() const { return m_previewVignetteParam; }

private:
    VignetteParam m_stealthVignetteParam;
    VignetteParam m_locomotionVignetteParam;
    VignetteParam m_inGameVignetteParam;
    VignetteParam m_previewVignetteParam;
};

}  // namespace Fennic::Velin
