/*
 * Moves a text window in and out, fades it, and gives its parts a common opacity. While the window
 * is active in its pool's sense, the update advances the fade values, the position and the two
 * opacity factors. The late update then multiplies these factors, rounds the product, and passes
 * it on when it has changed or a text reveal has ended. Plate, name frame and waves each combine
 * their own flag with that opacity, so flag and opacity may change in either order. Going to sleep
 * clears the state of the line, so a reused window starts invisible.
 */
#include "engine/text/windows/UITextWindow.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/state/StateConfig.h"
#include "engine/state/VelinStateController.h"
#include "engine/text/interface/BaseGameMenuController.h"
#include "engine/text/interface/ParamUIPreset.h"
#include "engine/text/windows/UISkins.h"
#include "engine/text/windows/UITextContent.h"
#include "engine/text/windows/UITextWave.h"
#include "foundation/core/GameUpdateManager.h"
#include "foundation/core/IfThere.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/objects/SceneObject.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Velin {
namespace {

/// The seconds that a player needs to notice the end of a text. Slow frames show it to him later.
float ReactionTime() {
    // At 0.02 seconds per frame this gives 0.34 seconds, and at 0.1 seconds per frame 0.5.
    constexpr float Seconds = 0.3f;
    constexpr float Frames = 2;
    return Seconds + Frames * Host::Clock::FrameTime();
}

/// Whether the player has opened his log himself. Only asides stand then: no sequence of the story is playing.
bool IsReadingLog() {
    const auto& log = VelinManager::MainMenuController();
    return log && log->IsOpen() && !VelinManager::Sequence()->IsNormalPlaying();
}

/// The auto-mode icon waits until less than this share of the appearing is left.
constexpr float AutoIconAppearLimit = 0.9f;

float Cubed(float value) {
    return value * value * value;
}

}  // namespace

void UITextWindow::OnCreated() {
    if (m_objectBack) {
        for (const auto& sprite : m_objectBack->GetAllBelow<Host::SpriteVisual>(Host::Inactive::Include)) {
            m_plateSprites.push_back({sprite, sprite->GetColor().a});
        }
    }
    // The sprites' authored opacities must be stored before this call. It applies an opacity of 0
    // to them, which would otherwise be recorded as authored and keep the plate invisible.
    ResetState();
    const auto isOpen = [this] { return IsActivePoolable(); };
    OnSleepAsObservable().Subscribe([this] { ResetState(); }).AddTo(this);
    GameUpdateManager::BehaviorUpdateAsObservable(this).Where(isOpen).Subscribe([this] { OnUpdate(); }).AddTo(this);
    GameUpdateManager::BehaviorLateUpdateAsObservable(this)
        .Where(isOpen)
        .Subscribe([this] { OnAfterUpdate(); })
        .AddTo(this);
}

// ---- Coming and going ----

void UITextWindow::SetInitialState() {
    m_openedIn = Host::Clock::FrameCount();
    m_disappearRequested = false;
    m_fadeValueAppear = 1;
    m_fadeValueDisappear = 0;
    // Starts at its final value, so that only the appearing fades the window. The subtitle flags
    // must be set before this; if they change later, the factor moves to its new value at the
    // system fade speed, in 0.2 seconds by default.
    m_alphaSystem = IsSubtitleVisible() ? 1 : 0;
    m_alphaFade = 0;
    m_contents->SetRendererEnable(true);
}

void UITextWindow::ResetState() {
    m_source = nullptr;
    m_targetFadeTransform = nullptr;
    m_disappearRequested = false;
    m_fadeValueAppear = 1;
    m_fadeValueDisappear = 0;
    m_alphaSystem = 0;
    m_isHeaderVisible = false;
    m_isWaveActive = false;
    m_contents->ResetTextComponents();
    SetActiveIfThere(m_objectAutoMode, false);
    ShowInputIcon(false);
    ApplyAlpha(0);
}

void UITextWindow::SkipAppearFade() {
    if (IsInAppear()) {
        m_fadeValueAppear = 0;
        Place()->SetLocalPosition(CalculateWindowPosition());
    }
    // Once the appearing is over, Move does not run again until a disappearance is requested, so
    // the full opacity must be set here.
    m_alphaFade = 1;
    SkipBodyFade();
}

void UITextWindow::RequestDisappear() {
    SkipBodyFade();
    m_disappearRequested = true;
}

void UITextWindow::ForceDisappear() {
    RequestDisappear();
    // The next update still calls Move, which brings the opacity factor to 0, and then sees the
    // finished value and returns the window to the pool.
    m_fadeValueDisappear = 1;
}

// ---- Each frame ----

