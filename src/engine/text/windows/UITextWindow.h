// A pooled window that shows one line: the speaker's name in a frame, the body text, a back plate, icons and voice
// waves. It moves in from the speaker to its parent's origin, and slides out on request. A text window controller takes
// it from the pool and fills it; see BaseUITextController.h.
//
// The opacity changes in a few steps, so that the graphics are updated only a few times in each fade. In the pool the
// window stays active, but is invisible.
#pragma once

#include "foundation/core/PoolableComponent.h"
#include "host/base/Color.h"
#include "host/objects/Identity.h"
#include "host/objects/Ref.h"

#include <glm/vec3.hpp>

#include <string>
#include <vector>

namespace Host {
class SpriteVisual;
}

namespace Fennic::Velin {

struct ParamUIPresetTextWindow;
class UIBlendableSkin;
class UISkinColorSetter;
class UITextContent;
class UITextWave;

class UITextWindow final : public PoolableComponent {
    HOST_TYPE(UITextWindow, PoolableComponent, HOST_FIELD(m_contents), HOST_FIELD(m_objectBack),
              HOST_FIELD(m_objectInput), HOST_FIELD(m_colorSetterHeader), HOST_FIELD(m_skins), HOST_FIELD(m_waves),
              HOST_FIELD(m_objectAutoMode), HOST_FIELD(m_fadeSpeed), HOST_FIELD(m_fadeSpeedSystem),
              HOST_FIELD(m_targetAppearMergin), HOST_FIELD(m_alphaLevels), HOST_FIELD(m_appearPosition),
              HOST_FIELD(m_disappearPosition), HOST_FIELD(m_offsetIcon))

public:
    // ---- Appearing and disappearing ----

    /// Prepares the window for a new line, and lets it appear.
    void SetInitialState();

    /// The frame in which its line began to appear.
    std::int64_t OpenedIn() const { return m_openedIn; }

    /// Clears and hides the window. Called automatically when the window returns to its pool.
    void ResetState();

    /// Shows the window at its final position at once, with the whole text.
    void SkipAppearFade();

    /// Completes the text, slides the window out, and then returns it to its pool.
    void RequestDisappear();

    /// Returns the window to its pool in the next frame.
    void ForceDisappear();

    bool IsInAppear() const { return m_fadeValueAppear > 0; }
    bool IsDisappearing() const { return m_disappearRequested; }

    /// The object that requested the line.
    const Host::Identity& Source() const { return m_source; }
    void SetSource(Host::Identity source) { m_source = std::move(source); }

    /// The transform from which the window moves in: the speaker's voice pivot. If empty, `m_appearPosition` is used.
    const Host::Ref<Host::Transform>& TargetFadeTransform() const { return m_targetFadeTransform; }
    void SetTargetFadeTransform(Host::Ref<Host::Transform> pivot) { m_targetFadeTransform = std::move(pivot); }

    // ---- The name ----

    std::string TextHeader() const;
    void SetTextHeader(std::string text);

    /// Sets the colour of the name and its frame. The alpha of `color` is ignored.
    void SetColorHeader(const Host::Color& color);

    /// Shows or hides the name frame. The name itself is not affected.
    void SetHeaderVisible(bool flag);
    void UpdateHeaderVisibility();

    // ---- The body text; see UITextContent.h ----

    const std::string& TextBody() const;
    void SetTextBody(std::string text);
    void ChangeBodySkin(int index);

    /// Starts to reveal the text after `delay` seconds. If the subtitle option hides the window, the text is completed
    /// at once.
    void StartBodyFade(float delay);
    void SkipBodyFade();
    void SetBodyFadeForceTime(float seconds);
    bool IsBodyInFade() const;

    /// Whether the reveal has ended by itself only just now. A player who clicks then still meant to complete the text.
    bool HasBodyJustEnded() const { return !m_isBodySkipped && (m_wasBodyInFade || m_reactionTime > 0); }

    // ---- Opacity ----

    /// Whether the window is visible under the player's option to hide subtitles.
    bool IsSubtitleVisible() const;
    bool IsVisibilityAffectedByConfig() const { return m_isVisibilityAffectedByConfig; }
    void SetIsVisibilityAffectedByConfig(bool isAffected) { m_isVisibilityAffectedByConfig = isAffected; }
    bool IsForceSubtitle() const { return m_isForceSubtitle; }
    void SetIsForceSubtitle(bool isForced) { m_isForceSubtitle = isForced; }

