/*
 * Drives one button by its state and an emission level. State changes, presses and flashes steer
 * the level through `SetButtonEmission`, and `OnFrame` turns level and state into the colours of
 * the face and the frame, so the other methods need not paint. A press is handed to the owner in
 * two steps, the answer on the push and the decision on the release. Fades and slides are tweens,
 * and the running one is killed before its successor starts.
 */
#include "game/minigames/pattern/views/SubQuest001Button.h"

#include "engine/player/TrackingSpace.h"
#include "game/interaction/hands/PlayerHands.h"
#include "game/minigames/pattern/ObjectMove.h"
#include "game/minigames/pattern/SubQuest001Behaviour.h"
#include "game/minigames/pattern/views/SubQuest001ButtonColorSetting.h"
#include "game/minigames/pattern/views/SubQuest001ButtonSound.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/picture/visuals/Visual.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane::SubQuest {
namespace {

using enum InteractableState;

// Emission levels.
constexpr float Dark = 0;
// The levels must stay 1 apart, since `EmissionFactor` uses `level` and `level - Lit` directly as
// blend fractions.
constexpr float Lit = 1;
constexpr float Glow = 2;

// Seconds.
constexpr float RampTime = 0.1f;
constexpr float SlideTime = 0.5f;

// For so many pictures a flash stays at its brightest, even where they come slowly.
constexpr int FewestBrightPictures = 3;

void Paint(Host::Visual& visual, const Host::Color& base, const Host::Color& emission) {
    // The ids are static, so the names are looked up once, at the first call.
    static const int BaseColorId = Host::PropertyId("_BaseColor");
    static const int EmissionColorId = Host::PropertyId("_EmissionColor");
    Host::Material& material = *visual.OwnMaterial();
    material.SetColor(BaseColorId, base);
    material.SetColor(EmissionColorId, emission);
}

}  // namespace

// ---- Each frame ----

void SubQuest001Button::OnEnabled() {
    // Finishes the turn at once, so that a button that appears already faces the player instead of
    // swinging round.
    LookAtToPlayer();
    m_lookAt.ForceFinish();
}

void SubQuest001Button::OnStarted() {
    if (m_isDebugMode) {
        ChangeInteractableState(m_debugDefaultState);
        SetMaterialInfo(m_debugEmotionType, m_debugDefaultColor, m_debugDefaultUV);
    }
}

void SubQuest001Button::OnFrame() {
    // A new turn starts only when the last one is complete, so the button follows the head in
    // steps of `m_lookAtTime`.
    if (m_lookAt.Complete()) {
        LookAtToPlayer();
    }
    m_lookAt.Update();
    if (m_isDebugMode) {
        ApplyDebugColors();
    }
    if (ButtonSurfaceRender) {
        PaintFace();
    }
    if (ButtonFrameRendererB) {
        PaintFrame();
    }
}

void SubQuest001Button::LookAtToPlayer() {
    if (Platform::VRPlatformManager::HasInstance()) {
        // The vector runs from the head to the button, and scaling its height flattens the tilt.
        // With the head 0.5 m above a button that is 1 m away, the height goes from -0.5 to -0.2
        // at a rate of 0.4, which is a tilt of about 11 degrees instead of 27.
        glm::vec3 away = Place()->Position() - Velin::TrackingSpace::Head().Position();
        away.y *= m_lookAtXRate;
        m_lookAt.LookAtTarget(Place(), Host::Normalised(away), m_lookAtTime);
    }
}

// ---- State ----

void SubQuest001Button::ChangeInteractableState(InteractableState state) {
    const InteractableState old = std::exchange(m_state, state);
    // Any other state is stored, but changes neither the light nor the position here.
    if (state != Invisible && state != Locked && state != Touchable) {
        return;
    }
    Self()->SetActive(state != Invisible);
    SetIntaractionActive(state == Touchable, state == Locked ? m_lockedOffset : 0);
    // The level drops to dark at once when the button vanishes, and is set without a fade when it
    // appears. Setting the same visible state again leaves a running fade or flash alone.
    if (state == Invisible) {
        SetButtonEmission(Dark);
    } else if (state != old) {
        SetButtonEmission(GetTargetIntensity(), old == Invisible ? 0 : RampTime);
    }
    if (m_offsetInitialized) {
        // A button that appears gets its position without a visible slide. An invisible one is
        // sent to the locked offset, like a locked one.
        const bool appears = old == Invisible && state != Invisible;
        ButtonToLocalZ(state == Touchable ? 0 : m_lockedOffset, SlideTime, appears);
    }
}

