/*
 * Compares the eye's horizontal distance with two limits in each frame and starts an animation
 * when the resulting state changes. The pictogram and the plate with the name take turns: one is
 * faded out and deactivated before the other appears. The animations are built from shared steps
 * and run under a token from one run slot, so that a new state replaces the running animation. The
 * steps read their start values from the visuals, which lets them continue from a half-finished
 * look.
 */
#include "game/exploration/visor/NextAreaDisplayer.h"

#include "engine/player/PlayerMath.h"
#include "game/exploration/visor/AlphaTween.h"
#include "host/objects/SceneObject.h"
#include "host/panel/TextVisual.h"
#include "host/picture/Camera.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "host/services/TextBinder.h"
#include "host/tweens/Sequence.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane::NextAreaDisplayer {
namespace {

const int BaseColor = Host::PropertyId("_BaseColor");
const int SubColor = Host::PropertyId("_SubColor");

// A material without the property is left as it is.
void Tint(Host::SpriteVisual& sprite, int property, const Host::Color& color) {
    if (const auto material = sprite.OwnMaterial(); material->Has(property)) {
        material->SetColor(property, color);
    }
}

Host::Tween FadeProperty(Host::SpriteVisual& sprite, int property, float end, float seconds) {
    const auto material = sprite.OwnMaterial();
    // The colour is read anew at each step and only its alpha is replaced, so a tint set by the
    // skin survives the fade.
    return Host::Tween::To(
        [=] { return material->GetColor(property).a; },
        [=](float alpha) { material->SetColor(property, material->GetColor(property).WithAlpha(alpha)); }, end,
        seconds);
}

}  // namespace

void NextAreaDisplayer::OnStarted() {
    if (!m_areaDisplayerSkin) {
        return;
    }
    const Host::Color& color = m_areaDisplayerSkin->SkinColor();
    SetWidth(m_backgroundMinWidth);
    Tint(*m_backgroundRenderer, SubColor, color);
    Tint(*m_pictogramRenderer, BaseColor, color);
    m_pictogramRenderer->SetSprite(m_areaDisplayerSkin->PictogramImage());
    // The text starts transparent, because its first fade begins at the alpha it finds.
    m_nextAreaText->SetColor(color.WithAlpha(0));
    m_nextAreaLocalizeStringEvent->SetReference(m_localizedAreaName);

    // Everything starts hidden while the state is still NotApplicable. The first calculated state
    // therefore always differs and starts an animation.
    ShowPictogram(false);
    m_backgroundRenderer->Self()->SetActive(false);
    m_nextAreaText->Self()->SetActive(false);
}

// ---- The state ----

void NextAreaDisplayer::OnFrame() {
    const auto& platform = Platform::VRPlatformManager::Instance();
    if (!m_areaDisplayerSkin || !platform) {
        return;
    }
    if (const State state = CalculateFocus(platform->EyeCamera()->Place()->Position()); state != m_state) {
        ExecuteStateAnimation(state).Forget();
    }
}

NextAreaDisplayer::State NextAreaDisplayer::CalculateFocus(const glm::vec3& eye) const {
    const glm::vec3 way = Velin::PlayerMath::Flat(eye - Place()->Position());
    const float squared = glm::dot(way, way);
    // Squared lengths are compared, which needs no root. With limits of 3 and 20, a distance of 3
    // gives 9 and is Focused, 20 gives 400 and is still Visible, and 21 gives 441 and is
    // NonVisible. The outer limit is tested first, so it wins if the two are set the wrong way
    // round.
    if (squared > m_visibleDistance * m_visibleDistance) {
        return State::NonVisible;
    }
    return squared <= m_focusDistance * m_focusDistance ? State::Focused : State::Visible;
}