void UITextWindow::OnUpdate() {
    if (IsInAppear() || m_disappearRequested) {
        Move();
    }
    if (m_fadeValueDisappear >= 1) {
        RequestPool();
        return;
    }
    const float step = Host::Clock::FrameTime() * m_fadeSpeedSystem;
    const bool isShown = IsSubtitleVisible() && !(m_isVisibilityAffectedByConfig && IsReadingLog());
    m_alphaSystem = Host::MoveTowards(m_alphaSystem, isShown ? 1.0f : 0.0f, step);
    UpdateIcons(isShown);
}

void UITextWindow::Move() {
    const float step = Host::Clock::FrameTime() * m_fadeSpeed;
    // The appearing goes on even if a disappearance is requested halfway, so both values can
    // change together. With 0.4 of the appearing left and half of the disappearing done, the
    // opacity factor is 0.5 * 0.6 = 0.3.
    m_fadeValueAppear = std::max(m_fadeValueAppear - step, 0.0f);
    if (m_disappearRequested) {
        // Lines are drawn over all that is nearer, so that he can read them. Over a menu, one that fades would only
        // disturb him.
        m_fadeValueDisappear = IsLogOrBoxOpen() ? 1 : std::min(m_fadeValueDisappear + step, 1.0f);
    }
    Place()->SetLocalPosition(CalculateWindowPosition());
    m_alphaFade = (1 - m_fadeValueDisappear) * (1 - m_fadeValueAppear);
}

/// Both flights begin fast and slow down. The result is in the parent's space.
glm::vec3 UITextWindow::CalculateWindowPosition() const {
    glm::vec3 start = m_appearPosition;
    if (m_targetFadeTransform) {
        const glm::vec3 speaker = m_targetFadeTransform->Position();
        const auto parent = Place()->Parent();
        // The pivot is converted in each call, so the path follows a speaker or parent that moves
        // meanwhile. The margin shortens only this start, not the fixed appear position.
        start = (parent ? parent->PointToLocal(speaker) : speaker) * m_targetAppearMergin;
    }
    // With half of the appearing left, the window is at 0.125 of the start position, so 7/8 of the
    // way is done. Halfway through the disappearing the blend is 1 - 0.125 = 0.875. At rest both
    // values are 0, which gives the parent's origin.
    return Host::Lerp(start * Cubed(m_fadeValueAppear), m_disappearPosition, 1 + Cubed(m_fadeValueDisappear - 1));
}

void UITextWindow::UpdateIcons(bool isShown) {
    const SequenceController& sequence = *VelinManager::Sequence();
    const bool isStaying = isShown && !m_disappearRequested;
    SetActiveIfThere(m_objectAutoMode, isStaying && m_isHeaderVisible && m_fadeValueAppear < AutoIconAppearLimit &&
                                           (sequence.IsAutoForward() || sequence.IsFastForward()));
    // The icon is placed only when it becomes visible. As this waits for the end of the reveal,
    // the height that is measured then belongs to the complete text.
    if (const bool isWanted = isStaying && m_isShowInput && !IsInAppear() && !IsBodyInFade();
        isWanted != m_isInputVisible) {
        ShowInputIcon(isWanted);
    }
}

void UITextWindow::ShowInputIcon(bool isShown) {
    m_isInputVisible = isShown;
    SetActiveIfThere(m_objectInput, isShown);
    if (isShown && m_objectInput) {
        const float textHeight = m_contents->GetBodyBoundary().Size().y;
        m_objectInput->Place()->SetLocalPosition(m_offsetIcon - Host::Axis::Up * textHeight);
    }
}

// ---- Opacity ----

bool UITextWindow::IsSubtitleVisible() const {
    return m_isForceSubtitle || !m_isVisibilityAffectedByConfig || !VelinManager::States()->Config()->IsHideSubtitle;
}

void UITextWindow::OnAfterUpdate() {
    const float smooth = m_alphaSystem * m_alphaFade;
    const auto levels = static_cast<float>(m_alphaLevels);
    // With 8 levels, 0.4 becomes 3.2, then 3, and so 0.375. Products below 1/16 become 0, which
    // also hides the plate, name frame and waves. Equal steps give exactly equal floats, so the
    // comparison below needs no tolerance.
    const float stepped = m_alphaLevels > 0 ? static_cast<float>(Host::Round(smooth * levels)) / levels : smooth;
    // A reveal leaves the body opaque, so the window's opacity is applied again when one has ended.
    const bool isBodyInFade = IsBodyInFade();
    // The flag keeps last frame's state until here. A reveal that ends between two late updates
    // thus still counts as just ended, first through the flag and then through the reaction time.
    const bool hasRevealEnded = std::exchange(m_wasBodyInFade, isBodyInFade) && !isBodyInFade;
    m_reactionTime = hasRevealEnded ? ReactionTime() : m_reactionTime - Host::Clock::FrameTime();
    if (stepped != m_alpha || hasRevealEnded) {
        ApplyAlpha(stepped);
    }
}

