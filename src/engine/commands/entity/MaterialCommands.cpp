#include "engine/commands/entity/MaterialCommands.h"

#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "engine/entities/looks/EntityAddonRendererChara.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/picture/materials/Material.h"
#include "host/tweens/Tween.h"

namespace Fennic::Velin {
namespace {

void SetKeyword(const BaseEntityAddonRenderer& look, Host::Property keyword, bool isOn) {
    for (const auto& material : look.ManagedMaterials()) {
        if (material) {
            material->SetKeyword(keyword, isOn);
        }
    }
}

void SetGlitchIntensity(const BaseEntityAddonRenderer& look, float intensity) {
    static const int GlitchIntensity = Host::PropertyId("_GlitchIntensity");
    for (const auto& material : look.ManagedMaterials()) {
        if (material) {
            material->SetFloat(GlitchIntensity, intensity);
        }
    }
}

Host::Task<> FadeGlitchAsync(Host::Ref<BaseEntityAddonRenderer> look, Host::Curve curve) {
    const auto duration = static_cast<float>(curve.KeyCount());
    for (float time = 0; look && time <= duration;) {
        SetGlitchIntensity(*look, curve.Evaluate(time));
        time += Host::Clock::FrameTime();
        co_await Host::NextFrame();
    }
    if (look) {
        SetGlitchIntensity(*look, curve.Evaluate(duration));
    }
}

}  // namespace

Host::Task<> CommandEntityHologram::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    return ForEachTargetAsync(processor, [this](const auto& entity) { return SwitchAsync(*entity); });
}

Host::Task<> CommandEntityHologram::SwitchAsync(const BaseEntity& entity) const {
    const auto look = entity.GetAddon<BaseEntityAddonRenderer>();
    if (!look) {
        return {};
    }
    SetKeyword(*look, "_ENABLE_HOLOGRAM", IsEnable);
    if (!IsEnable || !IsFadeGlitch) {
        return {};
    }
    if (IsWaitFade) {
        return FadeGlitchAsync(look, Curve);
    }
    FadeGlitchAsync(look, Curve).Forget();
    return {};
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

void CommandEntityShaderProperty::StartTween(const Host::Ref<Host::Material>& material, Host::Object& owner) const {
    const auto tween = [&]<class T>(T start, T target) {
        const auto write = [material, id = Host::PropertyId(PropertyName)](T value) { material->Set(id, value); };
        Host::Tween::To([start] { return start; }, write, target, EaseParameter.Duration)
            .Ease(EaseParameter.EaseType)
            .LinkTo(&owner);
    };
    switch (Type) {
        case DataType::Int:
            return tween(StartInt, TargetInt);
        case DataType::Float:
            return tween(StartFloat, TargetFloat);
        case DataType::Color:
            return tween(glm::vec4(StartColor), glm::vec4(TargetColor));
        case DataType::Vecotr:
            return tween(StartVector, TargetVector);
    }
}

Host::Task<> CommandEntityShaderKeyword::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    if (Type == Types::空間フェード無効化) {
        for (const auto& look : GetTargetedAddons<BaseEntityAddonRenderer>(processor)) {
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
    for (const auto& look : GetTargetedAddons<EntityAddonRendererChara>(processor)) {
        look->SetTexture(TextureType);
    }
    return {};
}

}  // namespace Fennic::Velin
