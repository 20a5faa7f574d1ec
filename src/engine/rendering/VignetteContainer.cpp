/*
 * Runs the three vignettes from two inputs, modes and fades. A change of the highest reserved mode
 * reaches `OnModeChanged`, which switches the volumes and sets their weights, while fades write
 * intensity and smoothness into the effects. Both meet in the `Element` states: a fade begins only
 * if the mode uses its vignette, so the mode has to be reserved first. `OnFrame` compares the
 * strengths that the fades leave there, and lowers the in-game volume's weight while the comfort
 * vignette takes over.
 */
#include "engine/rendering/VignetteContainer.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/rendering/VignetteParameterData.h"
#include "foundation/data/ColorDefine.h"
#include "host/base/Errors.h"
#include "host/frame/Clock.h"
#include "host/frame/PlayTime.h"
#include "host/frame/Waits.h"
#include "host/objects/SceneObject.h"

#include <algorithm>
#include <utility>

namespace Fennic::Velin {

Host::Ref<VignetteContainer> VignetteContainer::Find() {
    return VelinManager::HasInstance() ? VelinManager::VignetteContainer() : nullptr;
}

// ---- Setting up ----

void VignetteContainer::OnCreated() {
    // The volumes have to be registered before the subscription below, which can deliver a mode at
    // once, and `OnModeChanged` works on them.
    SetUp(VignetteElement::Locomotion, m_locomotionVignetteVolume);
    SetUp(VignetteElement::InGame, m_inGameVignetteVolume);
    SetUp(VignetteElement::Preview, m_previewVignetteVolume);

    // While nobody has reserved a mode, the current level is only a default value, and is skipped.
    const bool isReserved = m_reserveVignetteMode.CurrentPriority() != ReservePriorityList::DEFAULT_PRIORITY_VALUE;
    m_reserveVignetteMode.ReactiveCurrentPriority()
        .Skip(isReserved ? 0 : 1)
        .Subscribe([this](int level) { OnModeChanged(static_cast<VignetteMode>(level)); })
        .AddTo(this);
}

void VignetteContainer::SetUp(VignetteElement element, const Host::Ref<Host::ScreenVolume>& volume) {
    constexpr float HardEdge = 0.01f;
    Element& state = StateOf(element);
    state.volume = volume;
    state.effect = volume ? volume->Find<Host::Vignette>() : nullptr;
    if (state.effect) {
        // Matches the initial `strength` of 0; an intensity authored in the volume could otherwise
        // show before the first fade.
        state.effect->intensity.Override(0);
        OverrideVignetteSetting(Host::Vignette::ColorModes::Default, ColorDefine::Black, HardEdge, true, element);
    }
}

VignetteContainer::Element& VignetteContainer::StateOf(VignetteElement element) {
    // An enum can hold numbers outside its list, so the index is checked first: 0 to 2 pass, -1
    // and 3 throw.
    const int index = std::to_underlying(element);
    if (index < 0 || index >= std::ssize(m_elements)) {
        throw Host::ArgumentOutOfRangeException("element", index);
    }
    return m_elements[index];
}

const std::shared_ptr<Host::Vignette>& VignetteContainer::LocomotionVignette() const {
    return m_elements[std::to_underlying(VignetteElement::Locomotion)].effect;
}

const std::shared_ptr<Host::Vignette>& VignetteContainer::InGameVignette() const {
    return m_elements[std::to_underlying(VignetteElement::InGame)].effect;
}

void VignetteContainer::UpdateVignetteMaxStrength(float newMaxStrength, VignetteElement element) {
    // Only stored here: a running fade does not change, and `FadeOutAsync` reads the limit when it
    // is called. Fading in ignores it.
    StateOf(element).maxStrength = newMaxStrength;
}

void VignetteContainer::OverrideVignetteSetting(Host::Vignette::ColorModes colorModes, const Host::Color& color,
                                                float smoothness, bool isRounded, VignetteElement element) {
    if (const auto& effect = StateOf(element).effect) {
        effect->mode.Override(colorModes);
        effect->color.Override(ToLinear(color));
        effect->smoothness.Override(smoothness);
        effect->rounded.Override(isRounded);
    }
}

// ---- Modes ----

void VignetteContainer::ReserveVignetteMode(VignetteMode mode, const Host::Identity& obj) {
    m_reserveVignetteMode.AddReserve(std::to_underlying(mode), obj);
}

void VignetteContainer::DisposeVignetteMode(const Host::Identity& obj) {
    m_reserveVignetteMode.RemoveReserve(obj);
}

std::shared_ptr<ReserveContainer::ScopeToken> VignetteContainer::CreateReserveTokenVignetteMode(VignetteMode mode) {
    return m_reserveVignetteMode.CreateReserveToken(std::to_underlying(mode));
}

void VignetteContainer::OnModeChanged(VignetteMode mode) {
    if (const VignetteParam* const param = ParamOf(mode)) {
        // The names bind by position, so they must follow the order of `VignetteElement`.
        auto& [locomotion, inGame, preview] = m_elements;
        locomotion.isUsed = param->UseLocomotionVignette();
        locomotion.weight = param->LocomotionVignetteWeight();
        inGame.isUsed = param->UseInGameVignette();
        inGame.weight = param->InGameVignetteWeight();
        preview.isUsed = param->UsePreviewVignette();
        preview.weight = param->PreviewVignetteWeight();
    }
    // Also runs when no mode is held: the kept values are written again, which undoes a weight
    // reduced by `OnFrame` until its next run.
    for (const Element& element : m_elements) {
        if (element.volume) {
            element.volume->Self()->SetActive(element.isUsed);
            element.volume->SetWeight(element.weight);
        }
    }
}

/// Null when nobody holds a mode.
const VignetteParam* VignetteContainer::ParamOf(VignetteMode mode) const {
    switch (mode) {
        case VignetteMode::Locomotion:
            return &m_vignetteParameterData->LocomotionVignetteParam();
        case VignetteMode::InGame:
            return &m_vignetteParameterData->InGameVignetteParam();
        case VignetteMode::Stealth:
            return &m_vignetteParameterData->StealthVignetteParam();
        case VignetteMode::Preview:
            return &m_vignetteParameterData->PreviewVignetteParam();
        default:
            return nullptr;
    }
}

void VignetteContainer::OnFrame() {
    const auto& [locomotion, inGame, preview] = m_elements;
    const auto& walking = VelinManager::HasInstance() ? VelinManager::Locomotion() : nullptr;
    if (!walking || !locomotion.isUsed || !inGame.isUsed || !inGame.volume) {
        return;
    }
    const float fullComfort = LocomotionController::ShownVignetteStrength(walking->VignetteStrength());
    // The test for more than 0 also protects the division below. At equal strength the comfort
    // vignette wins.
    const bool isReplaced = fullComfort > 0 && fullComfort >= inGame.strength;
    // The weight falls as the comfort vignette opens: with `fullComfort` 0.6, an in-game strength
    // of 0.4 and a locomotion strength of 0.15, a quarter is open and 0.75 of the mode's weight
    // remains. Starting from `inGame.weight` in every frame keeps the reduction from piling up.
    inGame.volume->SetWeight(inGame.weight * (isReplaced ? 1 - locomotion.strength / fullComfort : 1));
}

// ---- Fades ----

void VignetteContainer::StartVignette(float endValue, float duration, float smoothness, VignetteElement element,
                                      Token token) {
    FadeInAsync(StateOf(element), endValue, duration, smoothness, std::move(token)).Forget();
}

Host::Task<> VignetteContainer::StartVignetteAsync(float endValue, float duration, float smoothness,
                                                   VignetteElement element, Token token) {
    co_await FadeInAsync(StateOf(element), endValue, duration, smoothness, std::move(token));
}

void VignetteContainer::EndVignette(float duration, float smoothness, VignetteElement element, Token token) {
    FadeOutAsync(StateOf(element), duration, smoothness, std::move(token)).Forget();
}

Host::Task<> VignetteContainer::EndVignetteAsync(float duration, float smoothness, VignetteElement element,
                                                 Token token) {
    co_await FadeOutAsync(StateOf(element), duration, smoothness, std::move(token));
}

Host::Task<> VignetteContainer::FadeInAsync(Element& element, float endValue, float duration, float smoothness,
                                            Token token) {
    // Starting at the current strength lets a fade that replaces another continue without a jump.
    const float begin = std::max(element.strength, MIN_VIGNETTE_STRENGTH);
    return FadeAsync(element, begin, endValue, duration, smoothness, std::move(token));
}

Host::Task<> VignetteContainer::FadeOutAsync(Element& element, float duration, float smoothness, Token token) {
    // With a strength of 0.8 and a limit of 0.6, the first step drops to 0.6 and the fade goes on
    // from there. With a limit of 0, the vignette vanishes at the first step, but the task still
    // lasts for `duration`.
    const float begin = std::min(element.strength, element.maxStrength);
    return FadeAsync(element, begin, 0, duration, smoothness, std::move(token));
}

// `element` is a member, which the running task keeps in memory along with the container.
Host::Task<> VignetteContainer::FadeAsync(Element& element, float begin, float end, float duration, float smoothness,
                                          Token token) {
    // Checked once, before the slot is taken: a skipped fade does not cancel a running one, and a
    // fade that has begun goes on when the mode changes.
    if (!element.isUsed || !element.effect) {
        co_return;
    }
    const auto stop = Host::CancellationSource::Linked(token, Lifetime());
    const auto run = element.fading.Start(stop.Token());
    const bool isOfStory = &element == &StateOf(VignetteElement::InGame);  // the comfort vignette opens in a pause, too
    const Host::PlayTime time;
    // For a duration of 0 the loop is skipped, and the end value is shown at once. Otherwise the
    // first step shows `begin`, and time is added only after the wait.
    for (float elapsed = 0; elapsed < duration; elapsed += isOfStory ? time.FrameTime() : Host::Clock::FrameTime()) {
        if (run.Token().IsCancelled()) {
            co_return;
        }
        // In a fade from 0 to 0.6 over 0.5 seconds, 0.25 elapsed seconds give 0.3.
        element.Show(Host::Lerp(begin, end, elapsed / std::max(MIN_VIGNETTE_DURATION, duration)), smoothness);
        co_await Host::NextFrame(Host::FramePoint::LateLast, run.Token());
    }
    // The loop ends once `elapsed` reaches `duration`, so its last step stays short of the end
    // value.
    element.Show(end, smoothness);
}

// The strength is also kept, for `OnFrame` and as the start of the next fade. An effect must
// exist, which `FadeAsync` checks.
void VignetteContainer::Element::Show(float newStrength, float smoothness) {
    strength = newStrength;
    effect->intensity.Override(strength);
    effect->smoothness.Override(smoothness);
}

}  // namespace Fennic::Velin
