/*
 * Plays four commands that reach the scene's look through shared controllers and global shader
 * values. The monochrome command acts at once, the shader value command leaves a tween running,
 * and the water light and hologram commands run coroutines that the sequence may wait for. Gradual
 * changes go through run slots, in which a new start replaces the earlier run. Callbacks for the
 * end of the game undo the filter and the shader values.
 */
#include "effects/commands/ShadingCommands.h"

#include "effects/scenes/AdvTownDreamController.h"
#include "effects/shading/MonochromeController.h"
#include "effects/shading/ReproductionHologramParam.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/rendering/ShaderGlobalProperty.h"
#include "host/base/Math.h"
#include "host/frame/EachFrameFor.h"
#include "host/frame/RunSlot.h"
#include "host/picture/materials/ShaderValues.h"
#include "host/tweens/Tween.h"

#include <map>
#include <utility>

namespace Fennic::Velin {
namespace {

/// A global shader value that the story has changed.
struct ChangedGlobal {
    Host::CancellationToken game;  // in which it was changed last
    Host::RunSlot changing;
};

/// Gives the value back to the next game as this game has found it.
void RestoreAfterGame(int id, ChangedGlobal& global) {
    // Only the first change in a game gets past this check, because the exchange stores the game's
    // token at once. If a value of 0.2 is tweened to 0.8 and then changed again, the second call
    // must not record 0.8 as the value to give back.
    const auto game = VelinManager::Events()->GameLifetime();
    if (std::exchange(global.game, game) == game) {
        return;
    }
    if (id == ShaderGlobalProperty::GLOBAL_MONOCHROME_ID) {  // what it finds may be a scene's filter, or a handle's
        return CommandUtility::WhenGameEnds([] { MonochromeController::SetStrengthOfScene(0); });
    }
    // The callback keeps a copy, since the tween will overwrite the value itself. If none is
    // found, a default `ShaderValue` is set at the end.
    const Host::ShaderValue* const found = Host::ShaderGlobals().Find(id);
    CommandUtility::WhenGameEnds(
        [id, before = found ? *found : Host::ShaderValue()] { Host::ShaderGlobals().Set(id, before); });
}

template <class Number>
void TweenGlobal(int id, Number start, Number target, const ParamEntityEasing& easing) {
    // There is one map for each `Number` type, keyed by property id. A `std::map` leaves its
    // entries in place, so the reference below stays valid when other ids are added.
    static std::map<int, ChangedGlobal> s_globals;
    ChangedGlobal& global = s_globals[id];
    // Has to run before the tween, whose first write would hide the value to be restored. It also
    // sets `global.game`, under which the tween's run is started below.
    RestoreAfterGame(id, global);
    const auto set = [id](Number value) { Host::ShaderGlobals().Set(id, value); };
    Host::Tween::To([start] { return start; }, set, target, easing.Duration)
        .Ease(easing.EaseType)
        .LinkTo(global.changing.Start(global.game).Token());
}

// Shared by all cross-fades, as they write the same water light: the newest one writes, and older
// ones fall silent.
Host::RunSlot s_waterLightChanging;

Host::Task<> CrossFadeAsync(Host::Ref<CausticsSerializedData> level, Host::Curve curve, Host::CancellationToken token) {
    // Copies what is shown now, so a fade that replaces another goes on from its halfway state
    // without a jump in the light.
    const CausticsData from = Caustics::Current();
    const auto show = [&](float rate) {
        Caustics::Lerp(from, level->Data, rate);
        // Looked up anew at each step, so the light can go on fading when there is no dream scene.
        if (const auto& dream = AdvTownDreamControllerBase::Instance()) {
            dream->ChangeFogColor(level->DepthFogSetting, level->HeightFogSetting, rate);
        }
    };
    const auto duration = static_cast<float>(curve.KeyCount());
    // With 3 keys the change lasts 3 seconds, and a progress of 0.5 reads the curve at 1.5
    // seconds. At a progress of 1 the curve is passed over, so the level is reached in full even
    // if the curve ends below 1.
    const auto showAt = [&](float progress) { show(progress < 1 ? Host::Clamp(curve(progress * duration), 0, 1) : 1); };
    co_await Host::EachFrameFor(duration, s_waterLightChanging.Start(token).WhileNewest(showAt), token);
}

Host::Task<> MoveRadiusAsync(Host::Ref<ReproductionHologramParam> hologram, float from, float to, float duration) {
    const auto show = [=](float progress) { hologram->DistanceFadeRadius = Host::Lerp(from, to, progress); };
    co_await Host::EachFrameFor(duration, hologram->RadiusChanging.Start().WhileNewest(show), hologram->Lifetime());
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
        // Reusing the mode's handle means that switching on twice changes one request, which a
        // single switch-off can then remove.
        const auto handle = found ? found : controller->CreateHandle(mode);
        // Registered at each switch-on, also for a reused handle, so `Dispose` has to bear
        // repeated calls.
        CommandUtility::WhenGameEnds([handle] { handle->Dispose(); });
        handle->Color = Color;
        handle->Intensity = Intensity;
    } else if (found) {
        found->Dispose();
    }
    return {};
}

// Resolves the preset to a type and a property id once, at loading, so that `PlayAsync` only has
// to choose the tween. While the id is absent, playing does nothing.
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
            // `IsWait` does not cover the sky and the bubbles: both are let go here, with the same
            // curve and token as the cross-fade.
            dream->ChangeSkyColor(Mode, Curve, token).Forget();
        }
        if (AdvBubbleColorChange) {
            dream->ChangeBubbleColor(Mode, Curve, token).Forget();
        }
        // Called ahead of the cross-fade, whose steps pass `ChangeFogColor` the target settings
        // and a rate, but no start value.
        dream->StartChangeFogColor();
    }
    return CommandUtility::WaitOrLetRun(CrossFadeAsync(level, Curve, token), IsWait);
}

Host::Task<> CommandReproductionHologramParam::PlayAsync(SequenceProcessor& /*processor*/,
                                                         Host::CancellationToken token) {
    const auto& hologram = ReproductionHologramParam::Instance();
    if (!hologram) {
        return {};
    }
    hologram->DistanceFadeRate = IsDistanceFadeMode ? 1 : 0;
    // Switching off sets the rate and nothing more, so a radius move that is already under way is
    // not stopped.
    if (!IsDistanceFadeMode) {
        return {};
    }
    const auto moving = MoveRadiusAsync(hologram, StartRadius, EndRadius, Duration);
    return CommandUtility::WaitOrLetRun(CommandUtility::UntilOverAsync(moving, std::move(token)), IsWait);
}

}  // namespace Fennic::Velin