    /// The current opacity, from 0 to 1: the product of the two factors below, rounded to steps.
    float Alpha() const { return m_alpha; }
    void SetAlphaSystem(float alpha) { m_alphaSystem = alpha; }
    void SetAlphaFade(float alpha) { m_alphaFade = alpha; }

    /// Hides the window and fades it in again, so that the player does not see it jump with the interface rig.
    void OnWindowWarped() { m_alphaSystem = 0; }

    // ---- Back plate, icon and waves. All are hidden while the opacity is 0 ----

    const Host::Ref<Host::SceneObject>& ObjectBack() const { return m_objectBack; }
    bool IsShowBack() const { return m_isShowBack; }
    bool IsForceBack() const { return m_isForceBack; }
    void ApplyPresets(const ParamUIPresetTextWindow& preset);
    void SetForceBack(bool flag);
    void UpdateBackVisible();

    /// Whether the controller waits for the player's input. The input icon is then shown once the text is complete.
    bool IsShowInput() const { return m_isShowInput; }
    void SetIsShowInput(bool isShown) { m_isShowInput = isShown; }

    /// Set the view (the player's head) and the target (the speaker) of the voice waves.
    void SetWaveView(const Host::Ref<Host::Transform>& view);
    void SetWaveTarget(const Host::Ref<Host::Transform>& target);
    void SetWaveActive(bool flag);

private:
    /// A sprite of the back plate, with its authored opacity.
    struct PlateSprite {
        Host::Ref<Host::SpriteVisual> sprite;
        float alpha;
    };

    void OnCreated() override;

    void OnUpdate();
    void Move();
    glm::vec3 CalculateWindowPosition() const;
    void UpdateIcons(bool isShown);
    void ShowInputIcon(bool isShown);

    void OnAfterUpdate();
    void ApplyAlpha(float alpha);
    void UpdateWavesVisible();

    Host::Ref<UITextContent> m_contents;

    // All of these may be missing.
    Host::Ref<Host::SceneObject> m_objectBack;  // its sprites fade with the window
    Host::Ref<Host::SceneObject> m_objectInput;
    Host::Ref<Host::SceneObject> m_objectAutoMode;
    Host::Ref<UISkinColorSetter> m_colorSetterHeader;  // the name frame
    std::vector<Host::Ref<UIBlendableSkin>> m_skins;   // more parts of the name frame
    std::vector<Host::Ref<UITextWave>> m_waves;

    float m_fadeSpeed = 2;              // speed of appearing and disappearing, per second
    float m_fadeSpeedSystem = 5;        // speed of fading when the subtitle option changes, per second
    float m_targetAppearMergin = 0.9f;  // where the window starts, as a factor of the way to the speaker
    int m_alphaLevels = 8;              // number of opacity steps; 0 for a smooth fade
    glm::vec3 m_appearPosition{0};      // local position from which it moves in without a speaker
    glm::vec3 m_disappearPosition{0};   // local position to which it slides out; set by the preset
    glm::vec3 m_offsetIcon{0};          // local position of the input icon below an empty text

    std::int64_t m_openedIn = 0;
    float m_fadeValueAppear = 1;     // falls from 1 to 0 while the window appears
    float m_fadeValueDisappear = 0;  // rises from 0 to 1 while it disappears
    bool m_disappearRequested = false;
    float m_alphaSystem = 1;  // follows the subtitle option, and makes room for the log
    float m_alphaFade = 1;    // follows appearing and disappearing
    float m_alpha = 1;
    bool m_wasBodyInFade = false;
    bool m_isBodySkipped = false;  // the text was completed on request
    float m_reactionTime = 0;      // seconds that are left for the player to notice that the text is complete

    Host::Identity m_source;
    Host::Ref<Host::Transform> m_targetFadeTransform;
    Host::Color m_colorHeader{1, 1, 1};
    bool m_isHeaderVisible = true;
    bool m_isInputVisible = false;
    bool m_isWaveActive = false;
    bool m_isVisibilityAffectedByConfig = true;
    bool m_isForceSubtitle = false;
    bool m_isShowInput = false;
    bool m_isShowBack = false;
    bool m_isForceBack = false;
    std::vector<PlateSprite> m_plateSprites;
};

}  // namespace Fennic::Velin
