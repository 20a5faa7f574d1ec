// A simple panel of sprites with one banner. Only content uses it, not the pattern game itself. `./play --scene
// ShowroomPatternGame` shows one.
//
//     "m_onClick": [ { "to": "#panel", "call": "PlayCutIn", "with": "Perfect" } ]
#pragma once

#include "game/minigames/pattern/CutInType.h"
#include "host/objects/AuthoredEvent.h"
#include "host/picture/visuals/Sprite.h"
#include "host/services/LocaleAsset.h"
#include "host/tweens/Tween.h"

namespace Host {
class SpriteVisual;
class StateAnimator;
}  // namespace Host

namespace Fennic::Solvane::Localization {
class LocalizedSpriteEvent;
}

namespace Fennic::Solvane::SubQuest {

class SubQuest001UIPanel final : public Host::Component {
    HOST_TYPE(SubQuest001UIPanel, Host::Component, HOST_FIELD(m_cutInAnimator), HOST_FIELD(m_cutInText),
              HOST_FIELD(m_cutInAnimationParent), HOST_FIELD(m_cutInElements), HOST_FIELD(m_goodColor),
              HOST_FIELD(m_badColor), HOST_FIELD(m_deathColor), HOST_FIELD(m_backPanelSprites),
              HOST_FIELD(m_spriteAnimator), HOST_FIELD(m_onCutIn), HOST_FIELD(m_onButtonDeploy),
              HOST_OPERATION(PlayCutIn), HOST_OPERATION_AS(ChangeBackPanelColor, BackPanelType),
              HOST_OPERATION(ShowBackPanel), HOST_OPERATION(HideBackPanel), HOST_OPERATION(OnButtonDeploy),
              HOST_OPERATION(OnCutIn))

public:
    HOST_INNER_ENUM(BackPanelType, Normal, Bad, Death)

    struct CutInElement {
        HOST_TYPE(CutInElement, void, HOST_FIELD(Type), HOST_FIELD(Sprite))

        CutInType Type = CutInType::GameStart;
        Host::LocaleAssetRef<Host::Sprite> Sprite;
    };

    /// Plays the banner with the event's picture. Does nothing for an event without an entry.
    void PlayCutIn(CutInType type) { StartCutIn(type); }
    bool IsFinishCutIn() const;

    /// Plays the banner and waits until it has ended. Ends at once if the event has no entry, the state is missing, or
    /// the animator is disabled.
    Host::Task<> PlayCutInAsync(CutInType type, Host::CancellationToken token);

    /// Fades the panel's sprites from their current colour to that of `type` within `time` seconds.
    void ChangeBackPanelColor(BackPanelType type, float time);

    /// The same within one second. Authored events can pass only one argument.
    void ChangeBackPanelColor(BackPanelType type) { ChangeBackPanelColor(type, 1); }

    void ShowBackPanel();
    void HideBackPanel();

    /// Both invoke their authored event. The events of an animation clip can call them.
    void OnButtonDeploy() { m_onButtonDeploy.Invoke(); }
    void OnCutIn() { m_onCutIn.Invoke(); }

private:
    bool StartCutIn(CutInType type);
    void SetPanelColor(const Host::Color& color);

    Host::Ref<Host::StateAnimator> m_cutInAnimator;  // has the state "SQE_CutIn"
    Host::Ref<Localization::LocalizedSpriteEvent> m_cutInText;
    Host::Ref<Host::SceneObject> m_cutInAnimationParent;  // is activated by the first banner
    std::vector<CutInElement> m_cutInElements;
    Host::Color m_goodColor;  // the colour for `Normal`
    Host::Color m_badColor;
    Host::Color m_deathColor;
    std::vector<Host::Ref<Host::SpriteVisual>> m_backPanelSprites;
    Host::Ref<Host::StateAnimator> m_spriteAnimator;  // has the parameter "IsShow"
    Host::AuthoredEvent<> m_onCutIn;                  // invoked when a banner starts
    Host::AuthoredEvent<> m_onButtonDeploy;

    Host::Color m_panelColor{1, 1, 1};
    Host::Tween m_backPanelColorChangeTweener;
};

}  // namespace Fennic::Solvane::SubQuest
