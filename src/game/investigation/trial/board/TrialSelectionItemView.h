// How a fact card looks: its picture and name, and a description window that slides out while it is held still.
//
// Its animator has the bool "isSelect" and the triggers "hide", "init", "fin" and "fixed". The window's way is fixed,
// one unit to the left in the space of its parent, so scale that parent to the size of the card.
#pragma once

#include "game/investigation/trial/board/TrialSelectionItem.h"
#include "host/base/Color.h"
#include "host/tweens/Tween.h"

#include <optional>

namespace Host {
class SpriteVisual;
class StateAnimator;
class TextBinder;
class TextVisual;
}  // namespace Host

namespace Fennic::Velin::Props::Inspection {

class TrialSelectionItemView final : public Host::Component {
    HOST_TYPE(TrialSelectionItemView, Host::Component, HOST_FIELD(m_animator), HOST_FIELD(m_label),
              HOST_FIELD(m_description), HOST_FIELD(m_descriptionText), HOST_FIELD(m_renderer), HOST_FIELD(m_window),
              HOST_FIELD(m_windowDescription), HOST_FIELD(m_spawnWindowsConfig), HOST_FIELD(m_spawnDelay),
              HOST_FIELD(m_despawnWindowConfig))

public:
    /// The steps of the window's opening or closing, in seconds.
    struct EaseConfig {
        HOST_TYPE(EaseConfig, void, HOST_FIELD(FadeDelay), HOST_FIELD(FadeDuration), HOST_FIELD(ScaleDuration),
                  HOST_FIELD(ScaleEase), HOST_FIELD(MoveDuration), HOST_FIELD(SlideDuration), HOST_FIELD(SlideEase))

    public:
        float FadeDelay = 0;  // between the text's fade and the unfolding; the text goes first and comes last
        float FadeDuration = 0;
        float ScaleDuration = 0;  // of the unfolding
        Host::Ease ScaleEase = Host::Ease::Linear;
        float MoveDuration = 0;   // up or down
        float SlideDuration = 0;  // sideways
        Host::Ease SlideEase = Host::Ease::Linear;
    };

    /// Changes the picture now, and the texts at the next `Show`.
    void Setup(Host::TextRef label, Host::TextRef description, const Host::Ref<Host::Sprite>& sprite);
    void Show();

    /// Throws `ArgumentOutOfRangeException` for a state without a name.
    void OnStateChanged(TrialItemState state);

    const Host::Ref<Host::Transform>& Window() const { return m_window; }

protected:
    void OnCreated() override;

private:
    void Fire(std::string_view trigger);
    void OpenWindow(bool shouldSkipDelay);
    void CloseWindow();
    Host::Tween FadeDescription(const Host::Color& color, float seconds) const;

    Host::Ref<Host::StateAnimator> m_animator;
    Host::Ref<Host::TextBinder> m_label;
    Host::Ref<Host::TextBinder> m_description;
    Host::Ref<Host::TextVisual> m_descriptionText;
    Host::Ref<Host::SpriteVisual> m_renderer;
    Host::Ref<Host::Transform> m_window;             // slides
    Host::Ref<Host::Transform> m_windowDescription;  // unfolds; author it with a y scale of 0
    EaseConfig m_spawnWindowsConfig;
    float m_spawnDelay = 0;  // seconds for which a card has to rest before its window opens again
    EaseConfig m_despawnWindowConfig;

    Host::TextRef m_localizedLabel;
    Host::TextRef m_localizedDescription;
    Host::Color m_initColor;
    Host::Tween m_openTween;
    std::optional<Host::Tween> m_closeTween;  // stays until an opening really begins
};

}  // namespace Fennic::Velin::Props::Inspection
