// Changes the mood of a dream scene with its danger level: the sky's second texture, the bubbles' colours and the fog.
// `CommandChangeCausticsParams` drives it while it cross-fades the water light:
//
//     if (const auto& dream = AdvTownDreamControllerBase::Instance()) {
//         dream->ChangeSkyColor(Caustics::Level::Warning, curve, token).Forget();
//     }
//
// A change lasts as many seconds as its curve has keys. It starts from the colours of the moment, in place of a change
// that is still under way.
#pragma once

#include "effects/shading/Caustics.h"
#include "host/animation/clips/Curve.h"
#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"
#include "host/objects/Component.h"

#include <optional>

namespace Host {
class Visual;
}  // namespace Host

namespace Fennic {
class ParticleEmittorManager;
}

namespace Fennic::Velin {

class SceneDescriptorBackground;

/// The interface through which commands change a dream scene. This base class itself changes nothing.
class AdvTownDreamControllerBase : public Host::Component {
    HOST_TYPE(AdvTownDreamControllerBase, Host::Component)

public:
    using Modes = Caustics::Level;
    using DepthFogSetting = Solvane::Graphics::DepthFogSetting;
    using HightFogSetting = Solvane::Graphics::HightFogSetting;

    /// The controller that was created while there was no other. Empty once it is destroyed.
    static const Host::Ref<AdvTownDreamControllerBase>& Instance() { return m_instance; }
    static bool HasInstance() { return static_cast<bool>(m_instance); }

    /// Both take their full time, even when the level is already shown or a later change takes over. They are cancelled
    /// when the controller is destroyed.
    virtual Host::Task<> ChangeSkyColor(Modes mode, Host::Curve curve, Host::CancellationToken token);
    virtual Host::Task<> ChangeBubbleColor(Modes mode, Host::Curve curve, Host::CancellationToken token);

    /// Stores the current fog as the start of a blend.
    virtual void StartChangeFogColor() {}

    /// Shows the fog between that start (rate 0) and the given one (rate 1).
    virtual void ChangeFogColor(const DepthFogSetting& /*depth*/, const HightFogSetting& /*height*/, float /*rate*/) {}

protected:
    void OnCreated() override;

private:
    static inline Host::Ref<AdvTownDreamControllerBase> m_instance;
};

/// Shows a level only when it is told to change to it, not at its start. So author the sky and the bubbles as they look
/// at `Normal`.
class AdvTownDreamController final : public AdvTownDreamControllerBase {
    HOST_TYPE(AdvTownDreamController, AdvTownDreamControllerBase, HOST_FIELD(m_references), HOST_FIELD(m_params))

public:
    struct References {
        HOST_TYPE(References, void, HOST_FIELD(ParticleEmitterManager), HOST_FIELD(SkyRenderer))

        Host::Ref<ParticleEmittorManager> ParticleEmitterManager;  // draws the bubbles
        Host::Ref<Host::Visual> SkyRenderer;                       // needs a material with the look "Sky"
    };

    /// The look of one level.
    struct StateParams {
        HOST_TYPE(StateParams, void, HOST_FIELD(BubbleTopColor), HOST_FIELD(BubbleBottomColor),
                  HOST_FIELD(SkyColorAlpha))

        Host::Color BubbleTopColor;
        Host::Color BubbleBottomColor;
        float SkyColorAlpha = 0;  // how much the sky's second texture covers, from 0 to 1
    };

    struct Params {
        HOST_TYPE(Params, void, HOST_FIELD(Normal), HOST_FIELD(Caution), HOST_FIELD(Warning), HOST_FIELD(Collapse))

        /// Returns the look of a level. An unknown number counts as `Normal`.
        const StateParams& Of(Modes mode) const;

        StateParams Normal;
        StateParams Caution;
        StateParams Warning;
        StateParams Collapse;
    };

    Host::Task<> ChangeSkyColor(Modes mode, Host::Curve curve, Host::CancellationToken token) override;
    Host::Task<> ChangeBubbleColor(Modes mode, Host::Curve curve, Host::CancellationToken token) override;
    void StartChangeFogColor() override;
    void ChangeFogColor(const DepthFogSetting& depth, const HightFogSetting& height, float rate) override;

private:
    /// The sky or the bubbles.
    struct Part {
        void (AdvTownDreamController::*paint)(const StateParams& look) const;
        std::optional<Modes> mode = Modes::Normal;  // empty between two levels
        std::optional<StateParams> look{};          // as painted last
        Host::RunSlot changing{};
    };

    void OnCreated() override;

    Host::Task<> ChangeAsync(Part& part, Modes mode, Host::Curve curve, Host::CancellationToken token);
    void PaintSky(const StateParams& look) const;
    void PaintBubbles(const StateParams& look) const;

    References m_references;
    Params m_params;

    Host::Ref<SceneDescriptorBackground> m_backGround;
    Part m_sky{&AdvTownDreamController::PaintSky};
    Part m_bubbles{&AdvTownDreamController::PaintBubbles};
};

}  // namespace Fennic::Velin
