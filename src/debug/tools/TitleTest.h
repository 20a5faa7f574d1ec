// A bare title: music, a fade from black, and buttons that start a game or open a scene. `TitleTest` runs the scene,
// and each button passes its pointer events to a `TitleButton`:
//
//     { "$type": "TitleButton", "m_title": "#title", "m_mode": "NewGame", "m_textComponent": "#start" },
//     { "$type": "PointerSource", "m_calls": [
//         { "m_kind": "Click", "m_onEvent": [ { "to": "#start", "call": "OnSelected" } ] }, ...
//
// The title clears only its own fade. A fade that the story has left black needs an on-load sequence that fades in.
#pragma once

#include "engine/core/hub/ParamStartGame.h"
#include "foundation/animation/ColorBlendContainer.h"
#include "host/objects/Component.h"

namespace Host {
class TextVisual;
}

namespace FNSound {
class FNSRegion;
}

namespace Fennic::Solvane {

class TitleTest final : public Host::Component {
    HOST_TYPE(TitleTest, Host::Component, HOST_FIELD(m_cameraLocator), HOST_FIELD(m_fadeDuration),
              HOST_FIELD(m_playTitleBGM), HOST_FIELD(m_playTitleBGMAfterFirstEnding),
              HOST_FIELD(m_chapterOneClearFlagId), HOST_OPERATION(StartNewGame), HOST_OPERATION(StartLoadGame),
              HOST_OPERATION(OpenNextScene))

public:
    // ---- Leaving the title. Each call first stops the music and fades to black. Only the first call counts ----

    void StartNewGame();

    /// Continues from the auto-save.
    void StartLoadGame();

    void OpenNextScene(const std::string& nextScene);

protected:
    void OnStarted() override { Initialize().Forget(); }
    void OnDestroyed() override;

private:
    using GameLoadType = Velin::ParamStartGame::GameLoadType;

    Host::Task<> Initialize();
    Host::Task<> StartVelinGame(GameLoadType loadType);
    Host::Task<> StartDemoScene(std::string nextScene);
    Host::Task<> LeaveAsync();

    const Host::Ref<FNSound::FNSRegion>& Music() const;

    Host::Ref<Host::Transform> m_cameraLocator;  // where the player's rig is put
    float m_fadeDuration = 0.5f;                 // seconds of the fade to black
    Host::Ref<FNSound::FNSRegion> m_playTitleBGM;
    Host::Ref<FNSound::FNSRegion> m_playTitleBGMAfterFirstEnding;
    int m_chapterOneClearFlagId = 10010;  // the global switch that chooses the second piece

    ColorBlendContainer::ElementPtr m_fadeElement;
    bool m_isChapterOneCleared = false;
    bool m_isOpen = false;  // the title has appeared, and no way out was taken yet
};

/// Shows the name of its mode. A button for a new game turns into `Continue` when there is an auto-save.
class TitleButton final : public Host::Component {
    HOST_TYPE(TitleButton, Host::Component, HOST_FIELD(m_title), HOST_FIELD(m_mode), HOST_FIELD(m_textComponent),
              HOST_FIELD(m_textContinue), HOST_FIELD(m_nextScene), HOST_FIELD(m_largeScale),
              HOST_FIELD(m_animationDuration), HOST_OPERATION(OnPointerEnter), HOST_OPERATION(OnPointerExit),
              HOST_OPERATION(OnSelected))

public:
    HOST_INNER_ENUM(PlayMode, NewGame, Continue, PlayScene)

    void OnPointerEnter() { ScaleTo(m_largeScale); }
    void OnPointerExit() { ScaleTo(1); }
    void OnSelected();

protected:
    void OnStarted() override;

private:
    void ScaleTo(float scale);

    Host::Ref<TitleTest> m_title;
    PlayMode m_mode = PlayMode::NewGame;
    Host::Ref<Host::TextVisual> m_textComponent;
    std::string m_textContinue = "Continue";  // has no effect
    std::string m_nextScene;                  // the scene that `PlayScene` opens
    float m_largeScale = 1.25f;               // the button's scale while the laser points at it
    float m_animationDuration = 0.35f;        // seconds from one scale to the other

    Host::Tween m_scaling;
};

}  // namespace Fennic::Solvane