void UITextWindow::ApplyAlpha(float alpha) {
    // Must be stored first, because the visibility updates at the end read it.
    m_alpha = alpha;
    m_contents->SetAlpha(alpha);
    m_contents->SetRendererEnable(alpha > 0);
    if (m_colorSetterHeader) {
        m_colorSetterHeader->SetColor(m_colorHeader.WithAlpha(alpha));
    }
    for (const auto& skin : m_skins) {
        skin->SetAlpha(alpha);
    }
    for (const auto& [sprite, authoredAlpha] : m_plateSprites) {
        // Scales the authored opacity rather than the current one, which would shrink further with
        // each call. A sprite authored at 0.5 gets 0.25 when the window is at 0.5.
        sprite->SetColor(sprite->GetColor().WithAlpha(authoredAlpha * alpha));
    }
    UpdateHeaderVisibility();
    UpdateBackVisible();
    UpdateWavesVisible();
}

// ---- The name ----

std::string UITextWindow::TextHeader() const {
    return m_contents->TextHeader();
}

void UITextWindow::SetTextHeader(std::string text) {
    m_contents->SetTextHeader(std::move(text));
}

void UITextWindow::SetColorHeader(const Host::Color& color) {
    m_colorHeader = color;
    m_contents->SetColorHeader(color.WithAlpha(m_alpha));
    if (m_colorSetterHeader) {
        m_colorSetterHeader->SetColor(color.WithAlpha(m_alpha));
    }
    for (const auto& skin : m_skins) {
        // The skins take only the colour here; their opacity comes from ApplyAlpha.
        skin->SetColorNoAlpha(color);
    }
}

void UITextWindow::SetHeaderVisible(bool flag) {
    m_isHeaderVisible = flag;
    UpdateHeaderVisibility();
}

void UITextWindow::UpdateHeaderVisibility() {
    const bool isVisible = m_isHeaderVisible && m_alpha > 0;
    if (m_colorSetterHeader) {
        m_colorSetterHeader->SetVisible(isVisible);
    }
    for (const auto& skin : m_skins) {
        skin->SetVisible(isVisible);
    }
}

// ---- The body text ----

const std::string& UITextWindow::TextBody() const {
    return m_contents->GetBodyText();
}

void UITextWindow::SetTextBody(std::string text) {
    m_contents->SetBodyText(std::move(text));
}

void UITextWindow::ChangeBodySkin(int index) {
    m_contents->ChangeComponentSet(index);
    // The late update applies the opacity only when its step changes, so a newly chosen set would
    // not receive it from there while the window is at rest.
    m_contents->SetAlpha(m_alpha);
}

void UITextWindow::StartBodyFade(float delay) {
    m_isBodySkipped = false;
    if (IsSubtitleVisible()) {
        m_contents->StartBodyFade(delay);
    } else {
        // Completes the text directly in the contents, so the window does not record it as skipped
        // on request.
        m_contents->SkipBodyFade();
    }
}

void UITextWindow::SkipBodyFade() {
    m_isBodySkipped = true;
    m_contents->SkipBodyFade();
}

void UITextWindow::SetBodyFadeForceTime(float seconds) {
    m_contents->SetBodyFadeForceTime(seconds);
}

bool UITextWindow::IsBodyInFade() const {
    return m_contents->IsBodyInFade();
}

// ---- Plate and waves ----

void UITextWindow::ApplyPresets(const ParamUIPresetTextWindow& preset) {
    m_isShowBack = preset.HasBack;
    m_disappearPosition = preset.PositionToDisappear;
    // Only the plate needs an update at once; the new disappear position is read when the window
    // next calculates its place.
    UpdateBackVisible();
}

void UITextWindow::SetForceBack(bool flag) {
    m_isForceBack = flag;
    UpdateBackVisible();
}

void UITextWindow::UpdateBackVisible() {
    SetActiveIfThere(m_objectBack, (m_isForceBack || m_isShowBack) && m_alpha > 0);
}

void UITextWindow::SetWaveView(const Host::Ref<Host::Transform>& view) {
    for (const auto& wave : m_waves) {
        wave->SetViewTransform(view);
    }
}

void UITextWindow::SetWaveTarget(const Host::Ref<Host::Transform>& target) {
    for (const auto& wave : m_waves) {
        wave->SetTargetTransform(target);
    }
}

void UITextWindow::SetWaveActive(bool flag) {
    m_isWaveActive = flag;
    UpdateWavesVisible();
}

void UITextWindow::UpdateWavesVisible() {
    for (const auto& wave : m_waves) {
        wave->MyGamaeObject()->SetActive(m_isWaveActive && m_alpha > 0);
    }
}

}  // namespace Fennic::Velin
