/*
 * Plays the commands that write to materials through the renderer addon of their targets. The
 * hologram command visits its targets through `ForEachTargetAsync`, sets a keyword and may then
 * run a glitch fade; the other commands loop over the addons they find, start their work and
 * return a finished task. Glitch fade and property tween both announce themselves with
 * `Changing(...).Start()` on the material, so the newest change of a property takes over from an
 * older one.
 */
#include "engine/commands/entity/MaterialCommands.h"

#include "engine/core/sequences/CommandUtility.h"
#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "engine/entities/looks/EntityAddonRendererChara.h"
#include "host/frame/EachFrameFor.h"
#include "host/picture/materials/Material.h"
#include "host/tweens/Tween.h"

#include <functional>

namespace Fennic::Velin {
namespace {

void SetKeyword(const BaseEntityAddonRenderer& look, Host::Property keyword, bool isOn) {
    for (const auto& material : look.ManagedMaterials()) {
        // The list may hold empty slots, so each entry is tested before use.
        if (material) {
            material->SetKeyword(keyword, isOn);
        }
    }
}

// Collects one writer per material, then feeds them all the same intensity on each frame. `look`
// and `curve` are taken by value because the coroutine outlives the call that starts it;
// references could dangle after the first suspension.
Host::Task<> FadeGlitchAsync(Host::Ref<BaseEntityAddonRenderer> look, Host::Curve curve) {
    static const int GlitchIntensity = Host::PropertyId("_GlitchIntensity");
    std::vector<std::function<void(float)>> writers;
    for (const auto& material : look->ManagedMaterials()) {
        if (material) {
            const auto write = [material](float intensity) { material->SetFloat(GlitchIntensity, intensity); };
            // Ties the writer to this change of the property, so that two fades on one material do
            // not fight over the value.
            writers.emplace_back(material->Changing(GlitchIntensity).Start().WhileNewest(write));
        }
    }
    // The key count serves as the length in seconds, and `show` scales progress back to curve
    // time. With 3 keys the fade lasts 3 seconds, and progress 0.5 reads the curve at 1.5.
    const auto duration = static_cast<float>(curve.KeyCount());
    const auto show = [&](float progress) {
        for (const auto& write : writers) {
            write(curve.Evaluate(progress * duration));
        }
    };
    co_await Host::EachFrameFor(duration, show, look->Lifetime());
}

}  // namespace

Host::Task<> CommandEntityHologram::PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) {
    return ForEachTargetAsync(processor, [this, token](const auto& entity) { return SwitchAsync(*entity, token); });
}

Host::Task<> CommandEntityHologram::SwitchAsync(const BaseEntity& entity, Host::CancellationToken token) const {
    const auto look = entity.GetAddon<BaseEntityAddonRenderer>();
    if (!look) {
        return {};
    }
    SetKeyword(*look, "_ENABLE_HOLOGRAM", IsEnable);
    // The keyword has been switched by now in either case; a glitch follows only when the hologram
    // comes on.
    if (!IsEnable || !IsFadeGlitch) {
        return {};
    }
    const auto fade = FadeGlitchAsync(look, Curve);
    return CommandUtility::WaitOrLetRun(CommandUtility::UntilOverAsync(fade, std::move(token)), IsWaitFade);
}

Host::Task<> CommandEntityShaderProperty::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    for (const auto& look : GetTargetedAddons<BaseEntityAddonRenderer>(processor)) {
        for (const auto& material : look->ManagedMaterials()) {
            if (material && material->Has(PropertyName) &&
                (MaterialName.empty() || MaterialName == material->ObjectName())) {
                StartTween(material, *look);
            }
        }
    }
    return {};
}

// Builds the tween in a generic lambda, so that the four data types share one set of rules for
// easing and ending. The inner lambdas capture by value because the tween calls them after this
// method has returned.
void CommandEntityShaderProperty::StartTween(const Host::Ref<Host::Material>& material, Host::Object& owner) const {
    const auto tween = [&]<class T>(T start, T target) {
        const int id = Host::PropertyId(PropertyName);
        const auto write = [material, id](T value) { material->Set(id, value); };
        // The tween begins at the stored start value, not at what the material shows at that
        // moment, so the property may jump when it starts.
        Host::Tween::To([start] { return start; }, write, target, EaseParameter.Duration)
            .Ease(EaseParameter.EaseType)
            .LinkTo(material->Changing(id).Start().Token())
            .LinkTo(&owner);
    };
    switch (Type) {
        case DataType::Int:
            return tween(StartInt, TargetInt);
        case DataType::Float:
            return tween(StartFloat, TargetFloat);
        // `T` is deduced from the arguments, so the explicit casts let colours be tweened as four
        // floats, just like vectors.
        case DataType::Color:
            return tween(glm::vec4(StartColor), glm::vec4(TargetColor));
        case DataType::Vecotr:
            return tween(StartVector, TargetVector);
    }
}

Host::Task<> CommandEntityShaderKeyword::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    if (Type == Types::空間フェード無効化) {
        for (const auto& look : GetTargetedAddons<BaseEntityAddonRenderer>(processor)) {
            // The keyword is a negative one: `IsOn` true switches the area fade off for these
            // materials.
            SetKeyword(*look, "_DISABLE_RADIUS_TRANSITION", IsOn);
        }
    }
    return {};
}

Host::Task<> CommandEntityChangeMaterial::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    for (const auto& look : GetTargetedAddons<BaseEntityAddonRenderer>(processor)) {
        look->ChangeMaterialsToAddtional(Index);
    }
    return {};
}

Host::Task<> CommandEntityChangeTexture::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    // Asks for the character renderer rather than the base one, so targets with another kind of
    // renderer are left alone.
    for (const auto& look : GetTargetedAddons<EntityAddonRendererChara>(processor)) {
        look->SetTexture(TextureType);
    }
    return {};
}

}  // namespace Fennic::Velin
