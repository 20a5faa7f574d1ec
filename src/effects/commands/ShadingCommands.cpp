#include "effects/commands/ShadingCommands.h"

#include "effects/scenes/AdvTownDreamController.h"
#include "effects/shading/MonochromeController.h"
#include "effects/shading/ReproductionHologramParam.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/rendering/ShaderGlobalProperty.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/frame/EachFrameFor.h"
#include "host/frame/Waits.h"
#include "host/picture/materials/ShaderValues.h"
#include "host/tweens/Tween.h"

#include <map>
#include <utility>

namespace Fennic::Velin {
namespace {

/// Gives the value back to the next game as this game has found it.
void RestoreAfterGame(int id) {
    static std::map<int, Host::CancellationToken> s_games;  // in which each value was changed last
    const auto game = VelinManager::Events()->GameLifetime();
    if (std::exchange(s_games[id], game) == game) {
        return;
    }
    const Host::ShaderValue* const found = Host::ShaderGlobals().Find(id);
    CommandUtility::WhenGameEnds(
        [id, before = found ? *found : Host::ShaderValue()] { Host::ShaderGlobals().Set(id, before); });
}

template <class Number>
void TweenGlobal(int id, Number start, Number target, const ParamEntityEasing& easing) {
    RestoreAfterGame(id);
    const auto set = [id](Number value) { Host::ShaderGlobals().Set(id, value); };
    const Host::Tween tween =
        Host::Tween::To([start] { return start; }, set, target, easing.Duration).Ease(easing.EaseType);
    CommandUtility::WhenGameEnds([tween] { tween.Kill(); });
}

Host::Task<> CrossFadeAsync(Host::Ref<CausticsSerializedData> level, Host::Curve curve, Host::CancellationToken token) {
    const CausticsData from = Caustics::Current();
    const auto show = [&](float rate) {
        Caustics::Lerp(from, level->Data, rate);
        if (const auto& dream = AdvTownDreamControllerBase::Instance()) {
            dream->ChangeFogColor(level->DepthFogSetting, level->HeightFogSetting, rate);
        }
    };
    co_await Host::EachFrameFor(
        static_cast<float>(curve.KeyCount()), [&](float seconds) { show(Host::Clamp(curve(seconds), 0, 1)); }, token);
    show(1);
}

Host::Task<> MoveRadiusAsync(Host::Ref<ReproductionHologramParam> hologram, float from, float to, float duration) {
    for (float time = 0; duration > 0 && time <= duration;) {
        hologram->DistanceFadeRadius = Host::Lerp(from, to, time / duration);
        time += Host::Clock::FrameTime();
        co_await Host::NextFrame();
        if (!hologram) {
            co_return;
        }
    }
    hologram->DistanceFadeRadius = to;
}

}  // namespace

Host::Task<> CommandMonochrome::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) {
    const auto& controller = MonochromeController::Instance();
    if (!controller) {
        return {};
    }
    const auto mode = Priority == Priorities::Reproduction ? MonochromeMode::Reproduction : MonochromeMode::None;
    const auto found = controller->Find(mode);
    if (IsOn) {
        const auto handle = found ? found : controller->CreateHandle(mode);
        CommandUtility::WhenGameEnds([handle] { handle->Dispose(); });
        handle->Color = Color;
        handle->Intensity = Intensity;
    } else if (found) {
        found->Dispose();
    }
    return {};
}

void CommandChangeShaderGlobalParam::InternalOnSequenceLoadedEntity(SequenceReader& /*reader*/) {
    if (PresetParam == Preset::Manual) {
        m_type = ParamDesc.Type;
        m_propertyID = Host::PropertyId(ParamDesc.PropertyName);
    } else if (PresetParam == Preset::Sepia) {
        m_type = DataType::Float;
        m_propertyID = ShaderGlobalProperty::GLOBAL_MONOCHROME_ID;
    }
}

Host::Task<> CommandChangeShaderGlobalParam::PlayAsync(SequenceProcessor& /*processor*/,
                                                       Host::CancellationToken /*token*/) {
    if (m_propertyID && m_type == DataType::Float) {
        TweenGlobal(*m_propertyID, StartFloat, TargetFloat, EaseParameter);
    } else if (m_propertyID && m_type == DataType::Int) {
        TweenGlobal(*m_propertyID, StartInt, TargetInt, EaseParameter);
    }
    return {};
}

Host::Task<> CommandChangeCausticsParams::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken token) {
    const auto level = CausticsSerializedData::Load(Mode);
    if (!level) {
        return {};
    }
    if (const auto& dream = AdvTownDreamControllerBase::Instance()) {
        if (AdvSkyColorChange) {
            dream->ChangeSkyColor(Mode, Curve, token).Forget();
        }
        if (AdvBubbleColorChange) {
            dream->ChangeBubbleColor(Mode, Curve, token).Forget();
        }
        dream->StartChangeFogColor();
    }
    return CommandUtility::WaitOrLetRun(CrossFadeAsync(level, Curve, token), IsWait);
}

Host::Task<> CommandReproductionHologramParam::PlayAsync(SequenceProcessor& /*processor*/,
                                                         Host::CancellationToken /*token*/) {
    const auto& hologram = ReproductionHologramParam::Instance();
    if (!hologram) {
        return {};
    }
    hologram->DistanceFadeRate = IsDistanceFadeMode ? 1 : 0;
    if (!IsDistanceFadeMode) {
        return {};
    }
    return CommandUtility::WaitOrLetRun(MoveRadiusAsync(hologram, StartRadius, EndRadius, Duration), IsWait);
}

}  // namespace Fennic::Velin