Host::Task<> NextAreaDisplayer::ExecuteStateAnimation(State newState) {
    const Token token = m_stateChanges.Start(Lifetime()).Token();
    // The state changes before the first wait. Otherwise the next frame would see the old state
    // and start the same animation again.
    const State previous = std::exchange(m_state, newState);
    // An animation that was cut short may have left the plate up, whatever the previous state is.
    const bool isNameShown = previous == State::Focused || m_backgroundRenderer->Self()->IsActiveSelf();

    if (newState == State::Focused) {
        // Coming straight from far away, the pictogram appears briefly before the plate replaces
        // it.
        if (previous == State::NonVisible && !isNameShown) {
            co_await VisibleAnimation(token);
        }
        co_await FocusOnAnimation(token);
    } else if (newState == State::Visible) {
        // FocusOffAnimation ends by showing the pictogram itself, so one of the two is enough.
        co_await (isNameShown ? FocusOffAnimation(token) : VisibleAnimation(token));
    } else {
        // The plate is closed first. That brings the pictogram back, which the next step then
        // fades out.
        if (isNameShown) {
            co_await FocusOffAnimation(token);
        }
        co_await NonVisibleAnimation(token);
    }
}

// ---- The animations ----

Host::Task<> NextAreaDisplayer::NonVisibleAnimation(Token token) {
    co_await FadePictogramAsync(0, m_pictogramFadeOutDuration, token);
    // Deactivated only after the fade, which would otherwise not be seen.
    ShowPictogram(false);
}

Host::Task<> NextAreaDisplayer::VisibleAnimation(Token token) {
    ShowPictogram(true);
    return FadePictogramAsync(1, m_pictogramFadeInDuration, std::move(token));
}

Host::Task<> NextAreaDisplayer::FocusOnAnimation(Token token) {
    // The order matters: the pictogram goes, the plate widens, and only then does the name appear
    // on it.
    co_await NonVisibleAnimation(token);
    m_backgroundRenderer->Self()->SetActive(true);
    co_await UpdateSpriteWidthAsync(m_backgroundMaxWidth, m_backgroundLargeDuration, token);
    m_nextAreaText->Self()->SetActive(true);
    co_await AlphaTween::To(m_nextAreaText, 1, m_textFadeInDuration).LinkTo(this).Async(token);
}

Host::Task<> NextAreaDisplayer::FocusOffAnimation(Token token) {
    // The reverse order of FocusOnAnimation, so the name is never left on a narrow plate.
    co_await AlphaTween::To(m_nextAreaText, 0, m_textFadeOutDuration).LinkTo(this).Async(token);
    m_nextAreaText->Self()->SetActive(false);
    co_await UpdateSpriteWidthAsync(m_backgroundMinWidth, m_backgroundSmallDuration, token);
    m_backgroundRenderer->Self()->SetActive(false);
    co_await VisibleAnimation(token);
}

// ---- Their steps ----

void NextAreaDisplayer::ShowPictogram(bool isShown) {
    m_pictogramRenderer->Self()->SetActive(isShown);
    m_pictogramBaseRenderer->Self()->SetActive(isShown);
}

Host::Task<> NextAreaDisplayer::FadePictogramAsync(float alpha, float duration, Token token) {
    // The three fades run side by side, so together they take one duration. The base has two
    // tints, and both must fade for it to vanish.
    return Host::Sequence()
        .Append(FadeProperty(*m_pictogramRenderer, BaseColor, alpha, duration))
        .Join(FadeProperty(*m_pictogramBaseRenderer, BaseColor, alpha, duration))
        .Join(FadeProperty(*m_pictogramBaseRenderer, SubColor, alpha, duration))
        .LinkTo(this)
        .Async(std::move(token));
}

/// Unlike the fades, a cancelled change of width stays where it is.
Host::Task<> NextAreaDisplayer::UpdateSpriteWidthAsync(float endValue, float duration, Token token) {
    if (duration == 0) {
        SetWidth(endValue);
        return {};
    }
    // The start is the current width, so a plate stopped halfway grows or shrinks from there.
    return Host::Tween::To([this] { return m_backgroundRenderer->Size().x; }, [this](float width) { SetWidth(width); },
                           endValue, duration)
        .Ease(Host::Ease::Linear)
        .LinkTo(this)
        .Async(std::move(token), Host::OnCancel::StopAndThrow);
}

void NextAreaDisplayer::SetWidth(float width) {
    m_backgroundRenderer->SetSize({width, m_backgroundRenderer->Size().y});
}

}  // namespace Fennic::Solvane::NextAreaDisplayer