/// `lockedDepth` is by how many metres a push button's stroke is shortened.
void SubQuest001Button::SetIntaractionActive(bool value, float lockedDepth) {
    // A push button stays enabled and ignores `value`, as its shortened stroke is what holds it
    // back while locked. For an invisible button the stroke is not shortened.
    if (const auto push = Interaction.As<PushInteractable>()) {
        push->SetInteractionLayers(m_enabledLayerMask);
        push->SetMaxTriggerOffset(lockedDepth);
    } else if (Interaction) {
        Interaction->SetEnabled(value);
    }
}

void SubQuest001Button::OnButtonTrigger(const PushInteractable::InteractionArgs& args) {
    // Set before the owner is called, so a flash that the owner starts from `PushAnswer` only
    // sounds. The glow also starts first, so a state change made there can replace it.
    m_buttonPushed = true;
    StartGlow();
    Solvane::Interaction::PlayerHands::Vibrate(args.Interactor,
                                               {.intensity = m_hapticAmplitude, .duration = m_hapticDuration});
    if (m_state == Touchable && m_owner) {
        m_owner->PushAnswer(this);
    }
    m_buttonSound->CallPushEvent(m_uvOffset);
}

void SubQuest001Button::OnButtonUnTrigger(const PushInteractable::InteractionArgs&) {
    EndGlow();
    // The state is checked again on release: a button that was locked while held down does not
    // decide the answer. `m_buttonPushed` is cleared last, so a flash started from within
    // `DecideAnswer` still counts as one during a press.
    if (m_state == Touchable && m_owner) {
        m_owner->DecideAnswer();
    }
    m_buttonPushed = false;
}

// ---- The emission level ----

void SubQuest001Button::FlashGlow() {
    // This also covers a button whose parent is inactive.
    if (!Self()->IsActiveInHierarchy()) {
        return;
    }
    if (!m_buttonPushed) {
        ButtonFlashGlow(Lifetime()).Forget();
    }
    m_buttonSound->CallFlashEvent(m_uvOffset);
}

Host::Task<> SubQuest001Button::ButtonFlashGlow(Host::CancellationToken token) {
    // Rises, holds and falls, which takes 0.075 + 0.04 + 0.075 = 0.19 seconds with the default
    // times. Meanwhile `m_flashGlowing` lets even a locked button shine like a touchable one.
    const auto flash = m_flashing.Start(token);
    m_flashGlowing = true;
    const Host::Finally ended([&] {
        // An older flash may end after a newer one has begun, and must not clear the flag that now
        // belongs to the newer one.
        if (flash.IsNewest()) {
            m_flashGlowing = false;
        }
    });
    SetButtonEmission(Glow, m_glowTime);
    co_await Host::Delay(m_glowTime, flash.Token());
    // Created before the delay and awaited after it, so the hold lasts for the longer of the two
    // waits, not their sum. At 30 pictures a second, three of them take 0.1 seconds and outlast
    // the default 0.04.
    const Host::Task<> pictures = Host::Frames(FewestBrightPictures, flash.Token());
    co_await Host::Delay(m_glowingTime, flash.Token());
    co_await pictures;
    // The target is read only now, so a state change during the flash decides where the light
    // falls to. The wait after it keeps the flag set until the fall is over.
    SetButtonEmission(GetTargetIntensity(), m_glowTime);
    co_await Host::Delay(m_glowTime, flash.Token());
}

void SubQuest001Button::StartGlow() {
    SetButtonEmission(Glow, RampTime);
}

void SubQuest001Button::EndGlow() {
    SetButtonEmission(GetTargetIntensity(), RampTime);
}

float SubQuest001Button::GetTargetIntensity() const {
    return m_state == Touchable ? Lit : Dark;
}

void SubQuest001Button::SetButtonEmission(float intensity, float time) {
    // Two ramps would both write `m_currentEmission`. The new one starts from the level reached so
    // far, so an interrupted fade goes on without a jump.
    m_emissionRamp.Kill();
    if (time <= 0) {
        m_currentEmission = intensity;
        return;
    }
    m_emissionRamp = Host::Tween::To([this] { return m_currentEmission; },
                                     [this](float level) { m_currentEmission = level; }, intensity, time)
                         .Ease(Host::Ease::Linear)
                         .LinkTo(this);
}

// ---- Colours ----

void SubQuest001Button::SetMaterialInfo(EmotionType emotionType, const Host::Color& color, const IconCell& uvOffset) {
    m_emotionType = emotionType;
    m_uvOffset = uvOffset;
    if (ButtonSurfaceRender) {
        m_buttonBaseColor = m_buttonInsideColor = color;
        Host::Material& face = *ButtonSurfaceRender->OwnMaterial();
        // The vertical offset is negated: cell (2, 1) gives (2, -1) times the cell size.
        face.SetTextureOffset(face.GetShader()->MainTexture(), glm::vec2(uvOffset.x, -uvOffset.y) * IconCell::Size);
    }
}

