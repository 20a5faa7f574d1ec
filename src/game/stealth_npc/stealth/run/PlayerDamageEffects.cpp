/*
 * Shows the player's injuries on the screen, as a brief red flash and as a vignette whose strength
 * depends on an index. The two components work apart from each other. The flash creates its blend
 * element once the engine is ready and disposes of it at the end, while the vignette reserves its
 * mode when enabled and releases it when disabled.
 */
#include "game/stealth_npc/stealth/run/PlayerDamageEffects.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/rendering/VignetteContainer.h"
#include "foundation/animation/ColorBlendContainer.h"
#include "foundation/data/ColorDefine.h"

namespace Fennic::Solvane::Stealth {

using Velin::VelinManager;
using Velin::VignetteElement;

namespace {

/// Empty while there is no engine, as when the program ends.
Host::Ref<Velin::VignetteContainer> Vignettes() {
    return VelinManager::IsExistAndInitialized() ? VelinManager::VignetteContainer() : nullptr;
}

}  // namespace

// ---- The flash ----

void PlayerDamageEffect::DoFlash() {
    // Null until the engine has finished its start, and a flash asked for before that is dropped.
    // The tween ignores the time scale, so it also fades in slow motion.
    if (m_blendElementRedFlash) {
        m_blendElementRedFlash
            ->TweenAsync(m_colorDamageFlash, ColorDefine::TransparentBlack, m_durationFlash,
                         {.ignoreTimeScale = true, .skipOnDispose = true})
            .Forget();
    }
}

void PlayerDamageEffect::OnStarted() {
    constexpr int Priority = 20;
    VelinManager::InitializeCompletedAsObservable()
        .Subscribe([this] {
            m_blendElementRedFlash = VelinManager::Screen()->BlendContainerFadeNormal().CreateElement(
                Priority, ColorDefine::TransparentBlack);
        })
        .AddTo(this);
}

void PlayerDamageEffect::OnDestroyed() {
    if (m_blendElementRedFlash) {
        m_blendElementRedFlash->SkipTween();  // or the view would keep the colour of this moment
        m_blendElementRedFlash->Dispose();
    }
}

// ---- The vignette ----

Host::Task<> StealthPlayerVignette::PlayVignette(int index, Host::CancellationToken token) {
    const auto vignettes = Vignettes();
    if (!vignettes || !IsActiveAndEnabled() || TargetIntensityList.empty()) {  // a late hit, once he is out
        return {};
    }
    // An index out of range takes the nearest entry: with three strengths, 5 gives the last and -1
    // the first. The list must not be empty here, since `std::clamp` needs an upper bound that is
    // not below the lower one.
    const int last = static_cast<int>(TargetIntensityList.size()) - 1;
    const float strength = TargetIntensityList[static_cast<std::size_t>(std::clamp(index, 0, last))];
    vignettes->OverrideVignetteSetting(TargetColorMode, TargetColor, TargetSmoothness, TargetRounded,
                                       VignetteElement::InGame);
    vignettes->UpdateVignetteMaxStrength(strength, VignetteElement::InGame);
    return vignettes->StartVignetteAsync(strength, TargetDuration, TargetSmoothness, VignetteElement::InGame, token);
}

void StealthPlayerVignette::OnEnabled() {
    if (const auto vignettes = Vignettes()) {
        // `this` marks the holder of the mode, and `OnDisabled` must pass the same pointer to
        // release it.
        vignettes->ReserveVignetteMode(Velin::VignetteMode::Stealth, this);
    }
}

void StealthPlayerVignette::OnDisabled() {
    if (const auto vignettes = Vignettes()) {
        // Ends a vignette that may still be playing before its mode is given up.
        vignettes->EndVignette(0, 0, VignetteElement::InGame);
        vignettes->DisposeVignetteMode(this);
    }
}

}  // namespace Fennic::Solvane::Stealth