void SubQuest001Button::ApplyDebugColors() {
    const auto& pairs = m_buttonColorSetting->ButtonSufaceColors;
    // The default index of -1 counts as not listed and selects the two debug colours.
    const bool isListed = m_debugColorIndex >= 0 && m_debugColorIndex < std::ssize(pairs);
    m_buttonBaseColor = isListed ? pairs[m_debugColorIndex].BaseColor : m_debugDefaultColor;
    m_buttonInsideColor = isListed ? pairs[m_debugColorIndex].EmissionColor : m_debugInsideColor;
}

/// Returns the factor for the current level. A locked button is never lit: it goes evenly from dark to its own glow.
float SubQuest001Button::EmissionFactor(float dark, float lit, float glowLocked, float glow) const {
    // With dark 0, lit 1, `glowLocked` 2 and `glow` 3, a level of 1.5 gives 2 for a touchable or
    // flashing button and 1.5 for a locked one.
    const float level = m_currentEmission;
    if (m_state == Touchable || m_flashGlowing) {
        return level <= Lit ? Host::Lerp(dark, lit, level) : Host::Lerp(lit, glow, level - Lit);
    }
    return m_state == Locked ? Host::Lerp(dark, glowLocked, level / Glow) : 0;
}

void SubQuest001Button::PaintFace() const {
    const SubQuest001ButtonColorSetting& setting = *m_buttonColorSetting;
    // The share of the full glow: a touchable or flashing button starts to glow above `Lit`, a
    // locked one from `Dark`. A level of 1.5 gives 0.5 for the first and 0.75 for the second.
    const float glow = m_state == Touchable || m_flashGlowing ? Host::InverseLerp(Lit, Glow, m_currentEmission)
                       : m_state == Locked                    ? Host::InverseLerp(Dark, Glow, m_currentEmission)
                                                              : 0;
    // The hue is kept, and only saturation and value move towards their glowing rates.
    const glm::vec3 hsv = Host::ToHsv(m_buttonInsideColor);
    const float saturation = Host::Lerp(setting.ButtonInsideColorRate_S, setting.ButtonInsideColorRate_On_S, glow);
    const float value = Host::Lerp(setting.ButtonInsideColorRate_V, setting.ButtonInsideColorRate_On_V, glow);
    const float emission = EmissionFactor(setting.DisableIntensity, setting.EnableIntensity,
                                          setting.ButtonGlowIntensityLocked, setting.ButtonGlowIntensity);
    Paint(*ButtonSurfaceRender, Host::FromHsv(hsv.x, hsv.y * saturation, hsv.z * value), m_buttonBaseColor * emission);
}

void SubQuest001Button::PaintFrame() const {
    const SubQuest001ButtonColorSetting& setting = *m_buttonColorSetting;
    float emission = EmissionFactor(setting.DisabledFrameEmission, setting.EnabledFrameEmisson,
                                    setting.GlowFrameEmissonLocked, setting.GlowFrameEmisson);
    // Only a touchable frame flickers. With a strength of 0.2 the factor swings between 0.8 and
    // 1.2.
    if (m_state == Touchable) {
        const double wave = std::sin(Host::Clock::Time() * setting.GlowFrameFlickEmissionSpeed);
        emission *= 1 + setting.GlowFrameFlickEmissionStlength * static_cast<float>(wave);
    }
    Paint(*ButtonFrameRendererB, setting.GetEmotionBaseColor(m_emotionType),
          setting.GetEmotionEmissionColor(m_emotionType) * emission);
}

// ---- Moves ----

void SubQuest001Button::ButtonToLocalZ(float offset, float time, bool instant) {
    // The old slide is killed even if `time` is 0, so such a call stops the face where it is.
    m_slide.Kill();
    if (time > 0) {
        m_slide =
            Host::TweenLocalPositionAlong(ButtonOffsetParent->Place(), Host::Axis::Forward, offset, instant ? 0 : time)
                .Ease(Host::Ease::OutQuad);
    }
}

void SubQuest001Button::TransformMoveTo(const glm::vec3& pos, float time) {
    // The start is the position at the time of the call, and the button's lifetime token bounds
    // the move.
    UpdateTransformMoveTo(Lifetime(), Place()->Position(), pos, time).Forget();
}

Host::Task<> SubQuest001Button::UpdateTransformMoveTo(Host::CancellationToken token, const glm::vec3& basePos,
                                                      const glm::vec3& pos, float maxtTime) {
    if (maxtTime <= 0) {
        return {};
    }
    return ObjectMove(Place(), basePos, pos, maxtTime, Host::Ease::OutQuad, std::move(token));
}

}  // namespace Fennic::Solvane::SubQuest
